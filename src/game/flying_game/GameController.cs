using System.Collections;
using DezoApp;
using DezoAudio;
using DezoCore.Scenes;
using DezoEngine;
using DezoNavigation;
using DezoTouch;
using Quillory.Actions.Concrete;
using Quillory.Audio;
using Quillory.Cameras;
using Quillory.Players;

namespace Quillory;

/// <summary>The root of a season: the flyer, the camera, the land without an end and all that plays in it lie below it.</summary>
public sealed partial class GameController : SceneController
{
    const float HomeButtonDelay = 1;

    /// <summary>The priority with which the season's animations are loaded before anybody needs them: whatever is needed now comes first.</summary>
    const int InTheBackground = -10;

    Func<object?>? m_KeepAssets;
    bool m_IsLeaving;

    /// <summary>Where the home button leads.</summary>
    [SceneData] internal SceneReference m_MenuScene;

    /// <summary>The season that is played. How long the land is depends on it.</summary>
    [SceneData] public MenuButtonType Season { get; set; }

    /// <summary>All that sounds in the season.</summary>
    [Find] public partial SoundGroup? Sounds { get; }

    [FindBelow] public partial AudioController? AudioController { get; }
    [FindBelow] public partial MusicController? MusicController { get; }
    [FindBelow] public partial CameraController? CameraController { get; }
    [FindBelow] public partial HomeButton? HomeButton { get; }
    [FindBelow] public partial PlayerController? PlayerController { get; }
    [FindBelow] public partial WrapController? WrapController { get; }

    /// <summary>Goes back to the menu; where that can't be, everything goes on as it was.</summary>
    public void HomeAction()
    {
        if (SceneNavigator.Instance is not { } navigator || !navigator.CanNavigateToScene(m_MenuScene))
        {
            HomeButton?.Refuse();
            return;
        }
        m_IsLeaving = true;
        TouchDispatcher.Instance?.IsEnabled = false;
        FadeMusic(MusicController.FadeOptions.FadeOut);
        navigator.NavigateToScene(m_MenuScene, FadeTransition.Create(), FadeTransition.Create(), LoadingSpinner.Create(), unloadCurrentScene: true, unloadUnusedAssets: true);
    }

    /// <summary>
    /// Fades all that sounds in the season, whether the child leaves by the button or by the back key. What the button itself says is no
    /// part of that, and is heard to its end.
    /// </summary>
    public override void OnSceneWillTransitionOut(SceneController? sceneController, SceneTransition? transition) => FadeSounds(0);

    public override void OnSceneWillTransitionIn(SceneController? sceneController, SceneTransition? transition) => FadeSounds(1);

    public override void OnSceneDidTransitionIn(SceneController? sceneController, SceneTransition? transition)
    {
        EnableTouches(sceneController);
        if (!m_IsLeaving || sceneController != this)
            return;
        // The menu couldn't be had, and the season goes on.
        m_IsLeaving = false;
        FadeMusic(MusicController.FadeOptions.FadeIn);
        HomeButton?.Refuse();
    }

    public override void OnSceneDidTransitionOut(SceneController? sceneController, SceneTransition? transition) => EnableTouches(sceneController);

    protected override void Wake()
    {
        Game.UpdateWidth(Season);
        base.Wake();
        KeepSide();
        PersistentMusicPlayer.End();
    }

    protected override void Enabled()
    {
        // What has flown out of the picture will be seen again in the next lap.
        m_KeepAssets ??= KeepAssets;
        MeshLoader.Instance?.OnUnloadUnusedAssets = m_KeepAssets;
    }

    protected override void Disabled()
    {
        if (MeshLoader.Instance is { } loader && loader.OnUnloadUnusedAssets == m_KeepAssets)
            loader.OnUnloadUnusedAssets = null;
    }

    protected override void Start() => StartRoutine(Begin());

    static object? KeepAssets() => null;

    /// <summary>Keeps the picture the way up that it has now, even if the device is turned over. One that is held upright can still be turned to either side.</summary>
    static void KeepSide()
    {
        DeviceScreen screen = DeviceProfile.Current.Screen;
        (screen.RotatesToLandscapeLeft, screen.RotatesToLandscapeRight) = screen.Orientation switch
        {
            ScreenOrientation.LandscapeLeft => (true, false),
            ScreenOrientation.LandscapeRight => (false, true),
            _ => (screen.RotatesToLandscapeLeft, screen.RotatesToLandscapeRight),
        };
    }

    IEnumerator Begin()
    {
        yield return null;
        BeginInHouse();
        StartRoutine(ShowHomeButton());
        MusicController?.Source?.Volume = 0;
        FadeMusic(MusicController.FadeOptions.FadeIn);
        LoadAnimations();
        if (!Game.IsSlowDevice)
            yield break;
        Clock.TargetFrameRate = 30;
        Assets.ReleaseUnused();
    }

    /// <summary>Begins the season with the flyer in its house, where it waits for the child.</summary>
    void BeginInHouse()
    {
        if (FindBelow<HouseController>() is not { Flow: { } flow } house)
            return;
        // The house may have noticed the flyer before its door, and begun already.
        flow.Rewind();
        if (!flow.Advance())
            return;
        house.Trap();
        house.FastForwardDone();
        if (flow.Current?.CameraBlocking is { } blocking)
            CameraController?.Release(blocking);
        CameraController?.Idle();
    }

    IEnumerator ShowHomeButton()
    {
        yield return Wait.Seconds(HomeButtonDelay);
        HomeButton?.Action = HomeAction;
        HomeButton?.Show();
    }

    /// <summary>Loads the animations of the season one after the other, while the child flies already.</summary>
    void LoadAnimations()
    {
        if (MeshLoader.Instance is not { } loader)
            return;
        foreach (MeshAnimator animator in FindAllBelow<MeshAnimator>(includeInactive: true))
        {
            if (animator.AnimationAssetGuid != "")
                loader.Load(animator.AnimationAssetGuid, InTheBackground);
        }
    }

    void FadeMusic(in MusicController.FadeOptions fade)
    {
        if (MusicController is not { SceneObject.IsActiveInTree: true } music)
            return;
        music.StopAllRoutines();
        music.StartRoutine(music.Fade(fade));
    }

    void FadeSounds(float volume)
    {
        if (Sounds is not { } sounds)
            return;
        StopRoutines(VolumeFadeParameters.RoutineName);
        VolumeFadeParameters fade = new(sounds.Volume, volume, MusicController.FadeOptions.FadeOut.Duration, null);
        StartRoutine(fade.Run(now => sounds.Volume = now, null), VolumeFadeParameters.RoutineName);
    }

    void EnableTouches(SceneController? sceneController)
    {
        if (sceneController == this)
            TouchDispatcher.Instance?.IsEnabled = true;
    }
}
