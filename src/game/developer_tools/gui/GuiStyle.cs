namespace DezoDebug;

/// <summary>How something on the panel looks. Sizes are in the panel's units; 0 leaves them to the text.</summary>
[SceneData]
public sealed partial class GuiStyle
{
    public GuiStyle() { }

    public GuiStyle(GuiStyle source)
    {
        Name = source.Name;
        FontSize = source.FontSize;
        TextColor = source.TextColor;
        WordWrap = source.WordWrap;
        IsCentered = source.IsCentered;
        FixedWidth = source.FixedWidth;
        FixedHeight = source.FixedHeight;
        Padding = source.Padding;
    }

    [SceneData] public string Name { get; set; } = "";
    [SceneData] public float FontSize { get; set; } = 15;
    [SceneData] public Color TextColor { get; set; } = Color.White;
    [SceneData] public bool WordWrap { get; set; }
    [SceneData] public bool IsCentered { get; set; }
    [SceneData] public float FixedWidth { get; set; }
    [SceneData] public float FixedHeight { get; set; }

    /// <summary>The room between the text and what lies round it.</summary>
    [SceneData] public float Padding { get; set; } = 4;
}
