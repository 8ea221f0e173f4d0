namespace DezoDrawing;

/// <summary>The round end of a line, or the outside of a sharp turn.</summary>
public struct LineCap
{
    const int Wedges = 30;

    /// <summary>The directions from the middle to the corners of the wedges. The first and the last wedge are the same.</summary>
    static readonly Vector2[] s_Directions = [.. Enumerable.Range(-1, Wedges + 1).Select(static number =>
    {
        (float sin, float cos) = MathF.SinCos(number * MathF.Tau / (Wedges - 1));
        return new Vector2(cos, sin);
    })];

    static readonly int[] s_Triangles = [0, 1, 2, 3, 4, 1, 1, 4, 2];

    public float Overdraw;
    public LinePoint Point;

    public void Reset(float overdraw) => (Overdraw, Point) = (overdraw, default);

    public void Update(in LinePoint point) => Point = point;

    public readonly void Apply(LineGeometry geometry)
    {
        geometry.AddCapacity(vertices: Wedges * 5, indices: Wedges * 9);
        (Color32 color, Color32 clear) = ((Color32)Point.Color, (Color32)Point.Transparent);
        for (int i = 0; i < Wedges; i++)
        {
            int first = geometry.VertexCount;
            (Vector2 from, Vector2 to) = (s_Directions[i], s_Directions[i + 1]);
            geometry.Add(Point.Position, color);
            geometry.Add(Point.Position + from * Point.Weight, color);
            geometry.Add(Point.Position + to * Point.Weight, color);
            geometry.Add(Point.Position + from * (Point.Weight + Overdraw), clear);
            geometry.Add(Point.Position + to * (Point.Weight + Overdraw), clear);
            geometry.Add(first, s_Triangles);
        }
    }
}
