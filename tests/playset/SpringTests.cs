using DezoPlayset.Core;
using DezoPlayset.Rigs;

namespace Tests.Playset;

public sealed class SpringTests : TestSession
{
    static Rotatable AddRotatable(Vector2 end = default)
    {
        Rotatable body = new SceneObject("arm").Add<Rotatable>();
        body.LocalEndPoint = end;
        return body;
    }

    [Fact]
    public void A_push_at_the_tip_turns_a_body()
    {
        Rotatable body = AddRotatable(new(0, 2));
        body.ApplyForce(new(-0.2f, 5));
        Assert.Equal(0.1f, body.AngularVelocity, 0.0001f);
        body.ApplyVelocity();
        Assert.Equal(0.1f * Angles.ToDegrees, body.Degrees, 0.001f);
        Assert.Equal((0.2f, 2), (body.LinearVelocity.Length(), body.Length), (a, b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 0.001f);
        // No step goes farther than half a turn, and no angle either.
        body.AngularVelocity = 4;
        Assert.Equal(4 - MathF.Tau, body.AngularVelocity, 0.0001f);
        body.Degrees = 270;
        Assert.Equal(-90, body.Degrees, 0.001f);
        body.Mass = 0.05f;
        Assert.Equal(0.1f, body.Mass);
        body.LocalLength = 0;
        body.LocalLength = 3;
        Assert.Equal(new(0, 3), body.LocalEndPoint);
        // However it is turned, it grows where it points.
        body.Transform.LocalScale = new(1, 2, 1);
        body.Length = 4;
        Assert.Equal((4, new(0, 2)), (body.Length, body.LocalEndPoint), static (a, b) => Math.Abs(a.Item1 - b.Item1) + Vector2.Distance(a.Item2, b.Item2) < 0.001f);
        body.Transform.LocalScale = default;
        body.Length = 1;
        Assert.Equal(2, body.LocalLength, 0.001f);
    }

    [Fact]
    public void A_turned_body_swings_back_and_settles()
    {
        Rotatable body = AddRotatable(Vector2.UnitY);
        RotationSpring spring = body.SceneObject.Add<RotationSpring>();
        (spring.Damping, body.Degrees) = (0, 10);
        spring.ApplySpring();
        Assert.Equal((-0.0087266f, 9.5f), (body.AngularVelocity, body.Degrees), (a, b) => Math.Abs(a.Item1 - b.Item1) < 1e-5f && Math.Abs(a.Item2 - b.Item2) < 0.001f);
        // Through the back, where that is shorter.
        spring.RestAngle = 170;
        body.Degrees = -170;
        body.AngularVelocity = 0;
        spring.ApplySpring();
        Assert.Equal(-171, body.Degrees, 0.001f);

        spring.RestAngle = 0;
        spring.RotationLimit = 30;
        spring.Damping = 0.1f;
        (body.Degrees, body.AngularVelocity) = (0, 0);
        spring.ApplyForce(new(-9, 0));
        float farthest = 0;
        for (int i = 0; i < 300; i++)
        {
            spring.ApplySpring();
            farthest = Math.Max(farthest, Math.Abs(body.Degrees));
        }
        Assert.InRange(farthest, 15, 30);
        Assert.Equal(0, body.Degrees, 0.01f);
        // Who may go all the way round isn't held back.
        spring.RotationLimit = 360;
        spring.ApplyTorque(0.1f);
        Assert.Equal(0.1f, body.AngularVelocity, 0.001f);

        body.LocalEndPoint = default;
        body.Degrees = 20;
        spring.ApplySpring();
        Assert.Equal(0, body.AngularVelocity);
    }

    [Fact]
    public void What_is_kept_alive_never_stops()
    {
        Rotatable wheel = AddRotatable(Vector2.UnitY);
        RotationSpring spring = wheel.SceneObject.Add<RotationSpring>();
        (spring.Stiffness, spring.Damping) = (0, 0);
        MinRotationSpringEnergy energy = SceneObject.OffStage("wind").Add<MinRotationSpringEnergy>();
        energy.Spring = spring;
        energy.MinEnergy = 0.01f * 0.01f / 2;
        energy.Damping = 0.05f;
        Scene.Active.Add(energy.SceneObject);
        for (int i = 0; i < 5000; i++)
            spring.ApplySpring();
        Assert.Equal(0.01f, wheel.AngularVelocity, 0.0006f);
        // A push makes it faster, for a while.
        wheel.ApplyTorque(0.1f);
        for (int i = 0; i < 300; i++)
            spring.ApplySpring();
        Assert.Equal(0.01f, wheel.AngularVelocity, 0.0006f);
    }

    [Fact]
    public void A_pendulum_comes_to_hang_straight_down()
    {
        Pendulum pendulum = AddRotatable(new(0, -1)).SceneObject.Add<Pendulum>();
        pendulum.GravityStrength = 0.01f;
        pendulum.Damping = 0.05f;
        pendulum.Rotatable!.Degrees = 80;
        for (int i = 0; i < 1000; i++)
            pendulum.ApplyPendulum();
        Assert.Equal(0, pendulum.Rotatable.Degrees, 0.01f);
        Assert.Equal(0.01f, Pendulum.CalculateEnergy(pendulum.Gravity, Vector2.UnitX, default), 0.0001f);
    }

    [Fact]
    public void A_body_keeps_its_area_when_it_is_stretched_and_not_when_it_grows()
    {
        Stretchable body = new SceneObject("worm").Add<Stretchable>();
        body.UnstretchedSize = 2;
        body.StretchScale = 2;
        body.StretchScale = 0;
        Assert.Equal(new(0.5f, 2, 1), body.Transform.LocalScale);

        StretchSpring spring = body.SceneObject.Add<StretchSpring>();
        (body.StretchScale, spring.Damping) = (1.5f, 0);
        spring.ApplySpring();
        Assert.Equal((-0.1f, 1.45f), (body.DistanceVelocity, body.StretchScale), (a, b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 0.0001f);
        // Only what pushes along the body counts, and never more than the limit allows.
        body.StretchScale = 1;
        body.ScaleVelocity = 0;
        spring.StretchLimit = 0.5f;
        spring.ApplyForce(new(3, 0));
        Assert.Equal(0, body.ScaleVelocity);
        spring.ApplyForce(new(0, -3));
        Assert.Equal(-MathF.Sqrt(0.1f) * 0.5f, body.DistanceVelocity, 0.0001f);

        Scaleable button = new SceneObject("button").Add<Scaleable>();
        button.Scale = 0.5f;
        Assert.Equal(new(0.5f, 0.5f, 1), button.Transform.LocalScale);
    }

    [Fact]
    public void Parts_of_a_rig_lag_behind_and_step_in_their_order()
    {
        SceneObject root = SceneObject.OffStage("lantern");
        root.Add<RigManager>().IsSelfDriving = true;
        root.Add<RigDriver>();
        Moveable body = root.Add<Moveable>();
        SceneObject handle = new("handle", root), flame = new("flame", root);
        Rotatable swinging = handle.Add<Rotatable>();
        handle.Add<RotationSpring>();
        handle.Add<RotatingMotionReactor>();
        PartDriver first = handle.Add<PartDriver>();
        Stretchable stretching = flame.Add<Stretchable>();
        flame.Add<StretchSpring>();
        StretchingMotionReactor reactor = flame.Add<StretchingMotionReactor>();
        PartDriver second = flame.Add<PartDriver>();
        List<PartDriver> order = [];
        foreach (PartDriver driver in (PartDriver[])[first, second])
        {
            driver.Dock = driver.SceneObject.Add<PartDock>();
            driver.PartDock!.OnDidUpdate += _ => order.Add(driver);
        }
        Scene.Active.Add(root);
        second.DriverPriority = 5;

        body.Velocity = new(0.1f, 0.1f);
        Tick();
        // It stays behind to the left, and the flame is pressed down.
        Assert.True(swinging.Degrees > 0);
        Assert.True(stretching.StretchScale < 1);
        Assert.Equal([second, first], order);

        reactor.IsEnabled = false;
        Tick(300);
        body.Velocity = default;
        Tick();
        Assert.Equal(1, stretching.StretchScale, 0.0001f);
        Assert.True(swinging.Degrees < 0);
    }
}
