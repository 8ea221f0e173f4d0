namespace DezoDebug;

/// <summary>The styles that the panel's things have unless they are given others.</summary>
public sealed class GuiSkin
{
    public GuiStyle Label { get; init; } = new();
    public GuiStyle Button { get; init; } = new();
}
