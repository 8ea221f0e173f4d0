using DezoApp.Project;
using DezoNavigation;

namespace DezoApp.Titles;

/// <summary>Controls the main scene of a title, whose home button leads back to the project.</summary>
public abstract class AbstractMainSceneController : SceneController
{
    HomeButton? m_HomeButton;

    public override void OnSceneDidTransitionIn(SceneController? sceneController, SceneTransition? transition)
    {
        m_HomeButton = FindBelow<HomeButton>();
        m_HomeButton?.Action = OnHomeButtonClick;
    }

    public void OnHomeButtonClick()
    {
        if (ProjectNavigator.Instance?.TryNavigateToProject() != true)
            m_HomeButton.OrNull()?.Refuse();
    }
}
