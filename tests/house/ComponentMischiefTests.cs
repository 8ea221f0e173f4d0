using System.Collections;
using DezoApp.ContentDownloader;
using DezoCrew.Creator.Views;
using DezoDebug;
using DezoEngine;
using DezoNavigation;
using DezoPlayset.Rigs;
using DezoPlayset.Sockets;
using DezoPlayset.Spots;
using DezoUtils;

namespace Tests.House;

/// <summary>
/// What a content may do with any component at any moment: hide it, switch it off and on, copy it. Each test has one of its own that
/// does it wrong, and must find it and no other.
/// </summary>
public sealed class ComponentMischiefTests : TestSession
{
    /// <summary>They outlive every scene, on objects of their own.</summary>
    static readonly Type[] s_Services = [typeof(AbstractContentDownloader), typeof(AndroidStorageSaveWatcher), typeof(MeshLoader), typeof(SceneNavigator)];

    public ComponentMischiefTests()
    {
        SceneObject playset = new("playset");
        playset.Add<RigManager>();
        playset.Add<SpotManager>();
        playset.Add<SocketManager>();
        playset.Add<Steps>();
    }

    /// <summary>What the scene of a playset does in each frame.</summary>
    sealed class Steps : Component
    {
        protected override void LateUpdate()
        {
            RigManager.Instance?.UpdateRigs();
            SpotManager.Instance?.UpdateDrivers();
            SocketManager.Instance?.UpdateDrivers();
        }
    }

    sealed class Climber : Component
    {
        float m_Start;

        protected override void Enabled() => m_Start = Transform.LocalPosition.Y;
        protected override void Update() => Transform.LocalPosition = new(0, m_Start + 0.5f, 0);
    }

    [Fact]
    public void What_rests_now_and_then_goes_no_farther_than_by_itself() => AssertOnly<Climber>(type =>
    {
        float[] byItself = FarthestWays(type, static _ => { });
        return IsFarther(FarthestWays(type, Hide), byItself) || IsFarther(FarthestWays(type, SwitchOff), byItself);
    });

    sealed class Forgetter : Component
    {
        protected override void Start() => StartRoutine(Work());

        static IEnumerator Work()
        {
            while (true)
                yield return null;
        }
    }

    /// <summary>No scene is hidden as a whole.</summary>
    [Fact]
    public void Who_works_for_ever_goes_on_after_a_rest() => AssertOnly<Forgetter>(type =>
    {
        string work = WorkAfter(type, static _ => { });
        return WorkAfter(type, Hide) != work || WorkAfter(type, SwitchOff) != work;
    }, [typeof(SceneController), .. s_Services]);

    sealed class Doubler : Component
    {
        protected override void Start() => new SceneObject("part", SceneObject).Add<Camera>();
    }

    /// <summary>There is only one panel, and what is put into a list belongs to somebody else.</summary>
    [Fact]
    public void A_copy_of_what_lives_has_as_many_parts_in_the_same_places() => AssertOnly<Doubler>(type =>
    {
        float[] byItself = FarthestWays(type, static _ => { });
        SceneObject living = Begin(type).Stage;
        float[] first = ValuesOf(PlacesOf(living));
        bool isWrong = false;
        for (int generation = 0; generation < 10 && !isWrong; generation++)
        {
            Tick(7);
            int parts = living.FindAllBelow<Component>(includeInactive: true).Length;
            SceneObject copy = living.Copy();
            living.DestroyNow();
            living = copy;
            Tick(2);
            isWrong = living.FindAllBelow<Component>(includeInactive: true).Length != parts || IsFarther(WaysOf(PlacesOf(living), first), byItself);
        }
        living.DestroyNow();
        return isWrong;
    }, typeof(DevUI), typeof(TestScroller));

    static void Hide(Component component)
    {
        component.SceneObject.IsActive = false;
        component.SceneObject.IsActive = true;
    }

    static void SwitchOff(Component component)
    {
        component.IsEnabled = !component.IsEnabled;
        component.IsEnabled = !component.IsEnabled;
    }

    void AssertOnly<T>(Func<Type, bool> isWrong, params ReadOnlySpan<Type> exceptions) where T : Component
    {
        List<string> found = [];
        foreach (Type type in Outfitter.Components.Append(typeof(T)))
        {
            bool isException = false;
            foreach (Type exception in exceptions)
                isException |= type.IsAssignableTo(exception);
            if (!isException && isWrong(type))
                found.Add(type.FullName!);
            // Many miss what only a content has, and say so.
            TakeLog();
        }
        Assert.True(found.Remove(typeof(T).FullName!), "The test finds nobody any more.");
        Assert.True(found.Count == 0, $"It goes wrong with {string.Join(", ", found)}.");
    }

    (SceneObject Stage, Component Component) Begin(Type type)
    {
        // As in a new session, whatever the one before it has set.
        Chance.Begin(1);
        Clock.TargetFrameRate = -1;
        Component component = Outfitter.Make(type);
        SceneObject stage = component.SceneObject.Parent!;
        Scene.Active.Add(stage);
        Tick();
        return (stage, component);
    }

    /// <summary>The routines that run in the end.</summary>
    string WorkAfter(Type type, Action<Component> disturb)
    {
        (SceneObject stage, Component component) = Begin(type);
        for (int i = 0; i < 2; i++)
        {
            Tick(10);
            disturb(component);
        }
        Tick(100);
        string work = string.Join(", ", component.Routines.Select(static routine => routine.Name));
        stage.DestroyNow();
        return work;
    }

    /// <summary>How far everything has been from where it began.</summary>
    float[] FarthestWays(Type type, Action<Component> disturb)
    {
        (SceneObject stage, Component component) = Begin(type);
        Transform[] places = PlacesOf(stage);
        float[] first = ValuesOf(places), farthest = new float[first.Length];
        for (int i = 0; i < 20 && component.Exists(); i++)
        {
            Tick(7);
            farthest = [.. WaysOf(places, first).Zip(farthest, Math.Max)];
            disturb(component);
        }
        stage.DestroyNow();
        return farthest;
    }

    /// <summary>Much farther: some wander about by chance, and what goes up and down is at another height each time the clock is looked at.</summary>
    static bool IsFarther(float[] ways, float[] others) => ways.Zip(others).Any(static pair => pair.First > 5 * pair.Second + 0.05f);

    /// <summary>Without those that a copy makes anew.</summary>
    static Transform[] PlacesOf(SceneObject stage) => stage.IsLeftOutOfCopies ? [] : [stage.Transform, .. stage.Transform.Children.SelectMany(static child => PlacesOf(child.SceneObject))];

    static float[] WaysOf(Transform[] places, float[] first) => [.. ValuesOf(places).Zip(first, static (now, before) => Math.Abs(now - before))];

    /// <summary>What is mirrored by chance is as large as before.</summary>
    static float[] ValuesOf(Transform[] places) => [.. places.SelectMany(static place => (float[])
    [
        place.LocalPosition.X,
        place.LocalPosition.Y,
        Math.Abs(place.LocalScale.X),
        Math.Abs(place.LocalScale.Y),
        place.LocalAngles.Z * Angles.ToRadians,
    ])];
}
