namespace DezoNavigation;

/// <summary>A square with a round hole. All wipes share it: only one of them moves at a time.</summary>
sealed class CircleWipeShape
{
    const int Corners = 4;
    const int Resolution = 90;
    readonly Vector3[] m_Vertices = new Vector3[Corners + Resolution];

    public CircleWipeShape()
    {
        // Four triangles between neighbouring corners, then one from each step along the circle to the corner in front of it.
        List<int> triangles = [92, 0, 3, 26, 1, 0, 48, 2, 1, 70, 3, 2];
        for (int i = 0; i < Resolution; i++)
            triangles.AddRange([Corners + i, Corners + (i + 1) % Resolution, i / 22 % Corners]);
        Mesh.SetIndices(triangles.ToArray());
    }

    public Mesh Mesh { get; } = new("circle wipe");

    /// <summary>
    /// Cuts a round hole into a square that reaches beyond both corners of the screen. A hole of 0 covers all of it, one of 1 nothing.
    /// </summary>
    public void Cut(Vector2 focus, Vector2 screenMin, Vector2 screenMax, float hole)
    {
        Vector2 reach = Vector2.Max(Vector2.Abs(screenMin - focus), Vector2.Abs(screenMax - focus));
        float radius = MathF.Sqrt(2) * Math.Max(reach.X, reach.Y);
        ReadOnlySpan<Vector2> corners = [new(1, 1), new(-1, 1), new(-1, -1), new(1, -1)];
        for (int i = 0; i < Corners; i++)
            m_Vertices[i] = new(focus + corners[i] * radius, 0);
        for (int i = 0; i < Resolution; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / Resolution);
            m_Vertices[Corners + i] = new(focus + new Vector2(cos, sin) * radius * hole, 0);
        }
        Mesh.SetVertices(m_Vertices);
    }
}
