/*
 * Draws small scenes through the real renderer and compares single pixels with the colours that
 * must be there. The constructor sets up a white picture and one camera; tests add quads, call
 * Tick to draw a frame and read it with AssertSeen, which turns scene units into pixels. Textures
 * are read with AssertPixel in pixels instead. The camera looks along positive Z from -10, so a
 * smaller Z is nearer. The last test needs no picture and counts surfaces on a device that draws
 * nothing.
 */
namespace Tests.Engine;

/// <summary>Small pictures, drawn for real, and the colours that must be found in them.</summary>
public sealed class PictureTests : TestSession
{
    static readonly Color s_Red = new(1, 0, 0), s_Green = new(0, 1, 0), s_Blue = new(0, 0, 1), s_Paper = new(1, 1, 1);
    readonly Camera m_Camera;

    public PictureTests() : base(TestWindow.Take())
    {
        // One unit is ten pixels; the origin lies in the middle.
        DeviceProfile.Current.Screen.Resize(80, 60);
        // The orthographic size is half the height in units: 2 * 3 units on 60 pixels make ten
        // pixels a unit, and 80 pixels show x from -4 to 4.
        SceneObject eye = new("camera");
        eye.Transform.Position = new(0, 0, -10);
        m_Camera = eye.Add<Camera>();
        (m_Camera.Background, m_Camera.OrthographicSize) = (s_Paper, 3);
    }

    /// <summary>
    /// Each quad gets a new material, so a test can change the SharedMaterial of one without
    /// touching the others. The position is local: below a parent it counts from there.
    /// </summary>
    static MeshRenderer AddQuad(Color color, Vector3 at, Shader? shader = null, float size = 2, SceneObject? parent = null)
    {
        SceneObject quad = new("quad", parent);
        quad.Transform.LocalPosition = at;
        quad.Transform.LocalScale = new(size, size, 1);
        quad.Add<MeshFilter>().SharedMesh = Primitives.Create(Primitive.Quad);
        MeshRenderer renderer = quad.Add<MeshRenderer>();
        renderer.SharedMaterial = new Material(shader ?? Shaders.VertexColor) { Color = color };
        return renderer;
    }

    /// <summary>
    /// Rows count from the bottom, so (-3, 1) is pixel (10, 40). The cast drops the fraction: x =
    /// -0.45 gives 35.5 and reads pixel 35. X must stay below 4 and y below 3, or the index leaves
    /// its row or the picture.
    /// </summary>
    void AssertSeen(Color color, float x, float y, string what) => AssertPixel(color, Session.Picture.Capture(), (int)(40 + x * 10), (int)(30 + y * 10), what);

    static void AssertPixel(Color color, Texture picture, int x, int y, string what)
    {
        Color32 wanted = (Color32)color, found = picture.GetPixels()[y * picture.Width + x];
        // The largest difference of the four channels counts, opacity among them. Two steps of 255
        // are let through, as a half may be rounded to 127 or to 128.
        int off = Math.Max(Math.Max(Math.Abs(wanted.R - found.R), Math.Abs(wanted.G - found.G)), Math.Max(Math.Abs(wanted.B - found.B), Math.Abs(wanted.A - found.A)));
        Assert.True(off <= 2, $"{what}: {found} at {x}, {y} isn't {wanted}.");
    }

    [Fact]
    public void Nearer_things_cover_farther_ones_and_equals_follow_the_tree()
    {
        MeshRenderer near = AddQuad(s_Red, new(0, 0, -0.125f));
        MeshRenderer far = AddQuad(s_Green, default);
        Tick();
        AssertSeen(s_Red, 0, 0, "the nearer one, though it is first in the tree");

        // Only 0.02 nearer than the red one, which stays at -0.125: a small gap must still decide
        // before the order in the tree does.
        far.Transform.Position = new(0, 0, -0.145f);
        Tick();
        AssertSeen(s_Green, 0, 0, "what has just come nearer");

        // The same depth, reached by sums that differ in their last digit.
        SceneObject group = new("group");
        group.Transform.Position = new(0, 0, -0.1f);
        // Below the group, which was made after the red quad, the green one comes later in the
        // tree. Its depth is now -0.1 - 0.2, equal to the red one's -0.3, so the tree decides.
        far.Transform.SetParent(group.Transform, keepScenePosition: false);
        far.Transform.LocalPosition = new(0, 0, -0.2f);
        near.Transform.Position = new(0, 0, -0.3f);
        Tick();
        AssertSeen(s_Green, 0, 0, "the later one in the tree");
        // An index past the last sibling means the end, so red now comes after the group and all
        // below it.
        near.Transform.SiblingIndex = 10;
        Tick();
        AssertSeen(s_Red, 0, 0, "the other one, moved to the end");
    }

