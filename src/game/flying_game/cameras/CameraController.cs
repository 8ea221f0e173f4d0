using System.Collections;
using DezoEasing;
using Quillory.Actions.Portals;
using Quillory.Players;

namespace Quillory.Cameras;

public enum CameraState
{
    /// <summary>The camera stays where it is.</summary>
    Idle,
    /// <summary>The camera follows the flyer.</summary>
    Player,
    /// <summary>The camera follows something else: the way of an action, or the marker of its own glide.</summary>
    Other,
}

/// <summary>
/// Follows the flyer, and never shows what lies under the ground or above the sky. Actions glide it to their place, hold it there
/// and give it back. The engine's camera is on the rig or below it.
/// </summary>
public sealed partial class CameraController : Component
{
    /// <summary>How far before the plane of the land the rig stands, as its z.</summary>
    public const float Depth = -7.5f;

    const float FollowSeconds = 0.2f, LockSeconds = 0.001f;

    Vector3 m_PositionCurrent, m_PositionTarget, m_PositionVelocity;

    /// <summary>How far behind the camera is on the way of an action, in seconds.</summary>
    float m_Lag;

    Transform? m_OtherTransform;
    SceneObject? m_SnapMarker;

    [FindBelow] public partial Camera? Camera { get; }
    [FindAbove] public partial GameController? GameController { get; }

    public CameraState State { get; private set; }

    PlayerController? PlayerController => GameController?.PlayerController;

    /// <summary>
    /// The part of its way to the flyer that the camera goes, from 0 to 1. While the flyer is dragged near the middle of the picture the
    /// camera stands still, so that the land doesn't slide away under the finger.
    /// </summary>
    public float DeadZoneMultiplier
    {
        get
        {
            if (State != CameraState.Player || PlayerController is not { IsDragging: true } player || Camera is not { } camera || player.Collider is not { } body)
                return 1;
            Vector3 flyer = body.Bounds.Center;
            Vector3 middle = camera.SceneToScreen(m_PositionCurrent with { Z = flyer.Z });
            float offset = MathF.Max(Vector3.Distance(camera.SceneToScreen(flyer), middle), Vector3.Distance(camera.SceneToScreen(player.PositionTarget), middle));
            float height = camera.PixelArea.Height, still = height / 8, full = height / 2;
            return Math.Clamp((offset - still) / (full - still), 0, 1);
        }
    }

    /// <summary>Glides to where an action takes the flyer in, the shorter way round the land, and calls when the camera is there.</summary>
    public void Snap(CameraBlocking blocking, Action? completion)
    {
        // A portal leads far away, and the child wants to see where.
        bool isPortal = blocking.FindAbove<PortalController>() is not null;
        (float speed, float longest) = isPortal ? (2, 2.5f) : (3, 1);
        Vector3 goal = CalculateWrappedPosition(blocking.InPosition);
        float duration = MathF.Min(Vector3.Distance(goal, m_PositionCurrent) / speed, longest);
        // Ends an earlier glide, or a shake.
        StopAllRoutines();
        if (duration < 1e-5f)
        {
            Idle();
            Jump(goal);
            completion?.Invoke();
        }
        else
        {
            if (!m_SnapMarker.Exists())
                m_SnapMarker = new SceneObject("CameraSnap");
            m_SnapMarker.Transform.Position = m_PositionCurrent;
            (State, m_OtherTransform) = (CameraState.Other, m_SnapMarker.Transform);
            StartRoutine(Glide(m_SnapMarker, m_PositionCurrent, goal, duration, isPortal, completion));
        }
        LateUpdate();
    }

    /// <summary>Jumps to where an action has the flyer, and then follows the way that the action has for the camera, if there is one.</summary>
    public void Trap(CameraBlocking blocking)
    {
        Jump(blocking.InPosition);
        CameraTracking tracking = blocking.Tracking;
        tracking.Transform.Position = m_PositionCurrent;
        (State, m_OtherTransform) = (CameraState.Other, tracking.Transform);
        if (tracking.Motion is not { } motion)
            return;
        motion.Stop();
        motion.Rewind();
        motion.Play();
    }

    /// <summary>Follows the flyer again, from where the action lets it out.</summary>
    public void Release(CameraBlocking blocking)
    {
        Jump(blocking.OutPosition);
        Follow();
    }

    /// <summary>Follows the flyer again, from where the camera is.</summary>
    public void ReleaseEarly(CameraBlocking? blocking)
    {
        Jump(Transform.Position);
        Follow();
    }

    /// <summary>Leaves the flyer again for the way that an action has for the camera, from where it was left, and catches up with that softly.</summary>
    internal void GoOn(CameraBlocking blocking)
    {
        (State, m_OtherTransform) = (CameraState.Other, blocking.Tracking.Transform);
        m_Lag = FollowSeconds;
        blocking.Tracking.Motion?.Play();
    }

    public void Idle() => (State, m_OtherTransform) = (CameraState.Idle, null);

