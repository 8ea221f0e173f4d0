using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Sockets;
using DezoTouch;

namespace DezoPlayset.Spots.Common;

/// <summary>
/// Slides between two stops when a finger drags it, and glides to the farther one when it is tapped. A driver steps it. What a
/// child sees of it needn't slide: see <see cref="PanelLeaf"/>.
/// </summary>
public sealed partial class SlidingPanel : Component
{
    /// <summary>Which axis of its parent it slides along.</summary>
    public enum Orientations { Horizontal = 0, Vertical = 1 }

    const float MIN_MASS = 1;

    /// <summary>How far from a stop a panel has to be until it counts as having left it, in scene units.</summary>
    const float StopMargin = 0.01f;

    /// <summary>The volume up to which an impact is silent, as a part of the one that its author gave the sound.</summary>
    const float SilentImpact = 0.1f;

    // The lower and the upper stop, along the axis.

    [SceneData] internal float m_StopA;
    [SceneData] internal float m_StopB;

    [SceneData] public Orientations Orientation { get; set; }
    [SceneData] public float Mass { get; set => field = Math.Max(MIN_MASS, value); } = MIN_MASS;

    /// <summary>The part of the way to the finger that it goes in a step.</summary>
    [SceneData] public float DragStiffness { get; set; }

    /// <summary>The part of the speed that is lost in each step.</summary>
    [SceneData] public float Friction { get; set; }

    /// <summary>How much farther than to the other stop a tap would send it, as a part of that way.</summary>
    [SceneData] public float TapStrength { get; set; }

    [SceneData] public partial SceneObject? ImpactAudio { get; set; }
    [SceneData] public partial SceneObject? SwipeAudio { get; set; }

    // The speeds at which the two sounds are as loud as they get.

    [SceneData] public float ImpactVolumeRange { get; set; }
    [SceneData] public float SwipeVolumeRange { get; set; }

    [Find] public partial Grabbable? Grabbable { get; }
    [Find] public partial Moveable? Moveable { get; }
    [Find] public partial SnappingForce? SnappingForce { get; }

    // Seen from the parent.

    public Vector2 StopA => m_StopA * Axis;
    public Vector2 StopB => m_StopB * Axis;

    /// <summary>Where the panel is between its stops: 0 at the lower one, 1 at the upper one.</summary>
    public float Progress => m_StopA == m_StopB ? 0 : Math.Clamp((Along(Moveable?.LocalPosition ?? default) - m_StopA) / (m_StopB - m_StopA), 0, 1);

    /// <summary>Whether the panel rests against a stop.</summary>
    public bool IsStopped { get; private set; }

    /// <summary>How fast the finger wanted it to go in the last step in which it was held.</summary>
    public Vector2 DragForce { get; set; }

    Vector2 Axis => Orientation == Orientations.Horizontal ? Vector2.UnitX : Vector2.UnitY;

    /// <summary>Moves the panel one step on.</summary>
    public void UpdateSlider()
    {
        bool isHeld = Grabbable is { IsGrabbed: true };
        if (isHeld && Moveable is { } moveable)
            DragForce = DragStiffness * Along(Grabbable!.TouchPosition - Grabbable.GrabOffset - moveable.Position) * Axis;
        UpdateSlider(isHeld, DragForce);
    }

    /// <summary>Moves the panel one step on, while another one drags it.</summary>
    public void UpdateSlider(bool isDragEnabled, Vector2 dragForce)
    {
        if (Moveable is not { } moveable)
            return;
        moveable.Velocity = isDragEnabled ? ClampedDragForce(dragForce) : moveable.Velocity * (1 - Math.Clamp(Friction, 0, 1));
        moveable.ApplyVelocity();
        StopAtEnds(moveable);
    }

    /// <summary>Sends it to the farther stop.</summary>
    public void ApplyTap()
    {
        Vector2 place = Moveable?.LocalPosition ?? default, toA = StopA - place, toB = StopB - place;
        SetVelocity(Friction * (toA.LengthSquared() > toB.LengthSquared() ? toA : toB) * (TapStrength + 1));
    }

    /// <summary>Gives the panel a velocity, seen from the parent; only what goes along the axis counts.</summary>
    public void SetVelocity(Vector2 velocity) => Moveable?.LocalVelocity = Along(velocity) * Axis;

    public void ApplyForce(Vector2 force) => SetVelocity((Moveable?.Velocity ?? default) + force / Mass);

    /// <summary>Cuts off what would pull the panel past a stop on which it rests.</summary>
    public Vector2 ClampedDragForce(Vector2 force)
    {
        if (!IsStopped || Moveable is not { } moveable)
            return force;
        float next = Along(moveable.LocalPosition + moveable.InverseTransformVector(force));
        return force + (Math.Max(0, m_StopA - next) - Math.Max(0, next - m_StopB)) * Axis;
    }

    /// <summary>Does what happens when a finger lets go, without one.</summary>
    public void SimulateOnRelease(bool isTap)
    {
        if (isTap)
            ApplyTap();
        PlaySwipeAudio();
    }

    public void PlaySwipeAudio() => AudioUtil.PlayAudio(SwipeAudio, LoudnessIn(SwipeVolumeRange));

    public void PlayImpactAudio()
    {
        if (LoudnessIn(ImpactVolumeRange) is > SilentImpact and float loudness)
            AudioUtil.PlayAudio(ImpactAudio, loudness);
    }

    [ListensTo(nameof(Grabbable))]
    void OnRelease(Grabbable grabbable, Touch touch) => SimulateOnRelease(touch.IsTap);

    /// <summary>Whatever snaps onto the panel pushes it.</summary>
    [ListensTo(nameof(SnappingForce))]
    void OnForceAt(Vector2 force, Vector2 point) => ApplyForce(force);

    void StopAtEnds(Moveable moveable)
    {
        float at = Along(moveable.LocalPosition);
        if (at > m_StopA + StopMargin && at < m_StopB - StopMargin)
            IsStopped = false;
        else if (at < m_StopA || at > m_StopB)
        {
            bool hasArrived = !IsStopped;
            IsStopped = true;
            if (hasArrived)
            {
                PlayImpactAudio();
                moveable.Velocity = Vector2.Zero;
            }
            moveable.LocalPosition += ((at < m_StopA ? m_StopA : m_StopB) - at) * Axis;
        }
    }

    float Along(Vector2 vector) => Vector2.Dot(vector, Axis);

    float LoudnessIn(float range)
    {
        float speed = Math.Abs(Along(Moveable?.Velocity ?? default));
        return range > 0 ? Math.Clamp(speed / range, 0, 1) : speed > 0 ? 1 : 0;
    }
}
