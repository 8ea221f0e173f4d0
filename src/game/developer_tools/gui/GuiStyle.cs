namespace DezoDebug;

/// <summary>How something on the panel looks. Sizes are in the panel's units; 0 leaves them to the text.</summary>
public sealed record GuiStyle
{
    public float FontSize { get; set; } = 14;
    public Color TextColor { get; set; } = Color.White;
    public bool WordWrap { get; set; }
    public float FixedWidth { get; set; }
    public float FixedHeight { get; set; }
}
