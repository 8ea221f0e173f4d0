using DezoApp.Content;

namespace DezoApp;

/// <summary>One of the little stages of the hub.</summary>
public sealed partial class HubStage : TitleSceneTouchAreaObserver
{
    /// <summary>The content that the stage leads to. Without one it is only there to play with.</summary>
    [SceneData] public partial ContentInfo? ContentInfo { get; set; }
}
