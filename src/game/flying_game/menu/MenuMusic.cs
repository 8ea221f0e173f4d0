namespace Quillory;

/// <summary>Plays for as long as the menu is there.</summary>
public sealed partial class MenuMusic : Component
{
    PersistentMusicPlayer? m_Player;

    [SceneData] public SoundClip? Clip { get; set; }

    protected override void Enabled()
    {
        m_Player = PersistentMusicPlayer.Instance;
        m_Player?.StartMusic(Clip);
    }

    protected override void Disabled() => m_Player.OrNull()?.SceneObject.Destroy();
}
