/*
 * Drives MeshAnimator through counted ticks, sixty to the second, and checks what it tells and
 * shows. MakeAnimator adds an observer that writes each play, stop and new index to m_Told, and
 * Shown lists the active children with the names of their meshes. Take hands over what was written
 * and empties the diary, so a test calls it once before the stretch that it wants to see. The last
 * tests put several animators under a multiplexer and a pool.
 */
using DezoMesh;

namespace Tests.Navigation;

public sealed class MeshAnimatorTests : TestSession
{
    /// <summary>
    /// Shared by the animators of a test, so what several of them tell stands in one order of time.
    /// </summary>
    readonly Diary m_Told = [];

    /// <summary>
    /// Each mesh is named after its place: "animation 3.0" is frame 3 of layer 0. The version is
    /// made of name and counts, so animations that differ in these differ in it, too.
    /// </summary>
    static MeshAnimation MakeAnimation(int frames, int framesPerSecond = 10, int layers = 1, string name = "animation")
    {
        MeshAnimation animation = new() { Name = name, FramesPerSecond = framesPerSecond };
        animation.Layers = [.. Enumerable.Range(0, layers).Select(_ => new MeshAnimationLayer())];
        animation.Frames = [.. Enumerable.Range(0, frames).Select(frame => new MeshAnimationFrame { Meshes = [.. Enumerable.Range(0, layers).Select(layer => new Mesh($"{name} {frame}.{layer}"))] })];
        animation.Version = $"{name} {frames} {layers}";
        return animation;
    }

    /// <summary>
    /// The object stays off stage until its observer listens, so nothing told on waking is lost.
    /// Under a parent it takes part in the parent's state, which some tests keep inactive.
    /// </summary>
    MeshAnimator MakeAnimator(MeshAnimation? animation, string name = "animator", SceneObject? parent = null)
    {
        SceneObject home = SceneObject.OffStage(name);
        home.Add<MeshAnimationSource>().Animation = animation;
        MeshAnimator animator = home.Add<MeshAnimator>();
        MeshAnimatorObserver observer = home.Add<MeshAnimatorObserver>();
        observer.JumpDelegate = _ => m_Told.Add($"{animator.CurrentIndex}");
        observer.PlayDelegate = _ => m_Told.Add("play");
        observer.StopDelegate = _ => m_Told.Add("stop");
        if (parent is null)
            Scene.Active.Add(home);
        else
            home.Transform.SetParent(parent.Transform);
        return animator;
    }

    /// <summary>
    /// A child without a mesh filter or mesh is listed with nothing after its name, as in "free ".
    /// </summary>
    static string[] Shown(MeshAnimator animator) =>
        [.. animator.Transform.Children.Where(child => child.SceneObject.IsActive).Select(child => $"{child.Name} {child.Find<MeshFilter>()?.SharedMesh?.Name}")];

    /// <summary>What an animation of 8 frames tells in half a second.</summary>
    [Theory]
    [InlineData(0, 10, MeshAnimatorDirection.Forward, false, "play 1 2 3 4 5")]
    [InlineData(5, 10, MeshAnimatorDirection.Forward, false, "play 6 7 stop")]
    [InlineData(7, 10, MeshAnimatorDirection.Forward, false, "0 play 1 2 3 4 5")]
    [InlineData(0, 10, MeshAnimatorDirection.Reverse, false, "7 play 6 5 4 3 2")]
    [InlineData(1, 10, MeshAnimatorDirection.Reverse, true, "play 0 7 6 5 4")]
    [InlineData(5, 10, MeshAnimatorDirection.Forward, true, "play 6 7 0 1 2")]
    [InlineData(0, 120, MeshAnimatorDirection.Forward, false, "play 1 2 3 4 5 6 7 stop")]
    public void It_steps_with_the_time(int from, int framesPerSecond, MeshAnimatorDirection direction, bool isLoop, string expected)
    {
        MeshAnimator animator = MakeAnimator(MakeAnimation(8, framesPerSecond));
        (animator.Direction, animator.IsLoop) = (direction, isLoop);
        // Where there is no frame left in the direction of play, Play first goes to the other end:
        // from 7 forward the 0 is told before "play", and from 0 in reverse the 7.
        animator.Jump(from);
        // Drops the entry of the jump itself.
        m_Told.Take();
        animator.Play();
        // Half a second makes five steps at 10 frames a second. At 120 two frames pass in one
        // tick, yet each is told.
        Tick(30);
        Assert.Equal(expected, m_Told.Take());
        Assert.Equal(expected.EndsWith("stop"), animator.IsComplete);
        Assert.Equal(animator.IsPlaying, animator.IsStepping);
        Assert.Equal([$"L0000 animation {animator.CurrentIndex}.0"], Shown(animator));
    }

