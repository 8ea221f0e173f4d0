/*
 * Shows a loading spinner over and over: Open sets up the camera and a PretendedLoader, whose
 * Update creates the spinner, ends it after 8 seconds or at a touch or click, and pauses for 2
 * seconds.
 */
using DezoApp;

namespace Desktop.Scenes;

/// <summary>What a child sees while something loads. All is ready after some seconds, or at a touch, and it begins again.</summary>
static class WaitingScene
{
    public static void Open()
    {
        DeveloperScenes.OpenContent();
        DeveloperScenes.AddCamera("#C64E37");
        new SceneObject("loader").Add<PretendedLoader>();
    }
}

sealed class PretendedLoader : Component
{
    const float Longest = 8, Pause = 2;

    LoadingSpinner? m_Spinner;
    /// <summary>
    /// The spinner's age while there is one, otherwise the length of the pause. Beginning at Pause,
    /// it lets the first Update show a spinner at once.
    /// </summary>
    float m_Since = Pause;

    protected override void Update()
    {
        m_Since += Clock.Delta;
        if (m_Spinner is null && m_Since >= Pause)
        {
            (m_Spinner, m_Since) = (LoadingSpinner.Create(), 0);
            // Reads the field at each call, so progress follows the clock: 2 of 8 seconds give 25.
            m_Spinner!.UpdateProgressImpl = () => (int)(m_Since / Longest * 100);
            m_Spinner.SceneObject.IsActive = true;
        }
        else if (m_Spinner is not null && (m_Since >= Longest || Input.Mouse.IsHeld || Input.Fingers.Length > 0))
        {
            m_Spinner.OnSceneWillTransitionIn(null, null);
            m_Spinner.SceneObject.Destroy();
            (m_Spinner, m_Since) = (null, 0);
        }
    }
}
