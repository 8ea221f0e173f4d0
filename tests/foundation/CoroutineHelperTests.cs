/*
 * Pins down how CoroutineHelper ties running jobs to string keys: when a key is taken, when it
 * becomes free, and who may free it. The constructor gives each test a fresh host object with a
 * helper on it, and routines from the diary record their progress. Starting a job runs its first
 * step inside the call, and each Tick brings the later ones. The expected strings therefore show
 * both the order of steps and the frame they fell in.
 */
using System.Collections;
using DezoUtils;

namespace Tests.Foundation;

public sealed class CoroutineHelperTests : TestSession
{
    sealed class Host : Component;

    readonly Host m_Host;
    readonly CoroutineHelper m_Jobs;
    /// <summary>
    /// Follow("a", 2) writes a0 at the start and then a1 and a2, one a frame. Take also empties the
    /// diary, so each check sees only what came since the last one.
    /// </summary>
    readonly Diary m_Steps = [];

    public CoroutineHelperTests()
    {
        m_Host = new SceneObject("host").Add<Host>();
        m_Jobs = new CoroutineHelper(m_Host);
    }

    [Fact]
    public void A_key_that_runs_is_not_started_again()
    {
        Routine? first = m_Jobs.StartCoroutine("up", m_Steps.Follow("a", 2));
        // The key is taken, so b never writes a step. The caller still gets a routine that it can
        // wait for, and it has ended along with the first.
        Routine? second = m_Jobs.StartCoroutine("up", m_Steps.Follow("b", 2));
        Assert.False(m_Jobs.IsRunningCoroutine("Up"));
        Tick(4);
        Assert.Equal("a0 a1 a2", m_Steps.Take());
        Assert.True(first!.HasEnded && second!.HasEnded);
        Assert.False(m_Jobs.IsRunningCoroutine("up"));
        Assert.Null(m_Jobs.WaitForCoroutine("up"));
    }

    [Fact]
    public void A_job_that_ends_at_once_holds_its_key_until_the_next_frame()
    {
        Assert.NotNull(m_Jobs.StartCoroutine("one", m_Steps.Follow("a", 0)));
        // Even an empty list of routines takes the key for the rest of the frame, so callers see
        // the same behaviour however little there is to do.
        Assert.NotNull(m_Jobs.StartCoroutine("none", []));
        Assert.True(m_Jobs.IsRunningCoroutine("one") && m_Jobs.IsRunningCoroutine("none"));
        Tick();
        Assert.False(m_Jobs.IsRunningCoroutine("one") || m_Jobs.IsRunningCoroutine("none"));
    }

    [Fact]
    public void Several_routines_hold_the_key_until_the_last_has_ended()
    {
        // After two ticks a and c have nothing left to write but b still owes b3, so the key must
        // stay taken.
        m_Jobs.StartCoroutine("all", [m_Steps.Follow("a", 1), m_Steps.Follow("b", 3), m_Steps.Follow("c", 0)]);
        Assert.Equal("a0 b0 c0", m_Steps.Take());
        Tick(2);
        Assert.True(m_Jobs.IsRunningCoroutine("all"));
        Tick(2);
        Assert.False(m_Jobs.IsRunningCoroutine("all"));
        Assert.Equal("a1 b1 b2 b3", m_Steps.Take());

        m_Jobs.StartCoroutine("all", [m_Steps.Follow("a", 5), m_Steps.Follow("b", 5)]);
        // Stopping the key has to reach each routine under it: neither a1 nor b1 may turn up.
        m_Jobs.StopCoroutine("all");
        Tick(2);
        Assert.Equal("a0 b0", m_Steps.Take());
    }

    [Fact]
    public void A_job_can_stop_itself_and_make_room_for_the_next()
    {
        IEnumerator Replaced()
        {
            yield return null;
            // Stopping does not cut off the step in progress; the body runs on to its next yield,
            // which is how it can start its successor. It is not resumed after that, so "never"
            // stays out of the diary.
            m_Jobs.StopCoroutine("load");
            m_Jobs.StartCoroutine("load", m_Steps.Follow("b", 3));
            yield return null;
            m_Steps.Add("never");
        }
        m_Jobs.StartCoroutine("load", Replaced());
        Tick(3);
        Assert.Equal("b0 b1 b2", m_Steps.Take());
        Assert.True(m_Jobs.IsRunningCoroutine("load"));
        Tick(2);
        Assert.False(m_Jobs.IsRunningCoroutine("load"));
    }

    [Fact]
    public void A_job_that_stops_itself_in_its_first_step_frees_nobody_elses_key()
    {
        // The first step runs before StartCoroutine returns, so this stop comes in the middle of
        // the start, and the caller gets null. The routine still goes on to a1; its end must not
        // free the key that b has taken meanwhile.
        Assert.Null(m_Jobs.StartCoroutine("load", m_Steps.Follow("a", 1, () => m_Jobs.StopCoroutine("load"))));
        m_Jobs.StartCoroutine("load", m_Steps.Follow("b", 3));
        Tick(2);
        Assert.True(m_Jobs.IsRunningCoroutine("load"));
        Assert.Equal("a0 b0 a1 b1 b2", m_Steps.Take());
    }

    [Fact]
    public void However_a_job_fails_its_key_is_free()
    {
        m_Jobs.StartCoroutine("a", m_Steps.Follow("a", 1, () => throw new InvalidOperationException("broken toy")));
        Tick();
        Assert.False(m_Jobs.IsRunningCoroutine("a"));

        m_Jobs.StartCoroutine("b", m_Steps.Follow("b", 9));
        // Deactivating the host frees the key at once, without a tick. A start on the inactive
        // host returns null and must not leave the key taken.
        m_Host.SceneObject.IsActive = false;
        Assert.False(m_Jobs.IsRunningCoroutine("b"));
        Assert.Null(m_Jobs.StartCoroutine("b", m_Steps.Follow("b", 9)));
        Assert.False(m_Jobs.IsRunningCoroutine("b"));
        Assert.Equal(2, TakeLog().Length);
    }

    [Fact]
    public void All_but_one_can_be_stopped()
    {
        m_Jobs.StartCoroutine("Auto", m_Steps.Follow("a", 9));
        m_Jobs.StartCoroutine("auto", m_Steps.Follow("b", 9));
        // The wait has to be fetched while the job runs, as a free key gives null. It notices the
        // stop only on the next tick. "Auto" and "auto" are two keys, because case counts.
        Routine wait = m_Jobs.WaitForCoroutine("auto")!;
        m_Jobs.StopAllCoroutinesExcept("Auto");
        Assert.True(m_Jobs.IsRunningCoroutine("Auto"));
        Assert.False(m_Jobs.IsRunningCoroutine("auto") || wait.HasEnded);
        Tick();
        Assert.True(wait.HasEnded);
        m_Jobs.StopAllCoroutines();
        Assert.False(m_Jobs.IsRunningCoroutine("Auto"));
    }
}