    /// <summary>At 30 frames a second, a fixed animation counts the frames of the game's own rate, whatever time really passes.</summary>
    [Theory]
    [InlineData(60, MeshAnimatorFramerate.Fixed, 5)]
    [InlineData(-1, MeshAnimatorFramerate.Fixed, 5)]
    [InlineData(0, MeshAnimatorFramerate.Fixed, 0)]
    [InlineData(60, MeshAnimatorFramerate.Variable, 2)]
    public void The_rate_follows_frames_or_time(int targetFrameRate, MeshAnimatorFramerate framerate, int expected)
    {
        MeshAnimator animator = MakeAnimator(MakeAnimation(8, 30));
        animator.Framerate = framerate;
        Clock.TargetFrameRate = targetFrameRate;
        // Half speed tells the two rates apart. Ten ticks are then a twelfth of a second, or 2.5
        // frames at 30, so the variable rate is at 2. The fixed one takes a step every 60 / 30 = 2
        // ticks and is at 5; a target of -1 acts like 60, and with 0 it stands still.
        Clock.Scale = 0.5f;
        animator.Play();
        Tick(10);
        Assert.Equal(expected, animator.CurrentIndex);
    }

    [Fact]
    public void It_can_play_as_soon_as_it_is_there()
    {
        SceneObject stage = new("stage") { IsActive = false };
        MeshAnimator animator = MakeAnimator(MakeAnimation(8), parent: stage);
        animator.AutoPlay = true;
        Tick(7);
        Assert.Equal("", m_Told.Take());
        // Play begins here, not when AutoPlay is set; seven ticks are just over one step.
        stage.IsActive = true;
        Tick(7);
        Assert.Equal("play 1", m_Told.Take());
    }

    /// <summary>
    /// Runs an action in the midst of waking. Then has to be set before the object wakes, so it is
    /// added to an inactive one.
    /// </summary>
    sealed class Early : Component
    {
        public Action? Then;

        protected override void Wake() => Then!();
    }

    [Fact]
    public void It_plays_on_when_it_was_begun_on_an_object_that_only_wakes_later()
    {
        SceneObject room = new("room") { IsActive = false };
        MeshAnimator animator = MakeAnimator(MakeAnimation(8), parent: room);
        // Play is asked for while the room is only just waking, and the room is switched off again
        // within the same step. The animator has to remember the request until the room is active
        // for good.
        room.Add<Early>().Then = () =>
        {
            animator.Play();
            room.IsActive = false;
        };
        room.IsActive = true;
        Tick();
        room.IsActive = true;
        m_Told.Take();
        // Thirteen ticks are a little over two steps of six.
        Tick(13);
        Assert.Equal("1 2", m_Told.Take());
    }

    [Fact]
    public void It_goes_on_after_a_pause_and_stops_without_an_animation()
    {
        MeshAnimator animator = MakeAnimator(MakeAnimation(8));
        animator.Play();
        Tick(7);
        // Being switched off is a pause: IsPlaying stays true, only IsStepping ends, and the
        // twenty ticks don't count. The 7 before and the 6 after it make two steps together.
        animator.SceneObject.IsActive = false;
        Tick(20);
        Assert.Equal((true, false, 1), (animator.IsPlaying, animator.IsStepping, animator.CurrentIndex));
        animator.SceneObject.IsActive = true;
        Tick(6);
        Assert.Equal("play 1 2", m_Told.Take());

        animator.Find<MeshAnimationSource>()!.Animation = null;
        Tick();
        Assert.Equal("stop", m_Told.Take());
        Assert.Equal((0, -1, 0), (animator.CurrentIndex, animator.Duration, animator.Progress));
        Assert.Empty(Shown(animator));
    }

