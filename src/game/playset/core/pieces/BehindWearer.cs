using DezoCore.Depth;
using DezoPlayset.Sockets;

namespace DezoPlayset.Pieces;

/// <summary>The far side of a wreath. On somebody's head it lies behind that; anywhere else it lies where its author put it.</summary>
public sealed partial class BehindWearer : Component
{
    [FindAbove] partial Socketable? Socketable { get; }
    [FindAbove] partial Layer? Layer { get; }

    protected override void Enabled() => LieDown();

    [ListensTo(nameof(Socketable))]
    void OnDidAttach(Socket socket, Socketable worn) => LieDown();

    [ListensTo(nameof(Layer))]
    void OnDepthDidChange(Layer layer) => LieDown();

    void LieDown()
    {
        // Between the wearer and whatever lies behind.
        float? depth = Socketable?.Socket?.Socketable?.Layer?.Transform.Position.Z + Layer.Spacing / 2;
        Transform.LocalPosition = Transform.LocalPosition with { Z = 0 };
        if (depth is { } behind)
            Transform.Position = Transform.Position with { Z = behind };
    }
}
