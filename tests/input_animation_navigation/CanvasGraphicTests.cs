/*
 * Checks graphics by the triangles they produce. Add puts a component on a sized child of the
 * canvas, AllTriangles rebuilds and reads its mesh, and the tests compare bounds, counts, colours
 * and border lengths. Triangles keeps the solid part and FadingLength measures the rim, so a test
 * can look at either alone. Further tests cover a flip book on a canvas, screen rectangles, a
 * layout group that springs apart and the list pool.
 */
using DezoMesh;
using DezoUI;
using Stagehand.UI;

namespace Tests.Navigation;

/// <summary>Shapes and meshes on a canvas of the screen's size.</summary>
public sealed class CanvasGraphicTests : TestSession
{
    readonly SceneObject m_Canvas;

    public CanvasGraphicTests() => m_Canvas = new SceneObject("canvas").Add<Canvas>().SceneObject;

    T Add<T>(Vector2 size, string name = "graphic") where T : Component, new()
    {
        SceneObject home = new(name, m_Canvas);
        home.Transform.Size = size;
        return home.Add<T>();
    }

    /// <summary>The triangles of what is shown, without those in which its borders fade.</summary>
    static GraphicVertex[] Triangles(Graphic graphic) => [.. AllTriangles(graphic).Where(static corners => !corners.Any(static corner => corner.Edge.IsOutside)).SelectMany(static corners => corners)];

    /// <summary>
    /// Rebuilds on each call, so the helpers above and below see the graphic as it is now. Each
    /// three vertices in a row are one triangle.
    /// </summary>
    static IEnumerable<GraphicVertex[]> AllTriangles(Graphic graphic)
    {
        List<GraphicVertex> triangles = [];
        graphic.Rebuild();
        graphic.Mesh.GetTriangles(triangles);
        return triangles.Chunk(3);
    }

    /// <summary>How long the borders are that fade.</summary>
    static float FadingLength(Graphic graphic) => AllTriangles(graphic)
        .Select(static corners => corners.Where(static corner => corner.Edge.IsOutside).ToArray())
        .Sum(static outside => outside.Length == 2 ? Vector3.Distance(outside[0].Position, outside[1].Position) : 0);

    /// <summary>
    /// Taken from the solid triangles alone, so the fading rim has no part in the size.
    /// </summary>
    static Rect Around(Graphic graphic)
    {
        Bounds bounds = Bounds.Around([.. Triangles(graphic).Select(static vertex => vertex.Position)]);
        return Rect.FromMinMax(bounds.Min.AsVector2(), bounds.Max.AsVector2());
    }

    /// <summary>Two units wide and one high, with its origin at the lower left corner.</summary>
    static Mesh MakeMesh()
    {
        // The corners are red, green and blue in this order; tests look them up by index.
        Mesh mesh = new();
        mesh.SetVertices([new(0, 0, 0), new(2, 0, 0), new(2, 1, 0)]);
        mesh.SetColors([new(255, 0, 0), new(0, 255, 0), new(0, 0, 255)]);
        mesh.SetIndices([0, 1, 2]);
        return mesh;
    }

