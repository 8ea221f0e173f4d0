using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Parallax;
using DezoPlayset.Sockets;

namespace DezoPlayset.Rigs;

/// <summary>
/// Rolls as far as the ground passes by below its body, unless a finger carries that through the air, or it rides on another. The
/// end point lies on the rim.
/// </summary>
public sealed partial class Rolling : RigPart
{
    /// <summary>In scene units. Whoever pulls something along the ground lifts it a little here and there.</summary>
    const float Clearance = 0.3f;

    Vector2? m_Place;

    /// <summary>How high the body was when it last stood.</summary>
    float m_Ground = float.NegativeInfinity;

    [SceneData, Find] public partial Rotatable? Rotatable { get; set; }

    [FindAbove] partial Moveable? Body { get; }

    /// <summary>What is held at the side of the screen stays there, and the view moves the ground.</summary>
    [FindAbove] partial ParallaxProjector? Scenery { get; }

    /// <summary>How high it is shown, as a part of its own size. Seen from the front, a wheel is narrower than that.</summary>
    float Height => Transform.Parent?.ToSceneVector(Vector3.UnitY).Length() ?? 1;

    public override void UpdateDriver()
    {
        if (Body is not { } body || Rotatable is not { LocalLength: > 0 and float radius } wheel)
            return;
        Vector2 place = Scenery?.Transform.ToLocalPoint(body.Transform.Position).AsVector2() ?? body.Position;
        float way = place.X - (m_Place ?? place).X;
        m_Place = place;
        if (body.Find<Floorable>() is { CurrentFloor: not null })
            m_Ground = place.Y;
        bool isCarried = body.Find<Grabbable>() is { IsGrabbed: true } && place.Y - m_Ground > Clearance;
        if (way != 0 && !isCarried && body.Find<Socketable>()?.Socket?.Owner is null)
            wheel.Radians -= way / (radius * Height);
    }

    protected override void Enabled()
    {
        (m_Place, m_Ground) = (null, float.NegativeInfinity);
        base.Enabled();
    }
}
