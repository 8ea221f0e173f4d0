/*
 * Saves the four rotation switches and the orientation of the screen, forces portrait, and puts
 * them back later. The switches pass through a queue, so they have to come out in the order in
 * which they went in. Each set needs one undo on the same instance; the Transition methods do
 * either only when there is a project info that isn't standalone.
 */
using System.Collections;
using DezoApp.Project;
using DezoLayout;

namespace DezoApp.Content;

/// <summary>Turns the device upright for a title that is played so, and back afterwards. Where there is no other title, it is held so anyway.</summary>
public sealed class PortraitAppHelper
{
    readonly Queue<bool> m_ZumaraAutoRotateQueue = new(4);
    ScreenOrientation m_ZumaraScreenOrientation;

    static DeviceScreen Screen => DeviceProfile.Current.Screen;

    public static IEnumerator SceneControllerIsReadyAsync()
    {
        yield break;
    }

    public void TransitionIntoPortraitApp()
    {
        if (ProjectInfo.Instance is { IsStandaloneProject: false })
            SetScreenOrientation();
    }

    public void TransitionOutOfPortraitApp()
    {
        if (ProjectInfo.Instance is { IsStandaloneProject: false })
            UndoScreenOrientation();
    }

    public void SetScreenOrientation()
    {
        // Read before Portrait is set below, or the way back would lead to portrait again.
        m_ZumaraScreenOrientation = Screen.Orientation;
        // The argument is read before the setter runs, so the old value is queued and false is
        // set.
        Screen.RotatesToPortrait = SaveRotationSetting(Screen.RotatesToPortrait, false);
        Screen.RotatesToPortraitUpsideDown = SaveRotationSetting(Screen.RotatesToPortraitUpsideDown, false);
        Screen.RotatesToLandscapeLeft = SaveRotationSetting(Screen.RotatesToLandscapeLeft, false);
        Screen.RotatesToLandscapeRight = SaveRotationSetting(Screen.RotatesToLandscapeRight, false);
        Screen.Orientation = ScreenOrientation.Portrait;
        ApplyAllLayout();
    }

    public void UndoScreenOrientation()
    {
        // Keeps the order of SetScreenOrientation: if true, false, true, true were saved, each
        // switch gets its own value back.
        Screen.RotatesToPortrait = RestoreRotationSetting();
        Screen.RotatesToPortraitUpsideDown = RestoreRotationSetting();
        Screen.RotatesToLandscapeLeft = RestoreRotationSetting();
        Screen.RotatesToLandscapeRight = RestoreRotationSetting();
        Screen.Orientation = m_ZumaraScreenOrientation;
        ApplyAllLayout();
    }

    /// <summary>Lays out a spinner that is on the screen already, so that it follows the turn at once.</summary>
    public void ApplyAllLayout()
    {
        foreach (LayoutComponent layout in Scene.FindAnywhere<LoadingSpinner>()?.FindAllBelow<LayoutComponent>() ?? [])
            layout.Apply();
    }

    public bool SaveRotationSetting(bool current, bool retVal)
    {
        m_ZumaraAutoRotateQueue.Enqueue(current);
        return retVal;
    }

    /// <summary>
    /// Throws an InvalidOperationException when nothing is saved, as in an undo without a set.
    /// </summary>
    public bool RestoreRotationSetting() => m_ZumaraAutoRotateQueue.Dequeue();
}
