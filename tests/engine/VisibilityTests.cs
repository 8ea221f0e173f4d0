/*
 * Checks what a camera sees, how points go between screen and scene, and how renderers share or
 * own their looks. The constructor sets up a camera at z = -10 that looks towards the quads
 * AddQuad places. Visibility changes with the frames, so the tests change something, let Tick run
 * and then ask IsVisible or what a Watcher was told. Mirror, Torn and Photographer disturb the
 * drawing on purpose, and Card counts the targets in use.
 */
namespace Tests.Engine;

/// <summary>What is in view is known without a graphics card, and so are the ways between screen and scene.</summary>
public sealed class VisibilityTests : TestSession
{
    readonly Camera m_Camera;

    public VisibilityTests()
    {
        SceneObject eye = new("camera") { Tag = "MainCamera" };
        eye.Transform.Position = new(0, 0, -10);
        m_Camera = eye.Add<Camera>();
    }

    sealed class Watcher : Component
    {
        public readonly List<string> Told = [];
        protected override void BecameVisible() => Told.Add("visible");
        protected override void BecameInvisible() => Told.Add("invisible");
    }

    static (MeshRenderer Renderer, Watcher Watcher) AddQuad(Vector3 at)
    {
        SceneObject quad = new("quad");
        quad.Transform.Position = at;
        quad.Add<MeshFilter>().SharedMesh = Primitives.Create(Primitive.Quad);
        return (quad.Add<MeshRenderer>(), quad.Add<Watcher>());
    }

    [Fact]
    public void Components_are_told_when_their_renderer_comes_into_view_and_goes()
    {
        (MeshRenderer renderer, Watcher watcher) = AddQuad(new(100, 0, 0));
        Tick(2);
        Assert.Empty(watcher.Told);

        // The camera sees 8 units to each side; half of the quad reaches in.
        renderer.Transform.Position = new(8.4f, 0, 0);
        Tick(2);
        Assert.True(renderer.IsVisible);
        // Three ways out of view follow: a layer the camera leaves out, a disabled renderer and a
        // missing mesh. The first two are undone again, which makes the three pairs in Told.
        renderer.SceneObject.Layer = 31;
        Tick(2);
        Assert.False(renderer.IsVisible);
        renderer.SceneObject.Layer = 0;
        Tick();
        renderer.IsEnabled = false;
        Tick(2);
        renderer.IsEnabled = true;
        Tick();
        renderer.Find<MeshFilter>()!.SharedMesh = null;
        Tick();
        Assert.Equal(["visible", "invisible", "visible", "invisible", "visible", "invisible"], watcher.Told);
    }

    [Fact]
    public void A_camera_that_is_off_sees_only_what_it_is_asked_to()
    {
        (MeshRenderer renderer, _) = AddQuad(default);
        m_Camera.IsEnabled = false;
        Tick(2);
        Assert.False(renderer.IsVisible);
        m_Camera.Render();
        Tick();
        Assert.True(renderer.IsVisible);
    }

    /// <summary>
    /// The orthographic rows reach 8 and 5 units from the middle at whatever depth. With an angle
    /// of 90 degrees, depth 10 gives half a height of 10 times tan 45°, which is 10, and on a
    /// screen of 1280 to 800 half a width of 16. The middle, 640 and 400, stays at 0.
    /// </summary>
    [Theory]
    [InlineData(true, 0, 0, 0, 0, 0)]
    [InlineData(true, 1280, 800, 7, 8, 5)]
    [InlineData(false, 640, 400, 10, 0, 0)]
    [InlineData(false, 1280, 800, 10, 16, 10)]
    public void Points_go_from_the_screen_into_the_scene_and_back(bool isOrthographic, float x, float y, float depth, float sceneX, float sceneY)
    {
        (m_Camera.IsOrthographic, m_Camera.FieldOfView) = (isOrthographic, 90);
        m_Camera.Transform.LocalAngles = new(0, 90, 0);
        m_Camera.Transform.Position = new(3, 4, 5);
        // The row for the screen's corner carries zeros and gets its place in the scene here: 8 to
        // the left and 5 down.
        if (x == 0)
            (sceneX, sceneY) = (-8, -5);

        // The camera looks along the scene's x; what is right of it lies towards smaller z.
        Vector3 expected = new(3 + depth, 4 + sceneY, 5 - sceneX);
        Vector3 found = m_Camera.ScreenToScene(new(x, y, depth));
        Assert.True(Vector3.Distance(expected, found) < 0.001f, $"{found} isn't {expected}");
        Assert.True(Vector3.Distance(new(x, y, depth), m_Camera.SceneToScreen(found)) < 0.01f);

        Ray ray = m_Camera.ScreenToRay(new(x, y));
        // Projects the point onto the ray; if the ray passes through it, going that far along the
        // ray leads back to the point.
        float along = Vector3.Dot(found - ray.Origin, ray.Direction);
        Assert.True(Vector3.Distance(found, ray.At(along)) < 0.001f);
    }

