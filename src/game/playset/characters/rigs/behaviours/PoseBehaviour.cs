using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Sockets;

namespace DezoPlayset.Rigs.Behaviours;

/// <summary>
/// Shows a body in another position for as long as it is active: lying down, or hanging from a hand. What the head carries goes
/// over to the head of the other body, and so does a face that lives on.
/// </summary>
public sealed partial class PoseBehaviour : Component, IRigBehaviour
{
    [SceneData] public partial SceneObject? Usual { get; set; }
    [SceneData] public partial SceneObject? Other { get; set; }

    /// <summary>The place on the head for what that carries. The heads of the two bodies are drawn around the same joint.</summary>
    [SceneData] public partial PartAnchor? Carried { get; set; }
    [SceneData] public partial PartDock? UsualHead { get; set; }
    [SceneData] public partial PartDock? OtherHead { get; set; }

    /// <summary>The face that the usual head shares with the other one; none where that is drawn with a face of its own.</summary>
    [SceneData] public partial SceneObject? Face { get; set; }

    /// <summary>The middle of the other body's face, if it is far from where the usual one has its own.</summary>
    [SceneData] public partial Transform? OtherFace { get; set; }

    /// <summary>What holds both bodies. It springs from the height of the one that goes to that of the one that comes, so that nobody jumps.</summary>
    [SceneData] public partial Stretchable? Whole { get; set; }

    /// <summary>The height of the other body, as a part of that of the usual one.</summary>
    [SceneData] public float Height { get; set; } = 1;

    /// <summary>Whether there is only room for the other body on a floor, not on a seat or on somebody's head.</summary>
    [SceneData] public bool NeedsFloor { get; set; }

    /// <summary>What is seen on the usual body instead, where there is no room for the other one.</summary>
    [SceneData] public partial SceneObject? Token { get; set; }

    [FindAbove] partial IFloorable? Piece { get; }

    public void Activate()
    {
        if (!NeedsFloor || FloorableUtil.IsFloored(Piece))
            Show(Other, Usual, OtherHead);
        else
            Token?.IsActive = true;
    }

    public void Deactivate()
    {
        Token?.IsActive = false;
        // Who fell asleep in a hand kept the body that hangs there.
        if (Other is { IsActive: true })
            Show(Usual, Other, UsualHead);
    }

    public void UpdateBehaviour()
    {
        // Others can push a sleeper off the floor, such as from the jetty into the water.
        if (NeedsFloor && Other is { IsActive: true } && !FloorableUtil.IsFloored(Piece)
            && SocketableUtil.GetSocketable(Piece)?.Socket is { } place && place != SocketManager.Instance?.AirSocket)
        {
            Deactivate();
            Activate();
        }
    }

    void Show(SceneObject? shown, SceneObject? hidden, PartDock? head)
    {
        if (hidden is { IsActive: true })
        {
            // It comes back as it is drawn, not as it swung when it went.
            foreach (RotationSpring spring in hidden.FindAllBelow<RotationSpring>())
                spring.Settle();
            hidden.IsActive = false;
            Whole?.StretchScale *= shown == Other ? 1 / Height : Height;
        }
        shown?.IsActive = true;
        if (OtherFace is { } elsewhere)
            AlignableUtil.GetAnchor<FaceAnchor>(Piece)?.Elsewhere = shown == Other ? elsewhere : null;
        if (Face is { } face && head is not null)
        {
            int order = face.Transform.SiblingIndex;
            face.Transform.SetParent(head.Transform, keepScenePosition: false);
            face.Transform.SiblingIndex = order;
        }
        if (Carried is not { } carried)
            return;
        Vector2 place = carried.AnchorPoint;
        carried.Dock = head;
        carried.AnchorPoint = place;
        carried.Find<AlignWithDock>()?.Dock = head;
    }
}
