using System.Collections;
using DezoApp.Project;

namespace DezoApp;

/// <summary>Gives the home button of a content its use: it appears once the content has settled, and leads back to the project.</summary>
public sealed partial class ProjectHomeButtonHandler : Component
{
    /// <summary>The seconds from when the content has settled until the button appears.</summary>
    public const float HomeButtonShowDelay = 1;

    bool m_IsWaiting;

    /// <summary>Called right before the way back begins.</summary>
    public Action? OnWillNavigateToProject { get; set; }

    /// <summary>Whether the scene says itself when the button comes, by <see cref="InitHomeButton"/>.</summary>
    [SceneData] public bool CalledManually { get; set; }

    [SceneData] public bool StartHidden { get; set; } = true;

    [FindBelow] public partial HomeButton? HomeButton { get; }

    public void InitHomeButton()
    {
        m_IsWaiting = true;
        StopAllRoutines();
        StartRoutine(InitHomeButtonAsync());
    }

    protected override void Wake()
    {
        if (!StartHidden || HomeButton is not { } button)
            return;
        (button.StartHidden, button.AutoShow) = (true, false);
        button.HideImmediate();
    }

    /// <summary>Begins to wait for the button again, so that a content that was hidden meanwhile gets it, too.</summary>
    protected override void Enabled()
    {
        if (m_IsWaiting)
            InitHomeButton();
    }

    protected override void Start()
    {
        if (!CalledManually)
            InitHomeButton();
    }

    IEnumerator InitHomeButtonAsync()
    {
        yield return Wait.While(static () => ProjectNavigator.Instance is { IsBusy: true });
        if (ProjectNavigator.Instance is null || HomeButton is not { } button)
            yield break;
        yield return Wait.Seconds(HomeButtonShowDelay);
        m_IsWaiting = false;
        button.Action = OnHomeButton;
        button.Show();
    }

    void OnHomeButton()
    {
        if (ProjectNavigator.Instance is not { CanNavigateToProject: true } navigator)
        {
            HomeButton?.Refuse();
            return;
        }
        Log.GuardEach(OnWillNavigateToProject, static handler => handler());
        navigator.NavigateToProject();
    }
}
