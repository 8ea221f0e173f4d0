using DezoPlayset.Core;
using DezoPlayset.Rigs;
using DezoPlayset.Sockets;

namespace DezoPlayset.Pieces;

/// <summary>
/// A socket on a part that swings. What it holds turns with the part; the more it is, the heavier the part, and the longer the lever
/// on which that swings.
/// </summary>
public sealed partial class RiggedSocket : SocketCompanion
{
    /// <summary>What carries the socket, if it turns.</summary>
    [SceneData] public partial Rotatable? Rotatable { get; set; }

    /// <summary>What carries the socket, if it stretches.</summary>
    [SceneData] public partial Stretchable? Stretchable { get; set; }

    // The length and the masses while nothing is held; 0 takes what is found at first.

    [SceneData] public float RotatableLength { get; set; }
    [SceneData] public float RotatableMass { get; set; }
    [SceneData] public float StretchableMass { get; set; }

    [Find] partial IAnchor? Anchor { get; }

    protected override void Enabled() => Weigh();

    [ListensTo(nameof(Anchor))]
    void OnDidApplyAnchor(IAnchor anchor)
    {
        if (anchor.Dock is { } dock)
            Socket?.Transform.Rotation = dock.Transform.Rotation;
    }

    [ListensTo(nameof(Socket))]
    void OnDidAttachInChildren(Socket socket, ISocketable piece) => Weigh();

    [ListensTo(nameof(Socket))]
    void OnDidDetachInChildren(Socket socket, ISocketable piece) => Weigh();

    void Weigh()
    {
        int count = Socket?.NestedChildCount ?? 0;
        if (Rotatable is { } turning)
        {
            RotatableLength = RotatableLength == 0 ? turning.LocalLength : RotatableLength;
            RotatableMass = RotatableMass == 0 ? turning.Mass : RotatableMass;
            turning.LocalLength = RotatableLength * (2 - Math.Min(1, 1f / (count * count * count)));
            turning.Mass = RotatableMass * (count + 1);
        }
        if (Stretchable is { } stretching)
        {
            StretchableMass = StretchableMass == 0 ? stretching.Mass : StretchableMass;
            stretching.Mass = StretchableMass * (count + 1);
        }
    }
}
