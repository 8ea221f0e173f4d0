/*
 * Checks how touches reach scenery that isn't grabbed: a tree that springs and counts taps, and an
 * area that colliders in front of it can cover. The first test drives fingers through the input
 * with Draw and Lift. The second asks HitTest directly, at points chosen to lie inside or outside
 * particular colliders.
 */
using DezoCore.Depth;
using DezoPlayset.Core;

namespace Tests.Playset;

/// <summary>What is touched without being grabbed.</summary>
public sealed class TouchTests : Playground
{
    /// <summary>
    /// Filled off stage, so that the components start with their fields set.
    /// </summary>
    SceneObject AddThing(string name, Vector2 place, Action<SceneObject> fill)
    {
        SceneObject thing = SceneObject.OffStage(name);
        thing.Transform.Position = place.AsVector3();
        fill(thing);
        thing.Transform.SetParent(Scenery.Transform);
        return thing;
    }

    [Fact]
    public void Scenery_answers_and_leaves_the_touch_to_others()
    {
        int taps = 0;
        SceneObject tree = AddThing("tree", new(0, 2), static tree =>
        {
            tree.Add<BoxCollider2D>().Size = new(2, 2);
            tree.Add<Stretchable>();
            PushOnTouch push = tree.Add<PushOnTouch>();
            (push.Target, push.Force) = (tree.Add<StretchSpring>(), new(0, -0.1f));
            tree.Add<PassiveTouchSensor>().IsTapEnabled = true;
        });
        tree.Find<PassiveTouchSensor>()!.OnTap += () => taps++;
        Stretchable body = tree.Find<Stretchable>()!;
        // The tree is 2 wide around x = 0 and so ends at 1. A finger at 2 misses it, one at 0.9
        // hits.
        Draw(1, new(2, 2), new(2, 2), 2);
        Lift(1, new(2, 2));
        Assert.Equal((0, 0), (body.ScaleVelocity, taps));

        Draw(1, new(0.9f, 2), new(0.9f, 2), 2);
        Assert.Equal(-0.1f, body.ScaleVelocity, 0.001f);
        Lift(1, new(0.9f, 2));
        Tick(2);
        Assert.Equal(1, taps);

        // A drag that begins on it still moves the view, and is no tap.
        Draw(1, new(0, 2), new(-3, 2), 20);
        Lift(1, new(-3, 2));
        Tick(5);
        Assert.True(Projector.ParallaxPosition.X > 2);
        Assert.Equal(1, taps);
    }

    /// <summary>
    /// lid is the place of the area and pot that of the colliders, 0 at the back and 1 in front.
    /// Only colliders in front cover the area.
    /// </summary>
    [Theory]
    [InlineData(0, 1, true)]
    [InlineData(1, 0, false)]
    public void What_lies_in_front_shields_an_area(int lid, int pot, bool isCovered)
    {
        SceneObject stove = Add(Root, "stove");
        stove.Add<Layer>();
        SceneObject[] places = [Add(stove, "back"), Add(stove, "front")];
        BlockableTouchArea area = places[lid].Add<BlockableTouchArea>();
        area.Camera = Camera;
        area.Extents = new(2);
        area.BlockerLayer = 1;
        places[pot].Add<BoxCollider2D>().Size = new(2);
        // One in the corner counts like one in the middle.
        BoxCollider2D corner = places[pot].Add<BoxCollider2D>();
        (corner.Center, corner.Size) = (new(1.8f, 1.8f), new(0.3f));
        foreach (SceneObject place in places)
            place.Add<Layer>();
        // The first two points lie in the middle and corner colliders. The point at 1.5 is past
        // the middle one, which ends at 1, but inside the area, so it is free either way; 3 is
        // outside the area.
        Assert.Equal(!isCovered, area.HitTest(Camera.SceneToScreen(new(0.5f, 0, 0))));
        Assert.Equal(!isCovered, area.HitTest(Camera.SceneToScreen(new(1.8f, 1.8f, 0))));
        Assert.True(area.HitTest(Camera.SceneToScreen(new(1.5f, 0, 0))));
        Assert.False(area.HitTest(Camera.SceneToScreen(new(3, 0, 0))));
    }
}
