using DezoCore.EventSystems;
using DezoTouch;
using Stagehand.UI;

namespace Tests.Navigation;

public sealed class TouchDispatcherTests : TestSession
{
    readonly Diary m_Told = [];

    static TouchDispatcher Dispatcher => TouchDispatcher.Instance!;

    public override void Dispose()
    {
        // Whatever happened, nobody is left holding a touch.
        Dispatcher.IsEnabled = true;
        Input.Post(new FingerInput(1, FingerPhase.Ended, default));
        Input.Post(new FingerInput(2, FingerPhase.Ended, default));
        Input.Post(new MouseInput(default, false));
        Tick(4);
        Assert.Equal(0, Dispatcher.TouchCount);
        Assert.All(Dispatcher.SingleTouchHandler.Bindings, binding => Assert.Empty(binding.Touches));
        base.Dispose();
    }

    /// <summary>Takes new touches if asked to, and unbound ones that have come to the right half of the screen.</summary>
    sealed class Observer(string name, List<string> told) : IUnboundSingleTouchObserver
    {
        public bool Takes, TakesUnbound;
        public Action<Touch>? Then;

        public bool OnTouchBegan(Touch touch) => Tell(touch) && Takes;
        public void OnTouchMoved(Touch touch) => Tell(touch);
        public void OnTouchEnded(Touch touch) => Tell(touch);
        public void OnTouchCancelled(Touch touch) => Tell(touch, "C");
        public bool OnUnboundTouchBegan(Touch touch) => false;
        public bool OnUnboundTouchMoved(Touch touch) => TakesUnbound && touch.Position.X > 640 && Tell(touch, " slides in");
        public bool OnUnboundTouchEnded(Touch touch) => false;
        public bool OnUnboundTouchCancelled(Touch touch) => false;

        bool Tell(Touch touch, string? what = null)
        {
            told.Add($"{name}{what ?? touch.Phase.ToString()[..1]}");
            Then?.Invoke(touch);
            return true;
        }
    }

    Observer Add(string name, bool takes = true, bool swallows = true, int priority = 0)
    {
        Observer observer = new(name, m_Told) { Takes = takes };
        Dispatcher.Add(observer, priority, swallows);
        return observer;
    }

    static void Post(FingerPhase phase, float x, int finger = 1) => Input.Post(new FingerInput(finger, phase, new Vector2(x, 100)));

    /// <summary>
    /// Observers from front to back: + takes and swallows, ~ takes and passes on, - declines, / takes what slides in.
    /// The finger lands on the left, goes to the right, rests there and leaves.
    /// </summary>
    [Theory]
    [InlineData("A+ B+", "AB AM AS AE")]
    [InlineData("A~ B+ C+", "AB BB AM BM AS BS AE BE")]
    [InlineData("A- B~ C/", "AB BB CB BM BS BE")]
    [InlineData("A- B/ C/", "AB BB CB B slides in BS BE")]
    [InlineData("A- B-", "AB BB")]
    public void A_touch_goes_to_those_who_take_it(string observers, string expected)
    {
        int priority = 0;
        foreach (string observer in observers.Split(' '))
            Add(observer[..1], observer[1] is '+' or '~', observer[1] != '~', priority--).TakesUnbound = observer[1] == '/';
        Post(FingerPhase.Began, 100);
        Tick();
        Post(FingerPhase.Moved, 700);
        Tick(2);
        Post(FingerPhase.Ended, 700);
        Tick(3);
        Assert.Equal(expected, m_Told.Take());
    }

    [Fact]
    public void A_finger_on_a_page_is_the_pages_until_it_is_lifted()
    {
        EventSystemProvider.InitializeOnLoad();
        Canvas page = new SceneObject("page").Add<Canvas>();
        Image panel = new SceneObject("panel", page.SceneObject).Add<Image>();
        panel.Transform.Size = new(400, 400);
        Add("toy").TakesUnbound = true;
        Tick();
        Input.Post(new FingerInput(1, FingerPhase.Began, new(640, 400)));
        Input.Post(new FingerInput(2, FingerPhase.Began, new(100, 100)));
        Tick();
        Assert.Equal("toyB", m_Told.Take());

        // Wherever they go, and though the page closes under the finger.
        Input.Post(new FingerInput(1, FingerPhase.Moved, new(1200, 100)));
        Input.Post(new FingerInput(2, FingerPhase.Moved, new(640, 400)));
        page.SceneObject.Destroy();
        Tick(2);
        Assert.Equal("toyM toyS", m_Told.Take());
        foreach (int finger in (int[])[1, 2])
            Input.Post(new FingerInput(finger, FingerPhase.Ended, new(640, 400)));
        Tick();
        Input.Post(new FingerInput(1, FingerPhase.Began, new(640, 400)));
        Tick();
        Assert.Equal("toyE toyB", m_Told.Take());
    }

