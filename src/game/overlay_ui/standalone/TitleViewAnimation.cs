using System.Collections;
using DezoAudio;
using DezoUtils;
using Stagehand.UI;

namespace StandaloneStore;

/// <summary>Something that a page shows before it does what was asked of it.</summary>
public interface IViewAnimation
{
    void OnRunAnimation(Action? completion);
}

/// <summary>Lets the play button answer a touch. It bounces on while the page closes.</summary>
public sealed partial class TitleViewAnimation : Component, IViewAnimation
{
    Routine? m_Animation;

    [SceneData] public SoundClip? ContinueButtonAudioClip { get; internal set; }
    [SceneData] public SceneObject? ContinueButton { get => field.OrNull(); internal set; }

    public void OnRunAnimation(Action? completion)
    {
        m_Animation?.Stop();
        m_Animation = StartRoutine(Run(completion));
    }

    IEnumerator Run(Action? completion)
    {
        AudioManager.Instance?.Play(ContinueButtonAudioClip);
        if (ContinueButton is { } button)
        {
            button.Find<PulseScaleBehaviour>()?.IsEnabled = false;
            // It came before the page, and leaves with it.
            button.Find<CanvasGroup>()?.IgnoresParents = false;
            button.Find<BounceScaleBehaviour>()?.Trigger();
        }
        completion?.Invoke();
        yield return null;
    }
}
