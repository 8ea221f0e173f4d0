namespace DezoDrawing;

/// <summary>A straight piece of a line. It begins with the edge at which the one before it ended, so there are no gaps in bends.</summary>
public struct LineSegment
{
    const float ShortestNormal = 0.00001f;

    static readonly int[] s_Triangles = [0, 2, 1, 1, 2, 3, 4, 5, 0, 0, 5, 2, 1, 3, 6, 6, 3, 7];

    public Vector2 NormalA, NormalB;
    public float Overdraw;
    public LinePoint PointA, PointB;

    /// <summary>How sharply the line turns where this piece begins: 1 for straight on, 0 for a right angle, -1 for back.</summary>
    public readonly float Turn => Vector2.Dot(NormalA, NormalB);

    public void Reset(float overdraw) => this = new() { Overdraw = overdraw };

    public void Update(in LinePoint pointA, in LinePoint pointB)
    {
        bool isFirst = PointA == default && PointB == default;
        Vector2 previous = NormalOf(PointA, PointB);
        NormalB = NormalOf(pointA, pointB);
        NormalA = isFirst ? NormalB : previous;
        (PointA, PointB) = (pointA, pointB);
    }

    public readonly void Apply(LineGeometry geometry)
    {
        geometry.AddCapacity(vertices: 8, indices: 18);
        int first = geometry.VertexCount;
        Vector2 a = NormalA * PointA.Weight, b = NormalB * PointB.Weight, fadeA = NormalA * Overdraw, fadeB = NormalB * Overdraw;
        (Color32 colorA, Color32 colorB) = ((Color32)PointA.Color, (Color32)PointB.Color);
        (Color32 clearA, Color32 clearB) = ((Color32)PointA.Transparent, (Color32)PointB.Transparent);
        geometry.Add(PointA.Position + a, colorA);
        geometry.Add(PointA.Position - a, colorA);
        geometry.Add(PointB.Position + b, colorB);
        geometry.Add(PointB.Position - b, colorB);
        geometry.Add(PointA.Position + a + fadeA, clearA);
        geometry.Add(PointB.Position + b + fadeB, clearB);
        geometry.Add(PointA.Position - a - fadeA, clearA);
        geometry.Add(PointB.Position - b - fadeB, clearB);
        geometry.Add(first, s_Triangles);
    }

    /// <summary>The direction to the left of the way from one point to the other, with a length of 1; zero where there is no way.</summary>
    static Vector2 NormalOf(in LinePoint a, in LinePoint b)
    {
        Vector2 along = b.Position - a.Position;
        float length = along.Length();
        return length > ShortestNormal ? new Vector2(-along.Y, along.X) / length : Vector2.Zero;
    }
}
