using DezoEngine;
using Quillory.Players;

namespace Tests.FlyingGame;

/// <summary>What a child feels: the flyer answers at once, flies where the finger is, and never jerks or gets stuck.</summary>
public sealed class FlyingTests : FlightStage
{
    [Fact]
    public void It_turns_in_the_frame_of_the_touch_and_flies_when_it_has_turned()
    {
        float x = Player.Transform.Position.X;
        Touch(0.9f, 0.5f);
        Tick();
        Assert.Equal("IdleToTurn", Look);
        Until("it looks to the right", () => Player.DirectionCurrent > 0.5f, limit: 0.2f);
        Assert.Equal(x, Player.Transform.Position.X, 0.02f);
        Play(1);
        Assert.InRange(Player.Transform.Position.X, x + 2.5f, x + 4);
        Lift();
        Until("it looks at the child again", () => Look == "Idle", limit: 2);
        Assert.Equal(PlayerState.Idle, Player.State);
    }

    /// <summary>A finger that wanders all over the screen, near and far, up into the sky and down to the ground.</summary>
    [Fact]
    public void It_never_jerks_whatever_the_finger_does()
    {
        Touch(0.9f, 0.5f);
        Tick();
        Vector3 before = Player.Transform.Position, speed = default;
        float lap = Quillory.Game.WidthInMeters;
        for (int frame = 0; frame < 3600; frame++)
        {
            float time = frame / 60f;
            Touch(0.5f + 0.45f * MathF.Sin(time * 0.7f), 0.5f + 0.45f * MathF.Sin(time * 1.1f), FingerPhase.Moved);
            Tick();
            Vector3 way = Player.Transform.Position - before;
            way.X -= MathF.Round(way.X / lap) * lap;
            Assert.InRange(way.Length() * 60, 0, 4.3f);
            Assert.InRange((way * 60 - speed).Length(), 0, 2);
            (before, speed) = (Player.Transform.Position, way * 60);
            Assert.InRange(before.Y, 0.5f, Quillory.Game.HeightInMeters - 0.5f);
        }
    }

    /// <summary>Within 0.5 m the finger has it.</summary>
    [Theory]
    [InlineData(0.47f, true)]
    [InlineData(0.55f, false)]
    public void A_finger_that_lands_on_it_carries_it(float distance, bool carries)
    {
        Vector3 finger = Rig.Camera!.SceneToScreen(Player.Transform.Position + new Vector3(distance, 0, 0));
        Input.Post(new FingerInput(1, FingerPhase.Began, finger.AsVector2()));
        Tick();
        Assert.Equal(carries, Player.IsDragging);
        Assert.Equal(carries, Player.Transform.LocalScale.X > 1);
    }

    [Fact]
    public void Carried_to_the_top_it_stays_in_the_picture()
    {
        Player.Move(new(30, 20, 0));
        Until("it is at the top", () => Player.State == PlayerState.Idle, limit: 5);
        Play(1);
        Input.Post(new FingerInput(1, FingerPhase.Began, Rig.Camera!.SceneToScreen(Player.Transform.Position).AsVector2()));
        Play(1);
        Assert.InRange(Player.Transform.LocalScale.X, 1.2f, 1.3f);
        // It hovers a little.
        Assert.InRange(Player.Collider!.Bounds.Max.Y, 13, Quillory.Game.HeightInMeters + 0.06f);
    }

    [Fact]
    public void Left_alone_it_does_one_thing_after_another()
    {
        List<string> seen = [];
        for (int frame = 0; frame < 4000 && seen.Count < 8; frame++)
        {
            Tick();
            if (Look.StartsWith("Timeout") && (seen.Count == 0 || seen[^1] != Look))
                seen.Add(Look);
        }
        Assert.Equal(["Timeout0", "Timeout1", "Timeout2", "Timeout0", "Timeout1", "Timeout0", "Timeout2", "Timeout0"], seen);
        Until("it plays again", () => Look.StartsWith("Timeout"));
        Touch(0.5f, 0.9f);
        Tick();
        Assert.Equal("Idle", Look);
    }

    [Theory]
    [InlineData("Timeout0")]
    [InlineData("Timeout1")]
    [InlineData("Timeout2")]
    public void It_comes_at_once_when_an_action_calls_whatever_it_was_doing_by_itself(string pastime)
    {
        Until("it does something by itself", () => Look == pastime, limit: 60);
        PlayerBlocking place = new SceneObject("place", Contents).Add<PlayerBlocking>();
        place.InTransform.Position = Player.Transform.Position + new Vector3(3, 1, 0);
        float x = Player.Transform.Position.X;
        Player.Snap(place, null);
        Until("it is on its way", () => Player.Transform.Position.X > x + 0.2f, limit: 0.5f);
    }

