/*
 * Checks both ways between the main thread and others: changing the tree from another thread is
 * refused with a hint to MainThread.Post, and a routine can wait for a BackgroundWork and go on
 * with its outcome. ElsewhereCaught runs a deed on a second thread, while Reader waits in a
 * routine and keeps the result or the name of the error.
 */
using System.Collections;

namespace Tests.Engine;

public sealed class ThreadTests : TestSession
{
    sealed class Reader : Component
    {
        public string Answer = "";

        public IEnumerator Read(BackgroundWork<string> page)
        {
            yield return page;
            Answer = page.Result ?? page.Error!.GetType().Name;
        }
    }

    static Exception? ElsewhereCaught(Action deed)
    {
        Exception? caught = null;
        // An exception left uncaught on the second thread would end the process, so it is recorded
        // there. Join makes sure that caught is set before it is read.
        Thread other = new(() => caught = Record.Exception(deed));
        other.Start();
        other.Join();
        return caught;
    }

    [Fact]
    public void Another_thread_is_kept_away_from_the_tree_and_can_hand_its_work_over()
    {
        SceneObject toy = new("toy"), box = new("box");
        Reader reader = toy.Add<Reader>();
        Action[] deeds =
        [
            () => _ = new SceneObject("toy"), () => toy.Add<Reader>(), () => toy.IsActive = false, () => reader.IsEnabled = false, () => toy.Transform.Parent = box.Transform,
            () => toy.Transform.SiblingIndex = 1, () => toy.Transform.Position = Vector3.One, () => toy.Transform.Pivot = default, toy.Destroy, toy.DestroyNow, toy.KeepAcrossLoads,
        ];
        Assert.All(deeds, deed => Assert.Contains("hand that over with MainThread.Post", ElsewhereCaught(deed)?.Message));
        Assert.True(reader.IsOn && toy.Parent is null && toy.Transform is { Position: { X: 0 }, SiblingIndex: 0 });

        // Posting succeeds at once, but the deed runs only in the next Tick, so the toy is still
        // active before it.
        Assert.Null(ElsewhereCaught(() => MainThread.Post(() => toy.IsActive = false)));
        Assert.True(toy.IsActive);
        Tick();
        Assert.False(toy.IsActive);
    }

    [Fact]
    public void A_routine_waits_for_what_comes_from_outside()
    {
        TaskCompletionSource<string> network = new();
        // One work ends when the test says so, one fails at once, and one ends only by being
        // stopped.
        BackgroundWork<string> page = new(_ => network.Task), broken = new(static _ => throw new IOException("no network")), endless = new(static async stop =>
        {
            await Task.Delay(Timeout.Infinite, stop);
            return "";
        });
        Reader[] readers = [.. ((BackgroundWork<string>[])[page, broken, endless]).Select(static waited =>
        {
            Reader reader = new SceneObject("reader").Add<Reader>();
            reader.StartRoutine(reader.Read(waited));
            return reader;
        })];
        Tick(3);
        Assert.Equal("", readers[0].Answer);
        network.SetResult("hello");
        endless.Stop();
        // Threads take their own time, which frames don't measure.
        SpinWait.SpinUntil(() =>
        {
            Tick();
            return Array.TrueForAll(readers, static reader => reader.Answer != "");
        }, TimeSpan.FromSeconds(10));
        // Task.Delay throws TaskCanceledException when stopped, but the work reports the plain
        // OperationCanceledException.
        Assert.Equal(["hello", nameof(IOException), nameof(OperationCanceledException)], readers.Select(static reader => reader.Answer));
    }
}
