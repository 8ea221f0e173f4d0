using DezoLayout;
using DezoNavigation;

namespace DezoApp.Project;

/// <summary>
/// Shows a spinner over the loading scene: from when the scene before it has gone until the one after it begins to come in.
/// </summary>
sealed class SpinnerOfNavigation
{
    readonly SceneNavigator m_Scenes;
    readonly LoadingSpinner m_Spinner;
    bool m_IsOverLoadingScene;

    SpinnerOfNavigation(SceneNavigator scenes, LoadingSpinner spinner)
    {
        (m_Scenes, m_Spinner) = (scenes, spinner);
        scenes.OnSceneDidTransitionOut += Show;
        scenes.OnSceneDidTransitionIn += Stay;
        scenes.OnSceneWillTransitionIn += End;
    }

    /// <summary>Makes the spinner for a way that begins. Without a template, or with one that has no spinner, it is the usual one.</summary>
    public static void Begin(SceneNavigator scenes, SceneObject? template, SceneObject home, Func<int>? progress)
    {
        LoadingSpinner? spinner = template.OrNull()?.CopyOffStage().FindBelow<LoadingSpinner>(includeInactive: true) ?? LoadingSpinner.Create();
        if (spinner is null)
            return;
        spinner.SceneObject.IsActive = false;
        spinner.Transform.SetParent(home.Transform);
        foreach (LayoutComponent layout in spinner.FindAllBelow<LayoutComponent>(includeInactive: true))
            layout.ApplyEveryFrame = true;
        spinner.IsProgressTextEnabled = progress is not null;
        spinner.UpdateProgressImpl += progress;
        _ = new SpinnerOfNavigation(scenes, spinner);
    }

    void Show(SceneController? controller, SceneTransition? transition)
    {
        m_Scenes.OnSceneDidTransitionOut -= Show;
        m_Spinner.OrNull()?.SceneObject.IsActive = true;
    }

    void Stay(SceneController? controller, SceneTransition? transition)
    {
        m_Scenes.OnSceneDidTransitionIn -= Stay;
        m_IsOverLoadingScene = true;
    }

    void End(SceneController? controller, SceneTransition? transition)
    {
        if (!m_IsOverLoadingScene)
            return;
        m_Scenes.OnSceneWillTransitionIn -= End;
        if (m_Spinner.OrNull() is not { } spinner)
            return;
        spinner.OnSceneWillTransitionIn(controller, transition);
        spinner.SceneObject.Destroy();
    }
}
