using System.Collections;
using DezoCore.Scenes;
using DezoNavigation;

namespace Tests.Navigation;

public sealed partial class SceneNavigatorTests : TestSession
{
    static readonly SceneReference s_Home = new("home"), s_Zoo = new("zoo"), s_Sea = new("sea");
    static readonly List<string> s_Told = [];
    readonly StoredContent m_Content;

    public SceneNavigatorTests()
    {
        s_Told.Clear();
        m_Content = new(["home", "zoo", "sea"]);
        foreach (string name in (string[])["home", "zoo", "sea"])
            StoreScene(name);
        new StartPlan { FirstScene = "home" }.Run();
        Assert.Equal(["home will in", "home did in"], TakeTold());
    }

    static SceneNavigator Navigator => SceneNavigator.Instance!;

    internal sealed partial class Controller : SceneController
    {
        [SceneData] public bool Holds;
        public override bool IsReady => !Holds;
        public override void OnSceneWillTransitionOut(SceneController? controller, SceneTransition? transition) => s_Told.Add($"{Name} will out");
        public override void OnSceneDidTransitionOut(SceneController? controller, SceneTransition? transition) => s_Told.Add($"{Name} did out");
        public override void OnSceneWillTransitionIn(SceneController? controller, SceneTransition? transition) => s_Told.Add($"{Name} will in");
        public override void OnSceneDidTransitionIn(SceneController? controller, SceneTransition? transition) => s_Told.Add($"{Name} did in");
        public override void OnWillBeDestroyed() => s_Told.Add($"{Name} dies");
    }

    sealed class Indicator : LoadingIndicator
    {
        public override void OnSceneWillTransitionOut(SceneController? controller, SceneTransition? transition) => s_Told.Add("indicator will out");
        public override void OnSceneDidTransitionIn(SceneController? controller, SceneTransition? transition)
        {
            base.OnSceneDidTransitionIn(controller, transition);
            s_Told.Add("indicator did in");
        }
    }

    void StoreScene(string name, bool holds = false)
    {
        Controller controller = Author.Add<Controller>(Author.Object(name));
        controller.Holds = holds;
        m_Content.PutScene(name, controller.SceneObject);
    }

    static string[] TakeTold()
    {
        string[] told = [.. s_Told];
        s_Told.Clear();
        return told;
    }

    static Controller Find(string name) => Scene.FindAllAnywhere<Controller>(includeInactive: true).Single(controller => controller.Name == name);

    static void Go(SceneReference to, bool unload = false, LoadingIndicator? indicator = null) =>
        Navigator.NavigateToScene(to, null, null, indicator, unload, false);

    void Arrive(SceneReference at) => Until($"{at.Guid} is reached", () => Navigator.IsReady && Navigator.CurrentScene == at);

    [Fact]
    public void A_navigation_tells_everyone_in_order_and_leaves_nothing_behind()
    {
        Navigator.OnSceneWillTransitionOut += (from, _) => s_Told.Add($"event {from!.Name} will out");
        Navigator.OnSceneDidTransitionOut += (from, _) => s_Told.Add($"event {from!.Name} did out");
        Navigator.OnWillNavigateToScene += to => s_Told.Add($"event {(to.Content.IsActive ? "awake" : "sleeping")} {to.Name} will navigate");
        Navigator.OnSceneWillTransitionIn += (to, _) => s_Told.Add($"event {to!.Name} will in");
        Navigator.OnSceneDidTransitionIn += (to, _) => s_Told.Add($"event {to!.Name} did in {Navigator.State}");
        Navigator.OnDidNavigateToScene += to => s_Told.Add($"event {to.Name} did navigate");
        Indicator indicator = new SceneObject("indicator").Add<Indicator>();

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
        StoreScene("zoo", holds: true);
        Go(s_Zoo);
        Until("the zoo is loaded", () => Navigator.SceneIsLoaded(s_Zoo));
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
            case "isn't there": m_Content.Remove("sea"); break;
            case "has no controller": m_Content.PutScene("sea", Author.Object("sea")); break;
            case "dies on arrival": StoreScene("sea", holds: true); break;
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
        StoreScene("sea");
        Go(s_Sea);
        Arrive(s_Sea);
        Assert.True(Find("sea").Content.IsActive);
        TakeLog();
    }

    sealed class TornTransition : SceneTransition
    {
        public override IEnumerator Run() => throw new InvalidOperationException($"torn on the way {Direction}");
    }

    [Fact]
    public void A_transition_that_cannot_even_begin_costs_only_itself()
    {
        Navigator.NavigateToScene(s_Zoo, new SceneObject("out").Add<TornTransition>(), new SceneObject("in").Add<TornTransition>(), null, true, false);
        Arrive(s_Zoo);
        Tick();
        Assert.Empty(Navigator.Transform.Children);
        Assert.Equal(["InvalidOperationException: torn on the way Out", "InvalidOperationException: torn on the way In"], TakeLog());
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
        Tick(2);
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
