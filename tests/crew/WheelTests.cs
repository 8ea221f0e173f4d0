/*
 * Turns, pushes, taps and fills wheels of named things, and checks where they come to rest and
 * what is chosen. AddWheel builds a controller with a wheel below it and records the name of each
 * newly selected thing in m_Chosen, which the wheels of a test share. At places fingers by angle,
 * TurnOf measures how far the content has turned, and Rest waits until the signal is free. Turning
 * counterclockwise goes backwards through the letters, from a to the last one. Two further tests
 * check the shapes of rim and wedge.
 */
using DezoCrew.Creator.Views.Controls;
using DezoTouch;

namespace Tests.Crew;

public sealed class WheelTests : ControlTable
{
    readonly List<string> m_Chosen = [];

    /// <summary>
    /// The pointer is the angle at which the selected thing stands, and each letter of the text
    /// becomes one thing. Without a shared signal the wheel carries its own; otherwise it is given
    /// the other wheel's.
    /// </summary>
    WheelView AddWheel(int notches, float pointer, string things, Signal? shared = null, Vector2 place = default)
    {
        SceneObject controller = Add("controller", place: place);
        SceneObject wheel = Add("wheel", controller);
        if (shared is null)
            wheel.Add<Signal>();
        TouchArea area = wheel.Add<TouchArea>();
        area.Extents = new(3);
        wheel.Add<TouchAreaObserver>();
        WheelView view = wheel.Add<WheelView>();
        view.ContentTransform = Add("content", wheel).Transform;
        view.DetentCount = notches;
        view.OffsetDegrees = pointer;
        if (shared is not null)
            view.Signal = shared;
        foreach (char thing in things)
            view.Add(Add(thing.ToString()), isFillerElement: false);
        // The controller comes last, when the wheel below it has its signal, touch area and
        // things.
        controller.Add<WheelController>();
        // Listening starts after the filling, so a selection raised while the things are added is
        // not recorded.
        view.SelectionDidChange += thing => m_Chosen.Add(thing.Name);
        Tick();
        return view;
    }

    /// <summary>
    /// Angles run counterclockwise from the right. A distance of 2 lies within the touch area,
    /// whose extents are 3.
    /// </summary>
    static Vector2 At(float degrees, float distance = 2) => new Vector2(MathF.Cos(degrees * Angles.ToRadians), MathF.Sin(degrees * Angles.ToRadians)) * distance;

    /// <summary>
    /// Leaves the finger down, so that the caller decides how it is lifted. The frames set the
    /// speed: 80 degrees in 5 frames make 16 a frame, 40 in 20 only 2.
    /// </summary>
    void Turn(float from, float degrees, int frames)
    {
        Finger(FingerPhase.Began, At(from));
        for (int i = 1; i <= frames; i++)
            Finger(FingerPhase.Moved, At(from + degrees * i / frames));
    }

    /// <summary>
    /// With the first thing at the pointer the content stands at OffsetDegrees, so the difference
    /// is the turn since then, positive for counterclockwise.
    /// </summary>
    static float TurnOf(WheelView wheel) => Angles.Difference(wheel.OffsetDegrees, wheel.ContentTransform!.LocalAngles.Z);

    /// <summary>
    /// The context is the wheel in charge of the signal, and it becomes null when the movement has
    /// ended.
    /// </summary>
    void Rest(WheelView wheel) => Until("the wheel rests", () => wheel.Signal!.Context is null);

    [Fact]
    public void It_turns_with_the_finger_from_the_first_frame_and_clicks_at_every_notch()
    {
        WheelView wheel = AddWheel(12, 180, "abcdefghij");
        Finger(FingerPhase.Began, At(170));
        Finger(FingerPhase.Moved, At(180));
        Assert.Equal(10, TurnOf(wheel), 0.01f);
        for (int i = 1; i <= 5; i++)
            Finger(FingerPhase.Moved, At(180 + 12 * i));
        Assert.Equal(70, TurnOf(wheel), 0.01f);
        // At 70 degrees the nearest notch is the one at 60, two back from a: first j, then i. The
        // next notch, at 90, is still more than half a step away.
        Assert.Equal(["j", "i"], m_Chosen);
        // The finger rests, and so does the wheel.
        Tick(10);
        Assert.Equal(70, TurnOf(wheel), 0.01f);
        // No more than this in a frame, however fast the finger is.
        Finger(FingerPhase.Moved, At(280));
        // The finger goes on by 40 degrees, from 240 to 280, but the wheel follows by only 25,
        // from 70 to 95.
        Assert.Equal(95, TurnOf(wheel), 0.01f);
    }

