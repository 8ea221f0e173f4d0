/*
 * Loads mesh animations by name through the one MeshLoader and checks order, cancelling and
 * release, then plays them on single animators and in a MeshSet. The constructor stores a, b and
 * c, whereas broken is a known name with nothing behind it, so loading it fails. Loaded tells
 * which names have been read since it was last asked, and a Listener on each animator writes its
 * frames, plays and stops to m_Told.
 */
using System.Collections;
using System.Runtime.CompilerServices;
using DezoEngine;

namespace Tests.Navigation;

public sealed class MeshLoaderTests : TestSession
{
    readonly Diary m_Told = [];
    readonly StoredContent m_Content;

    public MeshLoaderTests()
    {
        m_Content = new([], "a", "b", "c", "broken");
        foreach (string name in (string[])["a", "b", "c"])
        {
            MeshAnimationAsset animation = MakeAnimation(name, 8, 1);
            foreach (MeshAsset? mesh in animation.Meshes)
                Assets.Adopt(mesh!.Mesh!.Name, mesh);
            m_Content.PutNamed(name, animation);
        }
    }

    static MeshLoader Loader => MeshLoader.Instance!;

    /// <summary>What has been loaded, in that order.</summary>
    string Loaded() => string.Join(' ', m_Content.TakeReads().Where(static name => name.Length == 1));

    /// <summary>
    /// Add makes components without arguments, so there is a second constructor, and MakeAnimator
    /// puts the test's diary in Told afterwards.
    /// </summary>
    sealed class Listener(List<string> told) : Component, IMeshAnimatorDelegate
    {
        public Listener() : this([]) { }
        public List<string> Told = told;
        public void OnMeshAnimatorFrame(MeshAnimator animator) => Told.Add($"{animator.CurrentFrame}");
        public void OnMeshAnimatorPlay(MeshAnimator animator) => Told.Add("play");
        public void OnMeshAnimatorStop(MeshAnimator animator) => Told.Add("stop");
    }

    static MeshAnimationAsset MakeAnimation(string name, int frames, float duration) => new()
    {
        Name = name,
        Duration = duration,
        Meshes = [.. Enumerable.Range(0, frames).Select(frame => new MeshAsset { Mesh = new Mesh($"{name}{frame}") })],
    };

    /// <summary>
    /// The listener has the diary before the object enters the scene, so nothing told on waking is
    /// lost.
    /// </summary>
    MeshAnimator MakeAnimator(string name, MeshAnimationAsset? animation = null, SceneObject? parent = null)
    {
        SceneObject home = SceneObject.OffStage(name);
        MeshAnimator animator = home.Add<MeshAnimator>();
        animator.AnimationAsset = animation;
        home.Add<Listener>().Told = m_Told;
        if (parent is null)
            Scene.Active.Add(home);
        else
            home.Transform.SetParent(parent.Transform);
        return animator;
    }

    [Fact]
    public void The_most_important_comes_first_then_the_latest_and_a_failure_holds_up_nobody()
    {
        MeshLoadOperation a = Loader.Load("a"), broken = Loader.Load("broken", 3);
        // Gives b a later time than a. Both have the same priority, so only the time can put b
        // first.
        Time.Skip(TimeSpan.FromSeconds(1));
        MeshLoadOperation b = Loader.Load("b"), c = Loader.Load("c", -10);
        // Asking again gives the same operation and can raise its priority, here from -10 to 5,
        // but the 0 on the next line doesn't lower it.
        Assert.Same(c, Loader.Load("c", 5));
        Assert.Equal(5, Loader.Load("c", 0).Priority);
        // a has the lowest priority and the earliest time, so the rest has been dealt with once it
        // is done.
        Until("all are loaded", () => !a.KeepWaiting);
        Assert.Equal("c b a", Loaded());
        Assert.Equal(("a", "b", "c", null), (a.Asset?.Name, b.Asset?.Name, c.Asset?.Name, broken.Asset));
        Assert.Equal("broken can't be loaded: there is nothing of that name", TakeLog().Single());
        Tick();
        Assert.Empty(Loader.ActiveOperations);

        // Turned round, the order begins with the lowest priority, and a comes before b as the
        // earlier of two equals. broken has 3 and c has 5.
        MeshLoadOperation.PrioritySortOrder = MeshLoadOperation.TimestampSortOrder = MeshLoadOperationSortOrder.Ascending;
        Assert.Equal([a, b, broken, c], new[] { c, broken, b, a }.Order());
    }

    [Fact]
    public void What_is_cancelled_ends_at_once_and_can_be_asked_for_again()
    {
        MeshLoadOperation a = Loader.Load("a", 1), b = Loader.Load("b");
        // Enough for a, the more important, to be read but not finished. So a is among the reads
        // and still has no asset, while b is never read.
        Tick(2);
        Loader.CancelAllLoadOperations();
        MeshLoadOperation c = Loader.Load("c");
        Tick(10);
        Assert.Equal("a c", Loaded());
        Assert.Equal((null, null, MeshLoadOperationState.Done), (a.Asset, b.Asset, c.State));
        // The cancelled operation is taken up again instead of a new one being made.
        Assert.Same(a, Loader.Load("a"));
        Until("a is loaded", () => a.Asset is not null);
    }

