namespace DezoLocalization;

/// <summary>A key together with the text to show where no table has it.</summary>
public sealed partial class LocalizedStringDefinition : DataAsset
{
    [SceneData] public string Key { get; internal set; } = "";
    [SceneData] public string DefaultValue { get; internal set; } = "";
}
