/*
 * Checks the fixed-point geometry of DezoClipper, from rounding and polygon operations to outlines
 * taken from meshes in a scene. Points are whole numbers: tests about world lengths multiply by
 * Unit, the others use small bare numbers whose areas can be worked out by hand. Accordingly
 * AreaOf adds up fixed-point squares, while WorldArea answers in world units. The scene test opens
 * a session of its own, since its objects need a running engine.
 */
using Clipper2Lib;
using DezoPolygon;

namespace Tests.Drawing;

public sealed class PolygonTests
{
    const int Unit = DezoClipper.FixedPointScale;

    static Path64 Square(long from, long to) => [new(from, from), new(to, from), new(to, to), new(from, to)];

    static double AreaOf(PolyTree64 tree) => DezoClipper.ToPolygonList(tree).Sum(DezoClipper.Area);

    [Theory]
    [InlineData(0.5f, 0)]
    [InlineData(1.5f, 2)]
    [InlineData(-2.5f, -2)]
    [InlineData(65536f, 65536)]
    public void Fixed_point_rounds_halves_to_even(float units, long expected)
    {
        // The input counts fixed-point steps and is divided by Unit here, so 1.5 lies halfway
        // between steps 1 and 2 and must become 2.
        Assert.Equal(expected, DezoClipper.ToFixedPoint(units / Unit));
    }

    [Fact]
    public void Sharing_an_edge_is_not_touching()
    {
        Paths64 square = [Square(0, 10)];
        Path64 neighbour = [new(10, 0), new(20, 0), new(20, 10), new(10, 10)], overlapping = Square(5, 15);

        Assert.False(DezoClipper.IsTouching(square, neighbour));
        // Even when nothing is united the out tree is set, and it is empty.
        Assert.False(DezoClipper.UnionIfConnected(square, neighbour, out PolyTree64 nothing));
        Assert.Equal(0, nothing.Count);
        Assert.True(DezoClipper.IsTouching(square, overlapping));
        Assert.True(DezoClipper.UnionIfConnected(square, overlapping, out PolyTree64 both));
        // The squares of 100 share 5 x 5, so the union is 100 + 100 - 25.
        Assert.Equal(175, AreaOf(both));

        Paths64 common = [];
        // Null means that nothing was taken away. The same list goes into the next call, and its
        // total of 25 shows that this call added nothing to it.
        Assert.Null(DezoClipper.Remove(square, neighbour, common));
        Assert.Equal(75, AreaOf(DezoClipper.Remove(square, overlapping, common)!));
        Assert.Equal(25, common.Sum(DezoClipper.Area));
    }

    [Fact]
    public void Borders_belong_to_what_they_enclose()
    {
        Path64 outer = Square(0, 100);
        Paths64 holes = [Square(40, 60)];
        Assert.True(DezoClipper.IsInside(new(0, 50), outer, holes));
        // A point on the border of a hole belongs to the hole and so is outside the area, while
        // one on the outer border is inside.
        Assert.False(DezoClipper.IsInside(new(40, 50), outer, holes));
        Assert.True(DezoClipper.IsInside(new(40, 50), outer));
        Assert.False(DezoClipper.IsInside(new(101, 50), outer));
    }

    [Fact]
    public void Offsets_draw_bands_and_insets_draw_rings()
    {
        // The sign counts as well as the size: a negative distance of 100 gets twice the tolerance
        // of a positive one.
        Assert.Equal((5, 10, 0), (DezoClipper.CalcArcTolerance(100), DezoClipper.CalcArcTolerance(-100), DezoClipper.CalcArcTolerance(0)));

        // An open line over three sides of a square: nothing covers the fourth.
        Path64 square = Square(0, 10 * Unit);
        Path64 band = DezoClipper.Offset(square, Unit)[0].Polygon!;
        Assert.Equal(PointInPolygonResult.IsInside, Clipper.PointInPolygon(new(10 * Unit, 5 * Unit), band));
        Assert.Equal(PointInPolygonResult.IsOutside, Clipper.PointInPolygon(new(0, 5 * Unit), band));
        // An open line has no inside to shrink into, so a negative distance leaves nothing.
        Assert.Equal(0, DezoClipper.Offset(square, -Unit).Count);
        Assert.Equal(square.Count, DezoClipper.Offset(square, 0, endType: EndType.Polygon)[0].Polygon!.Count);

        PolyTree64 ring = DezoClipper.Inset([square], Unit);
        // The hole is a child of the ring and runs the other way, so its area is negative: 100 -
        // 64 = 36.
        Assert.Equal(36, DezoClipper.WorldArea(ring[0].Polygon!) + DezoClipper.WorldArea(ring[0][0].Polygon!));
        Assert.Equal(-64, DezoClipper.WorldArea(ring[0][0].Polygon!));
    }

