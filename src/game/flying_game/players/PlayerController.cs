using DezoAudio;
using DezoEngine;
using DezoTouch;
using Quillory.Cameras;

namespace Quillory.Players;

public enum PlayerState { Idle, Move, Snapping, Snapped, Trapped, Timeout }

public enum PlayerDirection { Left = -1, Front = 0, Right = 1 }

/// <summary>
/// The flyer, whom the child steers. It flies to the finger, after it has turned there; a finger that lands on it carries it. Actions
/// call it to their place, hold it while their own pictures show it, and let it out elsewhere.
///
/// Everything it does follows from where it wants to be: see <see cref="Update"/> for the order. The other files of the class hold
/// its touches, its pictures and its dealings with actions.
/// </summary>
public sealed partial class PlayerController : Component
{
    public delegate void CompletionHandler();

    const float DragRadius = 0.5f, TouchMovedRadius = 0.1f, PositionThreshold = 0.05f, RotationThreshold = 10, SpeedMax = 4;
    const float HoverAmplitudeMax = 0.05f, HoverSpeed = 2.5f * Angles.ToRadians;

    /// <summary>How far the flyer tilts when it rises and when it sinks, in degrees. With 0 it flies level.</summary>
    const float RotationDegreesUp = 0, RotationDegreesDown = 0;

    /// <summary>The z of the flyer, a little before the plane that holds the actions.</summary>
    const float Depth = -0.02f;

    PlayerDirection m_DirectionTarget;
    float m_DirectionIdleToTurn, m_DirectionTurnToIdle;
    Vector3 m_PositionCurrent, m_PositionVelocity;
    float m_RotationCurrent, m_RotationTarget, m_RotationVelocity;
    float m_ScaleCurrent = 1;
    float m_HoverAmplitude, m_HoverRadians;
    float m_FrameRateFactor = 1;

    [FindAbove] public partial GameController? GameController { get; }
    [FindBelow] public partial AudioSet? AudioSet { get; }
    [FindBelow] public partial Collider? Collider { get; }

    public PlayerState State { get; private set; }

    /// <summary>Where the flyer looks, from -1, left, through 0, the front, to 1, right.</summary>
    public float DirectionCurrent { get; private set; }

    /// <summary>Where the flyer is on its way to.</summary>
    public Vector3 PositionTarget { get; private set; }

    public Vector3 PositionVelocity => m_PositionVelocity;

    /// <summary>Whether a finger carries the flyer.</summary>
    public bool IsDragging { get; private set; }

    /// <summary>Whether the land may come round even while an action has the flyer.</summary>
    public bool IsInSubway { get; set; }

    CameraController? CameraController => GameController?.CameraController;
    bool IsFacingTargetDirection => MathF.Abs(DirectionCurrent - (float)m_DirectionTarget) < 0.5f;

    /// <summary>Has the flyer fly to a position.</summary>
    public void Move(Vector3 position)
    {
        (State, m_CompletionHandler) = (PlayerState.Move, null);
        SetPositionTarget(position);
    }

    /// <summary>Says where the flyer is to fly, between the ground and the sky. It turns to that side.</summary>
    public void SetPositionTarget(Vector3 position)
    {
        PositionTarget = Clamp(position);
        m_DirectionTarget = (PlayerDirection)MathF.Sign(PositionTarget.X - m_PositionCurrent.X);
    }

    /// <summary>Moves the flyer by whole laps of the land, where everything looks the same.</summary>
    public void Wrap(int dx, int dy)
    {
        Vector3 shift = new(Game.WidthInMeters * dx, Game.HeightInMeters * dy, 0);
        m_PositionCurrent += shift;
        PositionTarget += shift;
        ApplyTransform();
    }

    protected override void Wake()
    {
        m_PositionCurrent = PositionTarget = Transform.Position;
        m_FrameRateFactor = Game.IsSlowDevice ? 2 : 1;
        ResetTimeout();
        FindAnimators();
    }

    protected override void Start()
    {
        foreach (MeshAnimator animator in FindAllBelow<MeshAnimator>(includeInactive: true))
            animator.Delegate = this;
        State = PlayerState.Idle;
        SetAnimatorCurrent(m_AnimatorIdle);
        m_AnimatorIdle?.Play();
    }

    protected override void Enabled() => TouchDispatcher.Instance?.Add(this, priority: -1);
    protected override void Disabled() => TouchDispatcher.Instance?.Remove(this);

    protected override void Update()
    {
        UpdateDirection();
        UpdatePosition();
        UpdateRotation();
        UpdateScale();
        UpdateTouchOffset();
        UpdateAnimation(Clock.Delta);
        UpdateHover();
        ApplyTransform();
    }

