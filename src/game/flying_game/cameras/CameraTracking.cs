namespace Quillory.Cameras;

/// <summary>The way that the camera goes while an action has the flyer: a clip on the same object moves it.</summary>
public sealed partial class CameraTracking : Component
{
    [Find] public partial MotionPlayer? Motion { get; }
    [FindAbove] internal partial GameController? GameController { get; }

    public float Time { get; set; }
    public Transform? CameraTransform => GameController?.CameraController?.Transform;

    protected override void Wake() => Motion?.Sample(0);
}
