using DezoAudio;

namespace PaperTheatre.Painting;

/// <summary>The sound of crayon on paper, for as long as somebody paints: higher where it is fast.</summary>
public sealed partial class CrayonVoice : Component
{
    /// <summary>How quickly the sound follows a hand that gets faster, and one that gets slower, in seconds.</summary>
    const float In = 0.04f, Out = 0.12f;

    /// <summary>The speed at which the sound is loudest and highest, in pixels a second on a screen that is 1280 wide, and how many of these a unit of the scene has.</summary>
    const float Fastest = 1500, PixelsPerUnit = 100;

    AudioPlayer? m_Voice;
    float m_Speed;

    [SceneData] public partial SoundClip? Clip { get; set; }

    /// <summary>The snail whose scribbling is heard like that of a finger.</summary>
    [SceneData] public partial Scribbler? Scribbler { get; set; }

    [FindAbove] partial Easel? Easel { get; }

    protected override void Update()
    {
        float speed = Scribbler?.Haste * PixelsPerUnit ?? 0;
        if (Easel?.Controller is { } controller)
        {
            foreach (DezoTouch.Touch touch in controller.Touches)
                speed = Math.Max(speed, touch.Velocity.Length() * 1280 / DeviceProfile.Current.Screen.Width);
        }
        speed = Math.Min(speed / Fastest, 1);
        m_Speed = float.Lerp(m_Speed, speed, Math.Min(Clock.Delta / (speed > m_Speed ? In : Out), 1));
        if (m_Voice is null)
        {
            if (speed == 0 || (m_Voice = AudioManager.Instance?.Play(Clip, Transform)) is null)
                return;
            (m_Voice.DontPool, m_Voice.Source.Loops) = (true, true);
        }
        m_Voice.Source.Volume = MathF.Sqrt(m_Speed);
        m_Voice.Source.Pitch = 0.9f + 0.25f * m_Speed;
    }
}
