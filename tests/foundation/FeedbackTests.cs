/*
 * Plays the feedback components frame by frame and checks what they leave on their objects, then
 * tests a depth group, a path and two gradients in the same way. Tick moves time on by whole
 * frames, so the expected values depend on exact frame counts. Bounce and jiggle change the
 * transform for a while and must give back the value they found; the pulse swings around it
 * without end.
 */
using DezoUtils;
using DezoUtils.Paths;

namespace Tests.Foundation;

public sealed class FeedbackTests : TestSession
{
    static float ScaleOf(Component component) => component.Transform.LocalScale.X;

    [Fact]
    public void A_bounce_squashes_springs_back_and_stops()
    {
        BounceScaleBehaviour bounce = new SceneObject("button").Add<BounceScaleBehaviour>();
        // Switched off first, to show that Trigger switches it on. The squash to 0.7 is there at
        // once, before any frame has passed.
        bounce.IsEnabled = false;
        bounce.Trigger();
        Assert.Equal(0.7f, ScaleOf(bounce), 1e-6f);
        Tick();
        Assert.Equal(0.745f, ScaleOf(bounce), 1e-6f);
        float largest = 0;
        // With the tick above, this makes 59 frames, the last on which it still runs. The 60th
        // sets the scale back exactly and switches the component off.
        for (int frame = 2; frame < 60; frame++)
        {
            Tick();
            largest = MathF.Max(largest, ScaleOf(bounce));
        }
        Assert.True(bounce.IsEnabled && largest > 1.05f);
        Tick();
        Assert.Equal((Vector3.One, false), (bounce.Transform.LocalScale, bounce.IsEnabled));

        // Pressed again on the way, it has its full time once more.
        bounce.Trigger();
        Tick(40);
        // The second press comes at frame 40, while the scale is still changing. It must start the
        // count afresh and yet return to the scale from before the first press, not the one it
        // meets halfway.
        bounce.Trigger();
        Tick(59);
        Assert.True(bounce.IsEnabled);
        Tick();
        Assert.Equal((Vector3.One, false), (bounce.Transform.LocalScale, bounce.IsEnabled));
    }

    [Fact]
    public void A_pulse_breathes_around_the_scale()
    {
        PulseScaleBehaviour pulse = new SceneObject("button").Add<PulseScaleBehaviour>();
        pulse.Trigger();
        // A period is 60 frames, so every 15 frames is a quarter: top, middle, bottom, middle. The
        // frame count is then back at 0.
        foreach (float expected in new[] { 1.1f, 1, 0.9f, 1 })
        {
            Tick(15);
            Assert.Equal(expected, ScaleOf(pulse), 1e-5f);
        }
        Assert.Equal(0, pulse.FrameCount);
        // A period of zero must not lead to a division that spoils the scale; the object just
        // keeps its own size.
        pulse.PeriodInFrames = 0;
        Tick();
        Assert.Equal(1, ScaleOf(pulse), 1e-5f);

        // Most breathe from the start, and nobody has to tell them.
        PulseScaleBehaviour own = new SceneObject("button") { Transform = { LocalScale = new(2) } }.Add<PulseScaleBehaviour>();
        // The swing is a share of the object's own scale: a tenth of 2 gives 2.2.
        Tick(15);
        Assert.Equal(2.2f, ScaleOf(own), 1e-5f);
    }

    [Fact]
    public void A_jiggle_leaves_the_object_as_it_was()
    {
        JiggleRotationBehaviour jiggle = new SceneObject("sign").Add<JiggleRotationBehaviour>();
        jiggle.Rotation = 20;
        List<float> angles = [];
        jiggle.Trigger();
        for (; jiggle.IsJiggling; Tick())
        {
            // Unlike a bounce, a jiggle that runs ignores a further Trigger. If it started over
            // each time, this loop would never end.
            jiggle.Trigger();
            angles.Add(jiggle.Rotation);
        }
        // Three periods in 45 frames: the first swing to each side is 3.75 frames from where it begins.
        Assert.Equal(45, angles.Count);
        // The swing is 5 degrees around 20. Its peaks fall between two frames, so the angles seen
        // may stop a little short of 25 and 15.
        Assert.InRange(angles.Max(), 24.5f, 25);
        Assert.InRange(angles.Min(), 15, 15.5f);
        Assert.Equal(20, jiggle.Rotation, 1e-4f);

        jiggle.Trigger();
        Tick(3);
        // Disabling in the middle of a swing puts the angle back at once, without another tick.
        jiggle.IsEnabled = false;
        Assert.Equal(20, jiggle.Rotation, 1e-4f);
        Assert.False(jiggle.IsJiggling);
    }

    /// <summary>Copied as it is just now, it would stay squashed and askew.</summary>
    [Fact]
    public void A_copy_of_what_was_pressed_a_moment_ago_is_whole()
    {
        SceneObject button = new("button");
        button.Transform.LocalScale = new(2, 2, 1);
        button.Add<BounceScaleBehaviour>().Trigger();
        button.Add<JiggleRotationBehaviour>().Trigger();
        Tick(3);
        // Three frames in, both effects are under way. The 60 ticks that follow give the copy time
        // to finish anything it might have taken over.
        SceneObject copy = button.Copy();
        Tick(60);
        Assert.Equal((new Vector3(2, 2, 1), 0), (copy.Transform.LocalScale, copy.Transform.LocalAngles.Z));
    }

    [Fact]
    public void A_shake_is_told_and_lying_still_is_not()
    {
        int shakes = 0;
        new SceneObject("shake").Add<ShakeDetector>().ShakeDetected += _ => shakes++;
        Tick(10);
        Assert.Equal(0, shakes);
        Input.PostAcceleration(new(3, 0, -1));
        Tick(3);
        Assert.True(shakes > 0);
    }

