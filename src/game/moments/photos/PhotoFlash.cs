using System.Collections;
using DezoEasing;

namespace DezoPhoto;

public enum PhotoFlashState { Unknown, Black, White, Fade, Complete }

/// <summary>
/// A camera's flash: for a moment all is white, and then it fades. A camera has only one at a time, however often somebody asks, since
/// light that flickers is bad for some children.
/// </summary>
public partial class PhotoFlash : Component
{
    /// <summary>How long all is white, and how long that takes to fade, in seconds.</summary>
    const float White = 0.05f, Fade = 0.5f;

    /// <summary>Half the width of the quad that the flash is made of, before it is stretched over the view.</summary>
    const float Extent = 0.5f;

    /// <summary>The camera whose view the flash covers.</summary>
    [FindMain] public partial Camera? Camera { get; set; }

    public Action? OnComplete { get; set; }

    public PhotoFlashState State { get; protected set; }

    /// <summary>Makes a flash that runs by itself. While the camera has one, that is the answer, and calls back for both.</summary>
    /// <param name="camZ">How far before the camera.</param>
    public static PhotoFlash Create(Camera camera, float camZ, Action? completeCallback = null)
    {
        if (Array.Find(camera.FindAllBelow<PhotoFlash>(includeInactive: true), flash => flash.Camera == camera && flash.State != PhotoFlashState.Complete) is { } running)
        {
            running.OnComplete += completeCallback;
            return running;
        }
        SceneObject made = new(nameof(PhotoFlash), camera.SceneObject);
        made.Transform.LocalPosition = new(0, 0, camZ);
        PhotoFlash flash = made.Add<PhotoFlash>();
        (flash.Camera, flash.OnComplete) = (camera, completeCallback);
        return flash;
    }

    protected virtual Material CreateMaterial() => new(Shaders.TransparentColor, nameof(PhotoFlash));

    protected override void Start() => StartRoutine(Run());

    protected virtual IEnumerator Run()
    {
        Material light = CreateMaterial();
        SceneObject quad = new("light", SceneObject) { IsLeftOutOfCopies = true };
        quad.Add<MeshFilter>().SharedMesh = Primitives.Create(Primitive.Quad);
        quad.Add<MeshRenderer>().SharedMaterial = light;
        quad.Transform.LocalScale = SizeOfView();

        (State, light.Color) = (PhotoFlashState.White, Color.White);
        yield return Wait.Seconds(White);
        State = PhotoFlashState.Fade;
        for (float elapsed = 0; elapsed < Fade;)
        {
            elapsed += Clock.Delta;
            light.Color = Color.White.WithAlpha(Cubic.EaseIn(1, 0, Math.Clamp(elapsed / Fade, 0, 1)));
            yield return null;
        }
        // Whoever hears of it may ask for the next.
        State = PhotoFlashState.Complete;
        Log.GuardEach(OnComplete, static handler => handler());
        SceneObject.Destroy();
    }

    Vector3 SizeOfView()
    {
        if ((Camera.Main ?? Camera) is not { } camera)
            return Vector3.One;
        float depth = Transform.LocalPosition.Z;
        Vector3 half = camera.ViewportToScene(new(1, 1, depth)) - camera.ViewportToScene(new(0.5f, 0.5f, depth));
        return new(half.X / Extent, half.Y / Extent, 1);
    }
}
