using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Sockets;
using DezoTouch;

namespace DezoPlayset.Audio;

/// <summary>What a piece sounds like when it is let go, and when it comes down: the harder, the louder.</summary>
public sealed partial class PieceAudio : GrabListener
{
    /// <summary>
    /// The shortest time since the piece last came down, in seconds, after which a landing is heard. A piece that a hand drags over the
    /// ground comes down every few frames, and has landed only once.
    /// </summary>
    const float TimeInAir = 0.12f;

    /// <summary>The volume of a piece that snaps into its place, as a part of the one that its author gave the sound, however fast it came.</summary>
    const float SnapVolume = 0.5f;

    float m_LastLanding = float.NegativeInfinity;

    /// <summary>Raised when the piece has come down, with its speed.</summary>
    public event Action<float>? OnDidLand;

    [SceneData] public partial SceneObject? ReleaseAudio { get; set; }
    [SceneData] public partial SceneObject? LandAudio { get; set; }

    /// <summary>Up to this speed the piece lands without a sound; from <see cref="LoudSpeed"/> on it is as loud as it gets.</summary>
    [SceneData] public float SilentSpeed { get; set; }
    [SceneData] public float LoudSpeed { get; set; }

    [Find] partial Floorable? Floorable { get; }
    [Find] partial Socketable? Socketable { get; }

    protected override void OnRelease(Grabbable grabbable, Touch touch) => AudioUtil.PlayAudio(ReleaseAudio);

    [ListensTo(nameof(Floorable))]
    void OnWillApplyFloor(Floorable floorable, FloorPoint point)
    {
        bool hasFlown = Clock.Now - m_LastLanding > TimeInAir;
        m_LastLanding = Clock.Now;
        float speed = -Vector2.Dot(floorable.Moveable?.Velocity ?? default, point.Normal);
        if (!hasFlown || speed <= SilentSpeed)
            return;
        AudioUtil.PlayAudio(LandAudio, Math.Clamp(speed / LoudSpeed, 0.15f, 1));
        OnDidLand?.Invoke(speed);
    }

    [ListensTo(nameof(Socketable))]
    void OnDidAttach(Socket socket, Socketable piece)
    {
        // What is put in place before the playset begins has been there all the time.
        if (MusicManager.IsEnabled && SocketSnapper.FindInstance(socket) is { IsSilent: false })
            AudioUtil.PlayAudio(LandAudio, SnapVolume);
    }
}
