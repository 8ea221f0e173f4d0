using System.Runtime.InteropServices;

namespace Stagehand;

/// <summary>
/// How a vertex on the border of a flat shape smooths it. Each border has two vertices at every corner, joined by triangles
/// without any width. When the mesh is drawn, they step apart by these pixels of the screen, and the shape fades from the
/// inner one to the outer one: about one pixel at every size. Whoever ignores this sees the plain shape.
/// </summary>
/// <param name="Step">How far the vertex steps, in pixels along the x and y of the mesh. Nearly two at most, and in 64ths: finer than anybody sees, and small.</param>
/// <param name="IsOutside">The outer vertex, at which nothing is left of the colour.</param>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct MeshEdge(Vector2 Step, bool IsOutside)
{
    internal const float Unit = 1 / 64f;

    // Whoever draws takes both at once: they lie side by side, and first.
    readonly sbyte m_X = Pack(Step.X), m_Y = Pack(Step.Y);

    public Vector2 Step
    {
        get => new Vector2(m_X, m_Y) * Unit;
        init => (m_X, m_Y) = (Pack(value.X), Pack(value.Y));
    }

    public bool IsOutside { get; init; } = IsOutside;

    static sbyte Pack(float pixels) => (sbyte)Math.Clamp(MathF.Round(pixels / Unit), sbyte.MinValue, sbyte.MaxValue);
}
