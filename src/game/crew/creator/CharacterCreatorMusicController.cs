using DezoAudio;

namespace DezoCrew.Creator;

public sealed partial class CharacterCreatorMusicController : Component
{
    [SceneData, FindBelow] public partial AudioSetElementCollection? AudioCollection { get; set; }

    /// <summary>The audio set that plays the music; unless it is set, the one that the music lies in.</summary>
    [SceneData] public partial AudioSet? AudioSet { get; set; }

    AudioSet? Player => AudioSet ?? AudioCollection?.FindAbove<AudioSet>();

    public void FadeIn(float fadeDuration = 0.5f)
    {
        if (AudioCollection is { } music)
            Player?.FadeIn(music.Name, fadeDuration);
    }

    public void FadeOut(float fadeDuration = 0.5f)
    {
        if (AudioCollection is { } music)
            Player?.FadeOut(music.Name, fadeDuration);
    }
}
