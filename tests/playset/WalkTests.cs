/*
 * Checks the parts that make figures walk, swing and bob: legs that bend to reach a point, cycles
 * driven by motion, a footfall sensor and running waves. AddLeg builds the two-boned leg that
 * several tests share. No clock runs here: the tests call UpdateRig or move the foot themselves,
 * so each call is one step and the expected values can be worked out by hand.
 */
using DezoPlayset.Core;
using DezoPlayset.PeriodicMotion;
using DezoPlayset.Rigs;
using DezoPlayset.Walking;

namespace Tests.Playset;

public sealed class WalkTests : TestSession
{
    /// <summary>
    /// Both bones are one unit long, so the leg reaches two units in its own space. A drawnDown of
    /// -1 gives bones whose end points lie above their origins, as if the picture were drawn upside
    /// down.
    /// </summary>
    static IKLeg AddLeg(float turned = 0, float size = 1, float drawnDown = 1)
    {
        IKLeg leg = new SceneObject("leg").Add<IKLeg>();
        (leg.Transform.LocalAngles, leg.Transform.LocalScale) = (new(0, 0, turned), new(size, size, 1));
        Rotatable[] bones = [.. new[] { "thigh", "shin" }.Select(name => new SceneObject(name, leg.SceneObject).Add<Rotatable>())];
        (bones[0].LocalEndPoint, bones[1].LocalEndPoint) = (new(0, -drawnDown), new(0, -drawnDown));
        (leg.Thigh, leg.Shin) = (bones[0], bones[1]);
        return leg;
    }

    /// <summary>
    /// The knee angle is the bend away from straight, 180 minus the angle inside the triangle of
    /// thigh, shin and reach. At distance 1 that triangle is equilateral, so 180 - 60 = 120; at (1,
    /// -1) the distance is the root of 2, giving 90. Two units or more leave the leg straight, and
    /// zero folds it completely.
    /// </summary>
    [Theory]
    [InlineData(0, -2, 0)]
    [InlineData(0, -1, 120)]
    [InlineData(1, -1, 90)]
    [InlineData(0, -9, 0)]
    [InlineData(0, 0, 180)]
    public void A_leg_bends_its_knee_to_reach_a_point(float x, float y, float knee)
    {
        // Every point is tried with a plain leg, an inverted knee, a turned leg at half size and
        // bones drawn upwards; the bend must be the same in all four.
        foreach ((float turned, float size, bool isInverted, float drawnDown) in (ReadOnlySpan<(float, float, bool, float)>)
            [(0, 1, false, 1), (0, 1, true, 1), (30, 0.5f, false, 1), (0, 1, false, -1)])
        {
            IKLeg leg = AddLeg(turned, size, drawnDown);
            leg.IsKneeInverted = isInverted;
            leg.SetLocalEndPoint(new(x, y));
            float bent = Angles.Difference(leg.Thigh!.GlobalDegrees, leg.Shin!.GlobalDegrees);
            Assert.Equal(knee, Math.Abs(bent), 0.1f);
            // A straight or fully folded knee has no side, so the sign is checked only in between.
            if (knee is > 0 and < 180)
                Assert.Equal(isInverted, bent < 0);
            // What is out of reach is pointed at.
            Vector2 foot = y < -2 ? leg.Transform.ToScenePoint(new(0, -2, 0)).AsVector2() : leg.EndPoint;
            Assert.Equal(0, Vector2.Distance(foot, leg.Shin.EndPoint), 0.001f);
        }
    }

    [Fact]
    public void A_leg_without_length_stays_sound()
    {
        IKLeg leg = AddLeg();
        // A shin of length zero would make a plain law of cosines divide by zero.
        leg.Shin!.LocalEndPoint = default;
        leg.SetLocalEndPoint(default);
        leg.SetLocalEndPoint(new(1, -1));
        // NaN or infinity in any of the three terms carries into the sum, so one check covers them
        // all.
        Assert.True(float.IsFinite(leg.Thigh!.Degrees + leg.Shin.Degrees + leg.Shin.Position.X));
    }