    /// <summary>In degrees from where it was, with the finger at rest at last.</summary>
    [Theory]
    [InlineData(12, 40, 30)]
    [InlineData(12, 46, 60)]
    [InlineData(12, -14, 0)]
    [InlineData(12, -76, -90)]
    [InlineData(20, 10, 18)]
    [InlineData(20, 8, 0)]
    public void Let_go_it_falls_into_the_nearest_notch(int notches, float turned, float rest)
    {
        // Twelve notches lie 30 degrees apart and twenty lie 18 apart, so the choice tips at 15 or
        // at 9: a turn of 46 goes on to 60, while one of 8 falls back to 0.
        WheelView wheel = AddWheel(notches, 180, "abcdefghij");
        Turn(180, turned, 20);
        // The finger rests before it is lifted, so no speed is left over and the position alone
        // decides.
        Tick(30);
        Finger(FingerPhase.Ended, At(180 + turned));
        Rest(wheel);
        Assert.Equal(rest, TurnOf(wheel), 1f);
        // The added 10 keeps the index from being negative. A rest at 60 gives -2 + 10 = 8, which
        // is i; one at -90 gives 3 + 10 = 13, and 13 % 10 = 3 is d.
        Assert.Equal("abcdefghij"[(int)(-rest / (360f / notches) + 10) % 10].ToString(), wheel.SelectedGameObject!.Name);
    }

    [Fact]
    public void A_push_lets_it_run_out_notch_by_notch_and_a_finger_stops_it_at_once()
    {
        WheelView wheel = AddWheel(12, 180, "abcdefghij");
        wheel.Friction = 0.03f;
        Turn(120, 80, 5);
        // Lifted without a pause after the last move, so the wheel keeps the speed of the stroke.
        Finger(FingerPhase.Ended, At(200));
        float[] speeds = new float[3];
        for (int i = 0; i < speeds.Length; i++)
        {
            speeds[i] = wheel.Velocity;
            Tick(25);
        }
        Assert.True(speeds[0] > speeds[1] && speeds[1] > speeds[2] && speeds[2] > 1, string.Join(", ", speeds));
        Rest(wheel);
        // More than ten notches lead once around all ten things, and the loop then checks that
        // none is left out or comes twice.
        Assert.True(m_Chosen.Count > 10, $"It came to {m_Chosen.Count} notches.");
        for (int i = 0; i < m_Chosen.Count; i++)
            Assert.Equal("jihgfedcba"[i % 10].ToString(), m_Chosen[i]);
        // The remainder is the signed distance to the nearest multiple of 30: 89.5 gives -0.5,
        // where % would give 29.5.
        Assert.Equal(0, Math.IEEERemainder(TurnOf(wheel), 30), 1f);

        Turn(120, 80, 5);
        Finger(FingerPhase.Ended, At(200));
        Tick(5);
        Finger(FingerPhase.Began, At(200));
        float caught = TurnOf(wheel);
        Tick(10);
        // Compared without tolerance, as a wheel under a resting finger may not even creep.
        Assert.Equal(caught, TurnOf(wheel));
    }

