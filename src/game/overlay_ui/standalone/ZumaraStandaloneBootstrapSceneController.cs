using DezoApp;
using DezoApp.Project;
using DezoCore.Scenes;
using DezoNavigation;
using DezoPlatform;
using StandaloneStore;

namespace Standalone.Project;

/// <summary>Speaks for the first scene of a build with one title, which says by itself what comes next.</summary>
public sealed partial class ZumaraStandaloneBootstrapSceneController : BootstrapSceneController
{
    /// <summary>For builds that show one.</summary>
    [SceneData] public SceneReference SplashScene { get; internal set; }

    /// <summary>The scene stays until it has come in.</summary>
    public override bool CanNavigateToNextScene { get; set; }

    public override void OnSceneDidTransitionIn(SceneController? sceneController, SceneTransition? transition)
    {
        base.OnSceneDidTransitionIn(sceneController, transition);
        CanNavigateToNextScene = true;
    }

    protected override void OnApplicationStart()
    {
        CloudProjectOptions.Validate();
        NextScene = GetNextScene();
        // Whatever is missing, there is always a way to play.
        if (string.IsNullOrEmpty(NextScene.Guid))
            NextScene = ProjectInfo.Instance?.MainScene ?? default;
        base.OnApplicationStart();
        _ = StandaloneStore.StandaloneStore.Facade;
    }

    static SceneReference GetNextScene() => StandaloneIntro.Find("[Standalone-Bootstrap] Could not find next scene");
}

static class StandaloneIntro
{
    /// <summary>What the title's options begin with. None, and the warning, when they don't say.</summary>
    public static SceneReference Find(string warning)
    {
        if (StandaloneStoreOptionsUtil.GetCurrentOptions() is { IntroScene: { Guid.Length: > 0 } intro })
            return intro;
        Log.Warning(warning);
        return default;
    }
}
