namespace DezoLocalization;

/// <summary>A key together with the text to show where no table has it.</summary>
public sealed partial class LocalizedStringDefinition : DataAsset
{
    [SceneData] string m_Key = "";
    [SceneData] string m_DefaultValue = "";

    public string Key => m_Key;
    public string DefaultValue => m_DefaultValue;
}
