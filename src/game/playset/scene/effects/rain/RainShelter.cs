namespace DezoPlayset.Effects.Rain;

/// <summary>Keeps the rain off whatever is below it: drops burst on it. Its shape is an ellipse.</summary>
public sealed partial class RainShelter : Component
{
    static readonly PerSession<List<RainShelter>> s_All = new(static () => []);

    /// <summary>Raised with the point in the scene where a drop has burst on it.</summary>
    public event Action<Vector2>? OnHit;

    /// <summary>The middle of its shape, seen from its object.</summary>
    [SceneData] public Vector2 Center { get; set; }

    /// <summary>Half the width and half the height of its shape.</summary>
    [SceneData] public Vector2 Extents { get; set; }

    /// <summary>Returns the shelter in whose shape the point of the scene lies, if any.</summary>
    public static RainShelter? FindAt(Vector2 point)
    {
        foreach (RainShelter shelter in s_All.Value)
        {
            if (shelter.Contains(point))
                return shelter;
        }
        return null;
    }

    /// <summary>
    /// Whether a point of the scene lies in its shape. The shelter's turn isn't counted: nothing that stands in the rain is turned far
    /// enough to matter.
    /// </summary>
    public bool Contains(Vector2 point)
    {
        ref readonly Matrix4x4 place = ref Transform.LocalToScene;
        float size = place.M22;
        float x = (point.X - place.M41 - Center.X * size) / (Extents.X * size);
        if (x is not (> -1 and < 1))
            return false;
        float y = (point.Y - place.M42 - Center.Y * size) / (Extents.Y * size);
        return x * x + y * y < 1;
    }

    internal void NotifyHit(Vector2 point) => OnHit?.Invoke(point);

    protected override void Enabled() => s_All.Value.Add(this);
    protected override void Disabled() => s_All.Value.Remove(this);
}