    [Fact]
    public void An_action_calls_it_holds_it_and_lets_it_out()
    {
        PlayerBlocking place = new SceneObject("place", Contents).Add<PlayerBlocking>();
        place.InTransform.Position = new(32, 7, 0);
        place.OutTransform.Position = new(28, 8, 0);
        place.ExitDirection = PlayerBlockingDirection.Right;
        int calls = 0;
        Player.Snap(place, () => calls++);
        Play(0.5f);
        Touch(0.1f, 0.1f);
        Until("it is there", () => calls > 0, limit: 4);
        Assert.Equal((PlayerState.Snapped, 32, 7), (Player.State, Player.Transform.Position.X, MathF.Round(Player.Transform.Position.Y, 2)));
        Tick();
        Assert.True(Player.DirectionCurrent == 0, "It has turned to the child, and doesn't do so again.");
        Player.Trap(place);
        Play(0.5f);
        Assert.Equal("", Look);
        Lift();

        Player.Release(place);
        Assert.Equal((PlayerState.Idle, true, false), (Player.State, Player.DirectionCurrent > 0.5f, Player.IsAllowedToSnap));
        Until("the next one may call it", () => Player.IsAllowedToSnap, limit: 0.2f);
        Until("it looks at the child", () => Look == "Idle", limit: 1);
        Assert.Equal((28, 1), (Player.Transform.Position.X, calls));
    }

    /// <summary>As one that was down before the season had begun.</summary>
    [Fact]
    public void The_finger_that_has_it_when_an_action_takes_it_has_it_again_afterwards()
    {
        PlayerBlocking place = new SceneObject("place", Contents).Add<PlayerBlocking>();
        place.InTransform.Position = place.OutTransform.Position = new(30, 7, 0);
        Touch(0.5f, 0.6f);
        Play(0.5f);
        Player.Trap(place);
        Touch(0.5f, 0.1f, FingerPhase.Moved);
        Play(1);
        Assert.Equal((PlayerState.Trapped, ""), (Player.State, Look));
        Player.Release(place);
        Until("it flies to the finger", () => Player.Transform.Position.Y < 6, limit: 2);
    }

    /// <summary>Small hands hold a tablet where it can feel them. Only a thumb that pulls means the flyer again.</summary>
    [Theory]
    [InlineData(0.02f, 0.3f)]
    [InlineData(0.98f, 0.7f)]
    [InlineData(0.5f, 0.02f)]
    [InlineData(0.5f, 0.98f)]
    public void A_thumb_that_rests_on_the_screen_leaves_it_to_other_fingers(float x, float y)
    {
        Touch(x, y);
        Play(2);
        for (int tap = 0; tap < 3; tap++)
        {
            Vector3 goal = Player.Transform.Position + new Vector3(1.5f, 0, 0);
            Vector2 finger = Rig.Camera!.SceneToScreen(goal).AsVector2();
            Point(FingerPhase.Began, finger);
            Play(0.1f);
            Point(FingerPhase.Ended, finger);
            Play(2);
            Assert.Equal(goal.X, Player.Transform.Position.X, 0.5f);
        }
        Touch(0.3f, 0.5f, FingerPhase.Moved);
        Play(1);
        Assert.InRange(OnScreen.X, 0, 0.45f);
    }

    /// <summary>Whoever draws keeps it, however slowly, and a finger gets it that draws beside a wrist.</summary>
    [Fact]
    public void A_finger_that_draws_has_it_whatever_else_lies_on_the_screen()
    {
        Vector2 screen = new(DeviceProfile.Current.Screen.Width, DeviceProfile.Current.Screen.Height);
        Touch(0.4f, 0.01f);
        Play(0.1f);
        for (int frame = 0; frame < 360; frame++)
        {
            Point(frame == 0 ? FingerPhase.Began : FingerPhase.Moved, screen * new Vector2(0.8f, 0.4f + 0.001f * frame));
            if (frame == 240)
                Input.Post(new FingerInput(3, FingerPhase.Began, screen * 0.1f));
            Tick();
        }
        Assert.InRange(OnScreen.X, 0.5f, 1);
    }

    /// <summary>Puts a second finger on the screen, moves it or lifts it, in pixels.</summary>
    static void Point(FingerPhase phase, Vector2 place) => Input.Post(new FingerInput(2, phase, place));

    [Fact]
    public void Its_wings_beat_twelve_times_a_second()
    {
        Touch(0.9f, 0.5f);
        Play(2);
        MeshAnimator turn = Player.FindAllBelow<MeshAnimator>().First(static book => book.Name == "Turn");
        int beats = 0;
        for (int frame = 0; frame < 600; frame++)
        {
            int before = turn.CurrentIndex;
            Tick();
            beats += turn.CurrentIndex == before ? 0 : 1;
        }
        Assert.InRange(beats, 119, 121);
    }

    [Fact]
    public void Flying_on_costs_no_memory()
    {
        Touch(0.9f, 0.5f);
        Play(2);
        AssertCostsNoMemory(() => Play(1));
    }
}