    /// <summary>
    /// Both planes belong to what is seen: 1 and 2 are drawn, 0.9 and 2.1 are not, with Near at 1
    /// and Far at 2.
    /// </summary>
    [Theory]
    [InlineData(true, 1f, true)]
    [InlineData(true, 0.9f, false)]
    [InlineData(true, 2f, true)]
    [InlineData(true, 2.1f, false)]
    [InlineData(false, 1f, true)]
    [InlineData(false, 0.9f, false)]
    public void A_quad_exactly_on_the_near_plane_is_drawn(bool isOrthographic, float distance, bool isSeen)
    {
        m_Camera.IsOrthographic = isOrthographic;
        m_Camera.Near = 1;
        m_Camera.Far = 2;
        m_Camera.Transform.Position = new(0.1f, 10.3f, 0.7f);
        // The veil is placed from the camera, so the middle pixel looks straight at it wherever
        // the camera stands. The uneven camera position puts the sum through rounding, which must
        // not push the veil off the plane.
        MeshRenderer veil = AddQuad(s_Blue, m_Camera.Transform.Position + Vector3.UnitZ * distance, size: 8);
        Tick();
        AssertSeen(isSeen ? s_Blue : s_Paper, 0, 0, "the veil");
        // The renderer's own answer has to agree with the pixel, so that culling and drawing use
        // the same limits.
        Assert.Equal(isSeen, veil.IsVisible);
    }

    [Fact]
    public void Cameras_draw_by_depth_and_leave_out_the_layers_of_transitions_and_photos()
    {
        AddQuad(s_Green, default, size: 20);
        AddQuad(s_Red, new(2, 0, -1)).SceneObject.Layer = 1;
        AddQuad(s_Blue, new(-2, 0, -1)).SceneObject.Layer = 31;
        Tick();
        AssertSeen(s_Green, 2, 0, "nothing of layer 1");
        AssertSeen(s_Green, -2, 0, "nothing of layer 31");

        Camera over = new SceneObject("transition").Add<Camera>();
        over.Transform.Position = new(0, 0, -10);
        // Clearing only the masks keeps the colours of the camera drawn before, so the green scene
        // shows wherever this one draws nothing.
        over.Clear = CameraClear.Masks;
        over.Layers = 1u << 1;
        over.Depth = 100;
        over.OrthographicSize = 3;
        Tick();
        AssertSeen(s_Red, 2, 0, "the transition on top");
        AssertSeen(s_Green, 0, 0, "the scene below it");

        over.Depth = -1;
        Tick();
        AssertSeen(s_Green, 2, 0, "the scene, which is now drawn later");

        over.Depth = 1;
        over.Clear = CameraClear.Color;
        // The right half is 40 pixels wide, so this camera shows x from -2 to 2 there, with its
        // middle at pixel 60. The red quad begins at its x = 1, pixel 70: the check at 3.5 reads
        // pixel 75 and finds red, the one at 1 reads pixel 50 and finds black.
        over.Viewport = new(0.5f, 0, 0.5f, 1);
        Tick();
        AssertSeen(s_Red, 3.5f, 0, "the transition at the edge of what its half shows");
        AssertSeen(Color.Black, 1, 0, "the background of that half");
        AssertSeen(s_Green, -1, 0, "the other half");
    }

