/*
 * Hands out the camera found on its own object, or null.
 */
namespace Quillory.Cameras;

public sealed partial class SceneCamera : Component
{
    [Find] public partial Camera? Camera { get; }
}
