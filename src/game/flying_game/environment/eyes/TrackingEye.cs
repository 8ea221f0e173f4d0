using Quillory.Players;

namespace Quillory.Environment;

/// <summary>An eye whose pupil follows the flyer while it is awake. Two of them wake together.</summary>
public sealed partial class TrackingEye : Component
{
    public enum TrackingEyeState { Sleeping, Tracking }

    Cached<Transform> m_Pupil, m_Player;
    float? m_MaxDistanceX, m_MaxDistanceY;

    /// <summary>How far the pupil goes for each unit that the flyer is away.</summary>
    [SceneData] public float TrackingSpeed { get; set; } = 3;

    [SceneData] public partial TrackingEye? Slave { get; set; }

    /// <summary>Whether the eye follows the flyer from the beginning, without anybody who wakes it.</summary>
    [SceneData] public bool IsWakeful { get; set; }

    public TrackingEye? Master { get => field.OrNull(); private set; }

    [FindBelow] public partial EyeLidController? EyeLidController { get; }

    public TrackingEyeState State
    {
        get;
        set
        {
            field = value;
            EyeLidController?.State = value == TrackingEyeState.Tracking ? EyeLidController.EyeLidState.Open : EyeLidController.EyeLidState.Closed;
        }
    }

    /// <summary>How far the pupil can go sideways from the middle; a child of it marks that.</summary>
    public float MaxDistanceX => m_MaxDistanceX ??= Marker("MaxDistanceX").X;
    public float MaxDistanceY => m_MaxDistanceY ??= Marker("MaxDistanceY").Y;

    Transform? Pupil => m_Pupil.Get(this, static self => self.SceneObject.FindChild("Pupil")?.Transform);
    Transform? Player => m_Player.Get(this, static self => self.Transform.Root.SceneObject.FindBelow<PlayerController>()?.Transform);

    public void Play()
    {
        if (State == TrackingEyeState.Tracking)
            return;
        State = TrackingEyeState.Tracking;
        Slave?.Play();
        Master?.Play();
    }

    /// <summary>Lets this eye fall asleep, but not the other one.</summary>
    public void Stop() => State = TrackingEyeState.Sleeping;

    protected override void Wake()
    {
        State = TrackingEyeState.Sleeping;
        Slave?.Master = this;
    }

    protected override void Start()
    {
        if (IsWakeful)
            Play();
    }

    protected override void Update()
    {
        if (State == TrackingEyeState.Tracking)
            TrackPlayer();
    }

    void TrackPlayer()
    {
        if (Player is not { } player || Pupil is not { } pupil)
            return;
        Vector3 way = TrackingSpeed * (player.Position - Transform.Position);
        float x = Math.Clamp(way.X, -MaxDistanceX, MaxDistanceX), y = Math.Clamp(way.Y, -MaxDistanceY, MaxDistanceY);
        pupil.LocalPosition = new(x, y, pupil.LocalPosition.Z);
    }

    Vector3 Marker(string name) => Vector3.Abs(Pupil?.SceneObject.FindChild(name)?.Transform.LocalPosition ?? default);
}