    [Fact]
    public void A_tint_colours_all_below_it_but_what_has_a_tint_of_its_own()
    {
        SceneObject room = new("room"), lamp = new("lamp", room);
        AddQuad(s_Paper, new(-2, 0, 0), parent: room);
        AddQuad(s_Green, new(0, 0, 0), Shaders.ColorSwap, parent: room);
        AddQuad(s_Paper, new(2, 0, 0), parent: lamp);
        // The nearest tint above a quad counts alone. The lamp hangs in the room, but its own
        // white tint keeps the night off it; the two are not multiplied.
        Tint night = room.Add<Tint>(), light = lamp.Add<Tint>();
        Tick();
        AssertSeen(s_Green, 0, 0, "what has no colour to change");
        night.Color = new(0.5f, 0.5f, 1);
        Tick();
        AssertSeen(new(0.5f, 0.5f, 1), -2, 0, "the wall");
        AssertSeen(new(0, 0.5f, 0), 0, 0, "the picture, by another shader");
        AssertSeen(s_Paper, 2, 0, "the lamp");

        // Half there, and then not at all.
        m_Camera.Background = s_Red;
        // Half of white over the red background gives (1, 0.5, 0.5). On white paper a fading white
        // lamp could not be told from a full one.
        light.Color = new(1, 1, 1, 0.5f);
        Tick();
        AssertSeen(new(1, 0.5f, 0.5f), 2, 0, "the lamp as it goes out");
        light.Color = Color.Clear;
        night.IsEnabled = false;
        Tick();
        AssertSeen(s_Red, 2, 0, "the lamp, which is gone");
        AssertSeen(s_Paper, -2, 0, "the wall by day");
        // Without its own tint the lamp would fall to the room's, but that one is off as well, so
        // its plain white is back.
        light.IsEnabled = false;
        Tick();
        AssertSeen(s_Paper, 2, 0, "the lamp without a tint");
    }

