using DezoApp.Content;
using DezoAudio;
using DezoTouch;
using DezoUtils;

namespace DezoApp;

/// <summary>One of the little stages of the hub. Everything on it that can bounce does so under the finger.</summary>
public sealed partial class HubStage : TitleSceneTouchAreaObserver
{
    /// <summary>Where it leads.</summary>
    [SceneData] public ContentInfo? ContentInfo { get; set; }

    /// <summary>What is heard when it is touched: one after the other, never the same twice in a row.</summary>
    [SceneData] public List<SoundClip> Voices { get; set; } = [];

    RandomArrayIndex? m_Voice;

    protected override void Wake()
    {
        base.Wake();
        TouchDownDelegate = Answer;
    }

    void Answer(TouchArea touchArea, Touch touch)
    {
        foreach (BounceScaleBehaviour part in FindAllBelow<BounceScaleBehaviour>())
            part.Trigger();
        if (Voices.Count > 0)
            AudioManager.Instance?.Play(Voices[(m_Voice ??= new(Voices.Count)).Advance()]);
    }
}
