/*
 * Checks how fixed-point outlines become triangle meshes and how coloured meshes are joined,
 * split, covered and cut. Small outlines are compared index by index, shapes with holes by their
 * total area. The colour tests build rectangles one unit high, so the area of a part equals its
 * width, and ColorAreas lists colour and area in the order in which Split returns the parts.
 */
using Clipper2Lib;
using DezoPolygon;
using DezoPolygon.Meshes;

namespace Tests.Drawing;

public sealed class PolygonMeshTests
{
    static readonly Color32 s_Red = new(255, 0, 0), s_Blue = new(0, 0, 255);

    /// <summary>
    /// The first two outlines run in opposite directions, yet the triangles come out clockwise (y
    /// up) for both. The third has a point in the middle of an edge, which is kept as a corner. Two
    /// points enclose nothing and give no indices.
    /// </summary>
    [Theory]
    [InlineData("0,0 1,0 1,1 0,1", "3 2 1 1 0 3")]
    [InlineData("0,0 0,1 1,1 1,0", "0 1 2 2 3 0")]
    [InlineData("0,0 1,0 2,0 2,1 0,1", "1 4 3 3 2 1 1 0 4")]
    [InlineData("0,0 1,0", "")]
    public void Polygons_are_cut_into_ears(string points, string indices)
    {
        Path64 polygon = [.. points.Split(' ').Select(point => point.Split(',')).Select(xy => new Point64(long.Parse(xy[0]), long.Parse(xy[1])))];
        Assert.Equal(indices, string.Join(' ', Triangulator.Triangulate(polygon)));
    }

    [Fact]
    public void Areas_with_holes_are_covered_exactly()
    {
        const int Scale = DezoClipper.FixedPointScale;
        Path64 Corners(int count, Func<int, double> radius) => [.. Enumerable.Range(0, count).Select(i =>
        {
            (double sin, double cos) = Math.SinCos(i * Math.Tau / count);
            return new Point64(cos * radius(i) * Scale, sin * radius(i) * Scale);
        })];
        Path64 star = Corners(10, i => i % 2 == 0 ? 10 : 5);
        Paths64[] shapes =
        [
            [Corners(64, _ => 10), Corners(48, _ => 7)],
            [star, Corners(5, _ => 2), [.. Corners(7, _ => 1).Select(point => new Point64(point.X + 5 * Scale, point.Y))]],
        ];
        foreach (Paths64 shape in shapes)
        {
            // Holes run the same way round as the outline here, so their areas have its sign and
            // must be subtracted.
            double expected = DezoClipper.WorldArea(shape[0]) - shape.Skip(1).Sum(DezoClipper.WorldArea);
            // The bridges to the holes are a unit wide.
            Assert.Equal(expected, MeshArea.Of(Triangulator.CreateMesh(shape)!), 0.001);
        }
    }

    [Fact]
    public void Meshes_split_by_colour()
    {
        Mesh red = Rectangle("toy", s_Red, 0, 1);
        Assert.Same(red, Assert.Single(ColoredMeshUtil.Split(red)));

        Mesh both = ColoredMeshUtil.Join([Rectangle("a", s_Blue, 0, 1), red], "toy")!;
        Assert.Equal(["toy-0000FFFF", "toy-FF0000FF"], ColoredMeshUtil.Split(both).Select(part => part.Name));
    }

    [Fact]
    public void Later_meshes_cover_earlier_ones()
    {
        Mesh red = Rectangle("red", s_Red, 0, 4), blue = Rectangle("blue", s_Blue, 2, 4), apart = Rectangle("apart", s_Red, 6, 7);

        Mesh flat = ColoredMeshUtil.CombineColoredMeshes([red, blue])!;
        Assert.Equal([(s_Red, 2f), (s_Blue, 2f)], ColorAreas(flat));
        // Blue covers half of red, which leaves 2; the rectangle that lies apart adds 1 to the
        // same colour, and red now comes after blue.
        Assert.Equal([(s_Blue, 2f), (s_Red, 3f)], ColorAreas(ColoredMeshUtil.CombineColoredMeshes([red, blue, apart])!));
        // A single mesh is handed back itself, so the new name lands on the caller's object.
        Assert.Same(red, ColoredMeshUtil.CombineColoredMeshes([red], name: "renamed"));
        Assert.Equal("renamed", red.Name);
    }

    [Fact]
    public void Meshes_are_cut_out_and_stencilled()
    {
        Mesh both = ColoredMeshUtil.Join([Rectangle("", s_Red, 0, 2), Rectangle("", s_Blue, 2, 4)], "both")!;
        Mesh stencil = Rectangle("stencil", s_Red, 1, 5);

        // The stencil spans 1 to 5: red keeps 0 to 1, and the part inside is red 1 to 2 and blue 2
        // to 4.
        Assert.Equal([(s_Red, 1f)], ColorAreas(ColoredMeshUtil.RemoveMesh(both, stencil)!));
        Mesh inside = StencilledMeshUtil.CreateStencilledMesh(both, stencil)!;
        Assert.Equal("both-stencil", inside.Name);
        Assert.Equal([(s_Red, 1f), (s_Blue, 2f)], ColorAreas(inside));
        Assert.Null(StencilledMeshUtil.CreateStencilledMesh(both, Matrix4x4.Identity, stencil, Matrix4x4.CreateTranslation(10, 0, 0)));
    }

    /// <summary>One unit high.</summary>
    static Mesh Rectangle(string name, Color32 color, float left, float right)
    {
        Mesh mesh = new(name);
        mesh.SetVertices([new(left, 0, 0), new(right, 0, 0), new(right, 1, 0), new(left, 1, 0)]);
        // Clockwise like the triangles of the Triangulator.
        mesh.SetIndices([0, 2, 1, 0, 3, 2]);
        ColoredMeshUtil.SetMeshColor(mesh, color);
        return mesh;
    }

    static (Color32, float)[] ColorAreas(Mesh mesh) => [.. ColoredMeshUtil.Split(mesh).Select(part => (part.Colors[0], (float)MeshArea.Of(part)))];
}
