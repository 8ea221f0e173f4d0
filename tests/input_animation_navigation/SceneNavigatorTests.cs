using DezoCore.Scenes;
using DezoNavigation;

namespace Tests.Navigation;

public sealed class SceneNavigatorTests : TestSession
{
    static readonly SceneReference s_Home = new("home"), s_Zoo = new("zoo"), s_Sea = new("sea");
    readonly List<string> m_Told = [];
    readonly Dictionary<string, Action> m_Scenes = [];

    public SceneNavigatorTests()
    {
        Loads.Scenes.Value = path => new Load(m_Scenes.GetValueOrDefault(path!));
        foreach (SceneReference scene in (SceneReference[])[s_Home, s_Zoo, s_Sea])
            m_Scenes[scene.Guid!] = () => MakeScene(scene.Guid!);
        MakeScene("home", isFirst: true);
        Assert.Equal(["home will in", "home did in"], TakeTold());
    }

    static SceneNavigator Navigator => SceneNavigator.Instance!;

    /// <summary>Comes in during the third frame, as a scene with everything in it does.</summary>
    sealed class Load(Action? make) : ILoad
    {
        int m_Frames;
        public float Progress => Math.Min(m_Frames / 3f, 1);
        public object? Asset => null;
        public string? Error => make is null ? "no such scene" : null;

        public bool KeepWaiting
        {
            get
            {
                if (m_Frames++ < 3)
                    return true;
                make?.Invoke();
                return false;
            }
        }
    }

    sealed class Controller : SceneController
    {
        public List<string> Told = [];
        public bool Holds;
        public override bool IsReady => !Holds;
        public override void OnSceneWillTransitionOut(SceneController? controller, SceneTransition? transition) => Told.Add($"{Name} will out");
        public override void OnSceneDidTransitionOut(SceneController? controller, SceneTransition? transition) => Told.Add($"{Name} did out");
        public override void OnSceneWillTransitionIn(SceneController? controller, SceneTransition? transition) => Told.Add($"{Name} will in");
        public override void OnSceneDidTransitionIn(SceneController? controller, SceneTransition? transition) => Told.Add($"{Name} did in");
        public override void OnWillBeDestroyed() => Told.Add($"{Name} dies");
    }

    sealed class Indicator : LoadingIndicator
    {
        public List<string> Told = [];
        public override void OnSceneWillTransitionOut(SceneController? controller, SceneTransition? transition) => Told.Add("indicator will out");
        public override void OnSceneDidTransitionIn(SceneController? controller, SceneTransition? transition)
        {
            base.OnSceneDidTransitionIn(controller, transition);
            Told.Add("indicator did in");
        }
    }

    Controller MakeScene(string name, bool isFirst = false)
    {
        Scene scene = Scene.Create(name);
        if (isFirst)
            Scene.Active = scene;
        SceneObject content = SceneObject.OffStage(name);
        Controller controller = content.Add<Controller>();
        controller.Told = m_Told;
        scene.Add(content);
        return controller;
    }

    string[] TakeTold()
    {
        string[] told = [.. m_Told];
        m_Told.Clear();
        return told;
    }

    static Controller Find(string name) => Scene.FindAllAnywhere<Controller>(includeInactive: true).Single(controller => controller.Name == name);

    static void Go(SceneReference to, bool unload = false, LoadingIndicator? indicator = null) =>
        Navigator.NavigateToScene(to, null, null, indicator, unload, false);

    void Arrive(SceneReference at) => Until($"{at.Guid} is reached", () => Navigator.IsReady && Navigator.CurrentScene == at);

    [Fact]
    public void A_navigation_tells_everyone_in_order_and_leaves_nothing_behind()
    {
        Navigator.OnSceneWillTransitionOut += (from, _) => m_Told.Add($"event {from!.Name} will out");
        Navigator.OnSceneDidTransitionOut += (from, _) => m_Told.Add($"event {from!.Name} did out");
        Navigator.OnWillNavigateToScene += to => m_Told.Add($"event {(to.Content.IsActive ? "awake" : "sleeping")} {to.Name} will navigate");
        Navigator.OnSceneWillTransitionIn += (to, _) => m_Told.Add($"event {to!.Name} will in");
        Navigator.OnSceneDidTransitionIn += (to, _) => m_Told.Add($"event {to!.Name} did in {Navigator.State}");
        Navigator.OnDidNavigateToScene += to => m_Told.Add($"event {to.Name} did navigate");
        Indicator indicator = new SceneObject("indicator").Add<Indicator>();
        indicator.Told = m_Told;

        Go(s_Zoo, unload: true, indicator);
        Assert.Equal(["indicator will out", "home will out", "event home will out"], TakeTold());
        Assert.Equal(["EmptyTransitionIn", "EmptyTransitionOut", "indicator"], Navigator.Transform.Children.Select(child => child.Name));
        Arrive(s_Zoo);
        Assert.Equal(
        [
            "event home did out", "home did out", "home dies", "event sleeping zoo will navigate",
            "zoo will in", "event zoo will in", "event zoo did in Ready", "zoo did in", "indicator did in", "event zoo did navigate",
        ], TakeTold());
        Assert.Empty(Navigator.Transform.Children);
        Assert.Equal("zoo", Scene.Active.Path);
        Assert.Equal(s_Home, Navigator.PreviousScene);
        Assert.False(Navigator.SceneIsLoaded(s_Home));
    }

