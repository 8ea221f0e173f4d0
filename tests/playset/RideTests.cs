using DezoPlayset.Core;
using DezoPlayset.Effects.Fire;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Common;
using DezoPlayset.Spots.PeriodicMotion;
using DezoPlayset.Spots.Vehicles;
using DezoPlayset.Toggles;

namespace Tests.Playset;

/// <summary>Wheels that are spun, vehicles that are pulled, and what moves for ever.</summary>
public sealed class RideTests : Playground
{
    SpinnerDriver AddWheel(float mass)
    {
        SceneObject wheel = SceneObject.OffStage("wheel");
        (wheel.Add<Rotatable>().Mass, wheel.Find<Rotatable>()!.LocalEndPoint) = (mass, new(0, 1));
        Stage.AddHandle(wheel, default, new(2));
        wheel.Add<Spinner>();
        SpinnerDriver driver = wheel.Add<SpinnerDriver>();
        driver.AirSocket = Air;
        driver.HandSocket = Hand;
        driver.MaxAngularVelocity = 12;
        wheel.Transform.SetParent(Scenery.Transform);
        return driver;
    }

    [Theory]
    [InlineData(0.25f)]
    [InlineData(4)]
    public void A_wheel_goes_with_the_finger_and_no_faster_than_it_may(float mass)
    {
        SpinnerDriver driver = AddWheel(mass);
        Rotatable wheel = driver.Spindle!.Rotatable!;
        Finger(1, FingerPhase.Began, new(0, 1));
        Tick();
        for (int i = 1; i <= 12; i++)
        {
            // Clockwise.
            (float sin, float cos) = MathF.SinCos(i * 0.5f);
            Finger(1, FingerPhase.Moved, new(sin, cos));
            Tick();
        }
        Assert.True(wheel.AngularVelocity < -0.01f);
        Finger(1, FingerPhase.Ended, new(0, 1));
        Tick();
        wheel.AngularVelocity = 2;
        Tick();
        Assert.Equal(12 * Angles.ToRadians * 0.99f, wheel.AngularVelocity, 0.0001f);
    }

    [Theory]
    // Over the hub to the right, far beyond it, and straight towards it.
    [InlineData(0, 0.8f, 0.4f, 0, -1)]
    [InlineData(0, -0.8f, 0.4f, 0, 1)]
    [InlineData(0, 2.5f, 0.4f, 0, 0)]
    [InlineData(0, 0.8f, 0, -0.2f, 0)]
    public void What_flies_past_turns_a_wheel(float x, float y, float speedX, float speedY, int direction)
    {
        SpinnerDriver driver = AddWheel(1);
        Piece toy = AddToy("toy", new(x, y));
        toy.Moveable!.Velocity = new(speedX, speedY);
        driver.UpdateDriver();
        Assert.Equal(direction, Math.Sign(MathF.Round(driver.Spindle!.Rotatable!.AngularVelocity, 5)));
    }

    [Fact]
    public void A_wheel_is_found_while_it_is_put_away()
    {
        SceneObject mill = SceneObject.OffStage("mill"), sails = new("sails", mill) { IsActive = false };
        (Spinner spinner, SpinningRotatable rotatable) = (sails.Add<Spinner>(), sails.Add<SpinningRotatable>());
        Assert.Equal((spinner, rotatable), (mill.Add<SpinnerDriver>().Spindle!, mill.Add<SpinningRotatableDriver>().Spindle!));
    }

    [Fact]
    public void A_ride_leans_after_the_finger_but_no_farther_than_it_may()
    {
        SceneObject ride = SceneObject.OffStage("ride");
        ride.Add<RigDriver>();
        RotationSpring spring = Content.Playset.Springs.Swing(ride, new(0, 1), 0.8f, 20);
        Stage.AddHandle(ride, new(0, 1), new(0.5f));
        SpringRideDragger dragger = ride.Add<SpringRideDragger>();
        (dragger.Rotatable, dragger.Grabbable) = (spring.Rotatable, ride.Find<Grabbable>());
        ride.Add<SpringRideDriver>();
        ride.Transform.SetParent(Scenery.Transform);

        List<float> leans = [];
        foreach (float way in (float[])[0.5f, 2, -0.2f])
        {
            Draw(1, new(0, 1), new(way, 1), 10);
            Tick(120);
            leans.Add(spring.Rotatable!.Degrees);
            Lift(1, new(way, 1));
            Tick(200);
            Assert.Equal(0, spring.Rotatable.Degrees, 0.1f);
        }
        Assert.InRange(leans[0], -40, -10);
        Assert.Equal(leans[0], leans[1], 0.1f);
        Assert.InRange(leans[2], 4, 15);
    }

