using DezoAudio;

namespace Quillory.Environment;

/// <summary>Hands out the petals of a tree, and moves them when all else has moved.</summary>
public sealed class CherryPetalDispenser : Component
{
    const string Sound = "LeafHit";

    /// <summary>The shortest time from one rustle to the next, in seconds: a whole branch of petals is one rustle.</summary>
    const float BetweenSounds = 0.25f;

    readonly List<CherryPetalController> m_CherryPetals = [];
    AudioSet[]? m_AudioSets;
    Cached<Transform> m_PlayerTransform;
    Cached<CherryPetalPool> m_CherryPetalPool;

    public float LastAudioPlayTime { get; private set; }
    public float TimeSinceLastAudioPlay => Clock.Now - LastAudioPlayTime;

    CherryPetalPool? Pool => m_CherryPetalPool.Get(this, static self => (self.SceneObject.Parent ?? self.SceneObject).FindBelow<CherryPetalPool>());
    AudioSet[] AudioSets => m_AudioSets ??= FindAllBelow<AudioSet>();

    public void Play(Transform spawnPoint)
    {
        if (Pool?.Depool() is not { } petal)
            return;
        if (!m_CherryPetals.Contains(petal))
            m_CherryPetals.Add(petal);
        petal.Transform.SetParent(spawnPoint);
        petal.Transform.LocalPosition = Vector3.Zero;
        RotateRelativeToPlayer(petal.Transform);
        petal.Play();
        if (TimeSinceLastAudioPlay <= BetweenSounds)
            return;
        PlayAvailableSound();
        LastAudioPlayTime = Clock.Now;
    }

    /// <summary>Lets one of the audio sets rustle, any of those that don't already.</summary>
    public void PlayAvailableSound()
    {
        AudioSet? chosen = null;
        int count = 0;
        foreach (AudioSet set in AudioSets)
        {
            if (!set.IsPlaying(Sound) && Chance.Range(0, ++count) == 0)
                chosen = set;
        }
        chosen?.Play(Sound);
    }

    protected override void LateUpdate()
    {
        foreach (CherryPetalController petal in m_CherryPetals)
            petal.OrNull()?.UpdateCherryPetal();
    }

    void RotateRelativeToPlayer(Transform petal)
    {
        if (m_PlayerTransform.Get(this, FlyerSide.Find) is { } player)
            petal.Angles = new(0, 0, FlyerSide.AngleTo(petal.ToLocalPoint(player.Position)));
    }
}