    void UpdateDirection()
    {
        if (m_AnimatorCurrent is null)
            return;
        if (m_AnimatorCurrent == m_AnimatorIdleToTurn)
        {
            DirectionCurrent = IsAtLastPicture(m_AnimatorCurrent) ? m_DirectionIdleToTurn : 0;
        }
        else if (m_AnimatorCurrent == m_AnimatorTurnToIdle)
        {
            DirectionCurrent = IsAtLastPicture(m_AnimatorCurrent) ? 0 : m_DirectionTurnToIdle;
        }
        else if (m_AnimatorCurrent == m_AnimatorTurn)
        {
            // The farther it has to go, the faster it turns.
            float farness = Math.Clamp((Vector3.Distance(m_PositionCurrent, PositionTarget) - 0.5f) * 2, 0, 1);
            float step = Clock.Delta * 60 * (1 / 7f + 6 / 7f * farness), way = (float)m_DirectionTarget - DirectionCurrent;
            DirectionCurrent += Math.Clamp(way, -step, step);
        }
    }

    void UpdatePosition()
    {
        switch (State)
        {
            case PlayerState.Move:
                Fly();
                break;
            case PlayerState.Snapping:
                FlyToAction();
                break;
            case PlayerState.Idle:
                // The last bit of the way, so that it doesn't stop dead.
                m_PositionCurrent = Smoothing.Follow(m_PositionCurrent, PositionTarget, ref m_PositionVelocity, 0.2f, Clock.Delta, SpeedMax);
                break;
            case PlayerState.Snapped or PlayerState.Trapped:
                m_PositionVelocity = Vector3.Zero;
                break;
        }
    }

    void Fly()
    {
        // Carried it grows, and still has to fit between ground and sky.
        if (IsDragging)
            PositionTarget = Clamp(PositionTarget);
        if (IsFarFromTarget)
        {
            FlyOn(IsDragging ? 0.1f : 0.2f);
        }
        else if (m_Touch is not null)
        {
            // It has caught up with the finger and stays with it, but doesn't leap there.
            m_PositionCurrent = Smoothing.Follow(m_PositionCurrent, PositionTarget, ref m_PositionVelocity, 0.03f, Clock.Delta);
            if (Vector3.Distance(m_PositionCurrent, PositionTarget) < 0.004f)
                (m_PositionVelocity, m_PositionCurrent) = (Vector3.Zero, PositionTarget);
            m_RotationTarget = 0;
        }
        else
        {
            m_PositionCurrent = Smoothing.Follow(m_PositionCurrent, PositionTarget, ref m_PositionVelocity, 0.2f, Clock.Delta, SpeedMax);
            (m_DirectionTarget, State) = (PlayerDirection.Front, PlayerState.Idle);
        }
    }

    bool IsFarFromTarget => Vector2.Distance(m_PositionCurrent.AsVector2(), PositionTarget.AsVector2()) > PositionThreshold;

    /// <summary>Moves the flyer on towards its target. It turns before it flies: until it looks there it only comes to rest.</summary>
    void FlyOn(float seconds)
    {
        m_PositionCurrent = Smoothing.Follow(m_PositionCurrent, PositionTarget, ref m_PositionVelocity, seconds, Clock.Delta, IsFacingTargetDirection ? SpeedMax : 0);
        float limit = m_PositionVelocity.Y > 0 ? RotationDegreesUp : RotationDegreesDown;
        m_RotationTarget = limit * MathF.Sin(2 * MathF.Atan2(m_PositionVelocity.Y, m_PositionVelocity.X));
    }

    void UpdateRotation()
    {
        while (MathF.Round(m_RotationCurrent) >= 360)
            m_RotationCurrent -= 360;
        while (MathF.Round(m_RotationCurrent) <= -360)
            m_RotationCurrent += 360;
        if (State is PlayerState.Snapped or PlayerState.Trapped)
            m_RotationVelocity = 0;
        else
            m_RotationCurrent = Smoothing.Follow(m_RotationCurrent, State == PlayerState.Idle ? 0 : m_RotationTarget, ref m_RotationVelocity, 0.3f, Clock.Delta);
    }

    void UpdateScale()
    {
        float target = IsDragging ? 1.25f : 1;
        m_ScaleCurrent += (target - m_ScaleCurrent) * 0.25f * m_FrameRateFactor * m_FrameRateFactor;
    }

    void UpdateHover()
    {
        bool isFree = State is PlayerState.Idle or PlayerState.Move;
        m_HoverAmplitude += ((isFree ? HoverAmplitudeMax : 0) - m_HoverAmplitude) * (isFree ? 0.1f : 0.5f) * m_FrameRateFactor;
        m_HoverRadians = (m_HoverRadians + HoverSpeed) % MathF.Tau;
    }

    void ApplyTransform()
    {
        Transform.LocalAngles = new(0, 0, m_RotationCurrent);
        Transform.LocalScale = new(m_ScaleCurrent);
        Transform.Position = m_PositionCurrent + new Vector3(0, MathF.Sin(m_HoverRadians) * m_HoverAmplitude, 0);
    }

    Vector3 Clamp(Vector3 position)
    {
        if (Collider is not { } body)
            return position with { Z = Depth };
        Bounds bounds = body.Bounds;
        float height = Transform.Position.Y, below = height - bounds.Min.Y, above = bounds.Max.Y - height;
        return new(position.X, MathF.Min(MathF.Max(position.Y, below), Game.HeightInMeters - above), Depth);
    }
}
