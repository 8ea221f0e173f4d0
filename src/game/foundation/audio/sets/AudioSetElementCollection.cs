namespace DezoAudio;

/// <summary>Plays one of the elements on its object at a time.</summary>
public sealed partial class AudioSetElementCollection : Component, IAudioSetSound
{
    public enum Modes { Cycle, RandomOnEnable, RandomOnPlay }

    AudioSetElement[]? m_Elements;

    [SceneData] public Modes Mode { get; set; }

    public int ElementIndex { get; set; }
    public IReadOnlyList<AudioSetElement> Elements => m_Elements ??= FindAll<AudioSetElement>();
    public AudioSetElement? CurrentElement => Elements.Count > 0 ? Elements[ElementIndex] : null;
    public int RandomElementIndex => Chance.Range(0, Elements.Count);
    public bool IsPlaying => Elements.Any(static element => element.IsPlaying);

    /// <summary>Chooses by the mode, and makes the choice the current element.</summary>
    public AudioSetElement? ElementToPlay() => Mode switch
    {
        Modes.Cycle => NextElement(),
        Modes.RandomOnPlay => RandomElement(),
        _ => CurrentElement,
    };

    public AudioSetElement? NextElement()
    {
        ElementIndex = (ElementIndex + 1) % Math.Max(1, Elements.Count);
        return CurrentElement;
    }

    public AudioSetElement? RandomElement()
    {
        ElementIndex = RandomElementIndex;
        return CurrentElement;
    }

    public AudioPlayer? Play() => ElementToPlay()?.Play();
    public AudioPlayer? FadeIn(float duration) => ElementToPlay()?.FadeIn(duration);
    public void FadeOut(float duration) => CurrentElement?.FadeOut(duration);

    public void Stop()
    {
        foreach (AudioSetElement element in Elements)
            element.Stop();
    }

    /// <summary>Plays a sound for controls and animations, which want no answer.</summary>
    public void PlayCallback() => Play();
    public void FadeInCallback(float duration) => FadeIn(duration);

    protected override void Enabled() => ElementIndex = RandomElementIndex;
}