    /// <summary>Wherever the pointer is, what was tapped comes nearer to it.</summary>
    [Theory]
    [InlineData(180, 150, "j")]
    [InlineData(180, 210, "b")]
    [InlineData(180, 178, "")]
    [InlineData(0, 30, "b")]
    [InlineData(0, -30, "j")]
    [InlineData(90, 60, "j")]
    [InlineData(270, 300, "b")]
    public void A_tap_beside_the_pointer_brings_on_the_next(float pointer, float tapped, string chosen)
    {
        WheelView wheel = AddWheel(12, pointer, "abcdefghij");
        wheel.TapForceDegrees = 3;
        // Whoever only finds out that it can be touched changes nothing.
        Tap(At(tapped));
        Rest(wheel);
        Assert.Empty(m_Chosen);
        Tap(At(tapped));
        Rest(wheel);
        // With the pointer at 180, a tap at 150 turns the wheel by 30 and brings j, and one at 210
        // turns it by -30 and brings b. At 178 the tap is only 2 degrees off, and nothing is
        // chosen.
        Assert.Equal(chosen, string.Concat(m_Chosen));
    }

    [Fact]
    public void Seven_are_there_around_the_pointer_and_stand_as_they_were_drawn()
    {
        WheelView wheel = AddWheel(12, 180, "abcdefghij");
        wheel.ElementOffset = 1;
        wheel.SetSelectedObject(wheel.FindAllBelow<Transform>().First(static thing => thing.Name == "c").SceneObject, isAnimated: false);
        Rest(wheel);
        Dictionary<string, Vector2> seen = wheel.FindAllBelow<WheelElement>().ToDictionary(static element => element.Element.Name, static element => element.Element.Transform.Position.AsVector2());
        // The search passes over inactive elements, so these are the things shown: c at the
        // pointer, d, e and f after it, and b, a and j before it, past the start of the list.
        Assert.Equal("abcdefj", string.Concat(seen.Keys.Order()));
        foreach ((string thing, float degrees) in ((string, float)[])[("c", 180), ("d", 210), ("f", 270), ("b", 150), ("j", 90)])
            Assert.True(Vector2.Distance(At(degrees), seen[thing]) < 0.1f, $"{thing} is at {seen[thing]}");
        // The content has turned to bring c to the pointer, yet c itself stands upright in the
        // world.
        Assert.Equal(0, Angles.Difference(0, wheel.SelectedGameObject!.Transform.Angles.Z), 1f);
    }

    [Fact]
    public void With_only_a_few_left_all_of_them_are_there_side_by_side()
    {
        WheelView wheel = AddWheel(12, 0, "abcdefghi");
        wheel.ElementOffset = 1;
        // Inactive things are searched too, since a wheel of nine does not show all of them.
        foreach (string gone in (string[])["b", "d", "i"])
            wheel.Remove(wheel.FindAllBelow<Transform>(includeInactive: true).First(thing => thing.Name == gone).SceneObject);
        Tick();
        WheelElement[] left = wheel.FindAllBelow<WheelElement>();
        Assert.Equal("acefgh", string.Concat(left.Select(static element => element.Element.Name)));
        // The gaps left by b, d and i have closed: a stands at 0, c at 30, e at 60 and h at 150.
        for (int i = 0; i < left.Length; i++)
            Assert.True(Vector2.Distance(At(30 * i), left[i].Element.Transform.Position.AsVector2()) < 0.1f, $"{left[i].Element.Name} is at {left[i].Element.Transform.Position}");
    }

    [Fact]
    public void What_fills_a_wheel_stands_for_the_things_that_it_repeats()
    {
        WheelView wheel = AddWheel(12, 0, "abc");
        SceneObject[] fillers = [.. "ABCA".Select(static name => Add(name.ToString()))];
        foreach (SceneObject filler in fillers)
            wheel.Add(filler, isFillerElement: true);
        wheel.SetSelectedObject(fillers[1], isAnimated: true);
        // Choosing the filler B reports b, the thing it repeats, while the index stays that of the
        // filler: three things come first, then A at 3 and B at 4.
        Assert.Equal(["b"], m_Chosen);
        Assert.Equal(4, wheel.SelectedIndex);
        m_Chosen.Clear();

        wheel.Clear();
        wheel.DeleteStoredColorOptions();
        wheel.Add(Add("x"), isFillerElement: false);
        Tick();
        // Inactive elements count here, so an old thing that was merely hidden would be noticed.
        Assert.Equal(["x"], wheel.FindAllBelow<WheelElement>(includeInactive: true).Select(static element => element.Element.Name));
        Assert.Empty(m_Chosen);
    }

