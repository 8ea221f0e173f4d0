using DezoNavigation;

namespace Quillory;

/// <summary>Offers the seasons.</summary>
public sealed partial class MenuSceneController : SceneController, IPausableSceneController
{
    public bool IsPaused { get; set; }
    public MenuButton? ActiveButton { get; set; }
}
