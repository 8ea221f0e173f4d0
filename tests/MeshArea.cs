/*
 * Sums half the absolute cross product of two sides per triangle, ignoring Z, so winding doesn't
 * matter and triangles that overlap count each time.
 */
namespace Tests;

static class MeshArea
{
    /// <summary>What the triangles of a flat mesh cover together.</summary>
    public static double Of(Mesh mesh)
    {
        double area = 0;
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            Vector3 a = mesh.Vertices[mesh.Indices[i]], b = mesh.Vertices[mesh.Indices[i + 1]], c = mesh.Vertices[mesh.Indices[i + 2]];
            area += Math.Abs(((double)b.X - a.X) * ((double)c.Y - a.Y) - ((double)b.Y - a.Y) * ((double)c.X - a.X)) / 2;
        }
        return area;
    }
}
