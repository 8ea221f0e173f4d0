/*
 * Paints with posted fingers and measures the ink in the surface's picture. Touch posts one event
 * and lets a frame pass, and Paint strings such events into a stroke of steady speed. The
 * controller hands the touches to the line tool, which draws into the surface's render texture,
 * and Look reads that back as numbers. Some tests change the tool's options, the clock, the render
 * mode or the screen first. The last ones look after the life of the texture and after which
 * touches may draw at all.
 */
using DezoDrawing;
using DezoTouch;

namespace Tests.Drawing;

/// <summary>Fingers on a surface that covers a screen of 120 by 80 pixels, ten to a unit.</summary>
public sealed class PaintingTests : TestSession
{
    /// <summary>Half as dark as can be: what is painted twice would show.</summary>
    static readonly Color s_Ink = new(0.5f, 0.5f, 0.5f);

    readonly DrawingController m_Controller;
    readonly DrawingSurface m_Surface;
    readonly LineDrawingTool m_Tool;

    public PaintingTests() : base(TestWindow.Take())
    {
        DeviceProfile.Current.Screen.Resize(120, 80);
        // The easel stays inactive until all its parts are set, so that none wakes up without its
        // camera, mesh or material.
        SceneObject easel = new("easel") { IsActive = false }, eye = new("eye", easel), quad = new("surface", easel);
        eye.Transform.Position = new(0, 0, -10);
        Camera camera = eye.Add<Camera>();
        // Half the height in units: 8 units on 80 pixels make the ten to a unit.
        camera.OrthographicSize = 4;
        quad.Add<MeshFilter>().SharedMesh = Primitives.Create(Primitive.Quad);
        quad.Add<MeshRenderer>().SharedMaterial = new Material(Shaders.Textured);
        m_Surface = quad.Add<DrawingSurface>();
        m_Surface.Camera = camera;
        m_Controller = easel.Add<DrawingController>();
        m_Controller.m_RenderMode = DrawingControllerRenderMode.LatePerFrame;
        m_Tool = easel.Add<LineDrawingTool>();
        (m_Tool.Color, m_Tool.Material) = (s_Ink, new Material(Shaders.VertexColor));
        // Velocities are in units a second and weights are half the line's thickness in units: 0.3
        // gives about 6 pixels, 0.8 about 16.
        m_Tool.Options = new(Overdraw: 0.05f, VelocityMax: 30, VelocityMin: 3, VelocitySmoothing: 0.5f, WeightMax: 0.8f, WeightMin: 0.3f);
        easel.IsActive = true;
        Tick();
    }

    void Touch(FingerPhase phase, Vector2 place, int finger = 1)
    {
        Input.Post(new FingerInput(finger, phase, place));
        Tick();
    }

    /// <summary>In pixels, so many in each frame.</summary>
    void Paint(float speed, params ReadOnlySpan<Vector2> way)
    {
        Touch(FingerPhase.Began, way[0]);
        for (int i = 1; i < way.Length; i++)
        {
            // The number of steps is rounded down, so the real step may be a little longer: 100
            // pixels at speed 6 make 16 steps of 6.25. A way shorter than one step is left out.
            int steps = (int)(Vector2.Distance(way[i - 1], way[i]) / speed);
            for (int step = 1; step <= steps; step++)
                Touch(FingerPhase.Moved, Vector2.Lerp(way[i - 1], way[i], (float)step / steps));
        }
        Touch(FingerPhase.Ended, way[^1]);
    }

    /// <summary>How much ink there is, from 0 for paper to 1.</summary>
    float[,] Look()
    {
        Texture picture = m_Surface.SaveToTexture2D()!;
        Color32[] pixels = picture.GetPixels();
        float[,] ink = new float[picture.Width, picture.Height];
        // White paper gives 0, the usual ink about 1, and black about 2, so a value above 1 shows
        // ink laid over ink or a darker colour.
        for (int i = 0; i < pixels.Length; i++)
            ink[i % picture.Width, i / picture.Width] = (255 - pixels[i].R) / 127f;
        return ink;
    }

