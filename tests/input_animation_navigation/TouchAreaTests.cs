using DezoTouch;

namespace Tests.Navigation;

public sealed class TouchAreaTests : TestSession
{
    readonly Diary m_Told = [];
    readonly Camera m_Camera;

    public TouchAreaTests()
    {
        m_Camera = new SceneObject("camera").Add<Camera>();
        m_Camera.Transform.Position = new(0, 0, -10);
    }

    /// <summary>A square of two units; the screen is sixteen units wide and ten high.</summary>
    TouchArea MakeArea(string name, float x, int priority = 0) => MakeArea<TouchArea>(name, x, priority);

    T MakeArea<T>(string name, float x, int priority = 0) where T : TouchArea, new()
    {
        SceneObject home = SceneObject.OffStage(name);
        home.Transform.Position = new(x, 0, 0);
        T area = home.Add<T>();
        area.Camera = m_Camera;
        area.Extents = Vector2.One;
        area.Priority = priority;
        TouchAreaObserver observer = home.Add<TouchAreaObserver>();
        observer.TouchDownDelegate = (_, _) => m_Told.Add($"{name} down");
        observer.TouchUpDelegate = (_, _) => m_Told.Add($"{name} up");
        observer.TouchEnterDelegate = (_, _) => m_Told.Add($"{name} enter");
        observer.TouchExitDelegate = (_, _) => m_Told.Add($"{name} exit");
        observer.TouchCancelledDelegate = (_, _) => m_Told.Add($"{name} cancelled");
        Scene.Active.Add(home);
        return area;
    }

    /// <summary>A finger goes through these places, a frame at each.</summary>
    string Touch(params float[] places)
    {
        for (int i = 0; i < places.Length; i++)
        {
            Input.Post(new FingerInput(1, i == 0 ? FingerPhase.Began : FingerPhase.Moved, At(places[i])));
            Tick();
        }
        Input.Post(new FingerInput(1, FingerPhase.Ended, At(places[^1])));
        Tick(2);
        return m_Told.Take(", ");

        Vector2 At(float x) => new(640 + x * 80, 400);
    }

    [Fact]
    public void The_one_in_front_is_touched()
    {
        TouchArea back = MakeArea("back", 0), front = MakeArea("front", 1, priority: 1);
        Assert.Equal("front down, front up", Touch(0.5f));
        Assert.Equal("back down, back up", Touch(-0.5f));
        Assert.Equal("", Touch(3));
        back.Priority = 2;
        Assert.Equal("back down, back up", Touch(0.5f));
        back.PassTouchesThrough = true;
        Assert.Equal("back down, front down, back up, front up", Touch(0.5f));
        back.SceneObject.IsActive = false;
        Assert.Equal("front down, front up", Touch(0.5f));
        front.SceneObject.Destroy();
        Tick();
        Assert.Equal("", Touch(0.5f));
    }

    [Fact]
    public void Touches_slide_in_and_out()
    {
        TouchArea a = MakeArea("a", 0), b = MakeArea("b", 4);
        a.UseUnboundTouches = b.UseUnboundTouches = a.DetectTouchExit = true;
        Assert.Equal("a enter, a exit, a up", Touch(-3, 0, 2, 4, 2));
        Assert.Equal("b down, b up", Touch(4, 0));
        a.TouchAnywhere = true;
        Assert.Equal("a down, a up", Touch(-7, 7));
    }

    [Theory]
    [InlineData("is switched off")]
    [InlineData("is destroyed")]
    [InlineData("goes below a sleeping parent")]
    [InlineData("switches itself off when touched")]
    public void What_happens_to_an_area_under_a_finger_ends_the_touch(string what)
    {
        TouchArea area = MakeArea("a", 0);
        if (what == "switches itself off when touched")
            area.Find<TouchAreaObserver>()!.TouchDownDelegate += (_, _) => area.IsEnabled = false;
        Input.Post(new FingerInput(1, FingerPhase.Began, new(640, 400)));
        Tick();
        switch (what)
        {
            case "is switched off": area.IsEnabled = false; break;
            case "is destroyed": area.SceneObject.Destroy(); break;
            case "goes below a sleeping parent": area.Transform.Parent = new SceneObject("pool") { IsActive = false }.Transform; break;
        }
        Tick();
        Assert.Equal(["a down", "a cancelled"], m_Told);
        Assert.False(TouchDispatcher.Instance!.Touches.Single().IsBound);
        m_Told.Clear();
        Assert.Equal("", Touch(0));
    }

    [Fact]
    public void An_area_is_where_its_renderers_are_or_its_box()
    {
        TouchArea area = MakeArea("a", 1);
        area.Transform.Rotation = Angles.ToRotation(0, 0, 45);
        AssertBounds(new(1, 0, 0), MathF.Sqrt(2), area.Bounds);

        Mesh mesh = new();
        mesh.SetVertices([new(-1, -1, 0), new(1, 1, 0)]);
        foreach (float x in (float[])[-4, 4])
        {
            SceneObject part = new("part", area.SceneObject);
            part.Transform.Position = new(x, 0, 3);
            part.Transform.Rotation = Quaternion.Identity;
            part.Add<MeshFilter>().SharedMesh = mesh;
            part.Add<MeshRenderer>();
        }
        area.UseRendererBounds = true;
        Assert.Equal("a down, a up", Touch(4.5f));
        AssertBounds(Vector3.Zero, 5, area.Bounds);
        area.Transform.Rotation = Quaternion.Identity;
        area.MatchRendererBounds();
        area.UseRendererBounds = false;
        Assert.Equal(area.Bounds.Center.X - 1, area.Center.X, 0.001f);
    }

    [Fact]
    public void Colliders_and_meshes_give_an_area_its_shape()
    {
        ColliderTouchArea area = MakeArea<ColliderTouchArea>("a", 0);
        area.Extents = new(4, 4);
        Assert.Equal("", Touch(0));

        // Switched off, so that they are in nobody's way.
        area.IsDirty = true;
        CircleCollider2D circle = area.SceneObject.Add<CircleCollider2D>();
        (circle.Center, circle.IsEnabled) = (new(2, 0), false);
        SphereCollider sphere = new SceneObject("sphere", area.SceneObject).Add<SphereCollider>();
        (sphere.Center, sphere.IsEnabled) = (new(-2, 0, 5), false);
        Assert.Equal(["", "a down, a up", "a down, a up", ""], [Touch(0), Touch(2.4f), Touch(-2.4f), Touch(3)]);
        Assert.False(circle.IsEnabled || sphere.IsEnabled);
        area.SceneObject.Destroy();

        MeshTouchArea sheet = MakeArea<MeshTouchArea>("m", 0);
        sheet.Extents = new(4, 4);
        MeshFilter filter = new SceneObject("elsewhere", sheet.SceneObject).Add<MeshFilter>();
        filter.Transform.Position = new(3, 0, 0);
        filter.SharedMesh = Primitives.Create(Primitive.Quad);
        Assert.Equal(["m down, m up", "", ""], [Touch(0.4f), Touch(0.6f), Touch(3)]);
    }

    static void AssertBounds(Vector3 center, float halfWidth, Bounds bounds)
    {
        Assert.Equal(0, Vector3.Distance(center, bounds.Center), 0.001f);
        Assert.Equal(halfWidth, bounds.Extents.X, 0.001f);
        Assert.Equal(0, bounds.Extents.Z);
    }
}