    [Fact]
    public void Wheels_with_one_signal_turn_together_and_the_last_finger_counts()
    {
        // The wheels stand 6.2 apart with extents of 3 each, so no touch reaches both.
        WheelView left = AddWheel(12, 0, "abcdefg", place: new(-3.1f, 0)), right = AddWheel(12, 0, "abcdefg", left.Signal, new(3.1f, 0));
        Vector2 middle = new(-3.1f, 0);
        Pull(middle + At(0), middle + At(20), 4);
        Finger(FingerPhase.Moved, middle + At(20));
        Assert.Equal(TurnOf(left), TurnOf(right), 0.1f);
        // Past 15 degrees the nearest notch is the one at 30, where both wheels come to rest in
        // the end.
        Assert.True(TurnOf(left) > 15);

        Finger(FingerPhase.Began, new Vector2(3.1f, 0) + At(0), finger: 2);
        Assert.Same(right, left.Signal!.Context);
        Finger(FingerPhase.Moved, middle + At(60));
        // The right wheel has the signal now, so the first finger's move to 60 turns nothing and
        // the angle stays near 20.
        Assert.InRange(TurnOf(left), 15, 25);
        Finger(FingerPhase.Ended, middle + At(60));
        Finger(FingerPhase.Ended, new Vector2(3.1f, 0) + At(0), finger: 2);
        Rest(left);
        Assert.Equal(30, TurnOf(right), 1f);
    }

    /// <summary>Three notches of three degrees to each side.</summary>
    [Theory]
    [InlineData(0, 0.95f)]
    [InlineData(1.5f, 0.9646f)]
    [InlineData(3, 1)]
    [InlineData(60, 1)]
    [InlineData(118.5f, 0.9646f)]
    [InlineData(240, 0.95f)]
    public void Its_rim_dips_at_the_notches(float degrees, float radius) =>
        Assert.Equal(radius, WheelMeshGenerator.GetRadius(degrees, 3, WheelMeshGenerator.GetTheta(3), 0.95f, 1), 0.0001f);

    [Fact]
    public void A_wedge_ends_a_step_before_the_next_one()
    {
        Mesh wedge = WheelWedgeMeshGenerator.GetMesh(20, 2, 360);
        // One vertex at the centre and 360 on the rim, with a triangle for each rim vertex: 360 *
        // 3 = 1080 indices.
        Assert.Equal((361, 1080), (wedge.Vertices.Length, wedge.Indices.Length));
        Vector3 last = wedge.Vertices[^1];
        // One of twenty wedges spans 18 degrees, in 360 steps of 0.05. The last vertex is at 359 *
        // 0.05 = 17.95.
        Assert.Equal(17.95f, MathF.Atan2(last.Y, last.X) * Angles.ToDegrees, 0.001f);
        Assert.Equal([0, 2, 1], wedge.Indices[..3].ToArray());
        // The last triangle closes the fan from vertex 360 back to vertex 1.
        Assert.Equal([0, 1, 360], wedge.Indices[^3..].ToArray());
    }

    [Fact]
    public void What_was_destroyed_is_chosen_no_more_and_can_be_taken_out()
    {
        WheelView wheel = AddWheel(12, 180, "abcdefghij");
        SceneObject gone = wheel.FindAllBelow<Transform>(includeInactive: true).First(static thing => thing.Name == "b").SceneObject;
        // Destroying b leaves its entry in the wheel: index 1 chooses nothing, index 2 is still c,
        // and after Remove nine of the ten are left.
        gone.DestroyNow();
        wheel.SelectedIndex = 1;
        wheel.SelectedIndex = 2;
        Assert.Equal(["c"], m_Chosen);
        wheel.Remove(gone);
        Assert.Equal(9, wheel.ElementCount);
    }
}
