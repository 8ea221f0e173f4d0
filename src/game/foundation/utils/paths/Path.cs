namespace DezoUtils.Paths;

/// <summary>Puts a line into a scene, where things can follow it.</summary>
public sealed partial class Path : Component
{
    [SceneData] internal partial PathData? Data { get; set; }

    /// <summary>The point at a distance along the path. Before the beginning and beyond the end it is the point there. A path without points has its object's place.</summary>
    public PathPoint GetPointAt(float distance)
    {
        if (Data is not { Vertices.Length: > 0 } data)
            return new(0, this, default, default);
        distance = Math.Clamp(distance, 0, data.Length);
        int last = data.Vertices.Length - 1;
        int b = Array.BinarySearch(data.Distances, distance);
        b = Math.Clamp(b < 0 ? ~b : b, 0, last);
        int a = Math.Max(b - 1, 0);
        float from = data.Distances[a], to = data.Distances[b];
        float t = to > from ? (distance - from) / (to - from) : 0;
        return new(distance, this, data.Vertices[a] + (data.Vertices[b] - data.Vertices[a]) * t, data.Tangents[a]);
    }
}

/// <summary>A point on a path, with a frame of its own: one axis goes along the path, the other to its left.</summary>
public readonly record struct PathPoint(float Distance, Path Path, Vector2 LocalPosition, Vector2 LocalTangent)
{
    public Vector2 Position => Path.Transform.ToScenePoint(new(LocalPosition, 0)).AsVector2();
    public Vector2 Tangent => Path.Transform.ToSceneDirection(new(LocalTangent, 0)).AsVector2();
    public Vector2 LocalNormal => new(-LocalTangent.Y, LocalTangent.X);
    public Vector2 Normal => new(-Tangent.Y, Tangent.X);

    public Vector2 InverseTransformPoint(Vector2 point) => InverseTransformVector(point - Position);
    public Vector2 InverseTransformVector(Vector2 vector) => new(Vector2.Dot(vector, Tangent), Vector2.Dot(vector, Normal));
}
