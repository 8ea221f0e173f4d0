namespace Stagehand.UI;

/// <summary>
/// Where something lies on its canvas. Asking every frame costs a comparison of two numbers, and a canvas that moves as a
/// whole, as with its camera, moves nothing on it.
/// </summary>
struct Placement
{
    Matrix4x4 m_ToCanvas;
    Canvas? m_Canvas;
    int m_Version;

    public readonly Matrix4x4 ToCanvas => m_ToCanvas;

    /// <summary>Takes up where the object lies on the canvas now; true when it has moved since the last time.</summary>
    public bool Follow(Transform transform, Canvas canvas, in Matrix4x4 sceneToCanvas)
    {
        if (m_Version == transform.Version && m_Canvas == canvas)
            return false;
        Matrix4x4 toCanvas = transform.LocalToScene * sceneToCanvas;
        (m_Version, m_Canvas) = (transform.Version, canvas);
        if (IsNearly(toCanvas, m_ToCanvas))
            return false;
        m_ToCanvas = toCanvas;
        return true;
    }

    // A hundredth of a unit can't be seen, and sums of large numbers waver by less.
    static bool IsNearly(in Matrix4x4 a, in Matrix4x4 b) =>
        Vector4.DistanceSquared(a.X, b.X) < 1e-9f && Vector4.DistanceSquared(a.Y, b.Y) < 1e-9f && Vector4.DistanceSquared(a.W, b.W) < 1e-4f;
}
