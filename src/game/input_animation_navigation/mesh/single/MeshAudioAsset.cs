namespace DezoEngine;

/// <summary>Which sounds begin with which frame of an animation.</summary>
public sealed partial class MeshAudioAsset : DataAsset
{
    [SceneData] List<MeshAudioAssetBinding> m_BindingList = [];
    SortedDictionary<int, MeshAudioAssetBinding>? m_BindingDictionary;

    /// <summary>The frames with sounds, in rising order.</summary>
    public int[] GetFrames() => [.. Bindings.Keys];

    /// <summary>The sounds that begin with a frame; none for a frame without sounds.</summary>
    public SoundClip[]? GetAudioClips(int frame) => Bindings.TryGetValue(frame, out MeshAudioAssetBinding? binding) ? [.. binding.AudioClips] : null;

    /// <summary>Adds a sound to a frame. False when the frame has the clip already.</summary>
    public bool AddAudioClip(int frame, SoundClip clip)
    {
        if (!Bindings.TryGetValue(frame, out MeshAudioAssetBinding? binding))
            Bindings.Add(frame, binding = new() { Frame = frame });
        if (binding.AudioClips.Contains(clip))
            return false;
        binding.AudioClips.Add(clip);
        m_BindingList = [.. Bindings.Values];
        return true;
    }

    /// <summary>Takes a sound from a frame. False when the frame hasn't got it.</summary>
    public bool RemoveAudioClip(int frame, SoundClip clip)
    {
        if (!Bindings.TryGetValue(frame, out MeshAudioAssetBinding? binding) || !binding.AudioClips.Remove(clip))
            return false;
        if (binding.AudioClips.Count == 0)
            Bindings.Remove(frame);
        m_BindingList = [.. Bindings.Values];
        return true;
    }

    public void Clear() => (m_BindingDictionary, m_BindingList) = (null, []);

    SortedDictionary<int, MeshAudioAssetBinding> Bindings
    {
        get
        {
            if (m_BindingDictionary is null)
            {
                m_BindingDictionary = [];
                foreach (MeshAudioAssetBinding binding in m_BindingList)
                    m_BindingDictionary[binding.Frame] = binding;
            }
            return m_BindingDictionary;
        }
    }
}

[SceneData]
public sealed partial class MeshAudioAssetBinding
{
    [SceneData] public int Frame { get; set; }
    [SceneData] public List<SoundClip> AudioClips { get; set; } = [];
}
