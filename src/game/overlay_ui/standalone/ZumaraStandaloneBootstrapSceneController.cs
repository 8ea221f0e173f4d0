using DezoApp;
using DezoApp.Project;
using DezoCore.Scenes;
using DezoNavigation;
using DezoPlatform;
using StandaloneStore;

namespace Standalone.Project;

/// <summary>Controls the first scene of a build with one title, which says by itself what comes next.</summary>
public sealed partial class ZumaraStandaloneBootstrapSceneController : BootstrapSceneController
{
    /// <summary>The scene with a page before the intro, for builds that show one.</summary>
    [SceneData] public SceneReference SplashScene { get; internal set; }

    /// <summary>Whether the scene has come in. Until then it stays.</summary>
    public override bool CanNavigateToNextScene { get; set; }

    public override void OnSceneDidTransitionIn(SceneController? sceneController, SceneTransition? transition)
    {
        base.OnSceneDidTransitionIn(sceneController, transition);
        CanNavigateToNextScene = true;
    }

    protected override void OnApplicationStart()
    {
        CloudProjectOptions.Validate();
        NextScene = StandaloneIntro.Find("[Standalone-Bootstrap] Could not find next scene");
        base.OnApplicationStart();
        _ = StandaloneStore.StandaloneStore.Facade;
    }
}

static class StandaloneIntro
{
    /// <summary>
    /// The scene that the title's options begin with. When they don't say, it is the title itself, after the warning: there is always a way
    /// to play.
    /// </summary>
    public static SceneReference Find(string warning)
    {
        if (StandaloneStoreOptionsUtil.GetCurrentOptions() is { IntroScene: { Guid.Length: > 0 } intro })
            return intro;
        Log.Warning(warning);
        return ProjectInfo.Instance?.MainScene ?? default;
    }
}
