using System.Globalization;

namespace Tests.Engine;

/// <summary>What the game sees of fingers, mouse and keys in each frame, whatever came between two frames.</summary>
public sealed class InputTests : TestSession
{
    const long Left = 7, Right = 8;

    static void Post(long source, FingerPhase phase, float x = 0) => Input.Post(new FingerInput(source, phase, new Vector2(x, 50)));

    /// <summary>The next frame's fingers, such as "1 Began 10, 2 Moved 40".</summary>
    string NextFingers()
    {
        Tick();
        return string.Join(", ", Input.Fingers.ToArray().Select(finger =>
            string.Create(CultureInfo.InvariantCulture, $"{finger.Number} {finger.Phase} {finger.Position.X}")));
    }

    [Fact]
    public void Two_fingers_go_their_own_ways()
    {
        Post(Left, FingerPhase.Began, 10);
        Post(Right, FingerPhase.Began, 90);
        Assert.Equal("1 Began 10, 2 Began 90", NextFingers());
        Post(Right, FingerPhase.Moved, 80);
        Post(Right, FingerPhase.Moved, 70);
        Assert.Equal("1 Stationary 10, 2 Moved 70", NextFingers());
        Post(Left, FingerPhase.Ended, 15);
        Assert.Equal("1 Ended 15, 2 Stationary 70", NextFingers());
        Post(Left, FingerPhase.Began, 20);
        Assert.Equal("2 Stationary 70, 3 Began 20", NextFingers());
    }

    [Fact]
    public void A_tap_between_two_frames_is_seen_where_it_landed()
    {
        Post(Left, FingerPhase.Began, 10);
        Post(Left, FingerPhase.Moved, 20);
        Post(Left, FingerPhase.Ended, 30);
        Post(Left, FingerPhase.Began, 40);
        Assert.Equal("1 Began 10", NextFingers());
        Assert.Equal("1 Ended 30, 2 Began 40", NextFingers());
        Assert.Equal("2 Stationary 40", NextFingers());
    }

    [Fact]
    public void Fingers_that_the_screen_lost_are_cancelled()
    {
        Post(Left, FingerPhase.Began, 10);
        Post(Right, FingerPhase.Moved, 10);
        Tick();
        Post(Left, FingerPhase.Began, 20);
        Assert.Equal("1 Cancelled 10, 2 Began 20", NextFingers());
        Session.Pause(true);
        Session.Pause(false);
        Assert.Equal("2 Cancelled 20", NextFingers());
        Assert.Equal("", NextFingers());
    }

    [Fact]
    public void Each_click_of_the_mouse_counts_where_the_button_moved_however_short()
    {
        static MouseInput At(float x, bool isHeld) => new(new Vector2(x, 0), isHeld);
        Input.Post(At(5, false));
        foreach (float x in (float[])[10, 20])
        {
            Input.Post(At(x, true));
            Input.Post(At(x + 5, false));
            Input.Post(At(x + 8, false));
        }
        Tick();
        Assert.Equal(new Mouse(new(10, 0), IsHeld: true, WentDown: true, WentUp: false), Input.Mouse);
        Tick();
        Assert.Equal(new Mouse(new(15, 0), IsHeld: false, WentDown: false, WentUp: true), Input.Mouse);
        Tick();
        Assert.Equal(new Mouse(new(20, 0), IsHeld: true, WentDown: true, WentUp: false), Input.Mouse);
        Tick(2);
        Assert.Equal(new Mouse(new(28, 0), IsHeld: false, WentDown: false, WentUp: false), Input.Mouse);
        Assert.Equal(0, Input.Fingers.Length);
    }

    [Fact]
    public void Keys_are_held_for_a_frame_at_least_and_typing_keeps_its_order()
    {
        Input.Post(new KeyInput(KeyCode.Escape, IsDown: true));
        Input.Post(new KeyInput(KeyCode.Escape, IsDown: false));
        Input.Post(new TextInput("に", IsComposing: true));
        Tick();
        Assert.Equal((true, true, "に"), (Input.IsHeld(KeyCode.Escape), Input.WentDown(KeyCode.Escape), Input.Composition));

        Input.Post(new TextInput("日b"));
        Input.Post(new KeyInput(KeyCode.Shift, IsDown: true));
        Input.Post(new KeyInput(KeyCode.Left, IsDown: true));
        Input.Post(new KeyInput(KeyCode.Shift, IsDown: false));
        Input.Post(new KeyInput(KeyCode.Left, IsDown: true, IsRepeat: true));
        Input.Post(new TextInput("c"));
        Tick();
        Assert.Equal((false, false, ""), (Input.IsHeld(KeyCode.Escape), Input.WentDown(KeyCode.Escape), Input.Composition));
        Assert.Equal("日b +Shift +Left Left c", string.Join(' ', Input.Typing.ToArray().Select(stroke =>
            $"{(stroke.Shift ? "+" : "")}{(stroke.Key == KeyCode.None ? stroke.Text : stroke.Key)}")));
        Tick();
        Assert.Equal((true, false, 0), (Input.IsHeld(KeyCode.Left), Input.WentDown(KeyCode.Left), Input.Typing.Length));
    }
}