    [Fact]
    public void An_animator_gets_its_animation_even_while_it_is_switched_off()
    {
        MeshAnimator animator = MakeAnimator("animator");
        // With neither an animation nor a name there is nothing to wait for.
        Assert.Null(animator.Load());
        (animator.IsAsync, animator.AnimationAssetGuid) = (true, "a");
        animator.SceneObject.IsActive = false;
        IWaitable? wait = null;
        bool wasThere = false;
        // Runs on the loader, because the animator's own object is switched off. It gets as far as
        // its first yield at once, so wait is set when the next line compares it.
        Loader.StartRoutine(WaitForIt());
        Assert.Same(wait, animator.Load(5));
        Until("the wait is over", () => !animator.IsLoading);
        // Lets the routine go on after its wait and note whether the animation was there.
        Tick();
        Assert.True(wasThere);
        animator.SceneObject.IsActive = true;
        animator.Jump(2);
        Assert.Equal("a2", animator.MeshFilter.SharedMesh!.Name);

        animator.Unload();
        Assert.Null(animator.MeshFilter.SharedMesh);
        animator.AnimationAssetGuid = "b";
        animator.Load();
        // Unloading in the midst of loading calls it off; b must not turn up during the ten ticks.
        animator.Unload();
        Tick(10);
        Assert.False(animator.IsLoaded || animator.IsLoading);

        IEnumerator WaitForIt()
        {
            wait = animator.Load();
            yield return wait;
            wasThere = animator.IsLoaded;
        }
    }

    [Fact]
    public void What_nobody_holds_is_let_go()
    {
        int releases = 0;
        Loader.OnUnloadUnusedAssets = () =>
        {
            releases++;
            return null;
        };
        LoadAndForget();
        // The ticks before the collection let the loader part with the finished operation, and
        // those after it let it notice that the asset is gone.
        Tick(2);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        Tick(2);
        Assert.Equal(1, releases);
        Assert.Null(Loader.Find("a"));

        // Kept out of line so that no local variable of the test still holds the operation, and
        // with it the asset, when the garbage is collected.
        [MethodImpl(MethodImplOptions.NoInlining)]
        void LoadAndForget()
        {
            MeshLoadOperation operation = Loader.Load("a");
            Until("a is loaded", () => !operation.KeepWaiting);
        }
    }

    /// <summary>Eight frames in a second, told for nearly one and a half.</summary>
    [Theory]
    [InlineData(0, 8, "play 0 1 2 3 4 5 6 7 stop")]
    [InlineData(1, 8, "play 0 1 2 3 4 5 6 7 8 9 10 11")]
    [InlineData(-5, 8, "play 0 1 2 3 4 5 6 7 0 1 2 3")]
    [InlineData(-1, 1, "play 0")]
    public void A_flip_book_counts_through_its_passes(int loop, int frames, string expected)
    {
        MeshAnimator animator = MakeAnimator("animator", MakeAnimation("m", frames, 1));
        animator.Loop = loop;
        animator.Play();
        // 88 / 60 seconds at 8 frames a second are 11.7, so the last frame told is 11. With a loop
        // of 1 the frame counts on into the next pass while CurrentIndex begins again, at 11 - 8 =
        // 3; with -5 the frame begins again, too. A single page is told just once.
        Tick(88);
        Assert.Equal(expected, m_Told.Take());
        Assert.Equal($"m{animator.CurrentIndex}", animator.MeshFilter.SharedMesh!.Name);
        // What can't be seen doesn't go on.
        animator.MeshRenderer.IsEnabled = false;
        Tick(60);
        Assert.Equal("", m_Told.Take());
    }

    [Fact]
    public void One_animator_of_a_set_is_shown()
    {
        SceneObject home = new("home"), trap = new("Trap", home);
        MeshAnimator[] all = [.. ((string[])["Idle", "Hit", "Done"]).Select(name => MakeAnimator(name, MakeAnimation(name, 8, 1), trap))];
        all[0].Play();
        all[1].Play();
        m_Told.Take();
        // The set shows its first animator and stops the others as soon as it is added: Idle plays
        // on, and the one "stop" is Hit's.
        MeshSet set = home.Add<MeshSet>();
        Assert.Equal("stop", m_Told.Take());
        Assert.Equal([true, false, false], all.Select(animator => animator.MeshRenderer.IsEnabled));
        set.Play("Trap/Hit");
        Assert.Equal("stop play 0", m_Told.Take());
        Assert.Equal([false, true, false], all.Select(animator => animator.MeshRenderer.IsEnabled));
        // A key that isn't there stops and hides what was shown, but ActiveElement stays with the
        // last one found.
        set.Play("Trap/Nothing");
        Assert.Equal([false, false, false], all.Select(animator => animator.MeshRenderer.IsEnabled));
        Assert.Equal(("Trap/Hit", false), (set.ActiveElement!.Key, all[1].IsPlaying));
    }
}
