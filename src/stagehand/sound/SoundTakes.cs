namespace Stagehand;

/// <summary>
/// Several recordings of one sound. Whoever plays one of them plays any of them, and nobody hears the same one twice in a
/// row, however many play it.
/// </summary>
/// <param name="sound">The name under which the last take is remembered. That outlives the recordings, which come and go with what needs them.</param>
sealed class SoundTakes(string sound, SoundClip[] clips)
{
    /// <summary>Multiples of it are spread as if by chance. Real chance would let sounds decide how the game goes on.</summary>
    const double GoldenRatio = 0.6180339887;

    static readonly PerSession<Dictionary<string, (int Take, int Count)>> s_Last = new(static () => []);

    /// <summary>The next of the recordings to be heard.</summary>
    public SoundClip Next()
    {
        (int take, int count) = s_Last.Value.GetValueOrDefault(sound);
        int others = clips.Length - 1;
        take = (take + 1 + (int)(++count * GoldenRatio % 1 * others)) % clips.Length;
        s_Last.Value[sound] = (take, count);
        return clips[take];
    }
}
