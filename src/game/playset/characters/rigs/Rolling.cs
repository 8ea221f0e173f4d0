using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Parallax;
using DezoPlayset.Sockets;

namespace DezoPlayset.Rigs;

/// <summary>
/// Turns a wheel as far as the ground passes by below its body, unless a finger carries the body through the air, or it rides on another.
/// The end point of the wheel lies on its rim.
/// </summary>
public sealed partial class Rolling : RigPart
{
    /// <summary>How high above its last ground a held body still lets the wheel roll, in scene units. Whoever pulls something along a path that falls away hardly raises it.</summary>
    const float Clearance = 0.05f;

    Vector2? m_Place;

    /// <summary>How high the body was when it last stood.</summary>
    float m_Ground = float.NegativeInfinity;

    [SceneData, Find] public partial Rotatable? Rotatable { get; set; }

    [FindAbove] partial Moveable? Body { get; }

    /// <summary>The scenery, from which the way of the body is seen: what is held at the side of the screen stays there, and the view moves the ground.</summary>
    [FindAbove] partial ParallaxProjector? Scenery { get; }

    /// <summary>How high the wheel is shown, as a part of its own size. Seen from the front, it is narrower than that.</summary>
    float Height => Transform.Parent?.ToSceneVector(Vector3.UnitY).Length() ?? 1;

    public override void UpdateDriver()
    {
        if (Body is not { } body || Rotatable is not { LocalLength: > 0 and float radius } wheel)
            return;
        Vector2 place = Scenery?.Transform.ToLocalPoint(body.Transform.Position).AsVector2() ?? body.Position;
        Vector2 way = place - (m_Place ?? place);
        m_Place = place;
        bool isOnGround = body.Find<Floorable>() is { CurrentFloor: not null };
        if (isOnGround)
            m_Ground = place.Y;
        bool isCarried = !isOnGround && body.Find<Grabbable>() is { IsGrabbed: true } && (way.Y > 0 || place.Y - m_Ground > Clearance);
        if (way.X != 0 && !isCarried && body.Find<Socketable>()?.Socket?.Owner is null)
            wheel.Radians -= way.X / (radius * Height);
    }

    protected override void Enabled()
    {
        (m_Place, m_Ground) = (null, float.NegativeInfinity);
        base.Enabled();
    }
}
