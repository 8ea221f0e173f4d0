namespace Stagehand;

enum VoiceState
{
    /// <summary>Nothing was ever asked of the voice.</summary>
    Unused,
    Playing,

    /// <summary>The voice fades out within a few milliseconds, since all is silent for a while.</summary>
    Stopped,

    /// <summary>The game has cut the sound short: it takes a tenth of a second to fade out.</summary>
    GoingOut,

    /// <summary>The sound is at its end by the game's clock: a device that is a little behind plays the rest.</summary>
    Ended,
}

/// <summary>What the game wants of one voice. Written once a frame; every mixer follows it at its own pace.</summary>
struct VoiceOrder
{
    /// <summary>A new number for each sound that begins, so that a mixer can tell it from the last one in this place.</summary>
    public int SoundNumber;
    public VoiceState State;

    /// <summary>When the voice took on its state, in frames of sound: see <see cref="VoiceBoard.Now"/>.</summary>
    public long Since;

    public SoundSamples? Samples;

    /// <summary>Where the sound began, and where it is now.</summary>
    public PlayHead Start, Head;

    public long Step;

    /// <summary>How loud the sound is on the left and on the right.</summary>
    public Vector2 Gain;
}
