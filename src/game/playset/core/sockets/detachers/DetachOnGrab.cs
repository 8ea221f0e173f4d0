using System.Collections;
using DezoPlayset.Core;
using DezoPlayset.Eating;
using DezoTouch;

namespace DezoPlayset.Sockets;

/// <summary>Takes a piece out when a finger grabs it.</summary>
public sealed partial class DetachOnGrab : Detacher
{
    const float TapReach = 0.1f;

    public enum DetachMode
    {
        Immediate = 0,
        /// <summary>A tap leaves the piece where it is; a press or a drag takes it out.</summary>
        TapDeferred = 1,
    }

    [SceneData] public DetachMode Mode { get; set; }

    /// <summary>Whether it leaves everything but food in its place.</summary>
    [SceneData] public bool TakesOnlyFood { get; set; }

    protected override void Reset() => Mode = DetachMode.TapDeferred;

    protected override void OnPieceGrab(Socket socket, ISocketable piece, Grabbable grabbable, Touch touch)
    {
        if (TakesOnlyFood && !EdibleUtil.IsEdible(piece))
            return;
        if (Mode == DetachMode.Immediate)
            Detach(socket, piece);
        else
            StartRoutine(DetachAfterTap(socket, piece, grabbable, touch));
    }

    IEnumerator DetachAfterTap(Socket socket, ISocketable piece, Grabbable grabbable, Touch touch)
    {
        while (IsTap(grabbable, touch))
            yield return null;
        if (grabbable.Exists() && grabbable.IsGrabbed && socket.Exists() && socket.Contains(piece))
            Detach(socket, piece);
    }

    static bool IsTap(Grabbable grabbable, Touch touch) => grabbable.Exists() && grabbable.Touch == touch && touch.IsTap
        && (grabbable.TouchPosition - grabbable.Position - grabbable.GrabOffset).LengthSquared() < TapReach * TapReach;
}
