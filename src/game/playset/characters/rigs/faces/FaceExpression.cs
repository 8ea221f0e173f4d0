namespace DezoPlayset.Rigs;

/// <summary>A sound and how loud it is. One whose volume nobody has set is as loud as it was recorded.</summary>
[SceneData]
public partial record struct AudioClipWithVolume(SoundClip? AudioClip, float? OwnVolume = null)
{
    public float Volume { readonly get => OwnVolume ?? 1; set => OwnVolume = Math.Clamp(value, 0, 1); }
}

/// <summary>A feeling: the shape of each part of a face, and what it sounds like.</summary>
public sealed partial class FaceExpression : DataAsset
{
    static readonly int s_Keys = Enum.GetValues<FacePartKey>().Length;
    int m_LastTake = -1;

    /// <summary>Whether its sound goes on for as long as the face is made.</summary>
    [SceneData] public bool IsLoop { get; set; }
    [SceneData] public AudioClipWithVolume[] Voiceovers { get; set; } = [];

    /// <summary>The shapes by the keys of the parts. Where there is none, such parts show nothing.</summary>
    [SceneData] public Mesh?[] Meshes { get; set; } = new Mesh?[s_Keys];

    /// <summary>What the feeling sounds like: a take by chance at each call, and silence when there are none.</summary>
    public AudioClipWithVolume Audio => Voiceovers.Length > 0 ? Voiceovers[Chance.Range(0, Voiceovers.Length)] : new(null, 0);

    /// <summary>Returns a take by chance, but never what was heard last.</summary>
    public AudioClipWithVolume NextAudio()
    {
        if (Voiceovers.Length < 2 || m_LastTake >= Voiceovers.Length)
            m_LastTake = -1;
        if (Voiceovers.Length == 0)
            return Audio;
        int others = m_LastTake < 0 ? Voiceovers.Length : Voiceovers.Length - 1, take = Chance.Range(0, others);
        m_LastTake = m_LastTake >= 0 && take >= m_LastTake ? take + 1 : take;
        return Voiceovers[m_LastTake];
    }

    public Mesh? GetMesh(FacePartKey key) => (int)key < Meshes.Length ? Meshes[(int)key].OrNull() : null;
}
