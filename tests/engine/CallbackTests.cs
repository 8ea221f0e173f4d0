/*
 * Checks the order of component callbacks by letting components write a diary. Each Teller adds
 * its label and the callback's name to s_Calls and then runs Then, through which a test can
 * interfere from inside a callback. Take returns the entries joined by spaces and empties the
 * diary, so an assertion sees just what happened since the previous Take. Changes of activity are
 * told inside the call that makes them, while Start, the steps and delayed destruction need a
 * Tick.
 */
namespace Tests.Engine;

/// <summary>Which callbacks come when, as one readable line for each story.</summary>
public sealed class CallbackTests : TestSession
{
    static readonly Diary s_Calls = [];

    /// <summary>
    /// The diary is static and outlives a test, but xUnit makes a new instance for each one, so it
    /// is emptied here.
    /// </summary>
    public CallbackTests() => s_Calls.Clear();

    sealed class Teller : Component
    {
        public string Label = "a";
        public Action<Teller, string>? Then;

        protected override void Wake() => Tell("wake");
        protected override void Enabled() => Tell("on");
        protected override void Start() => Tell("start");
        protected override void FixedStep() => Tell("fixed");
        protected override void Update() => Tell("update");
        protected override void LateUpdate() => Tell("late");
        protected override void Disabled() => Tell("off");
        protected override void Destroyed() => Tell("destroyed");
        protected override void Quitting() => Tell("quitting");

        /// <summary>
        /// The entry is written before Then runs, so whatever Then sets off appears after it.
        /// </summary>
        void Tell(string what)
        {
            s_Calls.Add($"{Label}:{what}");
            Then?.Invoke(this, what);
        }
    }

    sealed class Failing : Component
    {
        protected override void Update() => throw new InvalidOperationException("broken toy");
    }

    /// <summary>
    /// Updates before components of the default order, even when it was added after them.
    /// </summary>
    [FrameOrder(-1)]
    sealed class Early : Component
    {
        protected override void Update() => s_Calls.Add("early");
    }

    /// <summary>A parent "a" with a second component "b" and a child "c", asleep.</summary>
    static (SceneObject Root, Teller A, Teller B, Teller C) MakeFamily()
    {
        // While the root is inactive nothing wakes, which gives a test time to set Then and switch
        // components before the first callback.
        SceneObject root = new("root") { IsActive = false };
        SceneObject child = new("child", root);
        Teller a = root.Add<Teller>(), b = root.Add<Teller>(), c = child.Add<Teller>();
        (b.Label, c.Label) = ("b", "c");
        return (root, a, b, c);
    }

    [Fact]
    public void A_component_lives_from_wake_to_destroyed()
    {
        Teller teller = new SceneObject("one").Add<Teller>();
        Assert.Equal("a:wake a:on", s_Calls.Take());
        Tick(2);
        // The first frame has no fixed step; the second begins with one.
        Assert.Equal("a:start a:update a:late a:fixed a:update a:late", s_Calls.Take());
        teller.SceneObject.Destroy();
        // A second Destroy changes nothing. The object lives through one more whole frame and goes
        // at its end, so off and destroyed come once, after late.
        teller.SceneObject.Destroy();
        Assert.False(teller.IsGone);
        Assert.Equal("", s_Calls.Take());
        Tick();
        Assert.Equal("a:fixed a:update a:late a:off a:destroyed", s_Calls.Take());
        Assert.True(teller.IsGone);
        Assert.Null(teller.OrNull());
    }

    [Fact]
    public void A_whole_tree_wakes_inside_the_call_that_activates_it()
    {
        (SceneObject root, _, Teller b, _) = MakeFamily();
        b.IsEnabled = false;
        Assert.Equal("", s_Calls.Take());
        root.IsActive = true;
        // A disabled component still wakes with its object but is not told on, and so b gets no
        // off below either.
        Assert.Equal("a:wake a:on b:wake c:wake c:on", s_Calls.Take());
        root.IsActive = false;
        Assert.Equal("a:off c:off", s_Calls.Take());
    }

