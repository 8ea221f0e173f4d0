using DezoAudio;

namespace DezoApp.Titles;

static class FrameSounds
{
    /// <summary>Plays everything that begins with that frame, where the parent is.</summary>
    public static void PlayElementsAt(this AudioAnimation animation, int frameIndex, Transform parent)
    {
        foreach (AudioAnimationElement element in animation.ElementsAt(frameIndex))
            PlayElement(element, parent);
    }

    static void PlayElement(in AudioAnimationElement element, Transform parent)
    {
        if (AudioManager.Instance?.Play(element.AudioClip, parent) is not { } voice)
            return;
        voice.Source.Loops = element.IsLoop;
        voice.Source.Pitch = element.Pitch;
        voice.Source.Volume = element.Volume;
    }
}
