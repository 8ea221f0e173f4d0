using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Rigs;
using DezoPlayset.Sockets;
using DezoUtils;

namespace DezoPlayset.Pieces;

/// <summary>
/// Lets a piece swing only while a finger carries it, tilts it with the ground on which it stands, and puts its shadow on the
/// floor below it, the smaller the higher it is. Who stands on another piece swings and tilts with it, and has no shadow;
/// neither has what hangs in a tree or stands on a machine or something narrow.
/// </summary>
public sealed partial class Posture : PieceLookDriver
{
    /// <summary>The part of the way to its new angle that the body leans in a step.</summary>
    const float LeanResponse = 0.3f;

    /// <summary>The smallest difference from the new angle that can be seen, in degrees. Below it, the lean ends.</summary>
    const float SmallestLean = 0.05f;

    /// <summary>Where it stands or hangs once the lean has ended. While it stays there, a step has nothing to do.</summary>
    Vector2? m_Settled;

    Socket? m_Home;
    bool m_IsInFixedPlace, m_StandsThere;

    /// <summary>What the piece could fall on.</summary>
    [SceneData] public partial IFloor? Floor { get; set; }
    [SceneData] public partial Transform? Shadow { get; set; }

    /// <summary>The height above the floor from which on there is no shadow, in scene units.</summary>
    [SceneData] public float Reach { get; set; }

    /// <summary>The part of the piece that tilts with the ground, around its origin.</summary>
    [SceneData] public partial Transform? Body { get; set; }

    /// <summary>What makes the piece swing.</summary>
    [SceneData] public partial MotionReactor? Reactor { get; set; }

    [Find] partial Floorable? Floorable { get; }
    [Find] partial Socketable? Socketable { get; }

    public override void UpdateDriver()
    {
        if (Floorable is not { FootAnchor: { } foot } floorable)
            return;
        IFloor? ground = floorable.CurrentFloor;
        Socketable? lowest = Socketable?.Root;
        bool isHung = lowest == Socketable && IsInFixedPlace(), isAtRest = ground is not null || isHung;
        if (isAtRest && m_Settled == floorable.Moveable?.LocalPosition)
            return;
        Vector2 place = foot.Position;
        FloorPoint below = lowest != Socketable || isHung ? default
            : ground?.GetFloorAt(place.X) ?? Floor?.GetFloorBetween(place, place - new Vector2(0, Reach)) ?? default;
        float slope = below.Floor is null ? 0 : MathF.Atan2(-below.Normal.X, below.Normal.Y) * Angles.ToDegrees;
        if (Shadow is { } shadow)
        {
            float size = below.Floor switch
            {
                null => isHung && m_StandsThere ? 1 : 0,
                FloorPath { IsNarrow: true } => 0,
                _ => 1 - Math.Max(0, place.Y - below.Position.Y) / Reach,
            };
            // While the piece is up in the air, its shadow lies behind those who stand there.
            float depth = (ground is null ? below.Floor as Component : null)?.Transform.Position.Z ?? Transform.Position.Z;
            shadow.Position = new(below.Floor is null ? place : below.Position, depth);
            (shadow.LocalScale, shadow.LocalAngles) = (new(size, size, 1), new(0, 0, slope));
        }
        Reactor?.IsEnabled = !isAtRest && lowest?.Find<Grabbable>() is { IsGrabbed: true };
        m_Settled = Lean(ground is null ? 0 : slope) && isAtRest ? floorable.Moveable?.LocalPosition : null;
    }

    /// <summary>Whether the piece hangs or stands in a fixed place, such as on a branch or a machine. Looked up once for each place.</summary>
    bool IsInFixedPlace()
    {
        if (Socketable?.Socket is var home && home != m_Home)
        {
            // Seen from its parent, it can be where it was in the old place; and what comes from stock hasn't been in the air in between.
            m_Settled = null;
            SocketSnapper? snapper = SocketSnapper.FindInstance(home);
            m_Home = home;
            m_IsInFixedPlace = snapper is not null;
            m_StandsThere = snapper is { IsOnGround: true };
        }
        return m_IsInFixedPlace;
    }

    /// <summary>Turns the body a step towards the angle; true once it has reached it.</summary>
    bool Lean(float to)
    {
        if (Body is not { } body)
            return true;
        float missing = MathUtil.WrappedAngle(to - body.LocalAngles.Z);
        bool isThere = Math.Abs(missing) < SmallestLean;
        body.LocalAngles = new(0, 0, to - (isThere ? 0 : missing * (1 - LeanResponse)));
        return isThere;
    }
}