    [Fact]
    public void One_scene_is_seen_at_a_time_and_a_kept_one_needs_no_load()
    {
        Go(s_Zoo);
        Until("the zoo is loaded", () => Navigator.SceneIsLoaded(s_Zoo));
        Find("zoo").Holds = true;
        Tick(5);
        Assert.True(Navigator.IsBusy);
        Find("zoo").Holds = false;
        Arrive(s_Zoo);
        Assert.Equal([false, true], [Find("home").Content.IsActive, Find("zoo").Content.IsActive]);

        // The next navigation can begin while the last one still tells that it has arrived.
        Navigator.OnSceneDidTransitionIn += (to, _) => { if (to!.Name == "home") Go(s_Sea); };
        Go(s_Home);
        Tick(2);
        Assert.Equal((s_Home, s_Sea), (Navigator.CurrentScene, Navigator.TargetScene));
        Arrive(s_Sea);
        Assert.Equal([false, false, true], [Find("home").Content.IsActive, Find("zoo").Content.IsActive, Find("sea").Content.IsActive]);
    }

    /// <summary>What can be wrong with a target, and whether the scene that was left is still there to go back to.</summary>
    [Theory]
    [InlineData("isn't there", true)]
    [InlineData("has no controller", true)]
    [InlineData("has no name", true)]
    [InlineData("dies on arrival", true)]
    [InlineData("dies on arrival", false)]
    public void A_scene_that_cannot_be_shown_leads_back(string target, bool keepsHome)
    {
        Go(s_Zoo);
        Arrive(s_Zoo);
        Go(s_Home);
        Arrive(s_Home);
        SceneReference sea = target == "has no name" ? default : s_Sea;
        switch (target)
        {
            case "isn't there": m_Scenes.Remove("sea"); break;
            case "has no controller": m_Scenes["sea"] = () => { }; break;
            case "dies on arrival": m_Scenes["sea"] = () => MakeScene("sea").Holds = true; break;
        }
        TakeTold();
        Go(sea, unload: !keepsHome);
        Navigator.LoadScene(new("unknown"));
        if (target == "dies on arrival")
        {
            Until("the sea is awake", () => Navigator.CurrentScene == s_Sea);
            Find("sea").Content.Destroy();
        }
        Until("the navigator is ready", () => Navigator.IsReady);
        Assert.Contains(TakeLog(), text => text.Contains("did not register"));
        Assert.Equal(keepsHome ? ["home will out", "home did out", "home will in", "home did in"] : ["home will out", "home did out", "home dies"], TakeTold());
        Assert.Equal((keepsHome ? s_Home : default, s_Zoo), (Navigator.CurrentScene, Navigator.PreviousScene));
        Assert.Equal(keepsHome, Navigator.CurrentSceneController?.Content.IsActiveInTree ?? false);
        Tick();
        Assert.Empty(Navigator.Transform.Children);

        // The same scene once it is in order, although other loads have failed meanwhile.
        m_Scenes["sea"] = () => MakeScene("sea");
        Go(s_Sea);
        Arrive(s_Sea);
        Assert.True(Find("sea").Content.IsActive);
        TakeLog();
    }

    [Fact]
    public void Refused_navigations_clean_up_after_themselves()
    {
        Go(s_Zoo);
        EmptyTransition spare = EmptyTransition.Create();
        Assert.False(Navigator.TryNavigateToScene(s_Sea, spare, null, null, false, false));
        Tick();
        Assert.True(spare.Exists());
        Navigator.NavigateToScene(s_Sea, spare, null, null, false, false);
        Tick();
        Assert.False(spare.Exists());
        Assert.Equal("SceneNavigator : NavigateToScene \"sea\" aborted because it is the current scene or a navigation is already in progress.", TakeLog().Single());
        Arrive(s_Zoo);
    }

    [Fact]
    public void Loads_run_one_at_a_time_in_the_order_of_the_queue()
    {
        Navigator.LoadScene(s_Zoo);
        Tick();
        Navigator.LoadScene(new("later"));
        Navigator.LoadScene(s_Sea, jumpQueue: true);
        Navigator.LoadScene(s_Zoo, jumpQueue: true);
        Assert.True(Navigator.SceneIsLoading(s_Zoo) && Navigator.SceneIsQueuedForLoading(s_Sea) && !Navigator.SceneIsQueuedForLoading(s_Zoo));
        Assert.InRange(Navigator.SceneLoadProgress(s_Zoo), 0.1f, 0.9f);
        Until("the zoo is there", () => Navigator.SceneIsLoaded(s_Zoo));
        Assert.Equal((1, 0), (Navigator.SceneLoadProgress(s_Zoo), Navigator.SceneLoadProgress(new("later"))));
        Assert.False(Find("zoo").Content.IsActive);
        Navigator.CancelSceneLoad(new("later"));
        Until("the sea is there", () => Navigator.SceneIsLoaded(s_Sea));
        Tick(10);
    }
}