    [Fact]
    public void Segments_report_the_nearest_hit()
    {
        Path64 near = Square(10, 20), far = Square(40, 50);
        // The far square comes first in the list, so taking the first hit would fail. The near one
        // is entered through its closing edge, from corner 3 back to corner 0.
        DezoClipper.PolygonLineIntersection hit = DezoClipper.IntersectSegment(new(0, 15), new(100, 15), [far, near])!;
        Assert.Same(near, hit.Polygon);
        Assert.Equal((new Point64(10, 15), 3, 0), (hit.Intersection, hit.PolygonIndex0, hit.PolygonIndex1));

        Assert.True(DezoClipper.IntersectSegment(new(100, 15), new(0, 15), near, out Point64 fromTheRight));
        Assert.Equal(new Point64(20, 15), fromTheRight);
        // Segments that overlap on one line have no single crossing point and count as a miss.
        Assert.False(DezoClipper.IntersectSegments(new(0, 0), new(10, 0), new(5, 0), new(15, 0), out _));

        // Their products need more than 64 bits.
        long distance = 1L << 40;
        Assert.True(DezoClipper.IntersectSegments(new(-distance, -distance), new(distance, distance), new(-distance, distance), new(distance, -distance), out Point64 middle));
        Assert.Equal(new Point64(0, 0), middle);
    }

    [Fact]
    public void Holes_are_bridged_into_their_outline()
    {
        Paths64 toAnEdge = DezoClipper.MergeHoles([Square(0, 1000), Square(400, 600)]);
        // Four corners, one new point where the bridge meets the edge, four corners of the hole,
        // and two points for the way back over the bridge.
        Assert.Equal(4 + 1 + 4 + 2, Assert.Single(toAnEdge).Count);

        // The hole's rightmost point lies level with a corner of the outline.
        Paths64 toACorner = DezoClipper.MergeHoles([[new(0, 0), new(1000, 500), new(0, 1000)], [new(200, 400), new(400, 500), new(200, 600)]]);
        // The bridge ends at the existing corner, so no new point is needed on an edge.
        Assert.Equal(3 + 3 + 2, Assert.Single(toACorner).Count);

        // An island in a hole is an area of its own.
        Assert.Equal(2, DezoClipper.MergeHoles([Square(0, 1000), Square(200, 800), Square(400, 600)]).Count);
    }

    [Fact]
    public void Meshes_are_seen_from_where_they_stand()
    {
        using Session session = new();
        SceneObject frame = new("frame"), quad = new("quad");
        frame.Transform.LocalPosition = new(3, 0, 0);
        (quad.Transform.LocalPosition, quad.Transform.LocalScale) = (new(5, 0, 0), new(2, 2, 1));
        MeshFilter filter = quad.Add<MeshFilter>();
        Assert.Null(DezoClipper.CreatePolygon(filter));

        filter.SharedMesh = Primitives.Create(Primitive.Quad);
        Rect64 inScene = Clipper.GetBounds(DezoClipper.CreatePolygon(filter)!), inFrame = Clipper.GetBounds(DezoClipper.CreatePolygon(filter, frame.Transform)!);
        // The quad is one unit wide, scaled to 2 and centred on 5, hence 4 to 6; seen from the
        // frame at 3 that is 1 to 3.
        Assert.Equal((4 * Unit, 6 * Unit), (inScene.left, inScene.right));
        Assert.Equal((1 * Unit, 3 * Unit), (inFrame.left, inFrame.right));
    }
}