    [Fact]
    public void Shaders_show_what_their_properties_say()
    {
        Mesh painted = Primitives.Create(Primitive.Quad);
        painted.SetColors([.. Enumerable.Repeat(new Color32(255, 0, 0, 128), 4)]);
        // Uses the mesh with half transparent red corners, so a shader shows whether it takes
        // colour and opacity from the vertices or from the material.
        MeshRenderer Add(float x, float y, Shader shader, Color? color = null)
        {
            MeshRenderer renderer = AddQuad(color ?? Color.White, new(x, y, 0), shader, size: 1);
            renderer.Find<MeshFilter>()!.SharedMesh = painted;
            return renderer;
        }

        Add(-3, 1, Shaders.VertexColor);
        Add(-2, 1, Shaders.VertexColorOpaque);
        Add(-1, 1, Shaders.OneColor, s_Blue);
        Texture ramp = new(2, 2);
        // Pixels run from the lower left: green and blue below, red and clear above.
        ramp.SetPixels([(Color32)s_Green, (Color32)s_Blue, (Color32)s_Red, new(0, 0, 0, 0)]);
        MeshRenderer textured = AddQuad(Color.White, new(0, 1, 0), Shaders.Textured, size: 1);
        textured.SharedMaterial!.MainTexture = ramp;
        MeshRenderer gradient = AddQuad(Color.White, new(1, 1, 0), Shaders.ColorRamp, size: 1);
        gradient.SharedMaterial!.MainTexture = ramp;
        gradient.SharedMaterial.SetFloat(ShaderProperty.Id("_Progress"), 1);
        MeshRenderer sky = AddQuad(Color.White, new(2, 1, 0), Shaders.TwoColors, size: 1);
        sky.SharedMaterial!.SetColor(ShaderProperty.Id("_TopColor"), s_Blue);
        sky.SharedMaterial.SetColor(ShaderProperty.Id("_BottomColor"), s_Red);

        // Three units high and bent by 30 degrees a unit: its upper end lies to the left.
        MeshRenderer neck = AddQuad(s_Blue, new(3, -2.5f, 0), Shaders.Bend, size: 1);
        Mesh tall = Primitives.Create(Primitive.Quad);
        tall.SetVertices([new(-0.2f, 0, 0), new(0.2f, 0, 0), new(-0.2f, 3, 0), new(0.2f, 3, 0)]);
        neck.Find<MeshFilter>()!.SharedMesh = tall;
        PropertyBlock block = new();
        block.SetFloat(ShaderProperty.Id("_Bend"), 30);
        neck.SetProperties(block);
        // As high, and three times as far to the right at each height.
        MeshRenderer reed = AddQuad(s_Green, new(-3, 1.8f, 0), Shaders.Slope, size: 1);
        reed.Find<MeshFilter>()!.SharedMesh = tall;
        // The same block is emptied and filled for the next renderer, so the checks below hold
        // only if SetProperties takes the values over when it is called.
        block.Clear();
        block.SetVector(ShaderProperty.Id("slope"), new(-3, 0, 0, 0));
        reed.SetProperties(block);
        MeshRenderer gift = AddQuad(s_Blue, new(-2, -2.4f, 0), Shaders.Bulge, size: 1);
        block.Clear();
        block.SetFloat(ShaderProperty.Id("_Bulge"), 1);
        gift.SetProperties(block);
        MeshRenderer coat = Add(0, -1, Shaders.ColorSwap, new(1, 1, 0.5f));
        block.Clear();
        // The colours go in pairs, the one to find and the one to show, filled up to 16 entries.
        // The mesh's red with opacity 128/255 matches the second pair and not opaque red; cyan
        // times the material's (1, 1, 0.5) gives (0, 1, 0.5).
        block.SetVectors(ShaderProperty.Id("_Colors"), [new(0, 0, 1, 1), new(1, 0, 0, 1), new(1, 0, 0, 128 / 255f), new(0, 1, 1, 1), .. new Vector4[12]]);
        block.SetInt(ShaderProperty.Id("_ColorsCount"), 4);
        coat.SetProperties(block);

        // The mask covers the left half of what it masks.
        MeshRenderer mask = AddQuad(Color.White, new(-2.5f, -1, 0), Shaders.Mask, size: 1);
        MeshRenderer masked = AddQuad(s_Green, new(-2, -1, 0), Shaders.VertexColorMasked, size: 2);
        foreach (MeshRenderer renderer in (MeshRenderer[])[mask, masked])
            renderer.Material!.SetInt(ShaderProperty.StencilReference, 4);
        // Mask and masked share the bit of value 4. One may write only that bit and the other
        // compares only that bit, so other bits have no say.
        mask.Material!.SetInt(ShaderProperty.StencilWriteMask, 4);
        masked.Material!.SetInt(ShaderProperty.StencilReadMask, 4);

        // The second frame must look like the first: nothing that a shader or mask sets while
        // drawing may last into the next frame.
        for (int frame = 0; frame < 2; frame++)
        {
            Tick();
            AssertSeen(new(1, 0.5f, 0.5f), -3, 1, "half transparent red on paper");
            AssertSeen(s_Red, -2, 1, "the same without transparency");
            AssertSeen(s_Blue, -1, 1, "one colour");
            AssertSeen(s_Green, -0.45f, 0.55f, "the lower left pixel of the texture");
            AssertSeen(s_Red, -0.45f, 1.45f, "the upper left one");
            AssertSeen(s_Paper, 0.45f, 1.45f, "a clear one, with no dark edge");
            // The middle of this pixel lies 0.05 up the quad, a twentieth of the way from blue to
            // clear, so a twentieth of the white paper shows through. The same 0.05 gives the next
            // check its mix of red and blue.
            AssertSeen(new(0.05f, 0.05f, 1), 1, 0.55f, "the last column of the ramp, from below");
            AssertSeen(new(0.95f, 0, 0.05f), 2, 0.55f, "the lower colour");
            AssertSeen(s_Blue, 0.5f, -2.5f, "the upper end of what is bent");
            AssertSeen(s_Paper, 3, 0, "where it was before");
            // At 0.4 above its foot the reed is 3 * 0.4 = 1.2 to the right, and -3 + 1.2 = -1.8.
            AssertSeen(s_Green, -1.8f, 2.2f, "what leans, far from above its foot");
            AssertSeen(s_Paper, -3, 2.2f, "where it would stand upright");
            AssertSeen(s_Blue, -1.3f, -2.75f, "what bulges beyond its side");
            AssertSeen(s_Paper, -2, -2.2f, "its top, which has sunk");
            AssertSeen(new(0, 1, 0.5f), 0, -1, "red that is shown as cyan, in the material's colour");
            AssertSeen(s_Green, -2.5f, -1, "what the mask lets through");
            AssertSeen(s_Paper, -1.5f, -1, "what it hides");
        }
    }

