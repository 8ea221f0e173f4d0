/*
 * Checks how a store layer brings its views, its flows and the scene behind them into step. The
 * constructor builds templates and a scene in memory, starts the game on them and makes a Host;
 * the tests then open pages, press keys and let frames pass until the runner is idle. The pages,
 * the scene and the small flows write what happens to them into s_Told, and the tests compare its
 * order. That list is static and so shared between tests, which is why it is emptied before
 * anything else is set up.
 */
using System.Collections;
using DezoCore.Resources;
using DezoNavigation;
using DezoStore;
using Stagehand.UI;

namespace Tests.Overlay;

public sealed partial class LayerTests : TestSession
{
    /// <summary>
    /// Static, because Page and Toys are given no reference to the test that runs.
    /// </summary>
    static readonly List<string> s_Told = [];
    readonly Host m_Layer;

    public LayerTests()
    {
        s_Told.Clear();
        StoredContent content = new(["scene"], "page", "calm", "empty");
        SceneObject root = Author.Object("root");
        RootViewController controller = Author.Add<RootViewController>(root);
        SceneObject canvas = Author.Object("canvas", root);
        Author.Add<Canvas>(canvas);
        controller.CanvasRoot = canvas.Transform;
        content.PutTemplate("DezoStore/RootViewController", root);
        content.PutTemplate("page", MakePage(pauses: true));
        content.PutTemplate("calm", MakePage(pauses: false));
        content.PutTemplate("empty", Author.Object("empty"));
        content.PutScene("scene", Author.Add<Toys>(Author.Object("toys")).SceneObject);
        new StartPlan { FirstScene = "scene" }.Run();
        m_Layer = new();
        Tick();
    }

    ICoordinatorRunner Runner => m_Layer.CoordinatorRunner!;
    static Toys Scenery => (Toys)SceneNavigator.Instance!.CurrentSceneController!;

    internal sealed partial class Toys : SceneController, IPausableSceneController
    {
        /// <summary>
        /// The setter writes on each assignment, also when the value stays the same, so a pause
        /// that is set twice shows up as two entries.
        /// </summary>
        public bool IsPaused
        {
            get;
            set
            {
                field = value;
                s_Told.Add(value ? "pause" : "go on");
            }
        }
    }

    internal sealed partial class Page : View
    {
        /// <summary>
        /// Stays "none" unless the loader's action sets it, so the entry of OnWillAppear tells
        /// whether that action ran before it.
        /// </summary>
        public string Text = "none";

        public override void OnWillAppear(bool animated) => s_Told.Add($"will appear with {Text}");
        public override void OnDidAppear(bool animated) => s_Told.Add("did appear");
        public override void OnDidDisappear(bool animated) => s_Told.Add("did disappear");

        public override void Repaint()
        {
            base.Repaint();
            s_Told.Add("repaint");
        }

        /// <summary>
        /// Gives up one frame between "comes" and "came". Whatever the engine does with a new page
        /// in that frame, such as Start, lands between the two entries.
        /// </summary>
        public override IEnumerator Appear(bool animated)
        {
            s_Told.Add("comes");
            yield return null;
            s_Told.Add("came");
        }

        protected override void Start() => s_Told.Add("start");
    }

    sealed class Host : StoreFacade<Model>
    {
        protected override string PlayerPrefsPrefix => "Test";
        protected override Model CreateAppModel() => new();
        protected override IStoreAnalyticsTracker? CreateStoreAnalyticsTracker() => null;
    }

    sealed class Model : IAppModel
    {
        public bool IsInitialized => true;
        public IStoreModel Store { get; } = new StoreModel(new ConfigModel());
        public void Init() { }
    }

    static SceneObject MakePage(bool pauses)
    {
        Page page = Author.Add<Page>(Author.Object("page"));
        page.PauseBackgroundContent = pauses;
        return page.SceneObject;
    }