    [Fact]
    public void An_object_that_switches_itself_off_in_its_wake_lets_the_others_sleep_on()
    {
        (SceneObject root, Teller a, _, _) = MakeFamily();
        a.Then = (self, what) =>
        {
            if (what == "wake")
                self.SceneObject.IsActive = false;
        };
        root.IsActive = true;
        // The root is inactive again before a could be told on, so neither b nor the child has
        // woken. The second activation goes on from there and does not wake a again.
        Assert.Equal("a:wake", s_Calls.Take());
        root.IsActive = true;
        Assert.Equal("a:on b:wake b:on c:wake c:on", s_Calls.Take());
    }

    [Fact]
    public void What_was_begun_on_an_object_that_never_woke_ends()
    {
        (SceneObject root, Teller a, _, Teller c) = MakeFamily();
        SoundSource sound = c.SceneObject.Add<SoundSource>();
        sound.Clip = SoundClip.FromSamples("hum", new float[441]);
        // A looping sound or motion does not run out, so if it is not playing at the end it must
        // have been stopped.
        sound.Loops = true;
        MotionPlayer motion = c.SceneObject.Add<MotionPlayer>();
        motion.Clip = new() { X = Curve.Linear(0, 0, 1, 1), Loops = true };
        ParticleSystem sparks = c.SceneObject.Add<ParticleSystem>();
        a.Then = (_, what) =>
        {
            if (what != "wake")
                return;
            sound.Play();
            motion.Play();
            sparks.Play();
            // Since a wakes first, the child is still asleep when its sound, motion and particles
            // are started, and switching the root off now keeps it asleep. It will therefore get
            // no off callback that could end them.
            root.IsActive = false;
        };
        root.IsActive = true;
        Tick();
        Assert.Equal((false, false, false), (sound.IsPlaying, motion.IsPlaying, sparks.IsPlaying));
    }

    [Fact]
    public void Components_switch_themselves_and_others_inside_their_callbacks()
    {
        (SceneObject root, Teller a, Teller b, Teller c) = MakeFamily();
        a.Then = (self, what) =>
        {
            if (what == "on")
            {
                self.IsEnabled = false;
                b.IsEnabled = false;
                c.SceneObject.IsActive = false;
            }
        };
        root.IsActive = true;
        // Both a and b are disabled from inside a's on: a hears its off at once, b still wakes
        // because its object is active, and c stays asleep because its object is not.
        Assert.Equal("a:wake a:on a:off b:wake", s_Calls.Take());
        Assert.False(a.IsOn || b.IsOn || c.IsOn);
    }

    [Fact]
    public void Moving_into_a_sleeping_pool_and_out_again_tells_at_once()
    {
        SceneObject pool = new("pool") { IsActive = false };
        Teller piece = new SceneObject("piece").Add<Teller>();
        s_Calls.Take();
        piece.Transform.Parent = pool.Transform;
        Assert.Equal("a:off", s_Calls.Take());
        // The object's own switch stays on; it is the inactive parent that makes it inactive in
        // the tree. No Tick is needed for either move.
        Assert.True(piece.SceneObject.IsActive && !piece.SceneObject.IsActiveInTree);
        piece.Transform.Parent = null;
        Assert.Equal("a:on", s_Calls.Take());
    }

    [Fact]
    public void One_that_fails_is_logged_and_the_frame_goes_on()
    {
        new SceneObject("first").Add<Failing>();
        new SceneObject("second").Add<Teller>();
        new SceneObject("third").Add<Early>();
        Tick();
        // Start comes before any Update of the frame, even that of an earlier order. The failing
        // component was added first, so a:update shows that its exception did not end the round.
        Assert.Equal("a:wake a:on a:start early a:update a:late", s_Calls.Take());
        Assert.Equal("InvalidOperationException: broken toy", Assert.Single(TakeLog()));
    }

    [Fact]
    public void Children_that_change_places_while_they_wake_are_all_woken()
    {
        SceneObject root = new("root") { IsActive = false };
        Teller[] children = [.. Enumerable.Range(0, 4).Select(i => new SceneObject($"{i}", root).Add<Teller>())];
        children[1].Then = (self, what) =>
        {
            // Moving child 0 to the end shifts the others down by one. A loop that merely counted
            // up would go on with child 3 and miss child 2.
            if (what == "wake")
                children[0].Transform.SiblingIndex = 3;
        };
        root.IsActive = true;
        Assert.All(children, child => Assert.True(child.IsOn));
    }