    [Fact]
    public void Layers_are_made_for_the_animation_and_kept_where_they_fit()
    {
        MeshAnimator animator = MakeAnimator(null);
        // Two children share a name, Foo and L0002 fit no layer of the animation to come, and free
        // has none of the components of a layer.
        foreach (string name in (string[])["L0000", "Foo", "L0001", "L0001", "L0002", "free"])
        {
            SceneObject child = new(name, animator.SceneObject);
            if (name == "free")
                continue;
            child.Add<MeshFilter>();
            child.Add<MeshAnimatorLayer>();
        }
        SceneObject[] children = [.. animator.Transform.Children.Select(child => child.SceneObject)];
        animator.Find<MeshAnimationSource>()!.Animation = MakeAnimation(2, layers: 2);
        // Of the two named L0001 the later one is taken. The others are gone after the next tick,
        // but free stays, since it is no layer.
        Assert.Equal([children[0], children[3]], animator.Layers.Select(layer => layer!.SceneObject));
        Tick();
        Assert.Equal([children[0], children[3], children[5]], animator.Transform.Children.Select(child => child.SceneObject));

        // Two changes in one frame: what the first has thrown away doesn't come back.
        animator.Find<MeshAnimationSource>()!.Animation = MakeAnimation(2, name: "small");
        animator.Find<MeshAnimationSource>()!.Animation = MakeAnimation(2, layers: 2, name: "large");
        Tick();
        // L0001 stands behind free because it is a new object; L0000 fitted both animations and
        // kept its place.
        Assert.Equal(["L0000 large 0.0", "free ", "L0001 large 0.1"], Shown(animator));

        // With true, no layer is kept: the old L0000 is switched off at once, and both new ones
        // stand behind free.
        animator.Pull(true);
        Assert.False(children[0].IsActive);
        Assert.Equal(["free ", "L0000 large 0.0", "L0001 large 0.1"], Shown(animator));
    }

    [Fact]
    public void An_animation_without_time_is_refused() =>
        Assert.Throws<ArgumentOutOfRangeException>(() => MakeAnimation(8, 0));

    [Fact]
    public void One_animator_of_many_is_shown()
    {
        SceneObject home = new("home");
        MeshAnimator own = home.Add<MeshAnimator>();
        SceneObject body = new("Body", home);
        MeshAnimator idle = MakeAnimator(MakeAnimation(8), "Idle", body), walk = MakeAnimator(MakeAnimation(8), "Walk", body);
        // Has the same key as the first Idle, which the multiplexer logs while it lists the key
        // once.
        MeshAnimator second = MakeAnimator(null, "Idle", body);
        MeshAnimatorMultiplexer multiplexer = home.Add<MeshAnimatorMultiplexer>();
        multiplexer.LayerMask = -1;
        Assert.Equal(["Body.Idle", "Body.Walk"], multiplexer.Keys);
        Assert.Contains("Body.Idle", TakeLog().Single());
        second.SceneObject.Destroy();

        multiplexer.Play(idle);
        Tick(7);
        // Solo shows one and hides the others without a play or a stop. Idle waits at 1 through
        // the twenty ticks and goes on to 2 when it is shown again.
        multiplexer.Solo(walk);
        Tick(20);
        multiplexer.Solo(multiplexer.GetAnimator("Body.Idle"));
        Tick(6);
        Assert.Equal((2, false, true), (idle.CurrentIndex, walk.SceneObject.IsActive, own.SceneObject.IsActive));
        Assert.Equal("play 1 2", m_Told.Take());
        multiplexer.Play(walk, 3);
        Assert.Equal("stop 3 play", m_Told.Take());
        // The multiplexer's own object is not among its keys, so it ends up with no animator and
        // hides both.
        multiplexer.Play(own);
        Assert.Equal((null, false, false), (multiplexer.Animator, idle.SceneObject.IsActive, walk.SceneObject.IsActive));
    }

    [Fact]
    public void The_pool_serves_each_once_and_none_twice_in_a_row()
    {
        MeshAnimatorPool pool = new SceneObject("pool").Add<MeshAnimatorPool>();
        Assert.Null(pool.NextAnimator);
        MeshAnimator[] all = [MakeAnimator(null), MakeAnimator(null), MakeAnimator(null)];
        pool.AllAnimators = [all[0]];
        // With a single animator there is no other to take, so here it may come twice in a row.
        Assert.Equal([all[0], all[0]], [pool.NextAnimator, pool.NextAnimator]);
        pool.AllAnimators = [.. all];
        // Seven rounds of three, so the comparison of neighbours also covers the passage from one
        // round to the next.
        MeshAnimator?[] served = [.. Enumerable.Range(0, 21).Select(_ => pool.NextAnimator)];
        Assert.Equal(3, served.Take(3).Distinct().Count());
        Assert.All(served.Zip(served.Skip(1)), pair => Assert.NotSame(pair.First, pair.Second));
    }
}
