using DezoPlayset.Core;
using DezoPlayset.Effects;
using DezoPlayset.Effects.Scaling;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;

namespace DezoPlayset.Spots;

/// <summary>
/// Where a machine gives back what can be filled, such as a glass below its tap. Everything else comes out where things go in.
/// </summary>
public sealed partial class Outlet : SocketCompanion
{
    [SceneData] public partial MapPieceSpawnerDriver? Machine { get; set; }

    /// <summary>The particles that greet what comes out here. <see cref="InletParticles"/> greet what comes out where things go in.</summary>
    [SceneData] public partial ParallaxParticles? Particles { get; set; }
    [SceneData] public partial ParallaxParticles? InletParticles { get; set; }

    Socket? Inlet => Machine?.Socket;

    [ListensTo(nameof(Inlet))]
    void OnWillAttach(Socket inlet, ISocketable piece)
    {
        // What the machine gives back comes from stock, where it sleeps; whatever a finger puts in is awake.
        if (Machine is not { IsArmed: true } machine || Socket is not { } outlet || MoveableUtil.GetTransform(piece)?.SceneObject is not { IsActiveInTree: false } made)
            return;
        Filling? glass = made.Find<Filling>();
        machine.Particles = glass is null ? InletParticles : Particles;
        if (glass is null)
            return;
        // The last one makes room.
        if (outlet.GetFirstContent() is { } last)
            DetacherUtil.Detach(outlet, last);
        outlet.Attach(piece);
        glass.Begin();
    }
}
