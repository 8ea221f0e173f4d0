using Quillory.Cameras;
using Quillory.Players;

namespace Quillory;

/// <summary>The base of everything that plays with the flyer: it knows the game, the camera and the flyer.</summary>
public abstract partial class AbstractController : Component
{
    [FindAbove] public partial GameController? GameController { get; }

    public CameraController? CameraController => GameController?.CameraController;
    public PlayerController? PlayerController => GameController?.PlayerController;

    /// <summary>The point of the scene that is seen at a point of the screen, as deep in the scene as this object.</summary>
    public Vector3 ScreenToWorldPosition(Vector2 screenPosition) => CameraController?.Camera is { } camera
        ? camera.ScreenToScene(new(screenPosition, Transform.Position.Z - camera.Transform.Position.Z))
        : Transform.Position;
}