    /// <summary>Gives lines their points in pixels, so that their curves are finer.</summary>
    void MeasureInPixels()
    {
        // Under a parent scaled to a tenth, one local unit of the surface is one pixel. The
        // surface has to be initialized again to measure by that, and options set afterwards must
        // be ten times as large.
        SceneObject fine = new("fine", m_Controller.SceneObject);
        fine.Transform.LocalScale = new(0.1f, 0.1f, 1);
        m_Surface.Transform.Parent = fine.Transform;
        m_Surface.InitializeSurfaceAndRenderTexture();
    }

    /// <summary>
    /// Adds up the ink in one column, so that a pixel on the soft edge counts for its part.
    /// </summary>
    float Thickness(int column) => Enumerable.Range(0, 80).Sum(y => Look()[column, y]);

    [Fact]
    public void Fast_lines_are_thick_and_slow_ones_thin()
    {
        // 0.4 pixels a frame are 2.4 units a second, below VelocityMin, so the line has its
        // smallest weight. The 6 pixels further down are 36 units a second, above VelocityMax, and
        // are measured late on the way, when the smoothed velocity has caught up.
        Paint(speed: 0.4f, new(10, 20), new(50, 20));
        Assert.Equal(6.5f, Thickness(30), 0.7f);
        m_Surface.Clear();
        Paint(speed: 6, new(10, 20), new(110, 20));
        Assert.Equal(16.5f, Thickness(80), 0.7f);
    }

    [Theory]
    [InlineData(1.5f)]
    [InlineData(9)]
    public void Corners_are_round_and_whole(float speed)
    {
        Vector2[] way = [new(20, 20), new(95, 25), new(25, 40), new(95, 60), new(95, 20)];
        Paint(speed, way);
        float[,] ink = Look();
        // Nowhere may ink lie twice, not even where the pieces of a line meet in a corner.
        Assert.All(ink.Cast<float>(), static part => Assert.InRange(part, 0, 1.02f));
        for (int i = 1; i < way.Length; i++)
        {
            // The ends of each stretch are left out, since the line cuts its corners a little
            // there.
            for (float part = 0.15f; part < 0.85f; part += 0.01f)
            {
                Vector2 at = Vector2.Lerp(way[i - 1], way[i], part);
                Assert.True(ink[(int)at.X, (int)at.Y] > 0.97f, $"There is a gap at {at}.");
            }
        }
        // Where the line turns back it has no flat end: the outermost column has less of it than the one before.
        int last = Enumerable.Range(0, 120).First(x => Enumerable.Range(34, 12).Any(y => ink[x, y] > 0.5f));
        Assert.True(Enumerable.Range(34, 12).Count(y => ink[last, y] > 0.5f) < Enumerable.Range(34, 12).Count(y => ink[last + 2, y] > 0.5f));
    }

    [Fact]
    public void The_outside_of_a_quick_turn_can_be_round()
    {
        const float Radius = 8;
        MeasureInPixels();
        m_Tool.Options = new(Overdraw: 0.5f, VelocityMax: 300, VelocityMin: 30, VelocitySmoothing: 0.5f, WeightMax: Radius, WeightMin: 3, Corner: 0.94f);
        Vector2[] way = [new(20, 20), new(100, 30), new(20, 42), new(100, 55)];
        // 16 pixels a frame are 960 a second, far over VelocityMax, so the line has its full
        // weight, which is Radius.
        Paint(16, way);
        float[,] ink = Look();
        for (int i = 1; i < way.Length - 1; i++)
        {
            // The line is rounded off a little before the finger's turn.
            Vector2 turn = way[i] + (way[i - 1] - way[i] + way[i + 1] - way[i]) / 5 / 8;
            for (int y = 0; y < 80; y++)
            {
                for (int x = 0; x < 120; x++)
                    Assert.True(Vector2.Distance(turn, new(x + 0.5f, y + 0.5f)) > Radius - 1 || ink[x, y] > 0.9f, $"A corner is missing at {x}, {y}.");
            }
        }
    }

