namespace DezoUtils;

public static class RendererExtensions
{
    /// <summary>The box around what the renderer shows; of one that shows nothing, a point where its object stands.</summary>
    public static Bounds GetBounds(this Renderer renderer)
    {
        Bounds bounds = renderer.Bounds;
        return bounds.Extents == default ? new(renderer.Transform.Position, default) : bounds;
    }

    /// <summary>The box around all renderers on the component's object and below it, without depth; a point where there are none.</summary>
    /// <param name="found">The caller's own list, so that asking again and again costs no memory.</param>
    public static Bounds GetRendererBounds(this Component component, List<Renderer> found)
    {
        found.Clear();
        component.SceneObject.FindAllBelow(found);
        Vector3 position = component.Transform.Position, min = new(float.PositiveInfinity), max = new(float.NegativeInfinity);
        foreach (Renderer renderer in found)
        {
            Bounds bounds = renderer.GetBounds();
            (min, max) = (Vector3.Min(min, bounds.Min), Vector3.Max(max, bounds.Max));
        }
        bool isNone = found.Count == 0;
        found.Clear();
        return isNone ? new(position, default) : Bounds.FromMinMax(min with { Z = position.Z }, max with { Z = position.Z });
    }
}
