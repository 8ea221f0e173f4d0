namespace Stagehand;

/// <summary>
/// Every shader there is. Another one is a line here and, unless a file serves it that is there already, a file in the
/// folder beside this one; picture/shaders/README.md says what belongs into it.
/// </summary>
public static class Shaders
{
    /// <summary>Shows the colours of the mesh, multiplied with "_Color".</summary>
    public static readonly Shader VertexColor = new("Vertex Color");
    public static readonly Shader VertexColorOpaque = new("Vertex Color Opaque") { IsOpaque = true };

    /// <summary>Shows "_Color" everywhere.</summary>
    public static readonly Shader OneColor = new("Color") { IsOneColor = true };

    /// <summary>Shows "_Color" everywhere, for light that comes and goes.</summary>
    public static readonly Shader TransparentColor = new("Dezo/Transparent Color") { IsOneColor = true };

    /// <summary>Shows the picture "_MainTex", multiplied with the colours of the mesh.</summary>
    public static readonly Shader Textured = new("Textured", "textured.glsl");

    /// <summary>
    /// Shows one of many gradients: "_MainTex" holds one in each column, and "_Progress" goes from the first (0) to the last (1).
    /// </summary>
    public static readonly Shader ColorRamp = new("Color Ramp", "color-ramp.glsl");

    /// <summary>Shows a gradient from "_BottomColor" up to "_TopColor".</summary>
    public static readonly Shader TwoColors = new("Two Colors", "two-colors.glsl");

    /// <summary>Turns each vertex about the mesh's origin, by "_Bend" degrees for each unit of its height.</summary>
    public static readonly Shader Bend = new("Bend", "bend.glsl");

    /// <summary>
    /// Leans a mesh about its origin: "slope" holds how far each vertex goes to the left for each unit of its height, and down for
    /// each unit that it lies to the right.
    /// </summary>
    public static readonly Shader Slope = new("Slope", "slope.glsl");

    /// <summary>
    /// Moves a strip up and down as a wave that runs to the right: "_Amplitude" high, "_Wavelength" from crest to crest, and one
    /// length farther for each whole "_Phase". A flag is held at the mesh's origin, and swings fully only from "_Hold" on.
    /// </summary>
    public static readonly Shader Wave = new("Wave", "wave.glsl");

    /// <summary>
    /// Squeezes a mesh that stands round its origin: it grows wider by "_Bulge" of its width, most in its middle, and sinks by half as
    /// much. Below 0 it gets slim and tall. Half its height is "_Reach"; its foot stays where it is.
    /// </summary>
    public static readonly Shader Bulge = new("Bulge", "bulge.glsl");

    /// <summary>
    /// Shows other colours than the mesh has: "_Colors" holds pairs of a colour of the mesh and the one to show in its place, and
    /// "_ColorsCount" is twice their number.
    /// </summary>
    public static readonly Shader ColorSwap = new("Dezo/Crew/MeshColorSwap (Scripted)", "color-swap.glsl");

    /// <summary>Invisible itself; what is drawn with a masked shader shows only where this one drew.</summary>
    public static readonly Shader Mask = new("Mask") { Stencil = StencilUse.Write };
    public static readonly Shader VertexColorMasked = new("Vertex Color Masked") { Stencil = StencilUse.Read };
    public static readonly Shader ColorSwapMasked = new("Color Swap Masked", "color-swap.glsl") { Stencil = StencilUse.Read };
}