    [Fact]
    public void Whoever_is_pulled_walks_as_far_as_it_goes()
    {
        RigDriver rig = new SceneObject("pony").Add<RigDriver>();
        Moveable body = rig.SceneObject.Add<Moveable>();
        CompoundCycle walk = new SceneObject("walk", rig.SceneObject).Add<CompoundCycle>();
        IKLeg leg = AddLeg();
        IKLegCycle slow = new SceneObject("slow", walk.SceneObject).Add<IKLegCycle>(), fast = new SceneObject("fast", walk.SceneObject).Add<IKLegCycle>();
        slow.Leg = leg;
        slow.Amplitude = new(0.5f, 0.5f);
        slow.IsBlendEnabled = true;
        slow.Transform.Position = new(0, -1, 0);
        // The fast member runs at twice the speed of the walk, the slow one at its own.
        fast.SceneObject.Add<CycleSpeedScale>().SpeedScale = 2;
        MotionBasedCycleDriver steps = rig.SceneObject.Add<MotionBasedCycleDriver>();
        (steps.MotionSource, steps.Cycle) = (body, walk);
        MotionBasedBlendDriver blend = rig.SceneObject.Add<MotionBasedBlendDriver>();
        blend.MotionSource = body;
        blend.Target = walk;
        blend.IsBlendInForced = true;
        blend.BlendDistance = 0.3f;
        blend.BlendDecay = 0.1f;
        blend.MotionSourceFriction = 0.1f;
        walk.IsBlendEnabled = true;

        // Nothing to divide by: it doesn't walk.
        body.Velocity = new(0.1f, 0);
        rig.UpdateRig();
        Assert.Equal(0, walk.Phase);
        Assert.Equal(0.25f, slow.Blend, 0.001f);
        // A velocity of 0.1 against 0.4 per cycle advances the walk by a quarter, so two updates
        // bring it to 0.5.
        steps.DistancePerCycle = 0.4f;
        rig.UpdateRig();
        rig.UpdateRig();
        // Moving to the right, the foot on the ground goes to the left; the shorter way round counts for every member.
        Assert.Equal((0.5f, 0.5f), (walk.Phase, slow.Phase), (a, b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 0.001f);
        // Twice 0.5 is a full turn. Rounding first keeps a phase of 0.99999 from passing for
        // almost 1 instead of 0.
        Assert.Equal(0, MathF.Round(fast.Phase, 3) % 1, 0.001f);
        Assert.Equal(1, slow.Blend, 0.001f);
        // Half a cycle puts the foot at the top of its path: the centre at -1 plus the amplitude
        // of 0.5.
        Assert.Equal(0, Vector2.Distance(new(0, -0.5f), leg.EndPoint), 0.001f);

        // Let go, it goes on while it slides, and fades out at the end.
        (blend.IsBlendInForced, body.Velocity) = (false, new(0.05f, 0));
        rig.UpdateRig();
        Assert.Equal(1, blend.Blend, 0.001f);
        (body.Velocity, blend.MotionSourceFriction) = (default, 0);
        rig.UpdateRig();
        // With neither motion nor friction left, one update takes off BlendDecay, 1 - 0.1.
        Assert.Equal(0.9f, blend.Blend, 0.001f);
    }

    [Theory]
    [InlineData(false, 20)]
    [InlineData(true, 190 - 360)]
    public void Who_is_turned_as_a_whole_swings_the_legs_as_before(bool isGlobal, float rest)
    {
        SceneObject pony = new("pony"), leg = new("leg", pony);
        pony.Transform.LocalAngles = new(0, 0, 170);
        leg.Add<Rotatable>();
        RotationCycle cycle = new SceneObject("cycle", pony).Add<RotationCycle>();
        (cycle.Spring, cycle.Amplitude) = (leg.Add<RotationSpring>(), 20);
        cycle.Spring.GlobalRestAngle = isGlobal;
        // A quarter cycle is the peak of the swing, the full 20 degrees. Locally the rest angle is
        // 20; globally it is 170 + 20 = 190, which wraps to -170.
        cycle.Phase = 0.25f;
        Assert.Equal(rest, cycle.Spring.RestAngle, 0.01f);
    }

    [Fact]
    public void Each_foot_is_heard_once_for_each_step()
    {
        IKLeg leg = AddLeg();
        FootfallSensor sensor = new SceneObject("ground").Add<FootfallSensor>();
        (sensor.Position, sensor.ArmedHeight) = (new(0, -2), 0.2f);
        int steps = 0;
        sensor.FootDidFall += (_, _) => steps++;
        sensor.Leg = leg;
        // The foot must rise at least 0.2 above the ground at -2 before a landing counts. A lift
        // to -1.9 is too small, the one to -1.7 arms the sensor, and the next touch is the single
        // step; going lower and back adds none.
        foreach (float height in (float[])[-2, -1.9f, -2, -1.7f, -1.9f, -2, -2.1f, -2])
            leg.SetLocalEndPoint(new(0, height));
        Assert.Equal(1, steps);
    }

    [Fact]
    public void Waves_run_on_by_themselves()
    {
        RigDriver rig = new SceneObject("boat").Add<RigDriver>();
        rig.Transform.LocalScale = new(2, 2, 1);
        CompoundRunningWave waves = new SceneObject("waves", rig.SceneObject).Add<CompoundRunningWave>();
        Moveable boat = new SceneObject("hull").Add<Moveable>();
        RunningWaveBobDriver bob = rig.SceneObject.Add<RunningWaveBobDriver>();
        bob.Source = waves;
        bob.Target = boat;
        bob.Amplitude = 1;
        rig.UpdateRig();
        Assert.Equal(Vector2.Zero, boat.Position);
        // The steps differ by a whole turn, so both waves stay in phase and their heights add up.
        foreach (float step in (float[])[0.25f, 1.25f])
        {
            RunningSine wave = new SceneObject("wave", waves.SceneObject).Add<RunningSine>();
            (wave.Amplitude, wave.PhaseStep) = (1, step);
        }
        List<float> heights = [];
        for (int i = 0; i < 5; i++)
        {
            rig.UpdateRig();
            // Adding 0f turns a negative zero into a plain one.
            heights.Add(MathF.Round(boat.Position.Y, 3) + 0f);
        }
        // Two waves of amplitude 1 under a rig scaled by 2 peak at 4, and a quarter turn per
        // update gives the sequence of a sine.
        Assert.Equal([0, 4, 0, -4, 0], heights);
    }
}