    [Fact]
    public void Neighbours_of_one_material_keep_colours_of_their_own()
    {
        Material material = new(Shaders.ColorSwap);
        Color[] coats = [s_Green, s_Green, s_Blue, s_Red];
        for (int i = 0; i < coats.Length; i++)
        {
            MeshRenderer coat = AddQuad(Color.White, new(i - 2, 0, 0), size: 1);
            coat.SharedMaterial = material;
            PropertyBlock block = new();
            block.SetVectors(ShaderProperty.Id("_Colors"), [Vector4.One, coats[i], .. new Vector4[14]]);
            // The last quad lists red too, but with a count of 0 it must stay white. All four
            // share one material and differ only by their blocks, so drawing them together must
            // not give one the colours of another.
            block.SetInt(ShaderProperty.Id("_ColorsCount"), i == 3 ? 0 : 2);
            coat.SetProperties(block);
        }
        Tick();
        for (int i = 0; i < 3; i++)
            AssertSeen(coats[i], i - 2, 0, $"coat {i}");
        AssertSeen(Color.White, 1, 0, "one that exchanges nothing");
    }

    [Fact]
    public void A_mask_drawn_last_leaves_the_next_picture_alone()
    {
        MeshRenderer quad = AddQuad(s_Red, default);
        // The mask is nearer and covers the whole view, yet adds no colour of its own. What it
        // sets for its drawing must be undone before the next frame, or the old red at the origin
        // could not be cleared away.
        AddQuad(Color.White, new(0, 0, -1), Shaders.Mask, size: 20);
        Tick();
        AssertSeen(s_Red, 0, 0, "the quad below the mask");
        quad.Transform.Position = new(2, 0, 0);
        Tick();
        AssertSeen(s_Red, 2, 0, "the quad where it is now");
        AssertSeen(s_Paper, -0.5f, 0, "the paper where it was");
        AssertPixel(default, new RenderTexture(4, 4), 2, 2, "a new texture");
    }

    [Fact]
    public void A_strip_moves_as_a_wave_and_a_flag_is_held()
    {
        Mesh strip = new();
        Vector3[] vertices = [.. Enumerable.Range(0, 33).SelectMany(static i => (Vector3[])[new(i * 0.25f, -0.5f, 0), new(i * 0.25f, 0.5f, 0)])];
        strip.SetVertices(vertices);
        // Each triangle takes two corners of the one before it. The 33 pairs make 66 vertices, and
        // the last triangle, 63 to 65, ends exactly there.
        strip.SetIndices([.. Enumerable.Range(0, 64).SelectMany(static i => (int[])[i, i + 1, i + 2])]);
        MeshRenderer water = AddQuad(s_Blue, new(-4, 0, 0), Shaders.Wave, size: 1);
        water.Find<MeshFilter>()!.SharedMesh = strip;
        Material material = water.SharedMaterial!;
        material.SetFloat(ShaderProperty.Id("_Amplitude"), 1);
        material.SetFloat(ShaderProperty.Id("_Wavelength"), 4);
        Tick();
        // The strip starts at -4, so x = -3 is a quarter of the wavelength of 4 along it. The
        // crest lifts the band from -0.5..0.5 to 0.5..1.5, and 1.2 lies within.
        AssertSeen(s_Blue, -3, 1.2f, "the first crest");
        AssertSeen(s_Blue, -1, -1.2f, "the trough after it");
        AssertSeen(s_Paper, -1, 0.8f, "nothing above the trough");

        material.SetFloat(ShaderProperty.Id("_Phase"), 0.5f);
        Tick();
        AssertSeen(s_Blue, -1, 1.2f, "the crest, half a length farther");

        // The hold equals the strip's length, and the swing grows away from the left end. To cover
        // 1.2 the band must rise by at least 0.7, which it doesn't 3 units along but does at 7.
        material.SetFloat(ShaderProperty.Id("_Hold"), 8);
        Tick();
        AssertSeen(s_Paper, -1, 1.2f, "the flag near its pole");
        AssertSeen(s_Blue, 3, 1.2f, "and near its end");
    }

