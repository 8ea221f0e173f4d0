using System.Runtime.Intrinsics;

namespace Stagehand;

/// <summary>What a camera can see of the scene, for asking many boxes quickly: all six sides are tried at once.</summary>
readonly struct ViewVolume
{
    readonly Vector256<float> m_X, m_Y, m_Z, m_W;

    public ViewVolume(in Matrix4x4 sceneToClip)
    {
        Matrix4x4 columns = Matrix4x4.Transpose(sceneToClip);
        // A point is inside when x, y and z lie between -w and w; the last two repeat others to fill the register.
        Vector4 a = columns.W + columns.X, b = columns.W - columns.X, c = columns.W + columns.Y, d = columns.W - columns.Y;
        Vector4 e = columns.W + columns.Z, f = columns.W - columns.Z;
        m_X = Vector256.Create(a.X, b.X, c.X, d.X, e.X, f.X, a.X, b.X);
        m_Y = Vector256.Create(a.Y, b.Y, c.Y, d.Y, e.Y, f.Y, a.Y, b.Y);
        m_Z = Vector256.Create(a.Z, b.Z, c.Z, d.Z, e.Z, f.Z, a.Z, b.Z);
        m_W = Vector256.Create(a.W, b.W, c.W, d.W, e.W, f.W, a.W, b.W);
    }

    /// <summary>
    /// Whether the camera can see something of the box. Can be true for a large box that only touches a corner of the view from outside.
    /// </summary>
    public bool Touches(in Bounds box)
    {
        Vector3 center = box.Center, extents = box.Extents;
        Vector256<float> farthest = m_W + m_X * center.X + m_Y * center.Y + m_Z * center.Z
            + Vector256.Abs(m_X) * extents.X + Vector256.Abs(m_Y) * extents.Y + Vector256.Abs(m_Z) * extents.Z;
        return Vector256.GreaterThanOrEqualAll(farthest, Vector256<float>.Zero);
    }
}