    public void Shake(float amount, float duration) => StartRoutine(ShakeFor(amount, duration));

    /// <summary>Moves the camera by whole laps of the land, where everything looks the same.</summary>
    public void Wrap(int dx, int dy)
    {
        Vector3 shift = CalculateWrappedPosition(dx, dy) - m_PositionCurrent;
        m_PositionCurrent += shift;
        m_PositionTarget += shift;
        Transform.Position = m_PositionCurrent;
    }

    /// <summary>Moves a position by a lap of the land, where everything looks the same, if that brings it nearer to the camera.</summary>
    public Vector3 CalculateWrappedPosition(Vector3 position)
    {
        return new(Nearest(position.X, m_PositionCurrent.X, Game.WidthInMeters), Nearest(position.Y, m_PositionCurrent.Y, Game.HeightInMeters), position.Z);

        static float Nearest(float at, float from, float lap) => MathF.Abs(at - from) > lap / 2 ? at - MathF.CopySign(lap, at - from) : at;
    }

    public Vector3 CalculateWrappedPosition(int dx, int dy) => m_PositionCurrent + new Vector3(Game.WidthInMeters * dx, Game.HeightInMeters * dy, 0);

    /// <summary>Moves a position up or down until neither the underside of the ground nor the end of the sky is seen from there.</summary>
    public Vector3 ClampPosition(Vector3 position)
    {
        Vector3 rig = Transform.Position;
        if (Camera is not { } camera)
            return position with { Z = rig.Z };
        float half = (camera.ViewportToScene(new(0, 1, -rig.Z)).Y - camera.ViewportToScene(new(0, 0, -rig.Z)).Y) / 2;
        return new(position.X, MathF.Min(MathF.Max(position.Y, half), Game.HeightInMeters - half), rig.Z);
    }

    protected override void Start()
    {
        Vector3 flyer = PlayerController?.Transform.Position ?? Transform.Position;
        Jump(flyer with { Z = Depth });
        Follow();
        Camera?.Clear = CameraClear.Color;
    }

    protected override void LateUpdate()
    {
        if (State == CameraState.Player && PlayerController is { } player)
        {
            m_PositionTarget = ClampPosition(player.Transform.Position) with { Z = Depth };
            Vector3 goal = m_PositionCurrent + (m_PositionTarget - m_PositionCurrent) * DeadZoneMultiplier;
            m_PositionCurrent = Smoothing.Follow(m_PositionCurrent, goal, ref m_PositionVelocity, FollowSeconds, Clock.Delta);
        }
        else if (State == CameraState.Other && m_OtherTransform.OrNull() is { } other)
        {
            m_PositionTarget = other.Position with { Z = -MathF.Abs(other.Position.Z) };
            m_Lag = MathF.Max(LockSeconds, m_Lag - Clock.Delta / 2);
            m_PositionCurrent = Smoothing.Follow(m_PositionCurrent, m_PositionTarget, ref m_PositionVelocity, m_Lag, Clock.Delta);
        }
        Transform.Position = m_PositionCurrent;
    }

    protected override void Disabled() => m_SnapMarker.OrNull()?.Destroy();

    void Follow() => (State, m_OtherTransform) = (CameraState.Player, null);

    void Jump(Vector3 position)
    {
        m_PositionCurrent = position;
        m_PositionTarget = position;
        m_PositionVelocity = Vector3.Zero;
        Transform.Position = position;
    }

    static IEnumerator Glide(SceneObject marker, Vector3 from, Vector3 to, float duration, bool isPortal, Action? completion)
    {
        for (float elapsed = 0; elapsed < duration && marker.Exists(); elapsed += Clock.Delta)
        {
            float done = elapsed / duration;
            marker.Transform.Position = isPortal ? Exponential.EaseInOut(from, to, done) : Cubic.EaseInOut(from, to, done);
            yield return null;
        }
        marker.OrNull()?.Transform.Position = to;
        completion?.Invoke();
    }

    IEnumerator ShakeFor(float amount, float duration)
    {
        if (Camera is not { } camera)
            yield break;
        float side = 1;
        try
        {
            for (float elapsed = 0; elapsed < duration; elapsed += Clock.Delta)
            {
                float done = Math.Clamp(elapsed / duration, 0, 1);
                side = -side;
                camera.Transform.LocalAngles = new(0, 0, side * Cubic.EaseOut(2.5f * amount, 0, done));
                (float sin, float cos) = MathF.SinCos(Chance.Value * MathF.Tau);
                camera.Transform.LocalPosition = new Vector3(cos, sin, 0) * Cubic.EaseOut(0.1f * amount, 0, done);
                yield return null;
            }
        }
        finally
        {
            // A glide ends the shake early, and the land would stay askew.
            if (camera.Exists())
                (camera.Transform.LocalRotation, camera.Transform.LocalPosition) = (Quaternion.Identity, Vector3.Zero);
        }
    }
}
