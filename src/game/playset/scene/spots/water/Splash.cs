using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Sockets;

namespace DezoPlayset.Spots.Water;

/// <summary>Lets the water be seen and heard when something comes to its socket.</summary>
public sealed partial class Splash : SocketCompanion
{
    /// <summary>The sound of what weighs less than <see cref="LargeMass"/>; <see cref="LargeAudio"/> is that of the rest.</summary>
    [SceneData] public partial SceneObject? SmallAudio { get; set; }
    [SceneData] public partial SceneObject? LargeAudio { get; set; }
    [SceneData] public float LargeMass { get; set; }

    /// <summary>The drops that rise where the thing is.</summary>
    [SceneData] public partial ParticleSystem? Drops { get; set; }

    [ListensTo(nameof(Socket))]
    void OnDidAttach(Socket socket, ISocketable piece)
    {
        // Whoever is there when the playset begins hasn't just fallen in.
        if (!MusicManager.IsEnabled)
            return;
        AudioUtil.PlayAudio(piece.Mass + SocketUtil.GetNestedChildMass(piece) < LargeMass ? SmallAudio : LargeAudio);
        if (Drops is not { } drops || MoveableUtil.GetMoveable(piece) is not { } body)
            return;
        drops.Transform.Position = drops.Transform.Position with { X = body.Position.X };
        drops.Play();
    }
}
