using DezoApp.Content;

namespace Brenwy;

/// <summary>Is played standing. Among titles that are played lying, the device is turned for it and turned back.</summary>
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
