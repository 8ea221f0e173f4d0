namespace DezoDebug;

/// <summary>The styles that the panel's things have unless they are given others.</summary>
public sealed partial class GuiSkin : DataAsset
{
    [SceneData] public GuiStyle Label { get; set; } = new() { Padding = 1 };
    [SceneData] public GuiStyle Button { get; set; } = new() { IsCentered = true };

    /// <summary>Styles for special purposes, which are found by their names.</summary>
    [SceneData] public List<GuiStyle> Others { get; set; } = [];

    [SceneData] public Color Paper { get; set; } = Color.Parse("#1F2733E6");
    [SceneData] public Color Frame { get; set; } = Color.Parse("#5B6B80");
    [SceneData] public Color Key { get; set; } = Color.Parse("#3A4A5F");

    /// <summary>The colour of what is on, or under the finger.</summary>
    [SceneData] public Color Chosen { get; set; } = Color.Parse("#2F7F8F");

    public GuiStyle? Find(string name) => Others.Find(style => style.Name == name);
}