    (VehicleDriver Car, Piece Rider, Piece Passenger) AddCar()
    {
        SceneObject chassis = SceneObject.OffStage("car");
        VehicleDriver car = Content.Playset.Vehicles.Add(chassis, (-10, 10));
        SceneObject body = Content.Playset.Vehicles.AddBody(Stage, chassis, new(-2, -0.5f, 4, 1));
        Socket[] seats = [Content.Playset.Vehicles.AddSeat(body, new(-1, 0.5f)), Content.Playset.Vehicles.AddSeat(body, new(1, 0.5f))];
        chassis.Transform.SetParent(Scenery.Transform);
        Piece rider = AddToy("rider", new(-1, 1), seats[0]), passenger = AddToy("passenger", new(1, 1), seats[1]);
        passenger.SceneObject.Add<BoxCollider2D>();
        return (car, rider, passenger);
    }

    [Fact]
    public void A_vehicle_goes_with_the_finger_that_came_last()
    {
        (VehicleDriver car, Piece rider, Piece passenger) = AddCar();
        Vector2 Place() => car.Mover!.Position;
        Draw(1, new(0, 0), new(3, 0), 20);
        Tick(60);
        Assert.Equal(3, Place().X, 0.1f);
        Assert.True(rider.Moveable!.Position.X > 1.9f);

        // Another finger takes a rider: it pulls the car from now on, and lifts the rider out when it goes up.
        Finger(2, FingerPhase.Began, Middle(rider));
        Tick();
        Assert.Equal(rider.Grabbable, car.Dragger!.ActiveGrabbable);
        Assert.False(car.Dragger.Grabbable!.IsGrabbed);
        Vector2 at = Middle(rider);
        Carry(2, at, at - new Vector2(4, 0), 30);
        Tick(60);
        Assert.Equal(-1, Place().X, 0.2f);
        Assert.False(Hand.Contains(rider));
        Carry(2, at - new Vector2(4, 0), at + new Vector2(-4, 2), 10);
        Tick();
        Assert.True(Hand.Contains(rider));
        Assert.False(car.Dragger.IsGrabbed);
        Lift(2, at + new Vector2(-4, 2));

        // Switched off while it is held, it lets go, and whoever sits in it can be touched as before.
        Finger(1, FingerPhase.Began, Place());
        Tick();
        Assert.True(car.Dragger.IsGrabbed);
        car.SceneObject.IsActive = false;
        car.SceneObject.IsActive = true;
        Assert.False(car.Dragger.IsGrabbed || car.Dragger.Grabbable.IsGrabbed);
        Assert.True(passenger.Find<BoxCollider2D>()!.IsEnabled);
    }

    [Fact]
    public void Wheels_roll_along_the_ground_and_the_view_follows_a_vehicle_for_as_long_as_it_is_held()
    {
        (VehicleDriver car, _, _) = AddCar();
        SceneObject wheel = Add(car.SceneObject, "wheel");
        Content.Playset.Vehicles.AddWheel(car, wheel, radius: 2);
        float View() => Projector.ParallaxPosition.X;
        Draw(1, new(0, 0), new(1, 0), 10);
        Tick(60);
        // To the right is clockwise.
        Assert.Equal(-0.5f * Angles.ToDegrees, wheel.Find<Rotatable>()!.Degrees, 1f);
        Assert.Equal(0, View(), 0.001f);

        Carry(1, new(1, 0), new(7.5f, 0), 30);
        Tick(60);
        Assert.InRange(View(), 1, 16);
        Lift(1, new(7.5f, 0));
        Tick(120);
        // Somewhere else, nothing pulls the view back to it.
        Projector.ParallaxPosition = new(-10, 0);
        Tick(60);
        Assert.Equal(-10, View(), 0.001f);
    }

