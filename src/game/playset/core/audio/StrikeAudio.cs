using DezoPlayset.Core;
using DezoPlayset.Sockets;
using DezoTouch;

namespace DezoPlayset.Audio;

/// <summary>Sounds when a finger or a piece comes down on it, and not the same in its middle as at its rim.</summary>
public sealed partial class StrikeAudio : GrabListener
{
    /// <summary>The sounds, from that of the middle to that of the rim.</summary>
    [SceneData] public SceneObject?[] Audio { get; set; } = [];

    /// <summary>The distance from the middle to the rim, in scene units.</summary>
    [SceneData] public float Radius { get; set; }

    /// <summary>The socket for whatever comes down on it.</summary>
    [SceneData] public partial Socket? Top { get; set; }

    protected override void OnGrab(Grabbable grabbable, Touch touch) => Strike(grabbable.GrabOffset.X);

    [ListensTo(nameof(Top))]
    void OnWillAttach(Socket socket, ISocketable piece)
    {
        // What is put in place before the playset begins has been there all the time.
        if (MusicManager.IsEnabled && MoveableUtil.GetMoveable(piece) is { } body)
            Strike(body.Position.X - socket.Position.X);
    }

    void Strike(float offset)
    {
        if (Audio.Length > 0)
            AudioUtil.PlayAudio(Audio[Math.Clamp((int)(Math.Abs(offset) / Radius * Audio.Length), 0, Audio.Length - 1)]);
    }
}
