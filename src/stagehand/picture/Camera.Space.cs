namespace Stagehand;

// The ways between the scene and what is seen of it. A point on the screen is in pixels from the lower left corner, one in
// the viewport goes from (0, 0) to (1, 1); the z of both is the distance from the camera, measured along its view.
partial class Camera
{
    // What is placed exactly on the near or far plane must not be lost to rounding.
    const float Tolerance = 0.001f;
    [SceneData] float? m_Aspect;

    /// <summary>Width to height of what is seen. It follows the target until it is set.</summary>
    public float Aspect
    {
        get
        {
            if (m_Aspect is { } own)
                return own;
            Rect pixels = PixelArea;
            return pixels is { Width: > 0, Height: > 0 } ? pixels.Width / pixels.Height : 1;
        }
        set => m_Aspect = value > 0 ? value : throw new EngineException($"Camera '{Name}' can't have an aspect of {value}; it must be above 0.");
    }

    /// <summary>The viewport in pixels of the target.</summary>
    public Rect PixelArea
    {
        get
        {
            (float width, float height) = Target is { } target
                ? (target.Width, target.Height)
                : (DeviceProfile.Current.Screen.Width, DeviceProfile.Current.Screen.Height);
            return new(Viewport.X * width, Viewport.Y * height, Viewport.Width * width, Viewport.Height * height);
        }
    }

    /// <summary>
    /// The matrix from the scene to the camera's own space: x right, y up, z away. The size of the camera's object plays no part.
    /// </summary>
    public Matrix4x4 SceneToCamera
    {
        get
        {
            Quaternion back = Quaternion.Conjugate(Transform.Rotation);
            return Matrix4x4.CreateFromQuaternion(back) with { Translation = Vector3.Transform(-Transform.Position, back) };
        }
    }

    public Matrix4x4 CameraToScene => Matrix4x4.CreateFromQuaternion(Transform.Rotation) with { Translation = Transform.Position };

    /// <summary>The matrix from the camera's space to the card's, in which what is seen goes from -1 to 1 each way.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            if (IsOrthographic)
                return Orthographic(-OrthographicSize * Aspect, OrthographicSize * Aspect, -OrthographicSize, OrthographicSize, Near - Tolerance, Far + Tolerance);
            float near = Near * (1 - Tolerance), far = Far * (1 + Tolerance), scale = 1 / HalfHeightAt(1);
            return new(
                scale / Aspect, 0, 0, 0,
                0, scale, 0, 0,
                0, 0, (far + near) / (far - near), 1,
                0, 0, -2 * far * near / (far - near), 0);
        }
    }

    public static Matrix4x4 Orthographic(float left, float right, float bottom, float top, float near, float far) => new(
        2 / (right - left), 0, 0, 0,
        0, 2 / (top - bottom), 0, 0,
        0, 0, 2 / (far - near), 0,
        (left + right) / (left - right), (bottom + top) / (bottom - top), (near + far) / (near - far), 1);

    public Vector3 ViewportToScene(Vector3 point)
    {
        float halfHeight = HalfHeightAt(point.Z);
        Vector3 seen = new((point.X * 2 - 1) * halfHeight * Aspect, (point.Y * 2 - 1) * halfHeight, point.Z);
        return Vector3.Transform(seen, CameraToScene);
    }

    public Vector3 SceneToViewport(Vector3 point)
    {
        Vector3 seen = Vector3.Transform(point, SceneToCamera);
        float halfHeight = HalfHeightAt(seen.Z);
        // A point beside the lens of a perspective camera is nowhere on the picture.
        return halfHeight == 0 ? new(0.5f, 0.5f, 0) : new((seen.X / (halfHeight * Aspect) + 1) / 2, (seen.Y / halfHeight + 1) / 2, seen.Z);
    }

    public Vector3 ScreenToScene(Vector3 point) => ViewportToScene(ScreenToViewport(point));

    public Vector3 SceneToScreen(Vector3 point) => ViewportToScreen(SceneToViewport(point));

    public Vector3 ScreenToViewport(Vector3 point)
    {
        Rect pixels = PixelArea;
        return new((point.X - pixels.X) / pixels.Width, (point.Y - pixels.Y) / pixels.Height, point.Z);
    }

    public Vector3 ViewportToScreen(Vector3 point)
    {
        Rect pixels = PixelArea;
        return new(pixels.X + point.X * pixels.Width, pixels.Y + point.Y * pixels.Height, point.Z);
    }

    /// <summary>The ray from the near plane into the scene, through everything that the pixel can show.</summary>
    public Ray ScreenToRay(Vector2 point)
    {
        Vector3 near = ScreenToScene(new(point, Near));
        return new(near, Vector3.Normalize(ScreenToScene(new(point, Near + 1)) - near));
    }

    float HalfHeightAt(float distance) => IsOrthographic ? OrthographicSize : MathF.Tan(FieldOfView * Angles.ToRadians / 2) * distance;
}