    sealed class Photographer : Component
    {
        public Camera? Camera;

        /// <summary>
        /// Draws in the middle of the switch, when other objects of the tree may not have had their
        /// turn. Camera is null until the test sets it, so adding the component draws nothing.
        /// </summary>
        protected override void Enabled() => Camera?.Render();
        protected override void Disabled() => Camera?.Render();
    }

    sealed class Mirror : Component
    {
        /// <summary>
        /// Answers each picture by asking the same camera for another, which would go on without
        /// end if it weren't refused.
        /// </summary>
        protected override void AfterRender(Camera camera) => camera.Render();
    }

    sealed class Torn : Renderer
    {
        protected internal override Mesh? VisibleMesh => throw new InvalidOperationException("torn");
    }

    [Fact]
    public void A_camera_can_draw_while_half_a_tree_is_switched()
    {
        SceneObject root = new("root");
        Photographer photographer = root.Add<Photographer>();
        for (int i = 0; i < 3; i++)
            AddQuad(default).Renderer.Transform.Parent = root.Transform;
        Tick();
        photographer.Camera = m_Camera;
        root.IsActive = false;
        root.IsActive = true;
        Tick();
        Assert.All(root.FindAllBelow<MeshRenderer>(), renderer => Assert.True(renderer.IsVisible));
    }

    [Fact]
    public void Who_fails_at_drawing_spoils_only_his_own_part()
    {
        SceneObject torn = new("torn");
        torn.Add<Torn>();
        (MeshRenderer renderer, _) = AddQuad(default);
        Tick();
        Assert.True(renderer.IsVisible);
        Assert.Equal("InvalidOperationException: torn", Assert.Single(TakeLog()));
        torn.Destroy();
        // Repeats aren't logged one by one but gathered into a later line with their count; 61
        // frames are enough for it to come.
        Tick(61);
        Assert.Equal("InvalidOperationException: torn (and 1 more like it)", Assert.Single(TakeLog()));

        // A picture of the camera that has just made one never ends.
        Mirror mirror = renderer.SceneObject.Add<Mirror>();
        Tick();
        Assert.Contains("has to ask which it was", Assert.Single(TakeLog()));
        Assert.Null(Camera.Current);
        mirror.DestroyNow();
    }

    sealed class Card : NullGraphicsDevice
    {
        /// <summary>
        /// Goes up with each CreateTarget and down with each Free, so it tells how many are held
        /// now.
        /// </summary>
        public int Targets;

        internal override int CreateTarget(int width, int height, int samples, bool isSmooth)
        {
            Targets++;
            return base.CreateTarget(width, height, samples, isSmooth);
        }

        internal override void Free(int surface) => Targets--;
    }

    [Fact]
    public void The_card_doesnt_fill_with_pictures_that_nobody_holds()
    {
        // The session the test came with ends before one with the counting card takes its place.
        Session.Dispose();
        using Card card = new();
        using Session session = new(new SessionSettings { Graphics = card });
        Camera camera = new SceneObject("camera").Add<Camera>();
        for (int i = 0; i < 500; i++)
        {
            // The previous texture is dropped without being freed by hand, so 500 rounds stay
            // within 100 targets only if lost ones are given back.
            camera.Target = new RenderTexture(512, 512, samples: 4);
            camera.Render();
            Assert.InRange(card.Targets, 1, 100);
        }
    }

