using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Sockets;

namespace DezoPlayset.Spots;

/// <summary>
/// Tips to the side on which more weighs, counted from the origin of its socket, and stays as it is when it is empty. A spring
/// moves the plank and with it the floor; what stands there rides along.
/// </summary>
public sealed partial class SeeSaw : SocketCompanion, ISpotDriver
{
    /// <summary>The greatest speed of somebody who is pushed aside by others, in scene units a step. What is thrown is faster, and slides off.</summary>
    const float Shove = 0.04f;

    Cached<FloorSegment> m_Floor;

    [SceneData] public partial RotationSpring? Spring { get; set; }

    /// <summary>The angle at which the spring rests when the left side is down.</summary>
    [SceneData] public float LeftAngle { get; set; }
    [SceneData] public float RightAngle { get; set; }

    /// <summary>How much more one side has to weigh than the other to come all the way down.</summary>
    [SceneData] public float FullLoad { get; set; } = 1;

    /// <summary>
    /// The distance from the middle at which all of the mass counts. Three who have to stand close together still outweigh one at the end.
    /// </summary>
    [SceneData] public float Lever { get; set; } = 1;

    /// <summary>How far from the middle there is room. Whoever is pushed aside holds on there.</summary>
    [SceneData] public float Reach { get; set; } = float.PositiveInfinity;

    public int DriverPriority => 0;

    public void UpdateDriver()
    {
        if (Socket is not { IsEmpty: false } socket || Spring is not { } spring)
            return;
        float load = 0;
        FloorSegment? floor = m_Floor.Get(socket, FloorSegment.FindInstance);
        foreach (ISocketable piece in socket.GetContents())
        {
            load += (piece.Mass + SocketUtil.GetNestedChildMass(piece)) * Math.Clamp((piece.Moveable?.LocalPosition.X ?? 0) / Lever, -1, 1);
            HoldOn(piece.Moveable);
            FloorableUtil.GetFloorable(piece)?.SnapToFloor(floor);
        }
        spring.RestAngle = float.Lerp(LeftAngle, RightAngle, Math.Clamp(load / FullLoad, -1, 1) / 2 + 0.5f);
    }

    void HoldOn(Moveable? body)
    {
        if (body.Exists() && Math.Abs(body.LocalPosition.X) is var way && way > Reach && Math.Abs(body.LocalVelocity.X) < Shove)
            body.LocalPosition = body.LocalPosition with { X = MathF.CopySign(Reach, body.LocalPosition.X) };
    }

    protected override void Enabled() => SpotManager.Instance?.AddDriver(this);
    protected override void Disabled() => SpotManager.Instance?.RemoveDriver(this);
}
