using DezoPlayset.Flooring;
using DezoPlayset.Pieces;

namespace DezoPlayset.Sockets;

/// <summary>Lets what is seen of a piece glide to a new place in a few steps. The piece itself is there at once: where it has snapped, or on the floor that has caught it from below.</summary>
public sealed partial class SnapGlide : PieceLookDriver
{
    /// <summary>The part of the way that a step covers.</summary>
    const float Response = 0.35f;

    const float SmallestSquared = 1e-4f;

    /// <summary>The shortest way up onto a floor that is glided, in scene units: whoever only lands was above the floor a step ago, or hardly below it.</summary>
    const float SmallestClimb = 0.1f;

    Vector2 m_Way, m_Below;
    float m_Fall;

    /// <summary>Where the piece was before its socket took it. One that comes out of stock, where it sleeps, was nowhere, and rises out of its place.</summary>
    Vector2? m_From;

    /// <summary>What is seen of the piece. It lies below the piece, at its origin.</summary>
    [SceneData] public partial Transform? Look { get; set; }

    [Find] partial Socketable? Socketable { get; }
    [Find] partial Floorable? Floorable { get; }

    public override void UpdateDriver()
    {
        if (m_Way != Vector2.Zero)
            Show(m_Way.LengthSquared() < SmallestSquared ? Vector2.Zero : m_Way * (1 - Response));
    }

    protected override void Disabled()
    {
        base.Disabled();
        m_From = null;
        Show(Vector2.Zero);
    }

    [ListensTo(nameof(Socketable))]
    void OnWillAttach(Socket socket, Socketable piece) => m_From = piece.Transform.Position.AsVector2();

    [ListensTo(nameof(Socketable))]
    void OnDidAttach(Socket socket, Socketable piece)
    {
        if (SocketSnapper.FindInstance(socket) is not null)
            Show(m_Way + Transform.ToLocalVector(((m_From ?? socket.Position) - piece.Transform.Position.AsVector2()).AsVector3()).AsVector2());
    }

    [ListensTo(nameof(Floorable))]
    void OnWillApplyFloor(Floorable piece, FloorPoint point) => (m_Below, m_Fall) = (Transform.Position.AsVector2(), -piece.Moveable?.Velocity.Y ?? 0);

    [ListensTo(nameof(Floorable))]
    void OnDidApplyFloor(Floorable piece, FloorPoint point)
    {
        Vector2 climb = Transform.Position.AsVector2() - m_Below;
        if (climb.Y > SmallestClimb + m_Fall)
            Show(m_Way - Transform.ToLocalVector(climb.AsVector3()).AsVector2());
    }

    void Show(Vector2 way)
    {
        m_Way = way;
        Look?.LocalPosition = new(way, Look.LocalPosition.Z);
    }
}
