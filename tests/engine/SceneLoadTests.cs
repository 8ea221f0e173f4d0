/*
 * Checks how scenes and assets come out of storage and how long an asset is kept. StoreScene
 * writes two guests that refer to each other into m_Source, an asset source in memory, and the
 * tests load them back through Scene.Load or a StartPlan. The guests report their Wake and Start
 * to s_Told, which shows the order of loading. The last test watches m_Source.Reads to see whether
 * an asset was read anew or handed out again.
 */
using System.Runtime.CompilerServices;

namespace Tests.Engine;

/// <summary>Scenes and assets on their way from storage: when they come, and how long they stay.</summary>
public sealed partial class SceneLoadTests : TestSession
{
    /// <summary>
    /// Static because the loader creates the guests and they have no way to the test object. The
    /// constructor clears it, so a test doesn't see what an earlier one told.
    /// </summary>
    static readonly List<string> s_Told = [];
    readonly MemoryAssets m_Source = new();

    public SceneLoadTests()
    {
        s_Told.Clear();
        Assets.Add(m_Source);
    }

    internal sealed partial class Guest : Component
    {
        [SceneData] public SceneObject? Other;
        [SceneData] public Animal? Pet;

        protected override void Wake() => s_Told.Add($"{Name} wakes in {Scene.Active.Name} and finds {Scene.FindAllAnywhere<Guest>().Length}, {Other?.Name}, {Pet?.Name}");
        protected override void Start() => s_Told.Add($"{Name} starts");
    }

    void StoreScene(string path)
    {
        SceneObject pet = Author.Object("pet");
        Author.Add<Animal>(pet);
        m_Source.Put("pet", AssetFormats.Template, AssetWriter.WriteTemplate(pet));
        Guest a = Author.Add<Guest>(Author.Object("a")), b = Author.Add<Guest>(Author.Object("b"));
        // The two refer to each other, so whichever is read first points to an object that comes
        // later. Loading has to create both before it can connect them.
        a.Other = b.SceneObject;
        b.Other = a.SceneObject;
        b.Pet = Author.Asset<Animal>("pet");
        m_Source.Put(path, AssetFormats.Scene, AssetWriter.WriteScene([a.SceneObject, b.SceneObject]));
    }

    [Fact]
    public void A_scene_comes_in_the_background_in_the_same_frame_every_time()
    {
        StoreScene("scenes/party.scene");
        SceneLoad load = Scene.Load("scenes/party.scene");
        // Load only begins the work. The first tick brings progress to 0.45 and the second
        // completes it, and the exact values hold it to the same frames on every run.
        Assert.Equal((false, 0f), (load.IsDone, load.Progress));
        Tick();
        Assert.Equal((false, 0.45f), (load.IsDone, load.Progress));
        Tick();
        Assert.Equal((true, 1f, null), (load.IsDone, load.Progress, load.Error));
        // Both guests exist and are connected before the first one wakes, as a already finds 2 and
        // knows b. Start comes only after both have woken.
        Assert.Equal(["a wakes in  and finds 2, b, ", "b wakes in  and finds 2, a, pet", "a starts", "b starts"], s_Told);
        Assert.Same(load.Scene, Scene.Find("scenes/party.scene"));
        load.Scene!.Unload();
        Assert.Null(Scene.Find("scenes/party.scene"));
    }

    [Fact]
    public void A_missing_scene_ends_with_an_error()
    {
        SceneLoad load = Scene.Load("scenes/nowhere");
        Until("the load has ended", () => load.IsDone, 1);
        Assert.Equal("scenes/nowhere can't be loaded: there is nothing of that name", load.Error);
        Assert.Equal(load.Error, Assert.Single(TakeLog()));
    }

    [Fact]
    public void The_game_starts_with_its_steps_around_the_first_scene()
    {
        StoreScene("first");
        StartPlan plan = new()
        {
            BeforeFirstScene = [() => s_Told.Add("before"), () => throw new InvalidOperationException("no network")],
            FirstScene = "first",
            AfterFirstScene = [() => s_Told.Add("after")],
        };
        // One of the steps before the scene throws, yet Run reports no error: the exception goes
        // to the log, and the scene and the later steps still come.
        Assert.Null(plan.Run().Error);
        Tick();
        // The step after the scene runs between Wake and Start of its objects, so it sees them
        // woken but not started.
        Assert.Equal(["before", "a wakes in first and finds 2, b, ", "b wakes in first and finds 2, a, pet", "after", "a starts", "b starts"], s_Told);
        Assert.Equal("InvalidOperationException: no network", Assert.Single(TakeLog()));
    }

    [Fact]
    public void An_asset_is_one_object_until_nobody_holds_it()
    {
        m_Source.Put("named/greeting", AssetFormats.Text, "hello");
        TextAsset held = NamedResources.Load<TextAsset>("greeting")!;
        Assert.Equal("hello", held.Text);
        Assert.Same(held, NamedResources.Load<TextAsset>("greeting"));
        // The second request was answered with the object already held, without reading the source
        // again.
        Assert.Single(m_Source.Reads);

        // Its source goes, the asset stays as long as somebody holds it.
        LoadAndForget();
        Assets.Remove(m_Source);
        IWaitable release = Assets.ReleaseUnused();
        Until("the unused are released", () => !release.KeepWaiting, 1);
        Assets.Add(m_Source);
        Assert.Same(held, NamedResources.Load<TextAsset>("greeting"));
        // Counted after greeting was asked for again, so the one further read can only be that of
        // farewell, which had been released.
        int reads = m_Source.Reads.Count;
        LoadAndForget();
        Assert.Equal(reads + 1, m_Source.Reads.Count);
    }

    /// <summary>
    /// Without inlining, no reference to the asset is left in the caller's frame, which could
    /// otherwise keep it held while the unused are released.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    void LoadAndForget()
    {
        m_Source.Put("farewell", AssetFormats.Text, "bye");
        Assert.Equal("bye", Assets.Load<TextAsset>("farewell")!.Text);
    }
}