    [Fact]
    public void Who_falls_onto_a_low_seat_sits_however_long_the_legs()
    {
        SceneObject cart = SceneObject.OffStage("cart");
        Content.Playset.Vehicles.Add(cart, (-10, 10));
        Socket seat = Content.Playset.Vehicles.AddSeat(Content.Playset.Vehicles.AddBody(Stage, cart, new(-2, -0.5f, 4, 1)), new(0, 0.5f));
        cart.Transform.LocalPosition = new(0, Ground, 0);
        cart.Transform.SetParent(Scenery.Transform);
        Piece heron = MakeToy("heron");
        Add(heron.SceneObject, "seat", new(0, 0.8f, 0)).Add<ButtAnchor>();
        Stagehand.Scene.Active.Add(heron.SceneObject);
        heron.Transform.Position = new(0.2f, 0, 0);
        Air.Attach(heron);
        Until("it sits", () => seat.Contains(heron), 2);
    }

    [Fact]
    public void A_vehicle_never_leaves_its_track_and_sinks_under_its_load()
    {
        (VehicleDriver car, Piece rider, _) = AddCar();
        VehicleMover mover = car.Mover!;
        mover.Moveable!.LocalPosition = new(9, 0);
        mover.Velocity = new(5, 3);
        Assert.Equal(new(0.2f, 0), mover.Velocity, (a, b) => Vector2.Distance(a, b) < 0.0001f);
        mover.Velocity = new(-1, 3);
        Assert.Equal(new(-1, 0), mover.Velocity, (a, b) => Vector2.Distance(a, b) < 0.0001f);

        // Two toys weigh twice as much as one.
        VehicleSuspension body = car.Suspension!;
        (body.m_Gravity, body.Stiffness) = (0.001f, 0.05f);
        Tick(200);
        Assert.Equal(-0.04f, body.Body!.LocalPosition.Y, 0.001f);
        Air.Attach(rider);
        Tick(200);
        Assert.Equal(-0.02f, body.Body.LocalPosition.Y, 0.001f);
    }

    [Fact]
    public void A_pipe_puffs_as_often_as_the_way_is_long()
    {
        SceneObject pipe = Add(Root, "pipe"), sound = Add(Root, "puff");
        sound.Add<SoundSource>().Clip = SoundClip.FromSamples("puff", new float[441]);
        VehiclePipeDriver driver = pipe.Add<VehiclePipeDriver>();
        driver.Freq = 0.5f;
        driver.Audio = sound;
        driver.AudioDelay = 0.05f;
        SceneObject smoke = SceneObject.OffStage("smoke");
        ParticleSystem puffs = driver.Smoke = smoke.Add<ParticleSystem>();
        puffs.PlaysOnWake = false;
        puffs.Rate = 0;
        puffs.Bursts = [new(0, 10)];
        puffs.Life = 5;
        smoke.Transform.SetParent(pipe.Transform);
        using SoundRecording recording = new(Session);
        for (int i = 0; i < 84; i++)
        {
            driver.UpdatePipe(new(i % 20 < 10 ? 0.1f : -0.1f, 0));
            Tick();
        }
        Assert.Equal(4, recording.Heard.Count);
        Assert.True(puffs.Count >= 10);
    }

    [Fact]
    public void What_bobs_bobs_in_place()
    {
        SceneObject buoy = SceneObject.OffStage("buoy");
        Moveable body = buoy.Add<Moveable>();
        PeriodicBobDriver driver = buoy.Add<PeriodicBobDriver>();
        driver.BobWave = new(0.5f, 1, 0);
        buoy.Transform.LocalPosition = new(0, 2, 0);
        buoy.Transform.SetParent(Scenery.Transform);
        foreach (bool isReversed in (bool[])[false, true])
        {
            driver.EnableBob(isReversed);
            float[] heights = [.. Enumerable.Range(0, 91).Select(_ =>
            {
                Tick();
                body.Position += new Vector2(0.01f, 0);
                return body.LocalPosition.Y;
            })];
            float up = isReversed ? -0.5f : 0.5f;
            Assert.Equal([2, 2 + up, 2, 2 - up], new[] { heights[0], heights[30], heights[60], heights[90] }, (a, b) => Math.Abs(a - b) < 0.001f);
        }
        Assert.Equal(1.82f, body.LocalPosition.X, 0.01f);
    }

