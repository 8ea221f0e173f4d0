/*
 * Tests coroutines that are started under a key and are waited for or stopped together.
 * CoroutineRunner starts them and its GroupHelper knows which keys are running. The routines write
 * their steps in m_Steps: Follow("b", 2) notes b0 when it is started and then b1 and b2, one in
 * each tick, so the order of the notes shows who ran when.
 */
using System.Collections;
using DezoCrew.Utils.Coroutines;

namespace Tests.Crew;

public sealed class RoutineGroupTests : TestSession
{
    readonly CoroutineRunner m_Runner;
    readonly Diary m_Steps = [];

    public RoutineGroupTests() => m_Runner = CoroutineRunner.Instance!;

    /// <summary>
    /// Belongs to the runner of the constructor, even after that one is destroyed and
    /// CoroutineRunner.Instance is another.
    /// </summary>
    CoroutineGroupHelper Groups => m_Runner.GroupHelper;

    [Fact]
    public void A_group_lasts_until_its_last_routine_has_ended()
    {
        // Without a running routine there is nothing to wait for, and the result is null.
        Assert.Null(Groups.WaitForCoroutine("hat"));
        Routine short1 = m_Runner.StartGroupedCoroutine("hat", m_Steps.Follow("a", 0))!;
        m_Runner.StartGroupedCoroutine("hat", m_Steps.Follow("b", 2));
        Routine all = Groups.WaitForCoroutine("hat")!;
        Assert.Equal("a0 b0", m_Steps.Take());
        Tick();
        // After one tick the shorter routine is over, but the key and whoever waits for it last as
        // long as b.
        Assert.True(short1.HasEnded && Groups.IsRunningCoroutine("hat") && !all.HasEnded);
        Tick(3);
        Assert.True(all.HasEnded);
        Assert.False(Groups.IsRunningCoroutine("hat"));
        Assert.Equal("b1 b2", m_Steps.Take());
    }

    [Fact]
    public void Whoever_stops_a_group_stops_all_of_it_and_nothing_else()
    {
        IEnumerator Assemble()
        {
            // The outer routine waits for one of its own group, so stopping must end both;
            // otherwise "never" would be noted.
            yield return m_Runner.StartGroupedCoroutine("hat", m_Steps.Follow("inner", 9));
            m_Steps.Add("never");
        }
        m_Runner.StartGroupedCoroutine("hat", Assemble());
        m_Runner.StartGroupedCoroutine("shoe", m_Steps.Follow("other", 2));
        Tick();
        // Drops the steps from before the stop, so that only what runs afterwards is compared.
        m_Steps.Clear();
        m_Runner.StopGroupedCoroutine("hat");
        Assert.False(Groups.IsRunningCoroutine("hat"));
        // The key is free at once, and what is over doesn't take it from the next.
        m_Runner.StartGroupedCoroutine("hat", m_Steps.Follow("next", 1));
        Tick(3);
        Assert.Equal("next0 other2 next1", m_Steps.Take());
    }

    [Fact]
    public void A_group_can_be_stopped_from_within_a_first_step()
    {
        m_Runner.StartGroupedCoroutine("hat", m_Steps.Follow("a", 9));
        // Here the group is stopped while StartGroupedCoroutine is still running the first step.
        // It must return the routine all the same, and not register it afterwards.
        Routine itself = m_Runner.StartGroupedCoroutine("hat", m_Steps.Follow("b", 9, () => m_Runner.StopGroupedCoroutine("hat")))!;
        Assert.False(Groups.IsRunningCoroutine("hat"));
        Tick(3);
        Assert.True(itself.HasEnded);
        Assert.Equal("a0 b0", m_Steps.Take());
    }

    [Fact]
    public void However_a_routine_fails_its_group_ends_and_the_next_runner_starts_afresh()
    {
        m_Runner.StartGroupedCoroutine("hat", m_Steps.Follow("a", 1, () => throw new InvalidOperationException("a torn seam")));
        m_Runner.StartGroupedCoroutine("coat", m_Steps.Follow("b", 9));
        m_Runner.StartGroupedCoroutine("sock", m_Steps.Follow("c", 9));
        Tick(2);
        // The exception ends up in the log, once, and doesn't reach whoever ticks.
        Assert.Contains("a torn seam", Assert.Single(TakeLog()));
        Assert.False(Groups.IsRunningCoroutine("hat"));
        Groups.StopAllCoroutinesExcept("coat");
        Assert.True(Groups.IsRunningCoroutine("coat") && !Groups.IsRunningCoroutine("sock"));

        m_Runner.SceneObject.Destroy();
        Tick();
        Assert.False(Groups.IsRunningCoroutine("coat"));
        // Asking for the instance after the runner is destroyed makes a new one.
        Assert.NotSame(m_Runner, CoroutineRunner.Instance);
        Assert.Equal("DezoCrew.Utils.Coroutines.CoroutineRunner", CoroutineRunner.Instance!.SceneObject.Name);
    }
}
