using DezoAudio;
using DezoTouch;
using DezoUtils;
using Stagehand.UI;

namespace DezoApp;

/// <summary>Lets the touch area or the control beside it answer a finger: everything on it that can bounce or swing does so, and it says something.</summary>
public sealed partial class TouchAnswer : Component, ITouchAreaObserver, IPointerDown
{
    RandomArrayIndex? m_Next;

    /// <summary>What it says, one after the other by chance, never the same twice in a row.</summary>
    [SceneData] public List<SoundClip> Voices { get; set; } = [];

    [SceneData] public float Pitch { get; set; } = 1;
    [SceneData] public float Volume { get; set; } = 1;

    public void OnTouchDown(TouchArea touchArea, Touch touch) => Answer();
    public void PointerDown(PointerEvent pointer) => Answer();

    public void OnTouchUp(TouchArea touchArea, Touch touch) { }
    public void OnTouchEnter(TouchArea touchArea, Touch touch) { }
    public void OnTouchExit(TouchArea touchArea, Touch touch) { }
    public void OnTouchCancelled(TouchArea touchArea, Touch touch) { }

    public void Answer()
    {
        foreach (BounceScaleBehaviour part in FindAllBelow<BounceScaleBehaviour>())
            part.Trigger();
        foreach (Swing part in FindAllBelow<Swing>())
            part.Trigger();
        if (Voices.Count > 0 && AudioManager.Instance?.Play(Voices[(m_Next ??= new(Voices.Count)).Advance()], Transform) is { } voice)
            (voice.Source.Pitch, voice.Source.Volume) = (Pitch, Volume);
    }
}