    /// <summary>By day, or because somebody holds it for a moment.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whatever_rests_now_and_then_neither_rises_nor_grows(bool isHidden)
    {
        SceneObject jelly = Add(Scenery.SceneObject, "jelly"), flame = Add(Scenery.SceneObject, "flame");
        Moveable body = jelly.Add<Moveable>();
        Stretchable shape = jelly.Add<Stretchable>(), tongue = flame.Add<Stretchable>();
        PeriodicBobDriver bob = jelly.Add<PeriodicBobDriver>();
        PeriodicStretchDriver stretch = jelly.Add<PeriodicStretchDriver>();
        bob.BobWave = stretch.StretchWave = new(0.5f, 1, 0);
        FireSineCurve flicker = flame.Add<FireSineCurve>();
        (flicker.Amplitude, flicker.Phase) = (0.5f, 0.25f);
        FireFlameStretch flames = flame.Add<FireFlameStretch>();
        for (int i = 0; i < 5; i++)
        {
            Tick(31);
            flames.UpdateStretch();
            Assert.All([body.LocalPosition.Y + 1, shape.StretchScale, tongue.StretchScale], static now => Assert.Equal(1.5f, now, 0.001f));
            if (isHidden)
            {
                jelly.IsActive = flame.IsActive = false;
                jelly.IsActive = flame.IsActive = true;
                continue;
            }
            bob.DisableBob();
            stretch.DisableStretch();
            flames.DisableStretch();
            Tick();
            bob.EnableBob(false);
            stretch.EnableStretch(false);
            flames.EnableStretch(false);
        }
    }

    [Fact]
    public void A_toggle_changes_once_for_each_angle_that_is_passed()
    {
        SceneObject sign = Add(Root, "sign");
        for (int i = 0; i < 10; i++)
            Add(sign, $"face {i}");
        Toggle toggle = sign.Add<Toggle>();
        Rotatable body = Add(Root, "arm").Add<Rotatable>();
        body.Degrees = 45;
        ToggleWithRotation trigger = Root.Add<ToggleWithRotation>();
        trigger.Toggle = toggle;
        trigger.Rotatable = body;
        trigger.RotationInterval = 90;
        Tick(2);
        List<int> shown = [];
        // It trembles on a multiple, goes on through the back, and returns.
        foreach (float degrees in (float[])[89, 90.5f, 90.2f, 89.8f, 90.3f, 170, -170, -100, -89, 0.5f, -0.5f, -5])
        {
            body.Degrees = degrees;
            Tick(3);
            shown.Add(toggle.ActiveIndex);
        }
        Assert.Equal([0, 1, 1, 1, 1, 1, 2, 2, 3, 4, 4, 5], shown);
        trigger.RotationInterval = 0;
        body.Degrees = 100;
        Tick();
        Assert.Equal(5, toggle.ActiveIndex);
    }

    [Fact]
    public void A_toggle_changes_with_what_comes_and_goes_and_with_a_finger()
    {
        Socket place = Add(Root, "place").Add<Socket>();
        Toggle[] lamps = [.. Enumerable.Range(0, 4).Select(number =>
        {
            SceneObject lamp = SceneObject.OffStage($"lamp {number}");
            for (int i = 0; i < 9; i++)
                Add(lamp, $"light {i}");
            return lamp.Add<Toggle>();
        })];
        ToggleOnAttach whenFull = lamps[0].SceneObject.Add<ToggleOnAttach>();
        (whenFull.Toggle, whenFull.Socket) = (lamps[0], place);
        ToggleOnAttachAndDetach always = lamps[1].SceneObject.Add<ToggleOnAttachAndDetach>();
        (always.Toggle, always.Socket) = (lamps[1], place);
        lamps[2].SceneObject.Add<CircleCollider2D>();
        lamps[2].SceneObject.Add<PassiveTouchSensor>();
        lamps[2].SceneObject.Add<ToggleOnPassiveTouch>();
        Piece toy = AddToy("toy", new(3, 0));
        lamps[3].Transform.SetParent(toy.Transform);
        lamps[3].SceneObject.Add<ToggleOnTap>().Toggle = lamps[3];
        foreach (Toggle lamp in lamps[..3])
            lamp.Transform.SetParent(Root.Transform);
        Tick();
        place.Attach(toy);
        place.Detach(toy);
        place.Attach(toy);
        Draw(1, default, default, 1);
        Lift(1, default);
        // However long a tap takes.
        Draw(1, Middle(toy), Middle(toy), 30);
        Lift(1, Middle(toy));
        Assert.Equal([2, 3, 1, 1], lamps.Select(static lamp => lamp.ActiveIndex));
    }
}
