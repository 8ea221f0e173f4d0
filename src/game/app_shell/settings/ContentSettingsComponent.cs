namespace DezoApp.ContentSettings;

/// <summary>Carries settings through a scene, for whoever enters the content from there.</summary>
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
