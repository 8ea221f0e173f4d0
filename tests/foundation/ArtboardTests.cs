using DezoLayout;

namespace Tests.Foundation;

public sealed class ArtboardTests : TestSession
{
    readonly Artboard m_Artboard;

    public ArtboardTests()
    {
        Screen.Resize(1280, 640);
        m_Artboard = new SceneObject("artboard").Add<Artboard>();
        m_Artboard.Size = new(1136, 640);
        m_Artboard.BackgroundOpaque = true;
        m_Artboard.CameraDepth = -1;
        m_Artboard.Apply();
    }

    static DeviceScreen Screen => DeviceProfile.Current.Screen;

    /// <summary>An element with a drawn box of 100 x 40, off its own middle.</summary>
    T Element<T>() where T : ArtboardElement, new()
    {
        T element = new SceneObject("element", m_Artboard.SceneObject).Add<T>();
        (element.Center, element.Extents) = (new(10, 5), new(50, 20));
        return element;
    }

    static void Near(Vector2 expected, Vector2 actual) =>
        Assert.True(Vector2.Distance(expected, actual) < 0.01f, $"Expected {expected}, was {actual}");

    static Vector2 PlaceOf(Component element) => new(element.Transform.Position.X, element.Transform.Position.Y);

    [Fact]
    public void The_camera_shows_the_height_and_all_the_width_there_is()
    {
        Camera camera = m_Artboard.Camera;
        Assert.Equal((320, -1, CameraClear.Color), (camera.OrthographicSize, camera.Depth, camera.Clear));
        Assert.Equal(new Vector3(568, -320, -10), camera.Transform.Position);
        Assert.Equal(Bounds.FromMinMax(new(-72, -640, 0), new(1208, 0, 0)), m_Artboard.Bounds);
        Assert.Equal(Bounds.FromMinMax(new(0, -640, 0), new(1136, 0, 0)), m_Artboard.CalculateBounds(false));

        Screen.RotatesToLandscapeLeft = Screen.RotatesToLandscapeRight = false;
        Screen.RotatesToPortrait = true;
        Assert.Equal(320, m_Artboard.Bounds.Size.X);
        Screen.RotatesToPortrait = false;
        // It is told once, however often it is asked.
        m_Artboard.Apply();
        Assert.Equal(1280, m_Artboard.Bounds.Size.X);
        Assert.Equal(["Invalid auto rotation setting, camera aspect may not be correct."], TakeLog());
    }

    [Fact]
    public void Everything_can_be_kept_on_one_layer()
    {
        Align element = Element<Align>();
        (m_Artboard.LockToLayer, m_Artboard.Layer) = (true, 5);
        m_Artboard.Apply();
        Assert.Equal((5, 5, 1u << 5), (m_Artboard.SceneObject.Layer, element.SceneObject.Layer, m_Artboard.Camera.Layers));
    }

    [Theory]
    [InlineData(AlignMode.TopLeft, 56.75f, -65)]
    [InlineData(AlignMode.TopCenter, 558, -65)]
    [InlineData(AlignMode.TopRight, 1130.25f, -65)]
    [InlineData(AlignMode.MiddleLeft, 56.75f, -325)]
    [InlineData(AlignMode.MiddleCenter, 558, -325)]
    [InlineData(AlignMode.MiddleRight, 1130.25f, -325)]
    [InlineData(AlignMode.BottomLeft, 56.75f, -625)]
    [InlineData(AlignMode.BottomCenter, 558, -595)]
    [InlineData(AlignMode.BottomRight, 1130.25f, -625)]
    [InlineData(AlignMode.None, 7, 7)]
    public void Elements_are_aligned_inside_the_safe_area(AlignMode mode, float x, float y)
    {
        // Covers 100 pixels on the left, 20 on the right, 40 on top and 30 below.
        Screen.SafeArea = new Rect(100, 30, 1160, 570);
        Align element = Element<Align>();
        element.Transform.Position = new(7, 7, 3);
        element.Mode = mode;
        element.Apply();
        Near(new(x, y), PlaceOf(element));
        Assert.Equal(3, element.Transform.Position.Z);
    }

    [Fact]
    public void Aligned_elements_follow_the_screen_and_their_scale()
    {
        Align element = Element<Align>();
        Scale scale = element.SceneObject.Add<Scale>();
        element.Mode = AlignMode.TopRight;
        element.Padding = new(10, 10);
        element.ApplyEveryFrame = true;
        Tick();
        Near(new(1208 - 50 - 10 - 10, -20 - 5 - 10), PlaceOf(element));
        Screen.Resize(640, 640);
        Tick();
        Near(new(568 + 320 - 70, -35), PlaceOf(element));
        scale.Apply();
        Assert.Equal(Vector3.One, element.Transform.LocalScale);

        // Twice as large on a phone, with its room around it, and still in its corner.
        scale.Factors = [1, 2, 1];
        scale.Apply();
        Assert.Equal(new Vector3(2), element.Transform.LocalScale);
        Near(new(568 + 320 - 140, -70), PlaceOf(element));
        scale.HalfScaleInPhonePortrait = true;
        scale.Apply();
        Assert.Equal(Vector3.One, element.Transform.LocalScale);
    }

    [Theory]
    [InlineData(Anchor.Alignments.TopLeft, -32, -45)]
    [InlineData(Anchor.Alignments.TopCenter, 558, -45)]
    [InlineData(Anchor.Alignments.BottomRight, 1148, -605)]
    public void Anchors_keep_their_margin_in_points(Anchor.Alignments alignment, float x, float y)
    {
        // 800 points stand for 640 units.
        Anchor anchor = Element<Anchor>();
        anchor.Alignment = alignment;
        anchor.IsDeviceSpecific = true;
        anchor.MarginInPointsKindle = new(0, 25);
        anchor.Apply();
        Near(new(x, y), PlaceOf(anchor));
        anchor.IsDeviceSpecific = false;
        Assert.Equal(Vector2.Zero, anchor.Margin);
    }

    [Fact]
    public void Heights_in_points_are_taken_once_and_kept_on_every_screen()
    {
        SizeInPoints size = Element<SizeInPoints>();
        size.IsDeviceSpecific = true;
        size.Apply();
        // 40 units at the usual 0.66 are 26.4, or 33 points of 800; from there to a phone and to the large tablet.
        Assert.Equal((33, 21, 45), (size.HeightInPointsPad, size.HeightInPointsPhone, size.HeightInPointsKindle));
        Assert.Equal(45, size.HeightInPoints, 0.01f);
        size.HeightInPointsKindle = 100;
        size.Apply();
        Assert.Equal(2, size.Transform.LocalScale.X, 0.001f);

        size.Extents = new(50, 0);
        size.Apply();
        Assert.Equal(2, size.Transform.LocalScale.X, 0.001f);
    }

    [Fact]
    public void What_is_anchored_stays_in_its_corner_when_it_gets_another_height()
    {
        SizeInPoints size = Element<SizeInPoints>();
        Anchor anchor = size.SceneObject.Add<Anchor>();
        (anchor.Center, anchor.Extents) = (size.Center, size.Extents);
        size.IsDeviceSpecific = true;
        size.Apply();
        size.HeightInPointsKindle = 100;
        size.Apply();
        Near(new(-72 + 100 - 20, -40 - 10), PlaceOf(size));
    }

    [Fact]
    public void An_element_needs_an_artboard() => Assert.EndsWith("must be a child of Artboard component",
        Assert.Throws<InvalidOperationException>(() => new SceneObject("lost").Add<Align>().Artboard).Message);
}
