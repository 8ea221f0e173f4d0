namespace Stagehand;

/// <summary>
/// A body that rays hit and that others can enter. All questions are answered for a collider that is switched off, too; only
/// triggers leave it out then. Nothing pushes anything: who moves is up to the game.
/// </summary>
public abstract partial class Collider : Component
{
    static readonly (int, int) s_Nowhere = (-1, -1);
    Bounds m_Bounds;
    (int Place, int Shape) m_Traced = s_Nowhere, m_Noticed = s_Nowhere;
    int m_ShapeVersion;

    /// <summary>
    /// Whether the collider notices when others come in and go out, and tells the components of both objects; triggers take no notice of
    /// each other. See <see cref="Component.TriggerEntered"/>.
    /// </summary>
    [SceneData] public bool IsTrigger { get; set => Set(ref field, value); }

    /// <summary>The box around the collider, in the scene.</summary>
    public Bounds Bounds
    {
        get
        {
            Refresh();
            return m_Bounds;
        }
    }

    /// <summary>Whether the ray meets the surface within the reach, and how far away. A ray that begins inside doesn't.</summary>
    public bool IsHitBy(in Ray ray, float reach, out float distance)
    {
        Refresh();
        return Body.IsHitBy(ray, reach, out distance);
    }

    public bool Contains(Vector3 point) => Bounds.Contains(point) && Body.Contains(point);

    internal ConvexBody Body { get; } = new();

    internal bool Overlaps(Collider other) => Bounds.Overlaps(other.Bounds) && Body.Overlaps(other.Body);

    /// <summary>Whether it had moved, or changed its form, when triggers last looked.</summary>
    internal bool HasMoved { get; private set; }

    internal bool NoticeMove()
    {
        Refresh();
        HasMoved = m_Noticed != m_Traced;
        m_Noticed = m_Traced;
        return HasMoved;
    }

    internal void ForgetPlace() => m_Noticed = s_Nowhere;

    /// <summary>Brings the body to where the object is now.</summary>
    void Refresh()
    {
        (int, int) now = (Transform.Version, m_ShapeVersion);
        if (m_Traced == now)
            return;
        m_Traced = now;
        Trace(Body, Transform.LocalToScene);
        m_Bounds = Body.Bounds;
    }

    /// <summary>Gives the body its form, in the scene.</summary>
    private protected abstract void Trace(ConvexBody body, in Matrix4x4 localToScene);

    private protected void Set<T>(ref T field, T value)
    {
        field = value;
        m_ShapeVersion++;
    }

    protected sealed override void Enabled() => Session.Current.Triggers.Join(this);
    protected sealed override void Disabled() => Session.Current.Triggers.Leave(this);
}
