namespace DezoTouch;

/// <summary>Leads from the screen to where things are: to the point under a finger, as deep in the scene as the given object.</summary>
public static class CameraUtils
{
    /// <summary>The first active camera of that tag in the object's own tree.</summary>
    public static Camera? FindRootCamera(Transform? transform, string tag = "MainCamera")
    {
        if (!transform.Exists())
            return null;
        foreach (Camera camera in transform.Root.FindAllBelow<Camera>())
        {
            if (camera.SceneObject.Tag == tag)
                return camera;
        }
        return null;
    }

    /// <summary>The point with its distance from the camera, as the camera's own conversions take it.</summary>
    public static Vector3 ScreenToCameraPoint(Vector2 point, Transform transform, Camera camera) =>
        new(point, transform.Position.Z - camera.Transform.Position.Z);

    public static Vector3 ScreenToWorldPoint(Vector2 point, Transform transform, Camera camera) =>
        camera.ScreenToScene(ScreenToCameraPoint(point, transform, camera));

    public static Vector3 TouchToCameraPoint(Touch touch, Transform transform, Camera camera) => ScreenToCameraPoint(touch.Position, transform, camera);
    public static Vector3 TouchToWorldPoint(Touch touch, Transform transform, Camera camera) => ScreenToWorldPoint(touch.Position, transform, camera);

    // The same through the main camera of the object's tree.
    public static Vector3 ScreenToCameraPoint(Vector2 point, Transform transform) => ScreenToCameraPoint(point, transform, RootCamera(transform));
    public static Vector3 ScreenToWorldPoint(Vector2 point, Transform transform) => ScreenToWorldPoint(point, transform, RootCamera(transform));
    public static Vector3 TouchToCameraPoint(Touch touch, Transform transform) => TouchToCameraPoint(touch, transform, RootCamera(transform));
    public static Vector3 TouchToWorldPoint(Touch touch, Transform transform) => TouchToWorldPoint(touch, transform, RootCamera(transform));

    static Camera RootCamera(Transform transform) => FindRootCamera(transform)
        ?? throw new EngineException($"The tree of '{transform.Name}' has no active camera with the tag MainCamera; give one the tag, or name the camera to use.");
}
