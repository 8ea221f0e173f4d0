using System.Collections;
using DezoEasing;

namespace DezoAudio;

/// <summary>A fade from one volume to another. Its duration, in seconds, is counted in frames and not measured.</summary>
public sealed record VolumeFadeParameters(float From, float To, float Duration, AudioPlayer.Delegate? Completion)
{
    /// <summary>Fades run under this name, so that the next one can stop the one before it.</summary>
    internal const string RoutineName = "RunFadeVolume";

    internal IEnumerator Run(Action<float> setVolume, AudioPlayer? player)
    {
        float step = 1 / ((Clock.TargetFrameRate < 1 ? 60 : Clock.TargetFrameRate) * Duration), progress = 0;
        setVolume(From);
        while (progress < 1)
        {
            yield return null;
            progress = Math.Clamp(progress + step, 0, 1);
            setVolume(Quadratic.EaseInOut(From, To, progress));
        }
        Completion?.Invoke(player);
    }
}
