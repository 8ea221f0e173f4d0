/*
 * Builds simple meshes by bending flat grids. Each body is one or more grids whose corners run
 * from 0 to 1 both ways, and two functions turn such a corner into a position and a normal. Create
 * chooses the functions, a new Shape gathers the grids in shared lists, and ToMesh copies these
 * into a mesh after the last grid.
 */
namespace Stagehand;

public enum Primitive { Sphere, Capsule, Cylinder, Cube, Plane, Quad }

/// <summary>Simple bodies around their origin, with normals and places for a texture.</summary>
public static class Primitives
{
    /// <summary>
    /// Half of this has to stay even, so that the capsule's half plus one is odd: with 13 rows the
    /// corners nearest the middle lie at 6/13 and 7/13, one in each half.
    /// </summary>
    const int Sides = 24;

    /// <summary>
    /// A mesh of the caller's own. Quad, cube and sphere are one unit large; capsule and cylinder are two units high; the plane
    /// lies on the ground and has ten units each way.
    /// </summary>
    public static Mesh Create(Primitive kind)
    {
        Shape shape = new();
        switch (kind)
        {
            case Primitive.Quad:
                shape.AddGrid(1, 1, static uv => new(uv.X - 0.5f, uv.Y - 0.5f, 0), static _ => -Vector3.UnitZ);
                break;
            case Primitive.Plane:
                shape.AddGrid(10, 10, static uv => new(uv.X * 10 - 5, 0, uv.Y * 10 - 5), static _ => Vector3.UnitY);
                break;
            case Primitive.Cube:
                foreach (Vector3 normal in (ReadOnlySpan<Vector3>)[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ])
                {
                    // Up must not be parallel to the normal, or the cross product is zero and the
                    // face shrinks to a line.
                    Vector3 up = normal.Y == 0 ? Vector3.UnitY : Vector3.UnitZ, right = Vector3.Cross(up, normal);
                    shape.AddGrid(1, 1, uv => normal / 2 + right * (uv.X - 0.5f) + up * (uv.Y - 0.5f), _ => normal);
                }
                break;
            case Primitive.Sphere:
                shape.AddGrid(Sides, Sides / 2, static uv => Direction(uv) / 2, Direction);
                break;
            case Primitive.Capsule:
                // An odd number of rows has none at the middle, where the halves are pulled apart.
                shape.AddGrid(Sides, Sides / 2 + 1, static uv => Direction(uv) / 2 + new Vector3(0, uv.Y < 0.5f ? -0.5f : 0.5f, 0), Direction);
                break;
            case Primitive.Cylinder:
                shape.AddGrid(Sides, 1, static uv => Around(uv.X) / 2 + new Vector3(0, uv.Y * 2 - 1, 0), static uv => Around(uv.X));
                // The caps have corners of their own, since those on the rim need another normal
                // than the side. Here uv.Y is the radius, so the first row falls together in the
                // centre.
                shape.AddGrid(Sides, 1, static uv => Around(uv.X) * uv.Y / 2 + Vector3.UnitY, static _ => Vector3.UnitY);
                shape.AddGrid(Sides, 1, static uv => Around(uv.X) * uv.Y / 2 - Vector3.UnitY, static _ => -Vector3.UnitY);
                break;
        }
        return shape.ToMesh(kind.ToString());
    }

    static Vector3 Around(float turn)
    {
        (float sin, float cos) = MathF.SinCos(turn * MathF.Tau);
        return new(cos, 0, sin);
    }

    /// <summary>
    /// Goes from straight down at uv.Y 0 over the equator at 0.5 to straight up at 1, with length
    /// one throughout, so it serves as a normal too.
    /// </summary>
    static Vector3 Direction(Vector2 uv)
    {
        (float sin, float cos) = MathF.SinCos((uv.Y - 0.5f) * MathF.PI);
        return Around(uv.X) * cos + new Vector3(0, sin, 0);
    }

    /// <summary>Surfaces, each of them a grid bent into place.</summary>
    sealed class Shape
    {
        readonly List<Vector3> m_Vertices = [], m_Normals = [];
        readonly List<Vector2> m_Uvs = [];
        readonly List<int> m_Indices = [];

        public void AddGrid(int columns, int rows, Func<Vector2, Vector3> place, Func<Vector2, Vector3> normal)
        {
            // Indices count from here, so a later grid uses its own corners: the cylinder's three
            // start at 0, 50 and 100. The extra column repeats the first place of a closed ring
            // with uv.X 1 instead of 0.
            int first = m_Vertices.Count, stride = columns + 1;
            for (int i = 0; i < stride * (rows + 1); i++)
            {
                // The row is a whole-number division before the cast: with 24 columns, corner 26
                // is column 1 of row 1.
                Vector2 uv = new(i % stride / (float)columns, i / stride / (float)rows);
                m_Vertices.Add(place(uv));
                m_Normals.Add(normal(uv));
                m_Uvs.Add(uv);
            }
            for (int row = 0; row < rows; row++)
            {
                for (int column = 0; column < columns; column++)
                {
                    int at = first + row * stride + column;
                    // Two triangles share the diagonal; a single cell gives 0, 2, 3 and 0, 3, 1.
                    m_Indices.AddRange([at, at + stride, at + stride + 1, at, at + stride + 1, at + 1]);
                }
            }
        }

        public Mesh ToMesh(string name)
        {
            Mesh mesh = new(name);
            mesh.SetVertices([.. m_Vertices]);
            mesh.SetNormals([.. m_Normals]);
            mesh.SetUvs([.. m_Uvs]);
            mesh.SetIndices([.. m_Indices]);
            return mesh;
        }
    }
}
