/*
 * Moves fingers over the scenery and the toys and checks where the view comes to rest, then sets
 * view and layers directly to check the parallax arithmetic. A finger that Draw has put down stays
 * down, so that Carry can take it on until Lift ends the touch. The scenery slides against the
 * view, and the numbers below agree with a layer at depth d moving by 10 / (10 + d) of that: half
 * at 10, double at -5. The view follows a finger with some delay, hence the waiting frames and
 * wide tolerances after a drag.
 */
using DezoPlayset.Core;
using DezoPlayset.Core.Parallax;
using DezoPlayset.Panning;
using DezoPlayset.Parallax;
using DezoPlayset.Pieces;

namespace Tests.Playset;

public sealed class PanTests : Playground
{
    float View => Projector.ParallaxPosition.X;

    ParallaxTransform AddLayer(float depth)
    {
        ParallaxTransform layer = Add(Scenery.SceneObject, $"layer {depth}").Add<ParallaxTransform>();
        layer.LocalParallaxDepth = depth;
        return layer;
    }

    [Fact]
    public void A_drag_moves_the_view_and_a_fling_carries_it_on()
    {
        ParallaxTransform far = AddLayer(10), near = AddLayer(-5);
        Draw(1, new(4, 2), new(1, 2), 20);
        Tick(20);
        // The finger went 3 units to the left, from 4 to 1, so the view goes 3 to the right.
        Assert.Equal(3, View, 0.35f);
        Assert.Equal(-View, Scenery.Position.X, 0.001f);
        Assert.Equal((-View / 2, -View * 2), (far.Position.X, near.Position.X), (a, b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 0.001f);

        // Half a unit in a frame, over three times as fast as the first drag, so that there is
        // speed left for the fling when the finger lifts.
        Carry(1, new(1, 2), new(-2, 2), 6);
        float before = View;
        Lift(1, new(-2, 2));
        Tick(120);
        Assert.InRange(View, before + 1, before + 8);
        before = View;
        Tick(10);
        Assert.Equal(before, View, 0.001f);
    }

    [Fact]
    public void Pulled_past_its_end_the_view_springs_back()
    {
        for (int pull = 0; pull < 5; pull++)
        {
            Draw(1, new(7, 2), new(-7, 2), 20);
            Tick(60);
            // The fifth pull is not let go, so the view is measured while the finger still holds
            // it past the end. Pulls of 14 units, five times over, bring it just 0.65 beyond 16.
            if (pull < 4)
                Lift(1, new(-7, 2));
        }
        Assert.Equal(16.65f, View, 0.01f);
        Lift(1, new(-7, 2));
        Tick(200);
        Assert.Equal(16, View, 0.02f);
        Tick(200);
        Assert.Equal(16, View, 0.001f);
    }

    [Fact]
    public void A_touch_on_a_toy_leaves_the_view_and_a_toy_leaves_a_running_pan()
    {
        Piece toy = AddToy("toy", new(0, Ground));
        Until("it lies on the ground", () => Floor.Contains(toy));
        Draw(1, Middle(toy), Middle(toy) + Vector2.UnitX, 10);
        Assert.Equal(0, View, 0.001f);
        Lift(1, Middle(toy));
        Tick(60);

        Draw(1, new(5, 3), new(3, 3), 10);
        Draw(2, Middle(toy), Middle(toy) + Vector2.UnitY, 10);
        Assert.True(Hand.Contains(toy));
        Lift(2, Middle(toy));
        // Taken after the toy has been carried and dropped, so that only the last 3 units of the
        // first finger count in the difference.
        float before = View;
        Carry(1, new(3, 3), new(0, 3), 10);
        Tick(20);
        Assert.Equal(before + 3, View, 0.3f);
        Lift(1, new(0, 3));
    }

    /// <summary>Small hands hold a tablet where it can feel them.</summary>
    [Fact]
    public void A_thumb_that_rests_on_the_screen_holds_nothing_up()
    {
        Finger(1, FingerPhase.Began, new(-7, 3));
        Tick(60);
        Draw(2, new(4, 2), new(1, 2), 20);
        Tick(20);
        // The resting thumb came first, and yet the second finger pans the full 3 units.
        Assert.Equal(3, View, 0.35f);
        Lift(1, new(-7, 3));
        Carry(2, new(1, 2), new(-1, 2), 10);
        Tick(20);
        Assert.Equal(5, View, 0.35f);
        Lift(2, new(-1, 2));
    }

    [Fact]
    public void A_second_finger_leaves_the_view_to_the_first()
    {
        Draw(1, new(4, 2), new(1, 2), 20);
        Draw(2, new(-1, 2), new(-6, 2), 20);
        Tick(20);
        // The second finger went 5 units to the left meanwhile. Were it added, the view would
        // stand near 8.
        Assert.Equal(3, View, 0.35f);
        Carry(1, new(1, 2), new(-1, 2), 10);
        Tick(20);
        Assert.Equal(5, View, 0.35f);
        // Lifted, it takes nothing away either.
        Lift(2, new(-6, 2));
        Carry(1, new(-1, 2), new(-3, 2), 10);
        Tick(20);
        Assert.Equal(7, View, 0.35f);
        Lift(1, new(-3, 2));
    }

    [Fact]
    public void Settings_of_nothing_dont_lose_the_view()
    {
        // Zeros here are values that a division could turn into infinity or NaN, which would then
        // stay in the position. The toy is carried towards the edge for the tracker, and the empty
        // ground is dragged for the dragger. Only a finite view is asked for, not a certain place.
        PanTargetTracker tracker = Pan.Tracker!;
        tracker.ResponseFade = 0;
        tracker.SafeArea = 1;
        Pan.Damper!.Damping = 0;
        Pan.Dragger!.MotionScale = 0;
        Piece toy = AddToy("toy", new(0, Ground));
        Until("it lies on the ground", () => Floor.Contains(toy));
        Draw(1, Middle(toy), new(8, 0), 20);
        Tick(30);
        Lift(1, new(8, 0));
        Draw(1, new(0, 3), new(-2, 3), 20);
        Assert.True(float.IsFinite(View));
        Lift(1, new(-2, 3));
    }

    [Fact]
    public void Scenery_keeps_its_place_when_it_comes_under_another_parent()
    {
        ParallaxTransform far = AddLayer(10), house = AddLayer(5);
        house.ParallaxPosition = new(6, 0);
        house.ApplyParallaxPosition();
        // Depth 5 gives 10 / 15, so 6 becomes 4.
        Assert.Equal(4, house.Position.X, 0.001f);
        house.Transform.SetParent(far.Transform);
        Assert.Equal((far, 5, new Vector2(6, 0)), (house.ParallaxParent, house.ParallaxDepth, house.ParallaxPosition));
        // Local depths add up along the parents: 10 - 5 = 5, so the house keeps its depth and its
        // place under the new parent.
        Assert.Equal(-5, house.LocalParallaxDepth);
        Projector.ParallaxPosition = new(3, 0);
        Assert.Equal(2, house.Position.X, 0.001f);

        house.Transform.LocalPosition += Vector3.UnitX;
        house.RefreshParallaxPosition();
        // The view at 3 left the house at 2. One unit more makes 3, and 3 * 15 / 10 = 4.5, counted
        // from the middle of the view.
        Assert.Equal(4.5f, house.ParallaxPosition.X, 0.001f);
    }

    [Fact]
    public void What_is_pinned_to_scenery_feels_how_it_slides()
    {
        ParallaxTransform far = AddLayer(10);
        SceneObject lantern = new("lantern");
        lantern.Transform.Position = new(5, 1, 0);
        Moveable body = lantern.Add<Moveable>();
        // Switched off while the anchor is added, so that Dock and MotionScale are set before it
        // comes on.
        lantern.IsActive = false;
        ParallaxAnchor anchor = lantern.Add<ParallaxAnchor>();
        (anchor.Dock, anchor.MotionScale) = (far, 0.5f);
        lantern.IsActive = true;
        Projector.ParallaxPosition = new(4, 0);
        // The layer at depth 10 slides by -4 / 2 = -2, which takes the lantern from 5 to 3. Its
        // velocity is that slide times the MotionScale of 0.5. Applied again with the layer at
        // rest, the velocity falls back to zero.
        Assert.Equal((new Vector2(3, 1), new Vector2(-1, 0)), (body.Position, body.Velocity));
        anchor.ApplyAnchor();
        Assert.Equal((new Vector2(3, 1), Vector2.Zero), (body.Position, body.Velocity));
    }

    [Fact]
    public void Pieces_stay_where_the_view_can_reach_them()
    {
        // The view reaches 16 either way and 7.6 remain beside its middle: 16 + 7.6 = 23.6 in
        // front, and 16 / 2 + 7.6 = 15.6 at depth 10, where things slide by half.
        Assert.Equal(new(-23.6f, 23.6f), Confiner.CalculateBoundary(0));
        Assert.Equal(new(-15.6f, 15.6f), Confiner.CalculateBoundary(10));
        Projector.ParallaxPosition = new(16, 0);
        Assert.Equal(new(-39.6f, 7.6f), Confiner.CalculateBoundary(0));
        Projector.ParallaxPosition = new(17, 0);
        // By the shift alone this would be 6.6, but a view pulled past its end does not push the
        // boundary further into the picture.
        Assert.Equal(7.6f, Confiner.CalculateBoundary(0).Y);
        // The window has become wider.
        Camera.OrthographicSize = 10;
        Assert.Equal(15.6f, Confiner.CalculateBoundary(0).Y);
    }
}
