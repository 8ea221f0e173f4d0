/*
 * Checks a canvas by what a touch hits and by the vertices it draws. Each test gets a new m_Canvas
 * and hangs graphics on it, most of them through Box; a Tick then brings the drawing up to date
 * before anything is read. Positions count from the middle of the screen, so screen point (640,
 * 400) is the canvas origin. The touch tests ask EventSystem for the graphic at a point, the
 * others read the meshes.
 */
using Stagehand.UI;

namespace Tests.Engine;

/// <summary>The screen is 1280 x 800 and its canvas has no scaler, so units are pixels.</summary>
public sealed class CanvasTests : TestSession
{
    readonly Canvas m_Canvas;

    public CanvasTests() => m_Canvas = new SceneObject("canvas").Add<Canvas>();

    /// <summary>
    /// The box is a square centred on x from the parent's middle: 400 at 0 spans -200 to 200.
    /// </summary>
    static Image Box(string name, Component parent, float x, float size)
    {
        Image box = new SceneObject(name, parent.SceneObject).Add<Image>();
        box.Transform.Size = new(size);
        box.Transform.AnchoredPosition = new(x, 0);
        return box;
    }

    /// <summary>Who would get a touch on the middle line of the screen, this far right of the middle.</summary>
    string At(float x)
    {
        Tick();
        return EventSystem.GraphicAt(new(640 + x, 400))?.Name ?? "nobody";
    }

    [Fact]
    public void The_one_in_front_that_wants_the_touch_gets_it()
    {
        Image back = Box("back", m_Canvas, 0, 400), front = Box("front", m_Canvas, 100, 100);
        Assert.Equal(("front", "back", "nobody"), (At(100), At(0), At(201)));
        front.Transform.LocalAngles = new(0, 0, 45);
        // Turned by 45 degrees, the front box reaches half its diagonal, about 70.7, to each side
        // and so ends near 170.7.
        Assert.Equal(("front", "back"), (At(165), At(175)));
        front.IsTouchable = false;
        m_Canvas.SceneObject.Add<CanvasGroup>();
        Assert.Equal("back", At(100));

        Box("cut", back, 150, 200);
        Assert.Equal("cut", At(240));
        back.SceneObject.Add<Mask>();
        // The cut box spans 50 to 250, but the mask on its parent ends at 200, for touches too.
        Assert.Equal(("cut", "nobody"), (At(190), At(240)));

        Canvas above = back.SceneObject.Add<Canvas>();
        front.IsTouchable = true;
        m_Canvas.Find<CanvasGroup>()!.Alpha = 0.5f;
        // A nested canvas without an order of its own stays in its parent's order, where front
        // comes later. Being half transparent does not keep a group from being touched.
        Assert.Equal("front", At(60));
        above.Order = 1;
        // Order counts only while HasOwnOrder is set, and switching it back and forth has to take
        // effect each time.
        foreach ((bool hasOwnOrder, string inFront) in ((bool, string)[])[(true, "cut"), (false, "front"), (true, "cut")])
        {
            above.HasOwnOrder = hasOwnOrder;
            Assert.Equal(inFront, At(60));
        }
        // The group also covers the children of back, so the touch falls through cut to what lies
        // behind.
        back.SceneObject.Add<CanvasGroup>().TakesTouches = false;
        Assert.Equal("front", At(60));
    }

