using System.Collections;
using DezoAudio;
using DezoBiz;
using DezoCore.Resources;
using DezoCore.Scenes;
using DezoNavigation;

namespace DezoApp;

/// <summary>
/// Controls the first scene of the game: starts the services that need starting, and leaves for the next one. A service that
/// fails costs the child only that service.
/// </summary>
public partial class BootstrapSceneController : SceneController
{
    const string IntroScene = "content/app/scenes/Intro.scene";
    const string AnalyticsTemplate = "fde7cd87248144d369abeb5aef694ecc";

    [SceneData] public SceneReference NextScene { get; set; }

    /// <summary>Whether the scene may be left. While it is false, the scene stays.</summary>
    public virtual bool CanNavigateToNextScene { get; set; } = true;

    protected virtual void OnApplicationStart()
    {
        Clock.TargetFrameRate = 60;
        Log.Guard(OnRegisterAnalyticsObservers, this);
        Log.Guard(static () => AnalyticsController.Init(new ResourceReference { Guid = AnalyticsTemplate }), this);
        Log.Guard(AudioSessionUtil.ConfigureAudioSession, this);
        Log.Guard(ImmersiveModeUtil.RegisterWithSceneNavigator, this);
        Log.Guard(ImmersiveModeUtil.ActivateImmersiveMode, this);
        Log.Guard(Facade.OnApplicationStart, this);
    }

    /// <summary>Called when it is time to add observers that are to see the very first event.</summary>
    protected virtual void OnRegisterAnalyticsObservers() { }

    protected override void Start() => StartRoutine(Run());

    protected override void Reset() => NextScene = new(Assets.Find(IntroScene)?.Guid);

    IEnumerator Run()
    {
        Log.Guard(OnApplicationStart, this);
        while (!CanNavigateToNextScene)
            yield return null;
        BackButtonController.Instance?.ShouldEnable = true;
        SceneNavigator.Instance?.TryNavigateToScene(NextScene, null, null, null, unloadCurrentScene: true, unloadUnusedAssets: true);
    }
}
