namespace Stagehand;

public static class MeshRay
{
    /// <summary>
    /// Whether the ray hits the mesh, placed in the scene by the matrix, within the reach, and how far away the nearest triangle is.
    /// </summary>
    public static bool IsHitBy(this Mesh mesh, in Ray ray, in Matrix4x4 localToScene, float reach, out float distance)
    {
        distance = float.PositiveInfinity;
        ReadOnlySpan<Vector3> vertices = mesh.Vertices;
        MeshIndices indices = mesh.HasValidIndices ? mesh.Indices : default;
        for (int i = 0; i + 2 < indices.Length; i += 3)
        {
            Vector3 a = Vector3.Transform(vertices[indices[i]], localToScene);
            Vector3 ab = Vector3.Transform(vertices[indices[i + 1]], localToScene) - a, ac = Vector3.Transform(vertices[indices[i + 2]], localToScene) - a;
            Vector3 side = Vector3.Cross(ray.Direction, ac), from = ray.Origin - a, across = Vector3.Cross(from, ab);
            float facing = Vector3.Dot(ab, side);
            if (facing == 0)
                continue;
            // Where in the triangle the ray passes, in parts of its two sides.
            float u = Vector3.Dot(from, side) / facing, v = Vector3.Dot(ray.Direction, across) / facing, along = Vector3.Dot(ac, across) / facing;
            if (u >= 0 && v >= 0 && u + v <= 1 && along >= 0)
                distance = MathF.Min(distance, along);
        }
        return float.IsFinite(distance) && distance <= reach;
    }
}