    /// <summary>
    /// Waits until the page has settled. The result is null, whatever the return type says, when
    /// the template has no Page in it; the test with "empty" counts on that.
    /// </summary>
    Page Open(string template = "page", bool keepPrevious = false)
    {
        ViewLoader<Page> loader = m_Layer.StoreFactory!.CreateViewLoader<Page>(template);
        Runner.OpenView(loader, animated: true, keepPrevious);
        UntilIdle();
        return loader.View!;
    }

    void UntilIdle() => Until("nothing is on its way", () => !Runner.IsBusy);

    /// <summary>
    /// Down and up are posted a frame apart, so that the press is there for one whole frame. A page
    /// that closes because of it is gone when this returns.
    /// </summary>
    void PressBack()
    {
        Input.Post(new KeyInput(KeyCode.Escape, true));
        Tick();
        Input.Post(new KeyInput(KeyCode.Escape, false));
        UntilIdle();
    }

    static IEnumerator Tell(string text)
    {
        s_Told.Add(text);
        yield return null;
    }

    /// <summary>
    /// Throws in its second step, when the flow is already under way and another one can be waiting
    /// behind it.
    /// </summary>
    static IEnumerator Fail()
    {
        yield return null;
        throw new InvalidOperationException("no way on");
    }

    [Fact]
    public void A_view_has_its_values_before_it_is_painted_and_starts_while_it_comes()
    {
        ViewLoader<Page> loader = m_Layer.StoreFactory!.CreateViewLoader<Page>("page");
        loader.OnViewDidLoadAction = view =>
        {
            // The action gets the view while it is still switched off, so what is set here is in
            // place for the first paint.
            Assert.False(view.SceneObject.IsActive);
            view.Text = "hello";
        };
        Runner.OpenView(loader, animated: true, keepPrevious: false);
        // No frame has passed since OpenView, and the layer already counts as busy.
        Assert.False(m_Layer.IsReady);
        UntilIdle();
        // The scene is paused after the first paint but before the page begins to move. "start"
        // stands between "comes" and "came" because Appear waits a frame there.
        Assert.Equal(["will appear with hello", "repaint", "pause", "comes", "start", "came", "did appear"], s_Told);
    }

    [Fact]
    public void One_task_can_wait_and_a_third_is_refused()
    {
        int starts = 0, stops = 0;
        Runner.OnStartedRunning += () => starts++;
        Runner.OnStoppedRunning += () => stops++;
        // No frame passes between the three calls: "one" runs, "two" takes the only waiting place,
        // and "three" is dropped with a message in the log.
        foreach (string text in (string[])["one", "two", "three"])
            Runner.RunNext(Tell(text));
        Assert.EndsWith("Cannot run coordinator/coroutine. A task is already pending.", Assert.Single(TakeLog()));
        UntilIdle();
        Assert.Equal(["one", "two"], s_Told);
        // The waiting flow is taken up without a stop in between, so two flows make one start and
        // one stop.
        Assert.Equal((1, 1), (starts, stops));
    }

    [Fact]
    public void A_flow_that_fails_costs_only_itself()
    {
        Runner.RunNext(Fail());
        Runner.RunNext(Tell("next"));
        UntilIdle();
        Assert.Contains("no way on", Assert.Single(TakeLog()));
        Assert.Equal(["next"], s_Told);
        Assert.True(m_Layer.IsReady);
    }

    /// <summary>
    /// Each case names the template below and the one above it. "page" asks for the scene to be
    /// paused, "calm" doesn't.
    /// </summary>
    [Theory]
    [InlineData("page", "page")]
    [InlineData("page", "calm")]
    // The one that held the scene still goes first.
    [InlineData("calm", "page")]
    public void Stacked_views_close_one_at_a_time_and_the_scene_goes_on_after_the_last(string lower, string upper)
    {
        Page first = Open(lower), second = Open(upper, keepPrevious: true);
        // A page without a BackAction doesn't react to the back key, so both need one.
        first.BackAction = second.BackAction = () => m_Layer.CloseIfNotBusy();
        Assert.True(Scenery.IsPaused);

        PressBack();
        // With "calm" below and "page" above, the page that asked for the pause is gone now, and
        // the scene still stays paused until the layer is empty.
        Assert.Equal((false, true, true), (first.IsGone, second.IsGone, Scenery.IsPaused));
        PressBack();
        Assert.Equal((true, false, true), (first.IsGone, Scenery.IsPaused, m_Layer.IsReady));
    }

