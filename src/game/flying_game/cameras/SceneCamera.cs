namespace Quillory.Cameras;

/// <summary>Marks a camera of the scene.</summary>
public sealed partial class SceneCamera : Component
{
    [Find] public partial Camera? Camera { get; }
}
