using DezoUtils;

namespace Quillory.Players;

/// <summary>
/// What is heard of the flyer while a child steers it: the wind, louder and higher the faster it flies; its wings, which have more to
/// do when it rises; and how much it likes that.
/// </summary>
public sealed partial class PlayerSounds : Component
{
    const float TopSpeed = 4, LowestPitch = 0.8f, HighestPitch = 1.25f, Inaudible = 0.01f;

    /// <summary>The seconds from one beat of the wings to the next when the flyer rises and when it doesn't, of fast flight before it cheers, and of quiet after each giggle or cheer.</summary>
    const float RisingBeat = 0.5f, LevelBeat = 1.7f, TimeToCheer = 4, Silence = 2.5f;

    RandomArrayIndex? m_NextFlap, m_NextGiggle, m_NextCheer;
    float m_SinceFlap = LevelBeat, m_SinceVoice = Silence, m_InFlight;
    bool m_WasDragging;

    [SceneData] public List<SoundClip> Flaps { get; set; } = [];

    /// <summary>What is heard when the flyer is picked up.</summary>
    [SceneData] public List<SoundClip> Giggles { get; set; } = [];

    /// <summary>What is heard when the flyer has flown fast for a while.</summary>
    [SceneData] public List<SoundClip> Cheers { get; set; } = [];

    [Find] public partial SoundSource? Wind { get; }
    [FindAbove] public partial PlayerController? PlayerController { get; }
    [FindAbove] public partial GameController? GameController { get; }

    protected override void Update()
    {
        if (PlayerController is not { } flyer)
            return;
        float speed = Math.Min(flyer.PositionVelocity.Length() / TopSpeed, 1);
        Blow(speed);
        Flap(speed, flyer.PositionVelocity.Y);
        Speak(speed, flyer.IsDragging);
    }

    void Blow(float speed)
    {
        if (Wind is not { } wind)
            return;
        (wind.Volume, wind.Pitch) = (speed * speed, float.Lerp(LowestPitch, HighestPitch, speed));
        if (wind.Volume > Inaudible && !wind.IsPlaying)
            wind.Play();
        else if (wind.Volume <= Inaudible && wind.IsPlaying)
            wind.Stop();
    }

    void Flap(float speed, float rise)
    {
        m_SinceFlap += Clock.Delta;
        if (speed < 0.2f || m_SinceFlap < (rise > 0.8f ? RisingBeat : LevelBeat))
            return;
        m_SinceFlap = 0;
        Play(Flaps, ref m_NextFlap);
    }

    void Speak(float speed, bool isDragging)
    {
        m_SinceVoice += Clock.Delta;
        m_InFlight = speed > 0.75f ? m_InFlight + Clock.Delta : 0;
        bool wasDragging = m_WasDragging;
        m_WasDragging = isDragging;
        if (m_SinceVoice < Silence)
            return;
        if (isDragging && !wasDragging)
        {
            Play(Giggles, ref m_NextGiggle);
        }
        else if (m_InFlight > TimeToCheer)
        {
            Play(Cheers, ref m_NextCheer);
            // Once is enough for a long flight.
            m_InFlight = float.NegativeInfinity;
        }
        else
        {
            return;
        }
        m_SinceVoice = 0;
    }

    void Play(List<SoundClip> takes, ref RandomArrayIndex? next)
    {
        if (takes.Count > 0)
            GameController?.AudioController?.Play(takes[(next ??= new(takes.Count)).Advance()], Transform);
    }
}
