using DezoApp.Project;

namespace DezoApp;

/// <summary>
/// The back key leads from a content to the project and, in a standalone project, from there out of the game. It comes last
/// in the frame: a view that closes by the same key takes it first, with <see cref="Input.Take"/>. Where it leads nowhere, it
/// is left to the window.
/// </summary>
[FrameOrder(1000)]
public sealed class BackButtonController : Component
{
    /// <summary>The only controller, made on first use. None once the game has begun to quit without one.</summary>
    public static BackButtonController? Instance => Persistent<BackButtonController>.Instance;

    /// <summary>Whether the back key leads anywhere yet. Set by the first scene that a child can leave.</summary>
    public bool ShouldEnable { get; set; }

    public static void MoveAppToBackground() => DeviceProfile.Current.MoveToBackground();

    protected override void Update()
    {
        if (!ShouldEnable || !Input.WentDown(KeyCode.Escape) || ProjectNavigator.Instance is not { } navigator)
            return;
        bool isInProject = navigator.State == ProjectNavigatorState.Project;
        if (isInProject && ProjectInfo.Instance is not { IsStandaloneProject: true } || !Input.Take(KeyCode.Escape))
            return;
        if (isInProject)
            MoveAppToBackground();
        else
            navigator.TryNavigateToProject();
    }
}
