namespace Quillory.Triggers;

/// <summary>
/// Knows whether the flyer is in it. It can have several shapes: each reports by its <see cref="PlayerTriggerAdaptor"/>, and the flyer
/// is in as long as it is in one of them.
/// </summary>
public sealed partial class PlayerTrigger : Component
{
    const string PlayerTag = "Player";

    readonly List<Collider> m_Shapes = [];

    public IPlayerTriggerDelegate? Delegate { get => field.OrNull(); set; }

    /// <summary>How many of the trigger's shapes the flyer is in.</summary>
    public int IsCollidingCount { get; set; }
    public bool IsColliding => IsCollidingCount > 0;

    /// <summary>Whether a point of the scene is in one of the trigger's shapes.</summary>
    public bool Contains(Vector3 point)
    {
        m_Shapes.Clear();
        FindAllBelow(m_Shapes);
        foreach (Collider shape in m_Shapes)
        {
            if (shape.Contains(point))
                return true;
        }
        return false;
    }

    public static bool IsPlayer(Collider collider) => collider.SceneObject.Tag == PlayerTag;

    public void OnAdaptorEnter(PlayerTriggerAdaptor adaptor, Collider collider)
    {
        if (IsPlayer(collider) && ++IsCollidingCount == 1)
            Delegate?.OnPlayerEnter(this, collider);
    }

    public void OnAdaptorStay(PlayerTriggerAdaptor adaptor, Collider collider)
    {
        if (IsPlayer(collider))
            Delegate?.OnPlayerStay(this, collider);
    }

    /// <summary>Hears that a collider has left one of the shapes. An exit without an enter before it isn't counted, so that the next enter is.</summary>
    public void OnAdaptorExit(PlayerTriggerAdaptor adaptor, Collider collider)
    {
        if (IsPlayer(collider) && IsColliding && --IsCollidingCount == 0)
            Delegate?.OnPlayerExit(this, collider);
    }

    protected override void Start()
    {
        Find<BoxCollider>()?.IsTrigger = true;
        Find<SphereCollider>()?.IsTrigger = true;
    }
}

/// <summary>Makes the collider beside it one of the shapes of the <see cref="PlayerTrigger"/> above it.</summary>
public sealed partial class PlayerTriggerAdaptor : Component
{
    [FindAbove] public partial PlayerTrigger? PlayerTrigger { get; set; }

    protected override void TriggerEntered(Collider other) => PlayerTrigger?.OnAdaptorEnter(this, other);
    protected override void TriggerExited(Collider other) => PlayerTrigger?.OnAdaptorExit(this, other);
}
