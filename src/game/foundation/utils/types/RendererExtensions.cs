namespace DezoUtils;

public static class RendererExtensions
{
    /// <summary>The box around what the renderer shows; of one that shows nothing, a point where its object stands.</summary>
    public static Bounds GetBounds(this Renderer renderer)
    {
        Bounds bounds = renderer.Bounds;
        return bounds.Extents == default ? new(renderer.Transform.Position, default) : bounds;
    }
}
