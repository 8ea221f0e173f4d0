using DezoPlayset.Core;
using DezoPlayset.Rigs;
using DezoPlayset.Sockets;

namespace DezoPlayset.Pieces;

/// <summary>Spreads the legs below it, each to its own side, while the piece sits. A seat can also hold them still, or hide them.</summary>
public sealed partial class TiltSittingLegs : PoseListener
{
    RotationSpring[]? m_Springs;
    RotatingMotionReactor[]? m_MotionReactors;
    MeshRenderer[]? m_Renderers;

    /// <summary>How far each leg is spread, in degrees.</summary>
    [SceneData] public float TiltAngle { get; set; }

    /// <summary>The objects below which lies what can be hidden of the legs; unless there are any, this object.</summary>
    [SceneData]
    public Transform[] LegVisualsRoots
    {
        get => field.Length > 0 ? field : [Transform];
        set => (field, m_Renderers) = (value, null);
    } = [];

    RotationSpring[] Springs => m_Springs ??= this.FindAllOwn<RotationSpring>();
    RotatingMotionReactor[] MotionReactors => m_MotionReactors ??= this.FindAllOwn<RotatingMotionReactor>();
    MeshRenderer[] Renderers => m_Renderers ??= [.. LegVisualsRoots.SelectMany(static root => root.OrNull()?.FindAllBelow<MeshRenderer>(includeInactive: true) ?? [])];

    public static TiltSittingLegs? FindInstance(ISocketable? piece) => SocketableUtil.GetSocketable(piece)?.FindOwn<TiltSittingLegs>();

    /// <summary>Brings the legs to rest, and lets them swing no longer.</summary>
    public void Lock()
    {
        foreach (RotationSpring spring in Springs)
            spring.Settle();
        SetSwinging(false);
    }

    public void Unlock() => SetSwinging(true);
    public void Hide() => SetVisible(false);
    public void Show() => SetVisible(true);

    protected override void OnDidPose(Pose pose)
    {
        float middle = MoveableUtil.GetMoveable(Piece)?.Position.X ?? 0;
        foreach (RotationSpring spring in Springs)
            spring.RestAngle = pose != Pose.Sitting ? 0 : spring.Rotatable?.Position.X >= middle ? TiltAngle : -TiltAngle;
    }

    void SetSwinging(bool isSwinging)
    {
        foreach (RotatingMotionReactor reactor in MotionReactors)
            reactor.OrNull()?.IsEnabled = isSwinging;
    }

    void SetVisible(bool isVisible)
    {
        foreach (MeshRenderer renderer in Renderers)
            renderer.OrNull()?.IsEnabled = isVisible;
    }
}

/// <summary>Keeps the legs of whoever sits in its socket still, and hides them where there is no room for them.</summary>
public sealed partial class LockAttachedLegs : SocketWatcher
{
    [SceneData] public bool HideLegsToo { get; set; }

    protected override void Watch(Socket socket, ISocketable piece)
    {
        if (TiltSittingLegs.FindInstance(piece) is not { } legs)
            return;
        legs.Lock();
        if (HideLegsToo)
            legs.Hide();
    }

    protected override void Unwatch(Socket socket, ISocketable piece)
    {
        if (TiltSittingLegs.FindInstance(piece) is not { } legs)
            return;
        legs.Unlock();
        legs.Show();
    }
}
