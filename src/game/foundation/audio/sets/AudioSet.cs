namespace DezoAudio;

/// <summary>
/// The sounds of an object by name: those of the objects below it that carry elements. Objects that are inactive at the first
/// look-up, or come later, aren't found.
/// </summary>
public sealed class AudioSet : Component
{
    Dictionary<string, Transform>? m_TransformsByName;

    /// <summary>The objects that carry the sounds, by name. Of several with one name, the first in the tree.</summary>
    public IReadOnlyDictionary<string, Transform> TransformsByName
    {
        get
        {
            if (m_TransformsByName is null)
            {
                m_TransformsByName = [];
                foreach (AudioSetElement element in FindAllBelow<AudioSetElement>())
                    m_TransformsByName.TryAdd(element.Name, element.Transform);
            }
            return m_TransformsByName;
        }
    }

    public Transform? TransformByName(string name) => TransformsByName.GetValueOrDefault(name).OrNull();
    public AudioSetElementCollection? CollectionByName(string name) => TransformByName(name)?.Find<AudioSetElementCollection>();
    public AudioSetElement? ElementByName(string name) => TransformByName(name)?.Find<AudioSetElement>();

    public AudioPlayer? Play(string name) => SoundByName(name)?.Play();
    public AudioPlayer? FadeIn(string name, float duration) => SoundByName(name)?.FadeIn(duration);
    public void FadeOut(string name, float duration) => SoundByName(name)?.FadeOut(duration);
    public void Stop(string name) => SoundByName(name)?.Stop();
    public bool IsPlaying(string name) => SoundByName(name)?.IsPlaying ?? false;

    IAudioSetSound? SoundByName(string name) => CollectionByName(name) ?? (IAudioSetSound?)ElementByName(name);
}

/// <summary>What a name in a set stands for: one sound, or several that take turns.</summary>
interface IAudioSetSound
{
    bool IsPlaying { get; }
    AudioPlayer? Play();
    AudioPlayer? FadeIn(float duration);
    void FadeOut(float duration);
    void Stop();
}