    [Theory]
    [InlineData(MeshGraphicScaleMode.AspectFit, MeshGraphicAlignMode.MiddleCenter, -100, -50, 200, 100)]
    [InlineData(MeshGraphicScaleMode.AspectFit, MeshGraphicAlignMode.UpperLeft, -100, 0, 200, 100)]
    [InlineData(MeshGraphicScaleMode.AspectFit, MeshGraphicAlignMode.LowerRight, -100, -100, 200, 100)]
    [InlineData(MeshGraphicScaleMode.AspectFill, MeshGraphicAlignMode.LowerRight, -300, -100, 400, 200)]
    [InlineData(MeshGraphicScaleMode.Fill, MeshGraphicAlignMode.None, 0, 0, 200, 200)]
    [InlineData(MeshGraphicScaleMode.FillHorizontal, MeshGraphicAlignMode.UpperCenter, -100, 50, 200, 50)]
    [InlineData(MeshGraphicScaleMode.FillVertical, MeshGraphicAlignMode.MiddleRight, 0, -100, 100, 200)]
    [InlineData(MeshGraphicScaleMode.None, MeshGraphicAlignMode.MiddleLeft, -100, -25, 100, 50)]
    public void A_mesh_lies_in_its_rectangle_as_it_is_told(MeshGraphicScaleMode scale, MeshGraphicAlignMode align, float x, float y, float width, float height)
    {
        // The rectangle reaches from -100 to 100 both ways, and at 50 pixels a unit the mesh is
        // 100 by 50. AspectFill doubles the height to 200 and so the width to 400; at the lower
        // right it then begins at 100 - 400 = -300. Without an alignment the mesh's origin lies in
        // the middle, at 0, 0.
        MeshGraphic graphic = Add<MeshGraphic>(new(200, 200));
        graphic.PixelsPerUnit = 50;
        graphic.ScaleMode = scale;
        graphic.AlignMode = align;
        graphic.Mesh = MakeMesh();
        Assert.Equal(new Rect(x, y, width, height), Around(graphic));
        // Only an unscaled mesh insists on its width of 100. The other modes can shrink it, so
        // their minimum is 0, while the preferred size stays 2 by 1 units times 50.
        bool isFree = scale == MeshGraphicScaleMode.None;
        Assert.Equal((isFree ? 100 : 0, 100, 50), (Layout.MinWidth(graphic.Transform), Layout.PreferredWidth(graphic.Transform), Layout.PreferredHeight(graphic.Transform)));
    }

    [Fact]
    public void A_mesh_is_worked_out_once()
    {
        MeshGraphic graphic = Add<MeshGraphic>(new(200, 200));
        (graphic.ScaleMode, graphic.Mesh) = (MeshGraphicScaleMode.Fill, MakeMesh());
        Assert.Equal(Color32.White, Triangles(graphic)[0].Color);
        // Neither colour nor size reaches a mesh that is already worked out, though Triangles
        // calls Rebuild: it stays white and 200 wide until RebuildMesh.
        graphic.Color = new(1, 0, 0);
        graphic.Transform.Size = new(400, 400);
        Assert.Equal((Color32.White, 200), (Triangles(graphic)[0].Color, Around(graphic).Width));
        graphic.RebuildMesh();
        Assert.Equal((new Color32(255, 0, 0), 400), (Triangles(graphic)[0].Color, Around(graphic).Width));
        // A new colour mode, unlike a new colour, shows without a call to RebuildMesh.
        graphic.ColorMode = MeshGraphicColorMode.VertexColor;
        Assert.Equal(new Color32(0, 255, 0), Triangles(graphic)[1].Color);
        graphic.Mesh = null;
        Assert.Empty(Triangles(graphic));
    }

    [Fact]
    public void Shapes_fill_their_rectangles_and_outlines_go_around_them()
    {
        (ShapeGraphic Shape, ShapeOutline Outline, int Fill, int Band)[] shapes =
        [
            Make<EllipseGraphic, EllipseOutline>(60, 120),
            Make<RectangleGraphic, RectangleOutline>(4 * 15 + 3 * 2, 4 * 30 + 4 * 2),
            Make<CapsuleGraphic, CapsuleOutline>(2 * 30 + 2, 2 * 60 + 2 * 2),
        ];
        // Fill and Band are the triangles expected for the shape and for its inner outline. For
        // the rounded rectangle these are 4 corners of 15 and 3 quads of 2, then 4 corners of 30
        // and 4 sides of 2.
        foreach ((ShapeGraphic shape, ShapeOutline outline, int fill, int band) in shapes)
        {
            // Nothing is drawn before a fill type is chosen.
            Assert.Empty(Triangles(shape));
            shape.Type = FillType.Fill;
            Assert.Equal((fill, new Rect(-50, -20, 100, 40)), (Triangles(shape).Length / 3, Rounded(Around(shape))));
            outline.Type = OutlineType.Inner;
            outline.Size = 5;
            outline.Color = new(0, 0, 1);
            // An inner outline adds its band but leaves the size alone, whereas an outer one of 5
            // adds 10 to width and height.
            Assert.Equal((fill + band, new Rect(-50, -20, 100, 40)), (Triangles(shape).Length / 3, Rounded(Around(shape))));
            // The outline's triangles come after those of the fill, so the last vertex has its
            // colour.
            Assert.Equal(new Color32(0, 0, 255), Triangles(shape)[^1].Color);
            outline.Type = OutlineType.Outer;
            Assert.Equal(new Rect(-55, -25, 110, 50), Rounded(Around(shape)));
            // At half a unit each way nothing solid is left, not even of the outer outline.
            shape.Transform.Size = new(0.5f, 0.5f);
            Assert.Empty(Triangles(shape));
        }

        (ShapeGraphic, ShapeOutline, int, int) Make<TShape, TOutline>(int fill, int band) where TShape : ShapeGraphic, new() where TOutline : ShapeOutline, new()
        {
            TShape shape = Add<TShape>(new(100, 40));
            // More than there is room for.
            if (shape is RectangleGraphic rectangle)
                rectangle.Radius = 30;
            return (shape, shape.SceneObject.Add<TOutline>(), fill, band);
        }

        // Curves are worked out in floating point, so an exact comparison of the rectangles could
        // fail by a hair.
        static Rect Rounded(Rect rect) => new(MathF.Round(rect.X, 2), MathF.Round(rect.Y, 2), MathF.Round(rect.Width, 2), MathF.Round(rect.Height, 2));
    }