    [Fact]
    public void A_capture_shows_its_own_frame_while_others_are_caught_up()
    {
        MeshRenderer quad = AddQuad(s_Red, default);
        Sticker sticker = new SceneObject("sticker").Add<Sticker>();
        Tick();
        quad.Transform.Position = new(0, 2, 0);
        // With the screen off, the captures after the next tick still have to show the new place
        // of the quad and the mesh submitted in that tick's Update, not the last picture drawn.
        Session.Picture.DrawsScreen = false;
        Tick();
        AssertSeen(s_Red, 0, 2, "the quad where it is now");
        AssertSeen(s_Paper, 0, 0, "the paper where it was");
        AssertSeen(s_Blue, -2, 0, "what was submitted for the frame");
        // Two ticks and three captures make three calls, not five: captures of one frame don't all
        // draw it anew.
        Assert.Equal(3, sticker.Count);
        Assert.False(Session.Picture.DrawsScreen);
    }

    [Fact]
    public void A_camera_draws_into_a_texture_at_any_moment()
    {
        AddQuad(s_Red, new(0, 1, 0), size: 1);
        m_Camera.IsEnabled = false;
        m_Camera.Background = new(0, 1, 0, 0.5f);
        RenderTexture photo = RenderTexture.Take(40, 60, samples: 8);
        m_Camera.Target = photo;
        Assert.Equal(40 / 60f, m_Camera.Aspect);
        // The camera is disabled and no tick has run, so this call alone has to draw, and it must
        // leave no active texture behind.
        m_Camera.Render();
        Assert.Null(RenderTexture.Active);
        AssertPixel(s_Red, photo, 20, 40, "the quad");
        AssertPixel(new(0, 1, 0, 0.5f), photo, 20, 20, "the background, as clear as it was set");

        RenderTexture copy = new(40, 60);
        Pen.Copy(photo, copy);
        RenderTexture.Active = copy;
        // A rectangle takes in its first pixel and leaves out its end: x = 10 and width 5 cover
        // pixels 10 to 14, and 15 is already beside it.
        Pen.Quad(new(10, 10, 5, 5), s_Blue);
        Pen.Line(new(0, 2.5f), new(40, 2.5f), s_Red);
        // The clip covers pixels 20 to 24 and cuts the quad that follows, twice as wide and high.
        // It holds until it is set to null.
        Pen.Clip(new(20, 10, 5, 5));
        Pen.Quad(new(20, 10, 10, 10), s_Green);
        Pen.Clip(null);
        Pen.Quad(new(30, 10, 5, 5), s_Red);
        RenderTexture.Active = photo;
        // The photo turns blue after it was copied, so the checks on the copy also show that the
        // two don't share their pixels.
        Pen.Clear(s_Blue);
        RenderTexture.Active = null;
        photo.Release();
        AssertPixel(s_Red, copy, 20, 40, "what has been copied");
        AssertPixel(s_Blue, copy, 10, 10, "the first pixel of the rectangle");
        AssertPixel(new(0, 1, 0, 0.5f), copy, 15, 10, "the first one beside it");
        AssertPixel(s_Red, copy, 39, 2, "the line");
        AssertPixel(s_Green, copy, 24, 14, "the last pixel within the clip");
        AssertPixel(new(0, 1, 0, 0.5f), copy, 25, 14, "the first one beyond it");
        AssertPixel(s_Red, copy, 34, 14, "what came without one");
        // A released texture goes back to be taken again, and the same size and samples get the
        // same object.
        Assert.Same(photo, RenderTexture.Take(40, 60, samples: 8));
    }

