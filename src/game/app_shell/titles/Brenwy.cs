using System.Collections;
using DezoApp.Content;
using DezoNavigation;

namespace Brenwy;

/// <summary>Describes a title that is played on an upright screen. Among titles that aren't, the device is turned for it and turned back.</summary>
public sealed partial class ContentInfo : DezoApp.Content.ContentInfo
{
    /// <summary>Knows how the device was held before; none while the title isn't active.</summary>
    public PortraitAppHelper? PortraitHelper { get; set; }

    public override void OnProjectNavigatorWillActivateContent()
    {
        PortraitHelper = new();
        PortraitHelper.TransitionIntoPortraitApp();
        Clock.TargetFrameRate = 60;
    }

    public override void OnProjectNavigatorDidDeactivateContent()
    {
        PortraitHelper?.TransitionOutOfPortraitApp();
        PortraitHelper = null;
    }
}

public sealed class SkinnyAppSceneController : DezoApp.Titles.AbstractMainSceneController;

/// <summary>Shows the title's film. Without one there is nothing to wait for, and the next scene comes at once.</summary>
public sealed partial class IntroSceneController : DezoApp.IntroSceneController
{
    protected override void Start()
    {
        base.Start();
        if (!IntroAnimator.Exists())
            StartRoutine(NavigateWhenReady());
    }

    IEnumerator NavigateWhenReady()
    {
        yield return Wait.While(static () => SceneNavigator.Instance is { IsBusy: true });
        NavigateToScene(NextScene);
    }
}

public sealed partial class TitleSceneController : DezoApp.TitleSceneController;
