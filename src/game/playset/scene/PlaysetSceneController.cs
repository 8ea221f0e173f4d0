using DezoApp;
using DezoApp.Project;
using DezoNavigation;
using DezoPlayset.Audio;
using DezoPlayset.Panning;
using DezoPlayset.Rigs;
using DezoPlayset.Sockets;
using DezoPlayset.Spots;
using DezoPlayset.Stagings;
using DezoPlayset.UI;

namespace DezoPlayset.Scene;

/// <summary>
/// The root of a playset. Nothing in a playset steps itself: this controller steps the services, once a frame and in a fixed
/// order, while the scene is ready and not paused.
/// </summary>
public sealed partial class PlaysetSceneController : SceneController, IPausableSceneController, IDelayableSceneController
{
    Cached<PanController> m_PanController;

    public event Func<bool>? IsReadyCheck;

    public bool IsPaused { get; set; }

    [FindBelow] partial StagingController? StagingController { get; }

    public override bool IsReady
    {
        get
        {
            foreach (Func<bool> isReady in Delegate.EnumerateInvocationList(IsReadyCheck))
            {
                if (!isReady())
                    return false;
            }
            IsReadyCheck = null;
            return true;
        }
    }

    /// <summary>A playset without music goes on in silence.</summary>
    public override void OnSceneWillTransitionIn(SceneController? sceneController, SceneTransition? transition) => MusicManager.Instance?.FadeIn();

    public override void OnSceneDidTransitionIn(SceneController? sceneController, SceneTransition? transition)
    {
        if (FindBelow<HomeButton>() is not { } button)
            return;
        button.Action = OnHomeButtonClick;
        button.Show();
    }

    public void OnHomeButtonClick()
    {
        MusicManager.Instance?.FadeOut();
        if (ProjectNavigator.Instance is { CanNavigateToProject: true } navigator)
            navigator.NavigateToProject();
        else
            FindBelow<HomeButton>()?.Refuse();
    }

    protected override void Wake()
    {
        Clock.TargetFrameRate = 60;
        MusicManager.IsEnabled = false;
        base.Wake();
    }

    protected override void LateUpdate()
    {
        if (IsReady && !IsPaused)
            UpdateScene();
        // Asked again: the step can have paused the scene.
        MusicManager.IsEnabled = IsReady && !IsPaused;
    }

    void UpdateScene()
    {
        if (StagingController is { } stagings)
        {
            stagings.AttachStagedPieces();
            stagings.StartPan();
        }
        RigManager.Instance?.UpdateRigs();
        SpotManager.Instance?.UpdateDrivers();
        SocketManager.Instance?.UpdateDrivers();
        m_PanController.Get(this, static controller => controller.FindBelow<PanController>())?.UpdatePan();
        UIManager.Instance?.UpdateDrivers();
    }
}
