namespace DezoAudio;

/// <summary>A sound that belongs to a frame of an animation.</summary>
[SceneData]
public readonly partial record struct AudioAnimationElement(SoundClip? AudioClip, int FrameIndex, string GUID, bool IsLoop, float Pitch, float Volume);

/// <summary>The sounds of an animation, frame by frame.</summary>
public sealed partial class AudioAnimation : DataAsset
{
    ILookup<int, AudioAnimationElement>? m_ElementsByFrame;

    [SceneData]
    public AudioAnimationElement[]? Elements
    {
        get;
        set
        {
            field = value;
            m_ElementsByFrame = null;
        }
    }

    [SceneData] public int FrameCount { get; set => field = Math.Max(value, 1); } = 1;
    [SceneData] public int FramesPerSecond { get; set => field = Math.Clamp(value, 1, 60); } = 1;

    /// <summary>The sounds that begin with that frame. Those beyond the last frame never do.</summary>
    public AudioAnimationElement[] ElementsAt(int frameIndex)
    {
        if (Elements is null)
            return [];
        m_ElementsByFrame ??= Elements.Where(element => element.FrameIndex >= 0 && element.FrameIndex < FrameCount).ToLookup(element => element.FrameIndex);
        return [.. m_ElementsByFrame[frameIndex]];
    }
}
