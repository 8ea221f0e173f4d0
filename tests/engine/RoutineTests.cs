/*
 * Pins down when routines take their steps, when their waits end and how they are stopped. The
 * iterators write to one shared diary, m_Told, and the tests compare its text after a known number
 * of ticks, so the order of entries shows the order of execution. A routine runs up to its first
 * wait inside StartRoutine, and Tick moves it on from there. Finally blocks write a name in
 * brackets, which shows that a stopped routine is cleaned up as well as one that ran out.
 */
using System.Collections;

namespace Tests.Engine;

public sealed class RoutineTests : TestSession
{
    /// <summary>
    /// Take gives the entries joined by spaces and empties the diary, so an assertion sees only
    /// what was told since the last one.
    /// </summary>
    readonly Diary m_Told = [];
    readonly Host m_Host;

    public RoutineTests() => m_Host = new SceneObject("host").Add<Host>();

    sealed class Host : Component;

    sealed class Door : IWaitable
    {
        public bool KeepWaiting { get; set; }
    }

    /// <summary>
    /// Writes the name with a number before each wait, the name with an exclamation mark if it runs
    /// out, and the name in brackets in either case. Two steps of "a" give a0, a1, a!, (a); stopped
    /// after the first, they give a0, (a).
    /// </summary>
    IEnumerator Count(string name, int steps, object? wait = null)
    {
        try
        {
            for (int i = 0; i < steps; i++)
            {
                m_Told.Add($"{name}{i}");
                yield return wait;
            }
            m_Told.Add($"{name}!");
        }
        finally
        {
            m_Told.Add($"({name})");
        }
    }

    IEnumerator WaitFor(string name, object? what)
    {
        yield return what;
        m_Told.Add(name);
    }

    IEnumerator Throw()
    {
        yield return null;
        throw new InvalidOperationException("lost the thread");
    }

    [Fact]
    public void The_first_step_runs_at_once_and_the_next_one_frame_later()
    {
        Routine? routine = m_Host.StartRoutine(Count("a", 2));
        Assert.Equal("a0", m_Told.Take());
        Tick();
        Assert.Equal("a1", m_Told.Take());
        Tick();
        Assert.Equal("a! (a)", m_Told.Take());
        Assert.True(routine!.HasEnded);
    }

    /// <summary>In which frame a routine goes on that starts between two frames.</summary>
    public static TheoryData<string, int> Waits => new()
    {
        { "null", 1 }, { "0 s", 1 }, { "0.05 s", 3 }, { "fixed step", 2 }, { "end of frame", 1 }, { "open door", 0 }, { "nested, ends at once", 0 }, { "ended routine", 1 }, { "failing routine", 1 },
    };

    [Theory, MemberData(nameof(Waits))]
    public void Every_wait_ends_in_its_frame(string wait, int frame)
    {
        // The last two cases start a routine of their own that may be over before anyone waits for
        // it; the nested one hands over a bare iterator, which the waiting routine runs itself.
        object? what = wait switch
        {
            "null" => null,
            "0 s" => Wait.Seconds(0),
            "0.05 s" => Wait.Seconds(0.05f),
            "fixed step" => Wait.FixedStep,
            "end of frame" => Wait.EndOfFrame,
            "open door" => new Door(),
            "nested, ends at once" => Count("", 0),
            "ended routine" => m_Host.StartRoutine(Count("", 0)),
            _ => m_Host.StartRoutine(Throw()),
        };
        // This runs up to the wait before the first tick, so a count of 0 means the wait was over
        // inside StartRoutine. At 60 frames a second, 0.05 s makes 3 frames.
        m_Host.StartRoutine(WaitFor("on", what));
        int frames = 0;
        // The limit of 10 turns a wait that never ends into a failed comparison instead of a test
        // that hangs.
        while (!m_Told.Contains("on") && frames < 10)
        {
            Tick();
            frames++;
        }
        Assert.Equal(frame, frames);
        TakeLog();
    }

    [Fact]
    public void A_door_is_asked_again_each_frame_and_one_wait_serves_twice()
    {
        Door door = new() { KeepWaiting = true };
        m_Host.StartRoutine(WaitFor("through", door));
        Tick(5);
        Assert.Equal("", m_Told.Take());
        door.KeepWaiting = false;
        Tick();
        Assert.Equal("through", m_Told.Take());

        // One wait object is yielded three times, so its second has to be counted anew for each
        // yield and not from when it was made.
        m_Host.StartRoutine(Count("s", 3, Wait.Seconds(1)));
        // One second is 60 frames. After 59 nothing may have happened, and 2 more leave a frame to
        // spare for rounding.
        Tick(59);
        Assert.Equal("s0", m_Told.Take());
        Tick(2);
        Assert.Equal("s1", m_Told.Take());
        Tick(60);
        Assert.Equal("s2", m_Told.Take());
    }