    [Fact]
    public void One_press_of_the_back_key_has_one_taker()
    {
        bool isLeft = false;
        new SceneObject("below").Add<Below>().Pressed = () => isLeft = true;
        // Nothing leads back from it, and the scene below mustn't be left either.
        Open();
        PressBack();
        Assert.False(isLeft);
        // The key can't close this page, so it is closed by a call. Only with the layer empty does
        // the next press get through to Below.
        m_Layer.CloseIfNotBusy();
        UntilIdle();
        PressBack();
        Assert.True(isLeft);
    }

    /// <summary>
    /// Its high frame order lets the layer ask for the key first. Input.Take then gives Below a
    /// press only if the layer has left it.
    /// </summary>
    [FrameOrder(1000)]
    sealed class Below : Component
    {
        public Action? Pressed;

        protected override void Update()
        {
            if (Input.Take(KeyCode.Escape))
                Pressed?.Invoke();
        }
    }

    [Fact]
    public void A_view_that_cant_be_made_leaves_the_scene_alone_and_can_be_closed()
    {
        Assert.Null(Open("empty"));
        Assert.Equal(["Failed to find View type Page in prefab content/empty.asset", "View is null for ViewLoader`1"], TakeLog().Select(static text => text.Replace("[DezoStore] ", "")));
        // Without a view the runner still counts as open, so it must be closed like any other, but
        // the scene was never paused for it.
        Assert.Equal((true, false), (Runner.IsOpen, Scenery.IsPaused));

        bool isClosed = false;
        m_Layer.CloseIfNotBusy(() => isClosed = true);
        UntilIdle();
        Assert.Equal((true, true), (isClosed, m_Layer.IsReady));
        Assert.NotNull(Open());
    }

    [Fact]
    public void A_view_whose_flow_fails_while_it_closes_is_gone_all_the_same()
    {
        // The Guid is the key under which the constructor put the template, so this finds the same
        // page as the name does.
        ViewLoader<Page> loader = m_Layer.StoreFactory!.CreateViewLoader<Page>(new ResourceReference { Guid = "page" });
        loader.OnViewWillDisappearAction = _ => throw new InvalidOperationException("no way out");
        Runner.OpenView(loader, animated: true, keepPrevious: false);
        UntilIdle();
        m_Layer.CloseIfNotBusy();
        UntilIdle();
        Assert.Contains("no way out", Assert.Single(TakeLog()));
        // The action threw in the middle of closing, and still the loader has let go of its view,
        // the scene goes on and the layer is ready.
        Assert.Equal((null, false, true), (loader.View, Scenery.IsPaused, m_Layer.IsReady));
    }

    [Fact]
    public void What_follows_a_close_can_open_the_next_view_and_an_entry_is_deaf_meanwhile()
    {
        Open();
        m_Layer.OpenAndGoToAppUpdate("test", null, () => s_Told.Add("never"), null, showActivityIndicator: false);
        int stops = 0;
        Runner.OnStoppedRunning += () => stops++;
        // The callback opens the next view while the close is still being finished.
        m_Layer.CloseIfNotBusy(() => Runner.OpenView(m_Layer.StoreFactory!.CreateViewLoader<Page>("page"), animated: true, keepPrevious: false));
        UntilIdle();
        // No stop is told while one view makes way for another, nor while the new one lies open,
        // so the count stays at 0.
        Assert.Equal((true, true, 0), (Runner.IsOpen, Scenery.IsPaused, stops));
        Assert.DoesNotContain("never", s_Told);
    }
}
