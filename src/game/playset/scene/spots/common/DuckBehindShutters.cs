using DezoPlayset.Core;
using DezoPlayset.Sockets;

namespace DezoPlayset.Spots.Common;

/// <summary>Lets whoever is at a window duck while its shutters close, so that no hat looks out over them.</summary>
public sealed partial class DuckBehindShutters : SocketCompanion
{
    /// <summary>How far the shutters have closed when somebody begins to duck, as a part of their way.</summary>
    const float Soonest = 0.3f;

    /// <summary>The shutter that is closed at its upper stop.</summary>
    [SceneData] public partial SlidingPanel? Left { get; set; }

    /// <summary>The shutter that is closed at its lower stop.</summary>
    [SceneData] public partial SlidingPanel? Right { get; set; }

    /// <summary>The size of whoever looks out of the window, as a part of their own.</summary>
    [SceneData] public float Size { get; set; } = 1;

    /// <summary>Their size behind closed shutters: with all the hats that a head takes, they are no higher than these.</summary>
    [SceneData] public float DuckedSize { get; set; }

    Moveable? LeftBody => Left?.Moveable;
    Moveable? RightBody => Right?.Moveable;

    protected override void Enabled() => Duck();

    [ListensTo(nameof(LeftBody), nameof(Moveable.OnDidMove))]
    void OnDidMoveLeft(Moveable moved, Vector2 delta) => Duck();

    [ListensTo(nameof(RightBody), nameof(Moveable.OnDidMove))]
    void OnDidMoveRight(Moveable moved, Vector2 delta) => Duck();

    void Duck()
    {
        float closed = Math.Min(Left?.Progress ?? 0, 1 - (Right?.Progress ?? 1));
        Socket?.Scale = float.Lerp(Size, DuckedSize, Math.Clamp((closed - Soonest) / (1 - Soonest), 0, 1));
    }
}