    [Fact]
    public void Who_waits_for_a_routine_goes_on_in_the_same_frame_however_it_ended()
    {
        Routine a = m_Host.StartRoutine(Count("a", 2))!;
        m_Host.StartRoutine(WaitFor("after a", a));
        // The second tick ends a and also lets the one waiting for it go on, without a frame
        // between them.
        Tick(2);
        Assert.Equal("a0 a1 a! (a) after a", m_Told.Take());

        Routine stopped = m_Host.StartRoutine(Count("b", 9))!;
        m_Host.StartRoutine(WaitFor("after b", stopped));
        // Stop runs the finally block at once, so (b) is told without a tick, but the waiting
        // routine goes on only with the next one.
        stopped.Stop();
        Assert.Equal("b0 (b)", m_Told.Take());
        Tick();
        Assert.Equal("after b", m_Told.Take());
    }

    [Fact]
    public void Stopping_from_inside_runs_on_to_the_next_wait_and_ends_the_innermost_first()
    {
        m_Host.StartRoutine(this.Count("b", 9));
        // No name was given at the start, so the routine goes by the name of its iterator method;
        // the next one is started under a name of its own.
        m_Host.StopRoutines(nameof(Count));
        Assert.Equal("b0 (b)", m_Told.Take());
        m_Host.StartRoutine(Outer(), "outer");
        Tick();
        // The stop comes from inside Inner, which can't be cut off in the middle of a step. It
        // runs on to its next wait, and then the finally blocks run from the inside out: (i)
        // before (outer).
        Assert.Equal("i0 after-stop (i) (outer)", m_Told.Take());
        Tick(3);
        Assert.Equal("", m_Told.Take());

        IEnumerator Outer()
        {
            try
            {
                yield return Inner();
                m_Told.Add("never");
            }
            finally
            {
                m_Told.Add("(outer)");
            }
        }

        IEnumerator Inner()
        {
            try
            {
                m_Told.Add("i0");
                yield return null;
                m_Host.StopRoutines("outer");
                m_Told.Add("after-stop");
                yield return null;
                m_Told.Add("never");
            }
            finally
            {
                m_Told.Add("(i)");
            }
        }
    }

    [Fact]
    public void A_loop_that_never_waits_lets_the_frame_go_on()
    {
        int rounds = 0;
        // Its wait is over as soon as it is asked for, so the loop would never hand the frame back
        // by itself. The engine has to break it off, log that and go on with it in the next frame.
        Routine restless = m_Host.StartRoutine(Restless())!;
        m_Host.StartRoutine(Count("a", 1));
        Tick();
        Assert.Equal("a0 a! (a)", m_Told.Take());
        Assert.Contains("routine Restless of 'host' has gone on", Assert.Single(TakeLog()));
        int before = rounds;
        Tick();
        Assert.True(rounds > before && !restless.HasEnded);
        restless.Stop();
        // Each Endless yields another one before doing anything else, so the nesting has to be cut
        // at some depth. Unlike the restless routine, this one is ended for good.
        Assert.True(m_Host.StartRoutine(Endless())!.HasEnded);
        Assert.Contains("inside each other without end", Assert.Single(TakeLog()));
        // Repeats of the first message aren't logged one by one; they are summed up in a single
        // line after about a second.
        Tick(61);
        Assert.EndsWith("(and 2 more like it)", Assert.Single(TakeLog()));

        IEnumerator Restless()
        {
            while (true)
            {
                rounds++;
                yield return Wait.Until(static () => true);
            }
        }

        IEnumerator Endless()
        {
            yield return Endless();
        }
    }

    sealed class Early : Component
    {
        public Action? Then;

        protected override void Wake() => Then!();
    }

    [Fact]
    public void One_started_on_an_object_that_never_woke_ends()
    {
        SceneObject root = new("root") { IsActive = false };
        Host child = new SceneObject("child", root).Add<Host>();
        // Then can be set after Add because root is inactive and Early hasn't woken yet. Switching
        // root on calls it while child still hasn't woken, and it switches root off again before
        // child gets its turn.
        root.Add<Early>().Then = () =>
        {
            child.StartRoutine(Count("a", 100));
            root.IsActive = false;
        };
        root.IsActive = true;
        Tick(2);
        Assert.Equal("a0 (a)", m_Told.Take());
    }

    [Fact]
    public void Routines_end_with_their_object_but_not_with_their_component()
    {
        m_Host.StartRoutine(Count("a", 100));
        // Switching off the component leaves the routine running, as a1 shows. Switching off the
        // object ends it at once, without a tick.
        m_Host.IsEnabled = false;
        Tick();
        Assert.Equal("a0 a1", m_Told.Take());
        m_Host.SceneObject.IsActive = false;
        Assert.Equal("(a)", m_Told.Take());
        // On an inactive object nothing starts: the result is null, b tells nothing and one
        // message is logged.
        Assert.Null(m_Host.StartRoutine(Count("b", 1)));
        Assert.Single(TakeLog());
        m_Host.SceneObject.IsActive = true;
        // Switching the object on again doesn't revive the routine that was ended.
        Tick(2);
        Assert.Equal("", m_Told.Take());
    }
}