    /// <summary>What is drawn before and after a list stays whole, and the list ends where its touches end, however it lies.</summary>
    [Theory]
    [InlineData(0, 1, 1)]
    [InlineData(30, 1, 1)]
    [InlineData(0, 0.5f, 1.5f)]
    [InlineData(200, -1, 0.8f)]
    public void What_is_seen_somewhere_is_what_gets_the_touch_there(float angle, float width, float height)
    {
        SceneObject page = new("page", m_Canvas.SceneObject);
        page.Transform.LocalScale = new(width, height, 1);
        Image before = Box("before", page.Transform, -100, 160), list = Box("list", page.Transform, 0, 200);
        list.Transform.LocalAngles = new(0, 0, angle);
        list.SceneObject.Add<Mask>();
        Image item = Box("item", list, 60, 170), window = Box("window", list, -50, 120);
        window.Transform.LocalAngles = new(0, 0, 25);
        window.SceneObject.Add<Mask>();
        Image inner = Box("inner", window, 40, 100), after = Box("after", page.Transform, 110, 90);
        Image[] all = [before, list, item, window, inner, after];
        // The red channel carries the index of each image, by which SeenAt tells whose triangle it
        // found.
        for (int i = 0; i < all.Length; i++)
            all[i].Color = new Color32((byte)i, 0, 0, 255);
        Tick();

        Mesh seen = m_Canvas.Meshes.First!;
        HashSet<string> met = [];
        for (float x = -299.5f; x < 300; x += 7)
        {
            for (float y = -199.5f; y < 200; y += 7)
            {
                string name = EventSystem.GraphicAt(new(640 + x, 400 + y))?.Name ?? "nobody";
                met.Add(name);
                // The coordinates stand on both sides so that a failure shows where it happened.
                Assert.Equal((x, y, name), (x, y, SeenAt(new(x, y))));
            }
        }
        // All six images and the empty space must have been met, or the comparison would have left
        // something out.
        Assert.Equal(all.Length + 1, met.Count);

        string SeenAt(Vector2 point)
        {
            // Later triangles are drawn over earlier ones, so the search runs backwards and the
            // first hit is the one seen.
            for (int i = seen.Indices.Length - 3; i >= 0; i -= 3)
            {
                if (IsIn(point, seen.Vertices[seen.Indices[i]], seen.Vertices[seen.Indices[i + 1]], seen.Vertices[seen.Indices[i + 2]]))
                    return all[seen.Colors[seen.Indices[i]].R].Name;
            }
            return "nobody";
        }
    }

    static bool IsIn(Vector2 point, Vector3 a, Vector3 b, Vector3 c)
    {
        float first = Side(a, b), second = Side(b, c), third = Side(c, a);
        // The point is inside if it lies on the same side of all three edges. Both signs are
        // accepted because a page with negative width mirrors its triangles; zero means on an edge
        // and counts as inside.
        return (first >= 0 && second >= 0 && third >= 0) || (first <= 0 && second <= 0 && third <= 0);

        float Side(Vector3 from, Vector3 to) => (to.X - from.X) * (point.Y - from.Y) - (to.Y - from.Y) * (point.X - from.X);
    }

    sealed class Torn : Graphic
    {
        public override Texture? ShownTexture => throw new InvalidOperationException("torn");

        protected override void Fill(GraphicMesh mesh) => mesh.AddQuad(Transform.Rect, Color32.White);
    }

    sealed class Frayed : Graphic
    {
        /// <summary>
        /// Two vertices, but an index that asks for a third.
        /// </summary>
        protected override void Fill(GraphicMesh mesh) => mesh.Add([new(default, Color32.White), new(Vector3.One, Color32.White)], [0, 1, 2]);
    }

    [Fact]
    public void A_graphic_that_fails_is_missing_from_its_page()
    {
        Box("first", m_Canvas, 0, 10);
        new SceneObject("torn", m_Canvas.SceneObject).Add<Torn>();
        new SceneObject("frayed", m_Canvas.SceneObject).Add<Frayed>();
        Box("last", m_Canvas, 50, 10);
        Tick();
        // Four vertices for each of the two boxes: the failing graphics leave none behind, and the
        // box after them is still drawn.
        Assert.Equal(8, m_Canvas.Meshes.First!.Vertices.Length);
        Assert.Equal(["InvalidOperationException: torn", "EngineException: A triangle of 'frayed' has the corner 2, and there are only 2."], TakeLog());
    }