    [Fact]
    public void A_new_colour_comes_into_a_line_once()
    {
        MeasureInPixels();
        m_Tool.Options = new(Overdraw: 0.5f, VelocityMax: 300, VelocityMin: 30, VelocitySmoothing: 0.5f, WeightMax: 8, WeightMin: 3);
        Touch(FingerPhase.Began, new(10, 40));
        for (int x = 18; x < 110; x += 8)
        {
            // Twice as dark.
            if (x > 50)
                m_Tool.Color = Color.Black;
            Touch(FingerPhase.Moved, new(x, 40));
        }
        float[,] ink = Look();
        float[] line = [.. Enumerable.Range(12, 80).Select(x => ink[x, 40])];
        // Sorted, the row is the same as before: ink only grows from left to right, so the old
        // colour doesn't come back after the new one and no seam is darker or lighter.
        Assert.Equal(line.Order(), line);
        Assert.Equal(2, line[^1], 0.02f);
    }

    [Fact]
    public void A_line_survives_whatever_time_and_fingers_do()
    {
        // No time passes, then the finger rests, and then it is far away at once.
        Touch(FingerPhase.Began, new(20, 40));
        Clock.Scale = 0;
        Touch(FingerPhase.Moved, new(30, 40));
        Touch(FingerPhase.Moved, new(34, 40));
        Clock.Scale = 1;
        // Without time there is no speed to divide out, and the line must keep its thin weight
        // instead of breaking.
        Assert.Equal(6.5f, Thickness(26), 0.7f);
        Tick(5);
        Touch(FingerPhase.Moved, new(90, 40));
        Touch(FingerPhase.Ended, new(90, 40));
        Assert.True(Enumerable.Range(20, 68).All(x => Thickness(x) > 5));
        Assert.Equal(m_Tool.FindLine(1)!.LastRenderedPoint, m_Tool.GetLastRenderedPoint(new Touch { Identifier = 1 }));
        // The point is in units from the middle: (90 - 60) / 10 is 3. The line can still be found
        // although its finger has gone.
        Assert.Equal(3, m_Tool.GetLastRenderedPoint(new Touch { Identifier = 1 }).X, 0.01f);

        // Somebody hands over a touch in the middle of its way.
        Touch late = new() { Identifier = 7, Position = new(60, 10) };
        // A move without a beginning starts a line at that place.
        m_Tool.OnTouchMoved(m_Surface, late);
        Assert.NotNull(m_Tool.FindLine(7));
        m_Tool.OnTouchEnded(m_Surface, late);
        // The finger is back before anything of that has been drawn.
        m_Tool.OnTouchBegan(m_Surface, new Touch { Identifier = 7, Position = new(100, 10) });
        Tick();
        Assert.True(Look()[60, 10] > 0.9f && Look()[100, 10] > 0.9f);
    }

    [Fact]
    public void A_line_reaches_the_finger_that_rests()
    {
        Touch(FingerPhase.Began, new(10, 40));
        Touch(FingerPhase.Moved, new(50, 40));
        Touch(FingerPhase.Moved, new(90, 40));
        // While the finger rests, the line catches up to its last point. Lifting it afterwards may
        // therefore change each pixel by less than 0.3.
        Tick(10);
        float[,] resting = Look();
        Touch(FingerPhase.Ended, new(90, 40));
        // Letting go changes nothing any more.
        Assert.True(resting[90, 40] > 0.97f);
        Assert.Equal(Look().Cast<float>(), resting.Cast<float>(), static (now, before) => Math.Abs(now - before) < 0.3f);
    }

    [Fact]
    public void A_line_that_nobody_draws_for_minutes_is_drawn_whole()
    {
        m_Controller.m_RenderMode = DrawingControllerRenderMode.Manual;
        Touch(FingerPhase.Began, new(10, 40));
        for (int i = 0; i < 3000; i++)
            Touch(FingerPhase.Moved, new(60 - 50 * MathF.Cos(i / 100f), 40 + 25 * MathF.Sin(i / 77f)));
        // In manual mode nothing reaches the picture before Render is called, however many points
        // wait.
        Assert.Equal(0, Look()[10, 40]);
        m_Controller.Render();
        Assert.True(Look()[10, 40] > 0.9f);
        // The point of step 1500, in the middle of the way, shows that the waiting points were not
        // cut off at either end.
        Assert.True(Look()[(int)(60 - 50 * MathF.Cos(15)), (int)(40 + 25 * MathF.Sin(1500 / 77f))] > 0.9f);
    }