    [Fact]
    public void Values_of_one_renderer_leave_its_material_alone()
    {
        Material material = new(Shaders.ColorRamp);
        (MeshRenderer one, _) = AddQuad(default);
        (MeshRenderer other, _) = AddQuad(default);
        (one.SharedMaterial, other.SharedMaterial) = (material, material);
        int progress = ShaderProperty.Id("_Progress"), colors = ShaderProperty.Id("_Colors");
        Assert.True(material.Has("_Progress") && material.Has("_Color") && !material.Has("_Bend"));

        PropertyBlock block = new();
        block.SetFloat(progress, 0.5f);
        block.SetVectors(colors, [Vector4.One, Vector4.Zero]);
        one.SetProperties(block);
        // The renderer keeps the values it was given: changing the block afterwards must not reach
        // it, so 0.5 is expected below and not 0.9.
        block.SetFloat(progress, 0.9f);
        block.SetVectors(colors, [Vector4.Zero, Vector4.Zero]);

        PropertyBlock read = new();
        // A left-over value, to show that GetProperties replaces what the block held; from a
        // renderer without values the block comes back empty.
        read.SetInt(progress, 7);
        one.GetProperties(read);
        Assert.Equal((0.5f, Vector4.One), (read.GetFloat(progress), read.GetVectors(colors)[0]));
        other.GetProperties(read);
        Assert.True(read.IsEmpty);
        Assert.Equal(0, material.GetFloat(progress));

        // Material, unlike SharedMaterial, gives the renderer an instance of its own, so the 1
        // reaches other while one keeps 0.
        other.Material!.SetFloat(progress, 1);
        Assert.Equal((0, 1), (one.SharedMaterial.GetFloat(progress), other.SharedMaterial.GetFloat(progress)));
    }

    [Fact]
    public void A_copy_looks_like_its_original_does_now_and_then_goes_its_own_way()
    {
        (MeshRenderer painted, _) = AddQuad(default);
        painted.SharedMaterial = new Material(Shaders.VertexColor);
        painted.Material!.Color = new(1, 0, 0);
        PropertyBlock block = new();
        block.SetFloat(1, 5);
        painted.SetProperties(block);

        MeshRenderer copy = painted.Copy();
        // Changed after the copy was made, so the copy must still have the red and the 5 from
        // before.
        painted.Material.Color = new(0, 1, 0);
        painted.SetProperties(null);
        copy.GetProperties(block);
        Assert.Equal((new Color(1, 0, 0), 5), (copy.SharedMaterial!.Color, block.GetFloat(1)));
        Assert.Same(painted.VisibleMesh, copy.VisibleMesh);

        m_Camera.OrthographicSize = 7;
        m_Camera.Aspect = 2;
        Assert.Equal((7, 2), (m_Camera.Copy().OrthographicSize, m_Camera.Copy().Aspect));
    }

    [Fact]
    public void A_frame_full_of_moving_renderers_allocates_nothing()
    {
        MeshRenderer[] renderers = [.. Enumerable.Range(0, 50).Select(i => AddQuad(new(i % 7, 0, i)).Renderer)];
        Material material = new(Shaders.VertexColor);
        foreach (MeshRenderer renderer in renderers)
            renderer.SharedMaterial = material;
        PropertyBlock block = new();
        void Play(int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                foreach (MeshRenderer renderer in renderers)
                {
                    renderer.Transform.LocalPosition += new Vector3(0.1f, 0, -0.1f);
                    // The colour alternates between frames, so the block brings new values each
                    // time. The block itself is reused, as a new one per renderer would cost
                    // memory.
                    block.SetColor(ShaderProperty.Color, new Color(i % 2, 1, 1));
                    renderer.SetProperties(block);
                }
                Tick();
            }
        }
        AssertCostsNoMemory(() => Play(100));
    }
}
