/*
 * Checks that a body hands its moves, pushes and changes of parent on to the enabled bodies below
 * it in the hierarchy, and that a force reaches a body divided by its mass. AddBody makes a body
 * whose three events each write a line into one shared list. Told empties that list, runs one
 * action and returns the lines joined in the order they came, so an assertion compares who was
 * told, in which order and with which X.
 */
using DezoPlayset.Core;

namespace Tests.Playset;

public sealed class BodyTests : TestSession
{
    readonly List<string> m_Told = [];

    Moveable AddBody(string name, SceneObject? parent = null)
    {
        Moveable body = new SceneObject(name, parent).Add<Moveable>();
        body.OnDidMove += (_, delta) => m_Told.Add($"{name} moved {delta.X}");
        body.OnDidAccelerate += (_, delta) => m_Told.Add($"{name} pushed {delta.X}");
        body.OnDidMoveInHierarchy += (_, root) => m_Told.Add($"{name} went with {root.Name}");
        return body;
    }

    string Told(Action action)
    {
        m_Told.Clear();
        action();
        return string.Join(", ", m_Told);
    }

    [Fact]
    public void A_body_tells_all_bodies_on_it()
    {
        Moveable cart = AddBody("cart"), elsewhere = AddBody("elsewhere");
        SceneObject frame = new("frame", cart.SceneObject);
        // The scale sets local and scene values apart: a local velocity of 1 on the wheel is told
        // as 2.
        frame.Transform.LocalScale = new(2);
        Moveable wheel = AddBody("wheel", frame);

        Assert.Equal("cart moved 3, wheel moved 3", Told(() => cart.Position += new Vector2(3, 0)));
        Assert.Equal("cart pushed 1, wheel pushed 1", Told(() => cart.Velocity = Vector2.UnitX));
        Assert.Equal("wheel pushed 2", Told(() => wheel.LocalVelocity = Vector2.UnitX));
        Assert.Equal("wheel moved 2", Told(wheel.ApplyVelocity));
        // 3 from the cart's move and 2 from its own velocity.
        Assert.Equal(5, wheel.Position.X);
        Assert.Equal("", Told(() => cart.Position += new Vector2(0.000001f, 0)));
        Assert.Equal("cart pushed 5, wheel pushed 5", Told(() => Moveable.TriggerAccelerationEvent(cart, new(5, 0))));
        // The triggered push of 5 is told to both, yet the stored velocity is still the 1 set
        // above.
        Assert.Equal(1, cart.Velocity.X);

        wheel.IsEnabled = false;
        Assert.Equal("cart moved 1", Told(() => cart.Position += Vector2.UnitX));
        wheel.IsEnabled = true;
        Assert.Equal("cart went with cart, wheel went with cart", Told(() => cart.SetParent(elsewhere.Transform)));
        Assert.Equal("", Told(() => cart.SetParent(elsewhere.Transform)));
        Assert.Equal("elsewhere moved 1, cart moved 1, wheel moved 1", Told(() => elsewhere.Position += Vector2.UnitX));
    }

    [Fact]
    public void Forces_reach_a_body_by_its_mass()
    {
        Moveable cart = AddBody("cart");
        MoveableForceApplier applier = cart.SceneObject.Add<MoveableForceApplier>();
        applier.Moveable = cart;
        ForceRouting routing = new SceneObject("router").Add<ForceRouting>();
        routing.ApplyForce(Vector2.UnitX);
        routing.Target = applier;
        routing.ApplyForce(Vector2.UnitX);
        Assert.Equal(0, cart.Velocity.X);
        applier.Mass = 2;
        routing.ApplyForce(Vector2.UnitX);
        // Only the third force counts, 1 / 2 = 0.5: the first had no target, and the second came
        // before the mass was set.
        Assert.Equal(0.5f, cart.Velocity.X);
    }
}
