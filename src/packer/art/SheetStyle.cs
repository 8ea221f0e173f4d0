using Clipper2Lib;

namespace Packer.Art;

/// <summary>What shapes take over from the groups around them.</summary>
readonly record struct SheetStyle(float LargestSize, string Fill, float FillOpacity, FillRule Rule)
{
    public static SheetStyle Plain(ArtSettings settings) => new(settings.LargestSize, "#000000", 1, FillRule.NonZero);

    public Color32 Color(float opacity)
    {
        // "#abc" is short for "#aabbcc".
        string text = Fill is ['#', var r, var g, var b] ? $"#{r}{r}{g}{g}{b}{b}" : Fill;
        return Stagehand.Color.TryParse(text, out Color color)
            ? (Color32)color.WithAlpha(color.A * FillOpacity * opacity)
            : throw new FormatException($"'{Fill}' is no flat colour; write #RRGGBB");
    }
}
