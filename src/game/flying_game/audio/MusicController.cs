using System.Collections;
using DezoEasing;

namespace Quillory;

/// <summary>The music of a season. It plays for as long as it can be heard.</summary>
public sealed partial class MusicController : Component
{
    const float Inaudible = 0.001f;

    /// <summary>How the music fades: the wait and the fade itself in seconds, then the volumes at its beginning and end. A negative one is the volume that the music has already.</summary>
    public readonly record struct FadeOptions(float Delay, float Duration, float Initial, float Target)
    {
        public static FadeOptions FadeIn { get; } = new(0, 5, -1, 1);
        public static FadeOptions FadeOut { get; } = new(0, 0.25f, -1, 0);
    }

    /// <summary>The volume of the source, from 0 to 1, while the music is at its full volume.</summary>
    [SceneData] public float Gain { get; set; }

    [Find] public partial SoundSource? Source { get; }

    /// <summary>Fades the music. To be started on this controller, when its other routines have been stopped.</summary>
    public IEnumerator Fade(FadeOptions options)
    {
        if (Source is not { } source)
            yield break;
        float from = options.Initial < 0 ? source.Volume : options.Initial, to = options.Target < 0 ? source.Volume : options.Target;
        if (options.Delay > 0)
            yield return Wait.Seconds(options.Delay);
        SetVolume(from);
        for (float elapsed = 0; elapsed < options.Duration;)
        {
            elapsed += Clock.Delta;
            SetVolume(Sine.EaseInOut(from, to, Math.Clamp(elapsed / options.Duration, 0, 1)));
            yield return null;
        }
        SetVolume(to);
    }

    public void SetVolume(float volume)
    {
        if (Source is not { } source)
            return;
        source.Volume = Gain * volume;
        if (source.Volume >= Inaudible && !source.IsPlaying)
            source.Play();
        else if (source.Volume < Inaudible && source.IsPlaying)
            source.Stop();
    }

    protected override void Reset() => Gain = 1;
}
