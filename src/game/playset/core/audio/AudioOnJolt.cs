using DezoPlayset.Core;
using DezoPlayset.Sockets;

namespace DezoPlayset.Audio;

/// <summary>Rattles whenever its piece is jolted: touched, shaken, put down, or moved by another piece on which it stands.</summary>
public sealed partial class AudioOnJolt : Component
{
    /// <summary>The shortest time from one rattle to the next, in seconds.</summary>
    const float Pause = 0.22f;

    /// <summary>How many times as strong a jolt counts while the piece stands on another one: a head that nods does so softly.</summary>
    const float NodStrength = 4;

    float m_Last = float.NegativeInfinity;

    [SceneData] public partial SceneObject? Audio { get; set; }

    /// <summary>The weakest jolt that is heard, in scene units a step. From <see cref="LoudJolt"/> on it is as loud as it gets.</summary>
    [SceneData] public float SilentJolt { get; set; }
    [SceneData] public float LoudJolt { get; set; }

    [Find] partial Moveable? Moveable { get; }
    [Find] partial Grabbable? Grabbable { get; }
    [Find] partial Socketable? Socketable { get; }

    [ListensTo(nameof(Moveable))]
    void OnDidAccelerate(Moveable body, Vector2 delta)
    {
        // Only a held piece feels jolts to the side: what stands somewhere slides along when the view moves.
        float jolt = Grabbable is { IsGrabbed: true } ? delta.Length() : Math.Abs(delta.Y) * (Socketable?.Socket?.Owner is null ? 1 : NodStrength);
        if (jolt < SilentJolt || Clock.Now - m_Last < Pause || !MusicManager.IsEnabled)
            return;
        m_Last = Clock.Now;
        AudioUtil.PlayAudio(Audio, Math.Clamp(jolt / LoudJolt, 0.2f, 1));
    }
}