    [Fact]
    public void More_large_letters_than_there_is_room_for_come_to_rest()
    {
        Label label = new SceneObject("text", m_Canvas.SceneObject).Add<Label>();
        label.Transform.Size = new(100_000, 1000);
        (label.Text, label.FontSize) = (string.Concat(Enumerable.Range('!', 94).Concat(Enumerable.Range(0xC0, 60)).Select(static c => (char)c)), 400);
        // Ten frames let the atlas settle with 154 different letters. After that a frame may
        // neither allocate memory nor change the atlas version.
        Tick(10);
        int version = GlyphAtlas.Current.Version;
        AssertCostsNoMemory(() => Tick());
        Assert.Equal(version, GlyphAtlas.Current.Version);
    }

    [Fact]
    public void A_text_lies_on_the_pixels_once_it_stands_still()
    {
        Label label = new SceneObject("text", m_Canvas.SceneObject).Add<Label>();
        (label.Text, label.FontSize) = ("Igel", 17);
        label.Transform.Size = new(301, 55);
        label.Transform.AnchoredPosition = new(10.3f, 7.7f);
        // Size and position are chosen off the pixels. The second frame finds the text where it
        // was in the first, which counts as standing still.
        Tick(2);
        Assert.All(Edges(), edge => Assert.Equal(MathF.Round(edge), edge, 0.01f));

        // On the way it glides, however small the steps.
        label.Transform.AnchoredPosition += new Vector2(0.25f, 0);
        Tick();
        // A single Tick after the move still sees it moving, so at least one edge must lie clearly
        // between pixels.
        Assert.Contains(Edges(), edge => MathF.Abs(edge - MathF.Round(edge)) > 0.1f);
        label.Transform.LocalScale = new(1.7f);
        Tick(2);
        Assert.All(Edges(), edge => Assert.Equal(MathF.Round(edge), edge, 0.01f));

        float[] Edges()
        {
            List<float> edges = [];
            foreach (Vector3 corner in m_Canvas.Meshes.First!.Vertices)
            {
                Vector3 pixel = m_Canvas.Transform.ToScenePoint(corner);
                edges.AddRange([pixel.X, pixel.Y]);
            }
            // Four letters with four corners and two coordinates each; without this check an empty
            // mesh would pass.
            Assert.Equal(32, edges.Count);
            return [.. edges];
        }
    }

    [Fact]
    public void A_drawing_that_stretches_keeps_its_corners_and_shows_another_size_at_once()
    {
        Mesh mesh = new();
        // Two corners, the inner ends of the margins, and a shadow that lies outside.
        mesh.SetVertices([new(-1, -0.5f, 0), new(-0.8f, -0.3f, 0), new(0.8f, 0.3f, 0), new(1, 0.5f, 0), new(1.1f, -0.6f, 0)]);
        mesh.SetIndices([0, 1, 2, 2, 3, 4]);
        MeshImage image = new SceneObject("image", new SceneObject("canvas").Add<Canvas>().SceneObject).Add<MeshImage>();
        image.Drawing = mesh;
        // The mesh is 2 x 1 and stands for 200 x 100, so 0.1 in it is 10 units and the margin of
        // 20 ends at 0.8 and 0.3.
        image.DrawnSize = new(200, 100);
        image.Border = new(20);
        image.Transform.Size = new(400, 60);
        // The margins keep their 20 units and the middle takes up the rest; the shadow stays 10
        // outside the corner.
        Assert.Equal([new(-200, -30), new(-180, -10), new(180, 10), new(200, 30), new(210, -40)], Places());
        // Too small for both margins.
        image.Transform.Size = new(20, 60);
        // A width of 20 leaves 10 for each margin, so the inner ends meet at 0 and the shadow's
        // distance is halved to 5. The height still has room for both and stays as before.
        Assert.Equal([new(-10, -30), new(0, -10), new(0, 10), new(10, 30), new(15, -40)], Places());

        Vector2[] Places()
        {
            // One frame has to be enough for a new size to show.
            Tick();
            return [.. image.Mesh.Vertices.ToArray().Select(static vertex => new Vector2(MathF.Round(vertex.Position.X, 2), MathF.Round(vertex.Position.Y, 2)))];
        }
    }
}
