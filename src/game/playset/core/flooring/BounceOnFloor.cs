using DezoPlayset.Core;

namespace DezoPlayset.Flooring;

/// <summary>Lets a piece that falls jump off the floor again, a little lower each time. One that a finger holds stays down.</summary>
public sealed partial class BounceOnFloor : Component
{
    /// <summary>The speed of the smallest jump, in scene units a step. A lower one would hardly be seen.</summary>
    const float SmallestSpeed = 0.05f;

    /// <summary>The part of the speed along the floor that is lost in a jump.</summary>
    const float Friction = 0.2f;

    float m_Speed;

    /// <summary>The part of the speed that is left after a jump.</summary>
    [SceneData] public float Bounciness { get; set; }

    [Find] partial Floorable? Floorable { get; }

    [ListensTo(nameof(Floorable))]
    void OnWillApplyFloor(Floorable floorable, FloorPoint point) =>
        m_Speed = -Vector2.Dot(floorable.Moveable!.Velocity, point.Normal) * Bounciness;

    [ListensTo(nameof(Floorable))]
    void OnDidApplyFloor(Floorable floorable, FloorPoint point)
    {
        if (m_Speed < SmallestSpeed || Find<Grabbable>() is { IsGrabbed: true })
            return;
        floorable.ClearFloor();
        floorable.Moveable!.Velocity = floorable.Moveable.Velocity * (1 - Friction) + m_Speed * point.Normal;
    }
}
