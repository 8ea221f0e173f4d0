namespace Stagehand;

/// <summary>
/// Several recordings of one sound. Whoever plays one of them plays any of them, by chance, and nobody hears the same one
/// twice in a row, however many play it.
/// </summary>
/// <param name="sound">What is remembered of it outlives the recordings, which come and go with what needs them.</param>
sealed class SoundTakes(string sound, SoundClip[] clips)
{
    static readonly PerSession<Dictionary<string, int>> s_Last = new(static () => []);

    /// <summary>The next one to be heard.</summary>
    public SoundClip Next()
    {
        int last = s_Last.Value.GetValueOrDefault(sound, clips.Length), next = Chance.Range(0, last < clips.Length ? clips.Length - 1 : clips.Length);
        if (next >= last)
            next++;
        s_Last.Value[sound] = next;
        return clips[next];
    }
}
