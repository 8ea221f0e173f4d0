using DezoCrew.Identifiers;

namespace DezoCrew.Content;

/// <summary>What the colours of a swatch are for, in their order: cloth, seam, button.</summary>
public sealed partial class ColorChannelsInfo : DataAsset
{
    [SceneData] public ChannelDetail[] Channels { get; internal set; } = [];
}

[SceneData]
public partial record struct ChannelDetail(string? Name);

[SceneData]
public readonly partial record struct SwatchEntry(Color Color);

/// <summary>Colours that are worn together, one for each channel.</summary>
public sealed partial class ColorSwatchInfo : DataAsset, ICrewResource, IColorSwatch
{
    [SceneData, AssetGuid] public string? Identifier { get; internal set; }
    [SceneData] public ColorChannelsInfo? ChannelsInfo { get; internal set; }
    [SceneData] public SwatchEntry[] Entries { get; set; } = [];

    /// <summary>A copy of the swatch's colours, in the order of its channels.</summary>
    public Color[] Colors => Array.ConvertAll(Entries, static entry => entry.Color);
}

/// <summary>Swatches to choose from, such as all the colours of skin.</summary>
public sealed partial class ColorPaletteInfo : DataAsset, IColorPalette
{
    /// <summary>Magenta, which nobody overlooks: it is shown where a colour is lacking.</summary>
    static readonly Color s_Missing = new(1, 0, 1);

    [SceneData, AssetGuid] public string? Identifier { get; internal set; }
    [SceneData] public List<ColorSwatchInfo?>? Swatches { get; internal set; }
    [SceneData] public ColorChannelsInfo? ChannelsInfo { get; internal set; }

    public Color[] PrimaryColors => GetColors(0) ?? [];

    /// <summary>The colour that each swatch has for one channel, or null without any swatches.</summary>
    public Color[]? GetColors(int swatchColorIndex) => Swatches?.Select(swatch => ColorOf(swatch, swatchColorIndex)).ToArray();

    internal static Color ColorOf(ColorSwatchInfo? swatch, int swatchColorIndex = 0) =>
        swatch.OrNull() is { } there && (uint)swatchColorIndex < (uint)there.Entries.Length ? there.Entries[swatchColorIndex].Color : s_Missing;
}