    sealed class Sticker : Component
    {
        public readonly Mesh Mesh = Primitives.Create(Primitive.Quad);
        public readonly Material Material = new(Shaders.OneColor) { Color = s_Blue };
        public int Count;

        /// <summary>
        /// A submitted mesh is sorted by depth among the others and lasts for one frame, so it has
        /// to be submitted again in each Update.
        /// </summary>
        protected override void Update() => Pen.Submit(Mesh, Matrix4x4.CreateTranslation(-2, 0, 1), Material);

        protected override void AfterRender(Camera camera)
        {
            Count++;
            // Drawn at once, over what the camera has finished: depth 5 is farther than any quad,
            // and it still lies on top.
            Pen.Mesh(Mesh, Matrix4x4.CreateTranslation(2, 0, 5), Material);
        }
    }

    [Fact]
    public void Meshes_can_be_drawn_after_a_camera_or_among_the_others()
    {
        AddQuad(s_Red, new(-3, 0, 0), size: 2);
        AddQuad(s_Green, new(2, 0, 0), size: 2);
        Sticker sticker = new SceneObject("sticker").Add<Sticker>();
        Tick();
        AssertSeen(s_Blue, 2, 0, "drawn afterwards, so on top, though farther away");
        AssertSeen(s_Red, -2.3f, 0, "the submitted one lies behind");
        AssertSeen(s_Blue, -1.7f, 0, "and sticks out");
        Assert.Equal(1, sticker.Count);
        sticker.IsEnabled = false;
        Tick();
        AssertSeen(s_Paper, -1.7f, 0, "gone with its frame");
    }

    [Fact]
    public void A_picture_file_is_the_right_way_up()
    {
        AddQuad(s_Red, new(-3.5f, 2.5f, 0), size: 1);
        AddQuad(new(0, 0, 1, 0.5f), new(3.5f, -2.5f, 0), size: 1);
        Tick();
        byte[] png = ImageFile.ToPng(Session.Picture.Capture());
        using SkiaSharp.SKBitmap file = SkiaSharp.SKBitmap.Decode(png);
        Assert.Equal((80, 60), (file.Width, file.Height));
        // Files count rows from the top and textures from the bottom. The red quad in the upper
        // left corner is at row 2 of the file and at row 57 of the texture read back.
        Assert.Equal(new SkiaSharp.SKColor(255, 0, 0), file.GetPixel(2, 2));
        Assert.Equal(new SkiaSharp.SKColor(255, 255, 255), file.GetPixel(2, 57));

        Texture read = ImageFile.Read(png)!;
        AssertPixel(s_Red, read, 2, 57, "read back, from the bottom up");
        AssertPixel(new(0.5f, 0.5f, 1), read, 77, 2, "the other corner");
        Assert.Null(ImageFile.Read("no picture"u8));
    }

    sealed class CountingDevice : NullGraphicsDevice
    {
        public int Alive;
        /// <summary>
        /// The count also serves as the surface's number, which is never 0 here; Free ignores the
        /// number and only counts down.
        /// </summary>
        internal override int CreateTarget(int width, int height, int samples, bool isSmooth) => ++Alive;
        internal override void Free(int surface) => Alive--;
    }

    [Fact]
    public void Textures_that_nobody_holds_any_more_are_freed()
    {
        CountingDevice device = new();
        // The texture is made in a function of its own, so that no variable of the test keeps it
        // alive once the call is over.
        void Use() => new RenderTexture(4, 4).SurfaceOn(device);
        for (int i = 0; i < 10; i++)
            Use();
        Assert.Equal(10, device.Alive);
        for (int tries = 0; device.Alive > 0 && tries < 50; tries++)
        {
            // A collection may miss some at first, hence up to 50 tries. The finalizers must be
            // done before FreeDropped, which then hands the dropped surfaces to the device's Free.
            GC.Collect();
            GC.WaitForPendingFinalizers();
            device.FreeDropped();
        }
        Assert.Equal(0, device.Alive);
    }
}
