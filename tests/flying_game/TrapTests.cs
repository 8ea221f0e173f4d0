using DezoEngine;
using Quillory.Actions.Hints;
using Quillory.Actions.Traps;
using Quillory.Actions.Traps.Conditions;
using Quillory.Cameras;
using Quillory.Flows;
using Quillory.Players;

namespace Tests.FlyingGame;

/// <summary>Whatever a trap does with the flyer, the child has it back in the end.</summary>
public sealed class TrapTests : ActionStage
{
    /// <summary>Hears the pictures whose sounds are played.</summary>
    sealed class Listener : Component, IMeshAnimatorDelegate
    {
        public List<int> Heard { get; } = [];

        public void OnMeshAnimatorFrame(MeshAnimator animator) => Heard.Add(animator.CurrentFrame);
        public void OnMeshAnimatorPlay(MeshAnimator animator) { }
        public void OnMeshAnimatorStop(MeshAnimator animator) { }
    }

    TrapController BuildTrap(string? hit, int exit = -1, int earlyExit = -1) => Build<TrapController, FixedFlow, TrapLoader>(Entry, places =>
    {
        places.Add<SnapToNextElementCondition>();
        places.Add<ReleaseOnEveryElementCondition>();
        places.Add<IdleWhenCurrentElementNotTriggeredCondition>();
        AddPlace(places, "Element1", hit, exit, earlyExit);
    });

    void FlyInto(TrapController trap)
    {
        FlyInto(trap.Transform.Position, "the trap has noticed the flyer", () => trap.State != TrapState.Idle);
        Assert.Equal(PlayerState.Snapping, Player.State);
    }

    void UntilReady(TrapController trap)
    {
        Until("the flyer is out", () => IsFree);
        Assert.Equal(Exit.X, Player.Transform.Position.X, 0.1f);
        Assert.Equal(CameraState.Player, Rig.State);
        Until("the trap is ready again", () => trap.State == TrapState.Idle);
    }

    [Theory]
    [InlineData("10", 6)]
    [InlineData("10", 0)]
    [InlineData("10", -1)]
    [InlineData("10", 99)]
    [InlineData("1", -1)]
    [InlineData("1", 5)]
    [InlineData(null, 3)]
    public void It_lets_go_however_much_it_has_to_show(string? hit, int exit)
    {
        TrapController trap = BuildTrap(hit, exit);
        for (int round = 0; round < 2; round++)
        {
            FlyInto(trap);
            UntilReady(trap);
        }
    }

    [Theory]
    [InlineData(TrapState.Snap)]
    [InlineData(TrapState.Trapped)]
    [InlineData(TrapState.Released)]
    [InlineData(TrapState.Done)]
    public void It_lets_go_and_catches_again_when_it_went_out_of_sight(TrapState moment)
    {
        TrapController trap = BuildTrap("20", exit: 10);
        FlyInto(trap);
        Until($"it is {moment}", () => trap.State == moment);
        Show(trap, isSeen: false);
        UntilReady(trap);
        Until("its pictures have gone", () => !trap.Flow!.Next!.IsLoaded);
        Player.Move(Entry);
        Play(2);
        Assert.Equal((TrapState.Idle, true), (trap.State, IsFree));

        Show(trap, isSeen: true);
        Until("it catches again", () => trap.State != TrapState.Idle);
        UntilReady(trap);
    }

    /// <summary>All of it, or only the place where the flyer is.</summary>
    [Theory]
    [InlineData(TrapState.Snap, false)]
    [InlineData(TrapState.Snap, true)]
    [InlineData(TrapState.Trapped, false)]
    [InlineData(TrapState.Trapped, true)]
    public void Nobody_stays_in_what_is_destroyed(TrapState moment, bool isAllOfIt)
    {
        TrapController trap = BuildTrap("20", exit: 10);
        FlyInto(trap);
        Until($"it is {moment}", () => trap.State == moment);
        (isAllOfIt ? trap.SceneObject : trap.Flow!.Current!.SceneObject).Destroy();
        Play(0.5f);
        Assert.Equal((true, "Idle", CameraState.Player), (IsFree, Look, Rig.State));
    }

    [Fact]
    public void What_cant_be_loaded_catches_nobody()
    {
        TrapController trap = BuildTrap("missing");
        Player.Move(Entry);
        Play(3);
        Assert.Equal((TrapState.Idle, PlayerState.Idle), (trap.State, Player.State));
        TakeLog();
    }

