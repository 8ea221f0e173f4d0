using Quillory.Cameras;

namespace Quillory.Environment.Weather;

static class WeatherCamera
{
    /// <summary>The camera of the season that the component belongs to.</summary>
    public static Camera? Of(Component component) => component.Transform.Root.SceneObject.FindBelow<CameraController>()?.Camera;
}