    [Fact]
    public void A_group_stacks_its_elements()
    {
        DepthGroup group = new SceneObject("group").Add<DepthGroup>();
        group.Spacing = 0.1f;
        group.CompactOnRemove = true;
        group.IsElementContainer = true;
        int moves = 0;
        // Three calls come from adding. Removing the middle element places both of the others
        // anew, even the one that stays where it is, which makes five.
        group.OnSetElementDepth += (_, _) => moves++;
        DepthGroupElement[] elements = [.. Enumerable.Range(0, 3).Select(i => new SceneObject($"{i}").Add<DepthGroupElement>())];
        foreach (DepthGroupElement element in elements)
            group.AddElement(element);
        string Depths() => string.Join(' ', group.Elements.Select(element => FormattableString.Invariant($"{element.Transform.SceneObject.Name}:{element.Transform.Position.Z:0.0}")));
        Assert.Equal("0:0.0 1:-0.1 2:-0.2", Depths());
        group.RemoveElement(elements[1]);
        Assert.Equal("0:0.0 2:-0.1", Depths());
        Assert.Equal((5, null, null), (moves, elements[1].DepthGroup, elements[1].Transform.Parent));
        // Adding a member again moves it to the end, and the others close up.
        group.AddElement(elements[0]);
        Assert.Equal("2:0.0 0:-0.1", Depths());
        // A destroyed element is dropped at the next AddElement, but its gap stays: 0 keeps -0.1.
        // The new one goes one spacing behind the last element, not to a depth worked out from the
        // count.
        elements[2].SceneObject.DestroyNow();
        group.AddElement(elements[1]);
        Assert.Equal("0:-0.1 1:-0.2", Depths());
        Assert.Equal(group.Transform, elements[1].Transform.Parent);
    }

    [Fact]
    public void A_path_gives_the_point_at_a_distance()
    {
        DezoUtils.Paths.Path path = new SceneObject("path").Add<DezoUtils.Paths.Path>();
        Assert.Equal(Vector2.Zero, path.GetPointAt(2).Position);
        // Distances are running lengths, here for pieces of 1 and 2. Distance 2 is therefore
        // halfway along the second piece, at (1, 1). Values beyond the ends are clamped. The
        // tangent is not blended, and a distance right on a corner still belongs to the piece
        // before it.
        path.Data = new PathData { Vertices = [new(0, 0), new(1, 0), new(1, 2)], Tangents = [new(1, 0), new(0, 1), new(0, 1)], Distances = [0, 1, 3] };
        (float Distance, Vector2 Position, Vector2 Tangent)[] cases =
        [
            (-1, new(0, 0), new(1, 0)), (0.5f, new(0.5f, 0), new(1, 0)), (1, new(1, 0), new(1, 0)), (2, new(1, 1), new(0, 1)), (5, new(1, 2), new(0, 1)),
        ];
        foreach ((float distance, Vector2 position, Vector2 tangent) in cases)
            Assert.Equal((position, tangent), path.GetPointAt(distance) is var at ? (at.LocalPosition, at.LocalTangent) : default);

        path.Transform.Position = new(10, 0, 0);
        path.Transform.LocalAngles = new(0, 0, 90);
        PathPoint turned = path.GetPointAt(2);
        // Turned by 90 degrees, the local point (1, 1) becomes (-1, 1), and the shift by 10 makes
        // it (9, 1).
        Assert.True(Vector2.Distance(new(9, 1), turned.Position) < 1e-5f);
        // The inverse works in the frame of the path point, with x along the tangent. From (9, 1)
        // to (8, -1) is (-1, -2); the turned tangent is (-1, 0) and its normal (0, -1), which
        // gives (1, 2).
        Assert.True(Vector2.Distance(new(1, 2), turned.InverseTransformPoint(new(8, -1))) < 1e-5f);
    }

    [Fact]
    public void Colours_run_over_a_rectangle_and_a_sky()
    {
        SceneObject sky = new("sky");
        MeshFilter filter = sky.Add<MeshFilter>();
        MeshRenderer renderer = sky.Add<MeshRenderer>();
        sky.Add<Gradient>();
        SkyGradient gradient = sky.Add<SkyGradient>();
        Tick();
        // The four corners run round the rectangle, so 0 and 1 share one edge while 0 and 3 share
        // the next. Turning the gradient therefore changes which pairs match.
        Assert.Equal([new Color32(0, 0, 0), new(0, 0, 0), Color32.White, Color32.White], filter.SharedMesh!.Colors.ToArray());
        sky.Find<Gradient>()!.Orientation = GradientOrientation.Horizontal;
        gradient.Progress = 3;
        Tick();
        Assert.Equal([new Color32(0, 0, 0), Color32.White, Color32.White, new(0, 0, 0)], filter.SharedMesh.Colors.ToArray());

        PropertyBlock block = new();
        renderer.GetProperties(block);
        Texture ramp = block.GetTexture(ShaderProperty.MainTexture)!;
        // The progress of 3 arrives at the shader as 1, so it is clamped on the way.
        Assert.Equal((1, 128, 1), (ramp.Width, ramp.Height, block.GetFloat(ShaderProperty.Id("_Progress"))));
        // Pixel 64 of 0 to 127 is 64 / 127 * 255 = 128.5, rounded to 129.
        Assert.Equal((new Color32(0, 0, 0), new Color32(129, 129, 129), Color32.White), (ramp.GetPixels()[0], ramp.GetPixels()[64], ramp.GetPixels()[127]));
    }
}
