using DezoApp;
using DezoCore.Scenes;
using DezoNavigation;
using Quillory.Audio;
using Quillory.Cameras;
using Quillory.Players;

namespace Quillory;

/// <summary>The root of a season: the flyer, the camera, the land without an end and all that plays in it lie below it.</summary>
public sealed partial class GameController : SceneController
{
    /// <summary>Where the home button leads.</summary>
    [SceneData] internal SceneReference m_MenuScene;

    /// <summary>How long the land is depends on it.</summary>
    [SceneData] public MenuButtonType Season { get; set; }

    [FindBelow] public partial AudioController? AudioController { get; }
    [FindBelow] public partial MusicController? MusicController { get; }
    [FindBelow] public partial CameraController? CameraController { get; }
    [FindBelow] public partial HomeButton? HomeButton { get; }
    [FindBelow] public partial PlayerController? PlayerController { get; }
    [FindBelow] public partial WrapController? WrapController { get; }

    public void HomeAction() { }

    protected override void Wake()
    {
        Game.UpdateWidth(Season);
        base.Wake();
    }
}
