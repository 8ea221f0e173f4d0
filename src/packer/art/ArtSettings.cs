namespace Packer.Art;

/// <summary>How a drawing becomes meshes. A sheet can state its own values; see the README beside the drawings.</summary>
public readonly record struct ArtSettings()
{
    /// <summary>Units of the drawing in one scene unit. One unit of a drawing is a pixel on a screen of 1280 x 800.</summary>
    public float PixelsPerUnit { get; init; } = 100;

    /// <summary>The largest size at which the drawing is shown, compared to how it is drawn. Curves are as fine as that needs.</summary>
    public float LargestSize { get; init; } = 1;
}