    [Theory]
    [InlineData(100, 40, 0)]
    [InlineData(100, 40, 7.3f)]
    [InlineData(100, 40, 30)]
    [InlineData(41.7f, 93.1f, 12)]
    [InlineData(64, 64, 32)]
    public void Shapes_fade_all_around_and_nowhere_else(float width, float height, float radius)
    {
        // A radius beyond half the shorter side is cut to that: 30 on a shape of 100 by 40 counts
        // as 20.
        float small = MathF.Min(width, height), round = MathF.Min(radius, small / 2);
        RectangleGraphic rectangle = Add<RectangleGraphic>(new(width, height));
        rectangle.Radius = radius;
        AssertFades<RectangleOutline>(rectangle, Around(round));
        AssertFades<CapsuleOutline>(Add<CapsuleGraphic>(new(width, height)), Around(small / 2));
        // After Ramanujan.
        float a = width / 2, b = height / 2;
        AssertFades<EllipseOutline>(Add<EllipseGraphic>(new(width, height)), MathF.PI * (3 * (a + b) - MathF.Sqrt((3 * a + b) * (a + 3 * b))));

        // Each rounded corner takes two radii off the straight sides and gives back a quarter
        // circle. For 100 by 40 with a corner of 20 this is 280 - 160 + 125.7 = 245.7.
        float Around(float corner) => 2 * (width + height) - 8 * corner + MathF.Tau * corner;

        // FadingLength counts a triangle of the rim only if two of its corners lie outside, and
        // takes the edge between them; one with a single outside corner adds 0, so no stretch
        // counts twice. An inner outline brings the borders to three. The innermost is shorter
        // than the shape's own, which is why the lower bound is 2.8 and not 3.
        static void AssertFades<TOutline>(ShapeGraphic shape, float length) where TOutline : ShapeOutline, new()
        {
            shape.Type = FillType.Fill;
            Assert.InRange(FadingLength(shape), length * 0.995f, length * 1.005f);
            TOutline outline = shape.SceneObject.Add<TOutline>();
            (outline.Type, outline.Size, outline.Color) = (OutlineType.Inner, 2, new(0, 0, 1));
            // The outline has a border on each side. Where its bands cross at a sharp corner, their ends count, too.
            Assert.InRange(FadingLength(shape), length * 2.8f, length * 3.005f + 4 * 2 * outline.Size);
        }
    }