    [Fact]
    public void The_mouse_on_a_page_is_no_touch_unless_pages_take_none()
    {
        EventSystemProvider.InitializeOnLoad();
        new SceneObject("panel", new SceneObject("page").Add<Canvas>().SceneObject).Add<Image>();
        Add("toy");
        Tick();
        Click();
        Assert.Equal("", m_Told.Take());
        EventSystemProvider.EventSystem.IsEnabled = false;
        Click();
        Assert.Equal("toyB toyE", m_Told.Take());

        void Click()
        {
            Input.Post(new MouseInput(new(640, 400), true));
            Tick();
            Input.Post(new MouseInput(new(640, 400), false));
            Tick();
        }
    }

    [Fact]
    public void Ends_come_before_moves_and_moves_before_new_touches()
    {
        Add("A");
        Post(FingerPhase.Began, 100, finger: 1);
        Post(FingerPhase.Began, 200, finger: 2);
        Tick();
        Post(FingerPhase.Began, 300, finger: 3);
        Post(FingerPhase.Moved, 210, finger: 2);
        Post(FingerPhase.Ended, 100, finger: 1);
        m_Told.Take();
        Tick();
        Assert.Equal("AE AM AB", m_Told.Take());
        Post(FingerPhase.Cancelled, 300, finger: 3);
        Tick();
        Assert.Equal("AC AS", m_Told.Take());
    }

    [Fact]
    public void The_mouse_is_a_touch_of_its_own_unless_fingers_are_down()
    {
        Add("A");
        Input.Post(new MouseInput(new(50, 50), true));
        Tick(3);
        Assert.Equal(-1, Dispatcher.Touches.Single().Identifier);
        Input.Post(new MouseInput(new(50, 50), false));
        Tick();
        // The next click comes in the very next frame and is not lost.
        Input.Post(new MouseInput(new(50, 50), true));
        Tick();
        Input.Post(new MouseInput(new(50, 50), false));
        Tick(2);
        Assert.Equal("AB AM AM AE AB AE", m_Told.Take());

        Post(FingerPhase.Began, 100);
        Input.Post(new MouseInput(new(50, 50), true));
        Tick(2);
        Assert.Equal("AB AS", m_Told.Take());
    }

    [Theory]
    [InlineData(FingerPhase.Began)]
    [InlineData(FingerPhase.Moved)]
    [InlineData(FingerPhase.Ended)]
    public void Switching_off_from_inside_a_touch_cancels_all_and_leaves_nobody_holding_one(FingerPhase at)
    {
        Observer observer = Add("A", swallows: false);
        Add("B");
        observer.Then = touch =>
        {
            if (touch.Phase == (TouchPhase)at)
                Dispatcher.IsEnabled = false;
        };
        for (int finger = 1; finger <= 2; finger++)
            Post(FingerPhase.Began, 100, finger);
        Tick();
        for (int finger = 1; at != FingerPhase.Began && finger <= 2; finger++)
            Post(at, 200, finger);
        Tick(2);
        Assert.Equal(at switch
        {
            FingerPhase.Began => "AB AC",
            // Each of the two who hold both touches hears of one end for each.
            FingerPhase.Moved => "AB BB AB BB AM AC BC AC BC",
            _ => "AB BB AB BB AE BC AC BC",
        }, m_Told.Take());

        // Fingers that are still down start over.
        observer.Then = null;
        Dispatcher.IsEnabled = true;
        Tick();
        Assert.Equal(at == FingerPhase.Ended ? "" : "AB BB AB BB", m_Told.Take());
    }

    [Fact]
    public void Observers_come_go_and_fail_while_touches_are_handed_out()
    {
        Observer a = Add("A", priority: 2, swallows: false);
        Observer b = Add("B", swallows: false);
        Observer late = new("L", m_Told);
        a.Then = touch =>
        {
            if (!touch.IsBegan)
                return;
            Dispatcher.Remove(b);
            Dispatcher.Remove(a);
            Dispatcher.Add(a, 2, false);
            Dispatcher.Add(late);
            Assert.Throws<InvalidOperationException>(Dispatcher.Clear);
            throw new InvalidDataException("a slip of the hand");
        };
        Post(FingerPhase.Began, 100);
        Tick();
        Assert.Equal("AB", m_Told.Take());
        Assert.Equal("InvalidDataException: a slip of the hand", TakeLog().Single());
        Assert.False(Dispatcher.SingleTouchHandler.IsLocked);

        a.Then = null;
        Dispatcher.Add(late, priority: 3);
        Post(FingerPhase.Began, 100, finger: 2);
        Tick();
        Assert.Equal("LB AB", m_Told.Take());
    }

    [Fact]
    public void Whoever_holds_a_touch_follows_it_although_another_comes_to_the_front()
    {
        Add("A", priority: 1, swallows: false);
        Observer b = Add("B");
        b.Then = _ => Dispatcher.Add(b, priority: 2);
        Post(FingerPhase.Began, 100);
        Tick();
        Post(FingerPhase.Moved, 200);
        Tick();
        Post(FingerPhase.Ended, 200);
        Tick();
        Assert.Equal("AB BB BM AM BE AE", m_Told.Take());
    }

