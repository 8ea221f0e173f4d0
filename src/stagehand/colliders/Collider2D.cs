namespace Stagehand;

/// <summary>
/// A flat shape, seen along z. What is asked of one collider is answered for one that is switched off, too; searches through
/// the scene leave those out.
/// </summary>
public abstract partial class Collider2D : Component
{
    static readonly PerSession<List<Collider2D>> s_On = new(static () => []);
    readonly Outline m_Outline = new();
    (int Place, int Shape) m_Traced = (-1, -1);
    int m_ShapeVersion;

    /// <summary>Where the middle of the shape lies, seen from the object.</summary>
    [SceneData] public Vector2 Center { get; set => Set(ref field, value); }

    /// <summary>Adds all colliders on these layers that the box touches.</summary>
    public static void FindInBox(Vector2 center, Vector2 size, uint layers, List<Collider2D> found)
    {
        Rect box = new(center - size / 2, size);
        foreach (Collider2D collider in s_On.Value)
        {
            if ((layers >> collider.SceneObject.Layer & 1) != 0 && collider.Outline.Touches(box))
                found.Add(collider);
        }
    }

    /// <summary>Whether the point lies in the shape or on its edge.</summary>
    public bool Contains(Vector2 point) => Outline.Contains(point);

    Outline Outline
    {
        get
        {
            (int, int) now = (Transform.Version, m_ShapeVersion);
            if (m_Traced != now)
            {
                m_Traced = now;
                Trace(m_Outline, Matrix4x4.CreateTranslation(new(Center, 0)) * Transform.LocalToScene);
            }
            return m_Outline;
        }
    }

    /// <summary>Draws the shape into the outline; the matrix leads from the shape's middle to the scene.</summary>
    private protected abstract void Trace(Outline outline, in Matrix4x4 toScene);

    private protected void Set<T>(ref T field, T value)
    {
        field = value;
        m_ShapeVersion++;
    }

    protected sealed override void Enabled() => s_On.Value.Add(this);
    protected sealed override void Disabled() => s_On.Value.Remove(this);
}