    [Fact]
    public void One_that_removes_itself_while_it_wakes_lets_the_others_wake()
    {
        (SceneObject root, Teller a, Teller b, Teller c) = MakeFamily();
        // Then does not look at the callback, so DestroyNow is called again from any callback that
        // the removal itself brings.
        a.Then = static (self, _) => self.DestroyNow();
        root.IsActive = true;
        Assert.True(a.IsGone && b.IsOn && c.IsOn);
        // A transform cannot be removed on its own.
        Assert.Throws<EngineException>(root.Transform.Destroy);
    }

    /// <summary>
    /// Each text must equal a case of the switch below; one without a case would do nothing and
    /// test nothing.
    /// </summary>
    public static TheoryData<string> LastDeeds => ["adds a component", "makes a child", "moves away", "switches itself on", "starts a routine", "destroys its parent", "destroys its sibling"];

    /// <summary>Nothing brings back what is being destroyed, and nothing of it stops the game.</summary>
    [Theory, MemberData(nameof(LastDeeds))]
    public void Whatever_an_object_does_last_it_goes(string deed)
    {
        SceneObject root = new("root"), last = new("last", root);
        Teller a = root.Add<Teller>(), b = new SceneObject("child", root).Add<Teller>(), c = last.Add<Teller>();
        (b.Label, c.Label) = ("b", "c");
        Tick();
        s_Calls.Take();
        // Both children try the deed twice, in off and again in destroyed, while the root's own
        // component a just records.
        b.Then = c.Then = (self, what) =>
        {
            if (what is not ("off" or "destroyed"))
                return;
            SceneObject own = self.SceneObject;
            switch (deed)
            {
                case "adds a component": own.Add<Teller>(); break;
                case "makes a child": _ = new SceneObject("late", own); break;
                // In off the guard does not match and nothing happens.
                case "moves away" when what == "destroyed": own.Transform.Parent = null; break;
                case "switches itself on":
                    own.IsActive = false;
                    own.IsActive = true;
                    self.IsEnabled = true;
                    break;
                case "starts a routine": self.StartRoutine(Forever()); break;
                case "destroys its parent": root.DestroyNow(); break;
                // Each child destroys the other, so the second is taken down in the midst of the
                // first one's callbacks.
                case "destroys its sibling": (self == b ? c : b).SceneObject.DestroyNow(); break;
            }
        };
        root.Destroy();
        Tick();
        string calls = s_Calls.Take();
        // Exactly once each, in any order. A component added by the deed has the label a by
        // default, so if it came to life its off would be counted as a second a:off.
        Assert.All((string[])["a:off", "a:destroyed", "b:off", "b:destroyed", "c:off", "c:destroyed"], call => Assert.Single(calls.Split(' '), call));
        Assert.True(a.IsGone && b.IsGone && c.IsGone && last.IsGone);
        Tick();
        Assert.Equal("", s_Calls.Take());
        Assert.Empty(Scene.Active.Roots);
        // Two children try to start a routine in two callbacks each, which makes four entries; the
        // other deeds are refused without one.
        Assert.Equal(deed == "starts a routine" ? 4 : 0, TakeLog().Length);

        static System.Collections.IEnumerator Forever()
        {
            while (true)
            {
                // A routine that ran on would leave this in the diary, which has to be empty after
                // the second Tick.
                s_Calls.Add("still here");
                yield return null;
            }
        }
    }

    [Fact]
    public void A_frame_is_whole()
    {
        Teller teller = new SceneObject("a").Add<Teller>();
        teller.Then = (_, what) =>
        {
            if (what == "update")
                Session.Dispose();
        };
        Tick();
        // Disposing of the session inside a frame is refused with a log entry, and the frame still
        // runs through to late.
        Assert.Contains("leave that to whoever calls Tick", Assert.Single(TakeLog()));
        Assert.Equal("a:wake a:on a:start a:update a:late", s_Calls.Take());
    }

    [Fact]
    public void Quitting_is_told_before_anything_is_taken_down()
    {
        new SceneObject("a").Add<Teller>();
        new SceneObject("b").Add<Teller>().Label = "b";
        s_Calls.Take();
        Session.Dispose();
        // Every component hears quitting while all the others still exist; then the objects go one
        // after another.
        Assert.Equal("a:quitting b:quitting a:off a:destroyed b:off b:destroyed", s_Calls.Take());
    }
}
