namespace DezoApp.ContentSettings;

/// <summary>Holds settings in a scene, for the content that is entered from there.</summary>
public sealed partial class ContentSettingsComponent : Component
{
    [SceneData] internal List<DataAsset> m_ContentSettings = [];

    public void ApplyContentSettings() => ContentSettingsUtil.SetContentSettings(m_ContentSettings);
}

/// <summary>The look that a title has chosen, by its number.</summary>
public sealed partial class ThemeContentSettings : DataAsset
{
    [SceneData] public int Theme { get; internal set; }
}
