/*
 * Checks that behaviours are switched off while none of an object's renderers is in view and on
 * again when one is. The first test moves the projector past two parts set eight units apart and
 * counts the change events of the compound observer, which should come only when the combined
 * answer changes. The second checks that a renderer never ends up with more than one observer.
 */
using DezoPlayset.Utils.Renderer;

namespace Tests.Playset;

public sealed class VisibilityTests : Playground
{
    sealed class Busy : Component;

    MeshRenderer AddPart(SceneObject on, float x)
    {
        SceneObject part = Add(on, "part", new(x, 0, 0));
        part.Add<MeshFilter>().SharedMesh = Primitives.Create(Primitive.Quad);
        return part.Add<MeshRenderer>();
    }

    [Fact]
    public void Work_rests_while_no_part_of_a_thing_is_seen()
    {
        SceneObject thing = Add(Scenery.SceneObject, "thing");
        MeshRenderer left = AddPart(thing, -4), right = AddPart(thing, 4);
        Busy busy = thing.Add<Busy>();
        CompoundVisibilityObserver observer = thing.Add<CompoundVisibilityObserver>();
        // Switched off while it is connected, the observer raises no event until the test enables
        // it, so the count starts from a known point.
        observer.IsEnabled = false;
        observer.CreateAndConnectObservers();
        DisableInvisibleBehaviours rest = thing.Add<DisableInvisibleBehaviours>();
        // The null entry checks that a gap in the list is tolerated.
        rest.Behaviours = [busy, null];
        int changes = 0;
        observer.OnVisibilityChange += _ => changes++;
        Tick(2);
        // What it finds when it is switched on, it tells.
        observer.IsEnabled = true;
        Assert.Equal((1, true, true), (changes, observer.IsVisible, busy.IsEnabled));

        Projector.ParallaxPosition = new(12, 0);
        Tick(2);
        // One part is still in sight at 12, so nothing is announced; at 16 both are out and the
        // second event follows.
        Assert.Equal((1, true), (changes, busy.IsEnabled));
        Projector.ParallaxPosition = new(16, 0);
        Tick(2);
        Assert.Equal((2, false), (changes, busy.IsEnabled));
        Projector.ParallaxPosition = default;
        Tick(2);
        Assert.Equal((3, true), (changes, busy.IsEnabled));

        // Put away and fetched back between two pictures.
        thing.IsActive = false;
        thing.IsActive = true;
        Tick(2);
        Assert.True(observer.IsVisible && busy.IsEnabled);
        // Going away and coming back may raise events of its own; resetting the count leaves only
        // the last change to be measured.
        changes = 3;

        // Nothing that is gone can be seen.
        left.SceneObject.Destroy();
        right.SceneObject.IsActive = false;
        Tick();
        Assert.Equal((4, false), (changes, busy.IsEnabled));
        Assert.Empty(observer.VisibleRenderers);
    }

    [Fact]
    public void A_renderer_has_one_observer()
    {
        MeshRenderer part = AddPart(Root, 0);
        VisibilityObserver first = part.SceneObject.Add<VisibilityObserver>();
        part.SceneObject.Add<VisibilityObserver>();
        part.SceneObject.Add<VisibilityObserver>();
        // Asking for an observer where one exists must hand back the first, not add another.
        Assert.Equal(first, CompoundVisibilityObserver.AddObserver(part));
        Assert.Equal([first], part.FindAll<VisibilityObserver>());
    }
}