    /// <summary>The finger waits where the flyer will come out.</summary>
    [Fact]
    public void A_finger_pulls_the_flyer_out_and_steers_it_at_once()
    {
        TrapController trap = BuildTrap("20", exit: 19, earlyExit: 5);
        Listener listener = trap.Flow!.Next!.HitAnimator!.SceneObject.Add<Listener>();
        FlyInto(trap);
        Until("it has the flyer", () => trap.State == TrapState.Trapped);
        Vector2 finger = Rig.Camera!.SceneToScreen(Exit).AsVector2();
        Input.Post(new FingerInput(1, FingerPhase.Began, finger));
        Until("it is out", () => IsFree, limit: 0.4f);
        Assert.Equal(TrapState.Done, trap.State);
        Assert.Equal(trap.Flow!.Current!.HitAnimator!.LastIndex, trap.Flow.Current.HitAnimator.CurrentFrame);
        Assert.Equal([0, 1, 2, 3, 4, 5], listener.Heard);
        float height = Player.Transform.Position.Y;
        Input.Post(new FingerInput(1, FingerPhase.Moved, finger + new Vector2(0, 200)));
        Until("it follows the finger", () => Player.Transform.Position.Y > height + 0.5f, limit: 2);
    }

    [Fact]
    public void Nothing_catches_what_a_finger_steers()
    {
        TrapController trap = BuildTrap("10");
        Point(FingerPhase.Began);
        Until("the flyer is in the trap", () =>
        {
            Point(FingerPhase.Moved);
            return trap.Flow!.Next is { IsColliding: true, IsLoaded: true };
        });
        for (int frame = 0; frame < 30; frame++)
        {
            Point(FingerPhase.Moved);
            Tick();
        }
        Assert.Equal(TrapState.Idle, trap.State);
        Point(FingerPhase.Ended);
        Until("it catches when the finger is gone", () => trap.State != TrapState.Idle, limit: 0.1f);

        void Point(FingerPhase phase) => Input.Post(new FingerInput(1, phase, Rig.Camera!.SceneToScreen(Entry).AsVector2()));
    }

    [Fact]
    public void A_hint_shows_the_way_in_while_the_flyer_is_near_and_free()
    {
        TrapController trap = BuildTrap("20", exit: 15);
        SceneObject hint = new("hint", trap.SceneObject) { IsActive = false }, mark = new("mark", hint);
        hint.Add<Hint>();
        mark.Add<MeshFilter>().SharedMesh = Primitives.Create(Primitive.Quad);
        mark.Add<MeshRenderer>();
        HintShape shape = mark.Add<HintShape>();
        hint.IsActive = true;
        Play(2);
        Assert.Equal(HintState.Hide, shape.State);
        Player.Move(Entry - new Vector3(1.15f, 0, 0));
        Until("it is seen", () => shape.State == HintState.Show, limit: 3);
        Play(1);
        Assert.Equal((TrapState.Idle, HintState.Show, Entry.X), (trap.State, shape.State, mark.Transform.Position.X));
        trap.SceneObject.IsActive = false;
        Tick();
        trap.SceneObject.IsActive = true;
        Until("it is seen again", () => shape.State == HintState.Show && mark.Find<MeshRenderer>()!.IsEnabled && mark.Transform.LocalScale.X > 0.5f * Quillory.Game.PixelsToMetersRatio, limit: 3);
        FlyInto(trap);
        Tick(2);
        Assert.Equal(HintState.Hide, shape.State);
    }

    [Fact]
    public void Whoever_is_sent_elsewhere_on_the_way_is_free()
    {
        TrapController trap = BuildTrap("10");
        FlyInto(trap);
        // Seen, it would catch the flyer again at once.
        Show(trap, isSeen: false);
        Tick(2);
        Player.Move(new(27, 8, 0));
        Tick(2);
        Assert.Equal((TrapState.Idle, CameraState.Player), (trap.State, Rig.State));
        Until("it arrives there", () => Player is { State: PlayerState.Idle, Transform.Position.X: < 27.1f });
    }

    /// <summary>As the flyer's own house does.</summary>
    [Fact]
    public void It_stays_in_until_it_is_called_and_comes_out_at_the_last_place()
    {
        TrapController trap = Build<TrapController, FixedFlow, TrapLoader>(Entry, static places =>
        {
            places.Add<SnapToNextElementCondition>();
            places.Add<ReleaseOnLastElementCondition>();
            places.Add<IdleWhenLastElementNotTriggeredCondition>();
            for (int i = 1; i <= 3; i++)
                AddPlace(places, $"Element{i}", "10", exit: 5);
        });
        FlyInto(trap);
        for (int place = 1; place <= 2; place++)
        {
            Until("it waits inside", () => trap.State == TrapState.Done);
            Play(3);
            Assert.Equal(($"Element{place}", PlayerState.Trapped), (trap.Flow!.Current!.Name, Player.State));
            Touch(0.1f, 0.1f);
            Tick();
            Lift();
            Tick();
        }
        UntilReady(trap);
    }

    [Fact]
    public void A_move_that_needs_a_place_says_so_when_there_is_none()
    {
        TrapController trap = BuildTrap("10");
        foreach ((string name, Action call) in ((string, Action)[])[("Snap", trap.Snap), ("Trap", trap.Trap), ("Done", trap.Done)])
            Assert.Equal($"Cannot call TrapController.{name}() when Flow.Current is null", Assert.Throws<InvalidOperationException>(call).Message);
        Assert.Equal(TrapState.Idle, trap.State);
    }
}