    [Fact]
    public void A_flip_book_plays_on_a_canvas()
    {
        // Two layers, of which the second has no mesh in either frame; it gets a graphic all the
        // same.
        MeshAnimation animation = new() { PixelsPerMeter = 50, Version = "1", Layers = [new(), new()] };
        animation.Frames = [.. Enumerable.Range(0, 2).Select(static _ => new MeshAnimationFrame { Meshes = [MakeMesh(), null] })];
        animation.Version = "1";
        MeshAnimationSource source = Add<MeshAnimationSource>(new(200, 200));
        MeshAnimator animator = source.SceneObject.Add<MeshAnimator>();
        (animator.RaycastTarget, animator.EnableCanvasOptimization) = (true, true);
        source.Animation = animation;
        Tick();
        MeshGraphic[] graphics = animator.FindAllBelow<MeshGraphic>();
        Assert.Equal(["L0000", "L0001"], graphics.Select(static graphic => graphic.Name));
        // Two by one units at 50 pixels each, with the origin in the middle of the rectangle.
        Assert.Equal(new Rect(0, 0, 100, 50), Around(graphics[0]));
        Assert.Equal((new Color32(255, 0, 0), true), (Triangles(graphics[0])[0].Color, graphics[0].IsTouchable));
        Assert.Equal((true, MakeMesh().Bounds), (animator.IsVisible, animator.Layers[0]!.Bounds));
        Mesh first = graphics[0].Mesh!;
        animator.Jump(1);
        // Each frame has a mesh of its own from MakeMesh, so another mesh means that the jump has
        // reached the graphic.
        Assert.NotSame(first, graphics[0].Mesh);
        Assert.NotNull(animator.Find<Canvas>());
        animator.EnableCanvasOptimization = false;
        // Builds again with the graphics that are there, as the last line proves; only the
        // additional canvas has to go.
        animator.Build(false);
        Tick();
        Assert.Null(animator.Find<Canvas>());
        Assert.Same(graphics[0], animator.FindBelow<MeshGraphic>());
    }

    [Fact]
    public void A_canvas_knows_the_screen_and_its_safe_part()
    {
        DeviceProfile.Current.Screen.SafeArea = new(64, 0, 1152, 800);
        SafeAreaCanvasResizer resizer = Add<SafeAreaCanvasResizer>(new(10, 10));
        resizer.m_RootRectTransform = resizer.Transform;
        // Cleared so that the size of 10 by 10 from Add doesn't count in the result.
        resizer.Transform.SizeDelta = default;
        Tick();
        Assert.Equal(new Rect(64, 0, 1152, 800), m_Canvas.Find<Canvas>()!.GetScreenRect(resizer.Transform));

        Image corner = Add<Image>(new(100, 50));
        // 590 + 50 and 375 + 25 are half of 1280 and 800, so the image touches the upper right
        // corner. The screen rectangle counts from the upper left: x is 640 + 540 = 1180 and y is
        // 0.
        corner.Transform.AnchoredPosition = new(590, 375);
        Assert.Equal(new Rect(1180, 0, 100, 50), m_Canvas.Find<Canvas>()!.GetScreenRect(corner.Transform));
    }

    [Fact]
    public void A_group_springs_apart_now_and_then()
    {
        HorizontalGroup group = Add<HorizontalGroup>(new(100, 100));
        group.Spacing = 4;
        LayoutGroupAnimationBehaviour behaviour = group.SceneObject.Add<LayoutGroupAnimationBehaviour>();
        behaviour.m_AnimationCurve = new(new CurveKey(0, 0), new CurveKey(0.5f, 1), new CurveKey(1, 0));
        // Just under six seconds, in which nothing may move. The curve then needs half a second to
        // its peak and as long to fall, hence the limits of 0.6.
        Tick(359);
        Assert.Equal(4, group.Spacing);
        Until("it is wide open", () => group.Spacing > 13.9f, limit: 0.6f);
        // Compared exactly: nothing of the movement may stay in the spacing, or it would add up
        // with each turn.
        Until("it is at rest again", () => group.Spacing == 4, limit: 0.6f);
        Until("it opens again", () => group.Spacing > 10, limit: 7);
    }

    [Fact]
    public void Lists_are_lent_and_come_back_empty()
    {
        List<int> first = ListPool<int>.Get();
        first.Add(1);
        ListPool<int>.Put(first);
        // A list given back twice may be in the pool only once, or two borrowers would share it.
        // The last line would then get the same list again.
        ListPool<int>.Put(first);
        Assert.Same(first, ListPool<int>.Get());
        Assert.Empty(first);
        Assert.NotSame(first, ListPool<int>.Get());
    }
}
