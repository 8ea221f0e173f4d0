namespace Quillory;

/// <summary>Music that plays for as long as the menu is there.</summary>
public sealed partial class MenuMusic : Component
{
    /// <summary>In seconds. The music is gone when the curtain has closed.</summary>
    const float FadeInDuration = 1, FadeOutDuration = 0.7f;

    PersistentMusicPlayer? m_Player;

    [SceneData] public SoundClip? Clip { get; set; }

    protected override void Enabled()
    {
        m_Player = PersistentMusicPlayer.Instance;
        m_Player?.StartMusic(Clip);
        m_Player?.MusicPlayer?.FadeVolume(0, 1, FadeInDuration, null);
    }

    public void FadeOut() => m_Player.OrNull()?.MusicPlayer?.FadeVolume(-1, 0, FadeOutDuration, null);

    protected override void Disabled() => m_Player.OrNull()?.SceneObject.Destroy();
}
