using DezoPlayset.Core;
using DezoPlayset.Utils;
using DezoPlayset.Utils.Motion;
using DezoPlayset.Utils.Renderer;

namespace Tests.Playset;

public sealed class GeometryTests : TestSession
{
    static readonly Bounds s_Box = new(default, new(2, 1, 5));

    static SceneObject AddQuad(string name, Vector3 place, Vector3 size)
    {
        SceneObject quad = new(name);
        (quad.Transform.Position, quad.Transform.LocalScale) = (place, size);
        quad.AddDefaultRenderer();
        return quad;
    }

    [Theory]
    [InlineData(-4, 0, 4, 0, true, -2, 0, 2, 0)]
    [InlineData(-1, 0, 1, 0.5f, true, -1, 0, 1, 0.5f)]
    [InlineData(-3, -2, 3, 2, true, -1.5f, -1, 1.5f, 1)]
    [InlineData(-4, 2, 4, 3, false, 0, 0, 0, 0)]
    // Past a corner, without a side in common.
    [InlineData(-3, 0.5f, 0, 3.5f, false, 0, 0, 0, 0)]
    public void Lines_are_cut_at_the_edges_of_a_box(float x0, float y0, float x1, float y1, bool isIn, float cutX0, float cutY0, float cutX1, float cutY1)
    {
        Vector3 from = new(x0, y0, 7), to = new(x1, y1, 8);
        Assert.Equal(isIn, UtilityExtensions.ClipLine2D(s_Box, ref from, ref to));
        Assert.Equal(isIn ? (new(cutX0, cutY0, 7), new Vector3(cutX1, cutY1, 8)) : (new(x0, y0, 7), new(x1, y1, 8)), (from, to));
    }

    [Fact]
    public void Boxes_are_measured_around_whatever_is_shown()
    {
        SceneObject house = AddQuad("house", new(1, 2, 3), new(2, 4, 1)), tree = AddQuad("tree", new(5, 0, 0), Vector3.One);
        Assert.Equal(new(new(1, 2, 3), new(1, 2, 0)), house.CalculateRendererBounds<MeshRenderer>());
        Assert.Equal(8, house.Find<MeshFilter>()!.Area(), 0.0001f);
        SceneObject empty = new("empty");
        empty.Transform.Position = new(1, 1, 1);
        Assert.Equal(new(new(1, 1, 1), default), empty.CalculateRendererBounds<MeshRenderer>());

        house.Transform.LocalAngles = new(0, 0, 90);
        tree.Transform.MatchBounds(house.Transform);
        Assert.Equal(0, Vector3.Distance(house.Transform.ToScenePoint(new(0.5f, 0.5f, 0)), tree.Transform.ToScenePoint(new(0.5f, 0.5f, 0))), 0.0001f);
        Assert.True(s_Box.Contains2D(new Vector2(2, 1)));
        Assert.False(s_Box.Contains2D(new Bounds(new(1, 0, 0), new(2, 0, 0))));
        Assert.True(s_Box.Intersects2D(new(new(3, 0, 99), new(1, 1, 1))));
    }

    [Fact]
    public void A_body_follows_the_finger_by_a_quarter_of_the_way()
    {
        SceneObject stone = AddQuad("stone", default, Vector3.One);
        Moveable body = stone.Add<Moveable>();
        SimpleDragger dragger = stone.Add<SimpleDragger>();
        dragger.DragResponse = 0.25f;
        Tick();
        dragger.Target = new(4, 0);
        Tick(2);
        Assert.Equal(1.75f, body.Position.X, 0.0001f);
        RendererBoundsConsole console = stone.Add<RendererBoundsConsole>();
        Assert.Equal(new(new(1.75f, 0, 0), new(0.5f, 0.5f, 0)), console.CalculateBounds());
    }

    [Fact]
    public void A_path_goes_smoothly_through_its_points()
    {
        Vector3[] points = [new(0, 0, 0), new(2, 0, 0), new(2, 2, 0), new(0, 2, 0)];
        foreach (CubicBezierPath.Type type in Enum.GetValues<CubicBezierPath.Type>())
        {
            CubicBezierPath path = new(points, type);
            Assert.Equal(type == CubicBezierPath.Type.Open ? 3 : 4, path.GetNumCurveSegments());
            for (int i = 0; i < points.Length; i++)
            {
                Assert.Equal(points[i], path.GetPoint(i));
                Assert.Equal(i, path.ComputeClosestParam(points[i]), 0.001f);
            }
            // No corner where two segments meet.
            Vector3 before = Vector3.Normalize(path.GetTangent(0.9999f)), after = Vector3.Normalize(path.GetTangent(1.0001f));
            Assert.Equal(1, Vector3.Dot(before, after), 0.001f);
        }
        CubicBezierPath round = new(points, CubicBezierPath.Type.Closed);
        Assert.Equal(round.GetPoint(0.5f), round.GetPoint(4.5f));
        Assert.Equal(Vector3.Zero, new CubicBezierPath([], CubicBezierPath.Type.Closed).GetPoint(1));
    }
}