    /// <summary>A leaves at that moment, B goes on holding the same touch.</summary>
    [Theory]
    [InlineData("before the next frame", "AB BB AC BM BE")]
    [InlineData("while it takes the touch", "AB BB AC BM BE")]
    [InlineData("while it is moved", "AB BB AM BM AC BE")]
    [InlineData("and comes back at once", "AB BB AM BM AE BE")]
    public void Whoever_leaves_with_a_touch_in_hand_hears_that_it_is_over(string when, string expected)
    {
        Observer a = Add("A", priority: 1, swallows: false);
        Add("B");
        a.Then = touch =>
        {
            if (when == "while it takes the touch" && touch.IsBegan || when is "while it is moved" or "and comes back at once" && touch.IsMoved)
                Dispatcher.Remove(a);
            if (when == "and comes back at once")
                Dispatcher.Add(a, 1, false);
        };
        Post(FingerPhase.Began, 100);
        Tick();
        if (when == "before the next frame")
            Dispatcher.Remove(a);
        Post(FingerPhase.Moved, 200);
        Tick();
        Assert.True(Dispatcher.Touches.Single().IsBound);
        Post(FingerPhase.Ended, 200);
        Tick();
        Assert.Equal(expected, m_Told.Take());
    }

    sealed class Group(List<string> told) : IMultiTouchObserver
    {
        public Action<string>? Then;

        public void OnTouchesBegan(Touch[] touches) => Tell("began", touches);
        public void OnTouchesMoved(Touch[] touches) => Tell("moved", touches);
        public void OnTouchesEnded(Touch[] touches) => Tell("ended", touches);
        public void OnTouchesCancelled(Touch[] touches) => Tell("cancelled", touches);

        void Tell(string what, Touch[] touches)
        {
            told.Add($"{what} {string.Join('+', touches.Select(static touch => touch.Identifier))}");
            Then?.Invoke(what);
        }
    }

    /// <summary>A tap leads somewhere, and nobody may touch anything on the way.</summary>
    [Theory]
    [InlineData("cancelled", "ended 1, moved 2, cancelled 2")]
    [InlineData("moved", "ended 1, moved 2, cancelled 2")]
    [InlineData("ended", "ended 1, cancelled 2")]
    public void Fingers_that_nobody_takes_are_seen_together_and_end_once(string last, string expected)
    {
        Observer a = Add("A", takes: false);
        Group group = new(m_Told);
        Dispatcher.Add(group);
        Post(FingerPhase.Began, 100, finger: 1);
        Post(FingerPhase.Began, 200, finger: 2);
        Tick();
        Assert.Equal("AB, AB, began 1+2", m_Told.Take(", "));
        Post(FingerPhase.Ended, 100, finger: 1);
        Post(FingerPhase.Moved, 300, finger: 2);
        group.Then = what => Dispatcher.IsEnabled &= what != last;
        Tick();
        Dispatcher.IsEnabled = false;
        Assert.Equal(expected, m_Told.Take(", "));
        a.Takes = Dispatcher.IsEnabled = true;
        Tick(2);
        Assert.Equal("AB, AS", m_Told.Take(", "));
    }

    [Fact]
    public void Who_gets_a_touch_from_another_hears_the_rest_of_it()
    {
        Observer a = Add("A"), b = Add("B");
        Post(FingerPhase.Began, 100, finger: 1);
        Post(FingerPhase.Began, 200, finger: 2);
        Tick();
        Dispatcher.HandOver(a, Dispatcher.Touches[0], to: b);
        // It can't be left to somebody who isn't there.
        Dispatcher.HandOver(a, Dispatcher.Touches[1], to: new Observer("C", m_Told));
        Post(FingerPhase.Moved, 110, finger: 1);
        Tick();
        Post(FingerPhase.Ended, 110, finger: 1);
        Tick();
        Assert.Equal("AB AB AS BM BE AS", m_Told.Take());
    }

    [Fact]
    public void A_touch_knows_its_way_and_whether_it_was_a_tap()
    {
        Add("A");
        Post(FingerPhase.Began, 100);
        Tick();
        Touch touch = Dispatcher.Touches.Single();
        Post(FingerPhase.Moved, -50);
        Tick();
        Assert.Equal((new Vector2(0, 100), 100), (touch.Position, touch.DistanceMovedInPixels));
        Assert.Equal(-6000, touch.Velocity.X, 0.1f);
        Post(FingerPhase.Moved, 100);
        Clock.Scale = 0;
        Tick();
        Assert.Equal((100, Vector2.Zero), (touch.DistanceMovedInPixels, touch.Velocity));
        // 100 pixels at 240 to the inch are too far for a tap, 50 are not, until a third of a second is over.
        Assert.False(touch.IsTap);
        touch.DistanceMovedInPixels = 50;
        Assert.True(touch.IsTap);
        Clock.Scale = 1;
        Tick(20);
        Assert.False(touch.IsTap);
    }

    [Fact]
    public void A_held_finger_costs_no_memory()
    {
        Assert.Equal(0, Dispatcher.TouchCount);
        Post(FingerPhase.Began, 100);
        AssertCostsNoMemory(() => Tick(50));
    }
}
