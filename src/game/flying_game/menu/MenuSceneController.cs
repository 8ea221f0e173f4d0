using DezoApp;
using DezoApp.Project;
using DezoAudio;
using DezoCore.Scenes;
using DezoNavigation;
using DezoTouch;

namespace Quillory;

/// <summary>Offers the seasons. It stays loaded while one of them is played.</summary>
public sealed partial class MenuSceneController : SceneController, IPausableSceneController
{
    const float MusicFadeOut = 0.5f;

    [SceneData] internal SceneReference m_SpringScene, m_WinterScene;

    Cached<MenuButton> m_SpringButton, m_WinterButton;

    /// <summary>Whether the menu is paused, so that nothing on it can be touched.</summary>
    public bool IsPaused
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            SetTouchable(!value);
        }
    }

    public MenuButton? ActiveButton { get; set; }

    [FindBelow] public partial ProjectHomeButtonHandler? ProjectHomeButtonHandler { get; }
    [FindBelow] internal partial MenuMusic? Music { get; }

    MenuButton? SpringButton => m_SpringButton.Get(this, static self => self.FindButton(MenuButtonType.Spring));
    MenuButton? WinterButton => m_WinterButton.Get(this, static self => self.FindButton(MenuButtonType.Winter));

    public void OnSpringButtonActivated() => Open(SpringButton, MenuButtonType.Spring, m_SpringScene);
    public void OnWinterButtonActivated() => Open(WinterButton, MenuButtonType.Winter, m_WinterScene);

    /// <summary>Leaves the flying game.</summary>
    public void OnMenuButtonActivated()
    {
        if (SceneNavigator.Instance is not { IsReady: true } || ProjectNavigator.Instance is not { CanNavigateToProject: true } project)
            return;
        SetTouchable(false);
        ActiveButton = null;
        project.NavigateToProject();
    }

    public void Bounce(MenuButton? button)
    {
        StopPulse(button);
        if (button?.Bounce is { IsEnabled: false } bounce)
            bounce.Trigger();
    }

    public void StopPulse(MenuButton? button)
    {
        if (button?.Pulse is not { IsEnabled: true } pulse)
            return;
        pulse.IsEnabled = false;
        pulse.Transform.LocalScale = pulse.InitialScale;
    }

    public override void OnSceneWillTransitionOut(SceneController? sceneController, SceneTransition? transition)
    {
        SetTouchable(false);
        Music?.FadeOut();
    }

    public override void OnSceneWillTransitionIn(SceneController? sceneController, SceneTransition? transition) => SetTouchable(false);

    public override void OnSceneDidTransitionIn(SceneController? sceneController, SceneTransition? transition)
    {
        ProjectHomeButtonHandler?.InitHomeButton();
        SetTouchable(!IsPaused);
    }

    protected override void Start()
    {
        SpringButton?.TouchAreaObserver?.TouchUpDelegate = (_, _) => OnSpringButtonActivated();
        WinterButton?.TouchAreaObserver?.TouchUpDelegate = (_, _) => OnWinterButtonActivated();
    }

    void Open(MenuButton? button, MenuButtonType season, SceneReference scene)
    {
        if (SceneNavigator.Instance is not { IsReady: true })
            return;
        SetTouchable(false);
        ActiveButton = null;
        Bounce(button);
        if (AudioManager.Instance is { } sound)
            sound.FadeVolume(-1, 0, MusicFadeOut, _ => Navigate(sound, scene));
        else
            Navigate(null, scene);
        Game.UpdateWidth(season);
    }

    void Navigate(AudioManager? sound, SceneReference scene)
    {
        if (!this.Exists())
            return;
        if (PersistentMusicPlayer.Instance is { MusicPlayer: { } voice } player)
        {
            // From now on the music belongs to the menu.
            voice.Stop();
            player.Transform.SetParent(Transform);
        }
        sound?.Volume = 1;
        if (SceneNavigator.Instance is { } navigator && navigator.CanNavigateToScene(scene))
            navigator.NavigateToScene(scene, FadeTransition.Create(), FadeTransition.Create(), LoadingSpinner.Create(), unloadCurrentScene: false, unloadUnusedAssets: true);
        else
            SetTouchable(!IsPaused);
    }

    void SetTouchable(bool isTouchable)
    {
        foreach (TouchArea area in FindAllBelow<TouchArea>(includeInactive: true))
            area.IsEnabled = isTouchable;
    }

    MenuButton? FindButton(MenuButtonType type) => Array.Find(FindAllBelow<MenuButton>(includeInactive: true), button => button.ButtonType == type);
}
