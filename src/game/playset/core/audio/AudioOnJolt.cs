using DezoPlayset.Core;
using DezoPlayset.Sockets;

namespace DezoPlayset.Audio;

/// <summary>Rattles whenever its piece is jolted: touched, shaken, put down, or worn on a head that nods.</summary>
public sealed partial class AudioOnJolt : Component
{
    /// <summary>In seconds.</summary>
    const float Pause = 0.22f;

    float m_Last = float.NegativeInfinity;

    [SceneData] public partial SceneObject? Audio { get; set; }

    /// <summary>In scene units a step. A weaker jolt isn't heard; from the second one on it is as loud as it gets.</summary>
    [SceneData] public float SilentJolt { get; set; }
    [SceneData] public float LoudJolt { get; set; }

    [Find] partial Moveable? Moveable { get; }
    [Find] partial Grabbable? Grabbable { get; }
    [Find] partial Socketable? Socketable { get; }

    [ListensTo(nameof(Moveable))]
    void OnDidAccelerate(Moveable body, Vector2 delta)
    {
        // What stands on the ground slides along with it when the view does, and feels nothing.
        bool isCarried = Grabbable is { IsGrabbed: true } || Socketable?.Socket?.Owner is not null;
        float jolt = isCarried ? delta.Length() : Math.Abs(delta.Y);
        if (jolt < SilentJolt || Clock.Now - m_Last < Pause || !MusicManager.IsEnabled)
            return;
        m_Last = Clock.Now;
        AudioUtil.PlayAudio(Audio, Math.Clamp(jolt / LoudJolt, 0.2f, 1));
    }
}
