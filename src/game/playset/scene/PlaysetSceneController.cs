using DezoApp;
using DezoApp.Content;
using DezoApp.Project;
using DezoNavigation;
using DezoPlayset.Audio;
using DezoPlayset.Panning;
using DezoPlayset.Rigs;
using DezoPlayset.Scene.Restoring;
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
    bool m_HasBegun;

    public event Func<bool>? IsReadyCheck;

    public bool IsPaused { get; set; }

    static ProjectNavigator? Navigator => ProjectNavigator.Instance;

    [FindBelow] partial PanController? PanController { get; }
    [FindBelow] partial StagingController? StagingController { get; }
    [FindBelow] partial PlaysetSceneRestorer? Restorer { get; }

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

    /// <summary>Fades in the music. A playset without any goes on in silence.</summary>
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
        if (Navigator?.TryNavigateToProject() != true)
            FindBelow<HomeButton>()?.Refuse();
    }

    protected override void Wake()
    {
        Clock.TargetFrameRate = 60;
        SetAudioEnabled(false);
        base.Wake();
    }

    protected override void LateUpdate()
    {
        if (IsReady && !IsPaused)
            UpdateScene();
        // Asked again: the step can have paused the scene.
        SetAudioEnabled(IsReady && !IsPaused);
    }

    /// <summary>Keeps how the playset is when the child goes home, so that it is found again like that. One that hasn't begun yet keeps nothing: an earlier record stays.</summary>
    [ListensTo(nameof(Navigator))]
    void WillNavigateToProject(ContentInfo? content)
    {
        if (m_HasBegun && Restorer is { } restorer)
            Log.Guard(restorer.SaveState, restorer);
        MusicManager.Instance?.FadeOut();
    }

    /// <summary>Fades out the music when the child goes on to another content, such as the friends' home.</summary>
    [ListensTo(nameof(Navigator))]
    void WillNavigateToContent(ContentInfo content) => MusicManager.Instance?.FadeOut();

    static void SetAudioEnabled(bool isEnabled) => AudioOnEnable.IsEnabled = MusicManager.IsEnabled = SocketAudio.IsEnabled = isEnabled;

    void UpdateScene()
    {
        if (!m_HasBegun)
            Restore();
        m_HasBegun = true;
        if (StagingController is { } stagings)
        {
            stagings.AttachStagedPieces();
            stagings.StartPan();
        }
        RigManager.Instance?.UpdateRigs();
        SpotManager.Instance?.UpdateDrivers();
        SocketManager.Instance?.UpdateDrivers();
        PanController?.UpdatePan();
        UIManager.Instance?.UpdateDrivers();
    }

    void Restore()
    {
        if (Restorer is not { HasStateToRestore: true } restorer)
            return;
        StagingController?.DisablePieceAttaching();
        StagingController?.DisablePanning();
        restorer.RestoreState();
    }
}