    [Fact]
    public void A_long_stroke_costs_no_memory()
    {
        Touch(FingerPhase.Began, new(60, 40));
        // Counted outside the lambda, so that the finger goes on along its curve without a jump if
        // the lambda is run again.
        int frame = 0;
        AssertCostsNoMemory(() =>
        {
            for (int i = 0; i < 60; i++, frame++)
                Touch(FingerPhase.Moved, new(60 + 40 * MathF.Cos(frame / 10f), 40 + 30 * MathF.Sin(frame / 10f)));
        });
    }

    [Fact]
    public void The_picture_outlives_pauses_and_other_windows()
    {
        Paint(speed: 2, new(30, 40), new(90, 40));
        RenderTexture first = m_Surface.RenderTexture!;
        Session.Pause(true);
        // Wipes the texture during the pause. The ink seen afterwards must come from a copy taken
        // when the pause began, and that copy is let go once it is back.
        m_Surface.Clear();
        Session.Pause(false);
        Tick(3);
        Assert.True(Look()[60, 40] > 0.9f);
        Assert.Null(m_Surface.TemporaryTexture);

        DeviceScreen screen = DeviceProfile.Current.Screen;
        // Sizes both larger and smaller than the first, and one of another shape. The line must
        // stay in the middle each time, with bare paper 1.5 units above it.
        foreach ((int width, int height) in (ReadOnlySpan<(int, int)>)[(240, 160), (60, 40), (400, 100), (120, 80)])
        {
            screen.Resize(width, height);
            Tick(2);
            AssertScreen(0.9f, 0);
            AssertScreen(0, 1.5f);
        }
        Assert.True(first.IsGone);

        RenderTexture second = m_Surface.RenderTexture!;
        // Creating a texture releases the one before it.
        m_Surface.CreateRenderTexture();
        Assert.True(second.IsGone);
        // A surface without a texture has nothing to keep, so a pause must not bring one back, and
        // saving gives null.
        m_Surface.DestroyRenderTexture();
        Session.Pause(true);
        Session.Pause(false);
        Tick(2);
        Assert.Null(m_Surface.SaveToTexture2D());
    }

    /// <summary>So much ink is seen there, in units from the middle.</summary>
    void AssertScreen(float ink, float y)
    {
        Texture seen = Session.Picture.Capture();
        // The screen is 8 units high at any size, so a unit is an eighth of its height. On 80
        // rows, 1.5 units above the middle is row 55.
        float found = (255 - seen.GetPixels()[(int)(seen.Height / 2 + y * seen.Height / 8) * seen.Width + seen.Width / 2].R) / 127f;
        Assert.True(MathF.Abs(found - ink) <= 0.12f, $"{found} instead of {ink} on {seen.Width} x {seen.Height}");
    }

    [Fact]
    public void Only_touches_that_may_draw_do()
    {
        List<string> events = [];
        m_Controller.DrawingBegan += _ => events.Add("began");
        m_Controller.DrawingEnded += _ => events.Add("ended");
        m_Controller.IsAllowedToDrawWithTouch = static touch => touch.Position.X > 50;
        Touch(FingerPhase.Began, new(20, 40));
        Assert.Empty(m_Controller.Touches);
        // Refused at its beginning, the finger is asked about again as it moves, and joins at 60.
        Touch(FingerPhase.Moved, new(60, 40));
        Touch(FingerPhase.Began, new(70, 40), finger: 2);
        // Once it draws, nobody asks any more.
        Touch(FingerPhase.Moved, new(20, 40));
        Assert.Equal([1, 2], m_Controller.Touches.Select(static touch => touch.Identifier));
        // Disabling lets go of both touches. The events tell of drawing as a whole, so two fingers
        // bring one "began" and one "ended".
        m_Controller.IsEnabled = false;
        Assert.Empty(m_Controller.Touches);
        Assert.Equal(["began", "ended"], events);
    }
}
