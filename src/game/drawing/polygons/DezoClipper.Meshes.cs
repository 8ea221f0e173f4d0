using Clipper2Lib;

namespace DezoPolygon;

// The outlines of flat meshes. A mesh is expected not to overlap itself: where it does, its triangles cancel each other.
partial class DezoClipper
{
    /// <summary>Returns the outlines of a mesh that is moved by a matrix, or null when the mesh covers no area.</summary>
    public static Paths64? CreatePolygons(Mesh mesh, Matrix4x4 matrix)
    {
        Path64 points = new(mesh.Vertices.Length);
        foreach (Vector3 vertex in mesh.Vertices)
            points.Add(ToIntPoint(Vector3.Transform(vertex, matrix)));

        MeshIndices indices = mesh.Indices;
        Paths64 triangles = new(indices.Length / 3);
        for (int i = 0; i + 2 < indices.Length; i += 3)
            triangles.Add([points[indices[i]], points[indices[i + 1]], points[indices[i + 2]]]);

        Paths64 polygons = [];
        Prepare(None, triangles).Execute(ClipType.Union, FillRule.EvenOdd, polygons);
        return polygons.Count == 0 ? null : polygons;
    }

    public static Paths64? CreatePolygons(Mesh mesh) => CreatePolygons(mesh, Matrix4x4.Identity);

    public static Paths64? CreatePolygons(Mesh mesh, Transform transform) => CreatePolygons(mesh, transform.LocalToScene);

    /// <summary>Returns the outlines of the mesh as it stands at one transform, seen from the other.</summary>
    public static Paths64? CreatePolygons(Mesh mesh, Transform meshTransform, Transform relativeTo) =>
        CreatePolygons(mesh, meshTransform.LocalToScene * relativeTo.SceneToLocal);

    public static Paths64? CreatePolygons(MeshFilter meshFilter) =>
        meshFilter.SharedMesh is { } mesh ? CreatePolygons(mesh, meshFilter.Transform) : null;

    public static Paths64? CreatePolygons(MeshFilter meshFilter, Transform relativeTo) =>
        meshFilter.SharedMesh is { } mesh ? CreatePolygons(mesh, meshFilter.Transform, relativeTo) : null;

    public static Path64? CreatePolygon(Mesh mesh, Matrix4x4 matrix) => CreatePolygons(mesh, matrix)?[0];

    public static Path64? CreatePolygon(Mesh mesh) => CreatePolygons(mesh)?[0];

    public static Path64? CreatePolygon(Mesh mesh, Transform transform) => CreatePolygons(mesh, transform)?[0];

    public static Path64? CreatePolygon(Mesh mesh, Transform meshTransform, Transform relativeTo) =>
        CreatePolygons(mesh, meshTransform, relativeTo)?[0];

    public static Path64? CreatePolygon(MeshFilter meshFilter) => CreatePolygons(meshFilter)?[0];

    public static Path64? CreatePolygon(MeshFilter meshFilter, Transform relativeTo) => CreatePolygons(meshFilter, relativeTo)?[0];
}
