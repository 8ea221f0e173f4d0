using DezoUtils;

namespace DezoPlayset.Utils.Renderer;

/// <summary>Measures what an object shows, for whoever has to write down how large it is.</summary>
public sealed partial class RendererBoundsConsole : Component
{
    [SceneData] public Vector2 Center { get; set; }
    [SceneData] public Vector2 Extents { get; set; }

    /// <summary>The box around all that the object shows: flat, at the depth of the object.</summary>
    public Bounds CalculateBounds() => this.GetRendererBounds([]);
}
