/*
 * Checks how the panel opens, where it lies, which touches it takes, and how it bears pages that
 * fail or vanish. Fingers are posted to Input or touches handed to OnTouchBegan directly, while
 * buttons are pressed by their text through Reader. Whatever is posted or pressed takes effect in
 * a frame, so the tests count time in ticks, 60 to a second. Logged faults and removals are
 * fetched with TakeLog.
 */
using DezoDebug;
using DezoTouch;
using static DezoDebug.DevUI;

namespace Tests.DeveloperTools;

public sealed class PanelTests : PanelSession
{
    /// <summary>
    /// Fingers are measured from the bottom of the 800 pixels, windows from the top, so this is the
    /// upper left corner.
    /// </summary>
    static readonly Vector2 s_Corner = new(20, 780);

    void Hold(Vector2 at, float seconds)
    {
        Input.Post(new FingerInput(1, FingerPhase.Began, at));
        Tick((int)(seconds * 60));
        Input.Post(new FingerInput(1, FingerPhase.Ended, at));
        Tick();
    }

    [Fact]
    public void It_opens_when_its_corner_is_held_for_long_and_later_for_a_moment()
    {
        // The first opening needs about 20 seconds in one go. Two holds of 19 don't add up, and 21
        // seconds elsewhere count for nothing.
        Hold(s_Corner, 19);
        Hold(s_Corner, 19);
        Hold(new(300, 400), 21);
        Assert.Equal(DevUIState.Hidden, Panel.State);

        // From elsewhere into the corner is no press on it.
        Input.Post(new FingerInput(1, FingerPhase.Began, new(300, 400)));
        Tick();
        Input.Post(new FingerInput(1, FingerPhase.Moved, s_Corner));
        Tick(21 * 60);
        Assert.Equal(DevUIState.Hidden, Panel.State);
        Input.Post(new FingerInput(1, FingerPhase.Ended, s_Corner));
        Tick();

        Hold(s_Corner, 20.1f);
        Assert.Equal(DevUIState.Button, Panel.State);
        // The button is still there after two seconds and gone about one second later, if nobody
        // presses it.
        Tick(2 * 60);
        Assert.Equal(DevUIState.Button, Panel.State);
        Tick(70);
        Assert.Equal(DevUIState.Hidden, Panel.State);

        // Having been opened once, the corner now answers to less than a second.
        Hold(s_Corner, 0.8f);
        Press(":-)");
        Assert.Equal(DevUIState.Visible, Panel.State);
        Tick();
        Press("Minimize");
        Tick();
        Press("Restore");
        Tick();
        Press("Close");
        Assert.Equal(DevUIState.Hidden, Panel.State);
    }

    [Theory]
    [InlineData(WindowLocation.Top, 0, 0, 1280, 400, 0, 0)]
    [InlineData(WindowLocation.Bottom, 0, 400, 1280, 400, 0.75f, 0.75f)]
    [InlineData(WindowLocation.Left, 0, 0, 640, 800, 0.75f, 0)]
    [InlineData(WindowLocation.Right, 640, 0, 640, 800, 0, 0.75f)]
    public void It_lies_at_a_side_and_keeps_touches_there_to_itself(WindowLocation side, float x, float y, float width, float height, float cameraX, float cameraY)
    {
        Rect area = new(x, y, width, height);
        // At scale 2 the panel has half as many units for the same side: the right half, 640, 0,
        // 640, 800, becomes 320, 0, 320, 400. A maximized panel covers the screen whatever its
        // side.
        Assert.Equal(new Rect(area.Min / 2, area.Size / 2), GetBaseWindowRect(side, 2, false));
        Assert.Equal(new Rect(0, 0, 1280, 800), GetBaseWindowRect(side, 1, true));
        // The camera's picture is a quarter of the screen wide and high and lies away from the
        // panel. Its y counts from the bottom, so 0 goes with a panel at the top.
        Assert.Equal(new Rect(cameraX, cameraY, 0.25f, 0.25f), GetDebugCameraRect(side));

        Panel.WindowDockLocation = side;
        // The height is turned over for touches, and the outside point mirrors the inside one
        // through the middle of the screen. For the top side they are (640, 600) and (640, 200).
        Vector2 inside = new(area.Center.X, 800 - area.Center.Y), outside = new Vector2(1280, 800) - inside;
        Touch Touch(Vector2 at) => new() { Position = at };
        Tick();
        Assert.False(Panel.OnTouchBegan(Touch(inside)));
        Panel.Show();
        Tick();
        Assert.True(Panel.OnTouchBegan(Touch(inside)));
        Assert.False(Panel.OnTouchBegan(Touch(outside)));
    }

    [Fact]
    public void A_page_that_fails_in_the_middle_costs_only_what_follows_on_it()
    {
        SceneObject owner = new("owner");
        AddPage("Broken", owner, static _ =>
        {
            // The exception leaves through both using blocks, which close the row and the box.
            // Otherwise the reader would find open groups at the end of the frame.
            using (Gui.Box())
            using (Gui.Row())
            {
                Gui.Label("before");
                throw new InvalidOperationException("a page fails");
            }
        }, static _ => Gui.Label("last"));
        OpenPage("Broken");
        Assert.Contains("before", Reader.Texts);
        Assert.Equal("last", Reader.Texts[^1]);
        Assert.Equal(["InvalidOperationException: a page fails"], TakeLog());

        Press("Close");
        Assert.Equal(DevUIState.Hidden, Panel.State);
        Session.Dispose();
        TakeLog();
    }

    [Fact]
    public void Pages_and_windows_go_with_whom_they_belong_to()
    {
        SceneObject owner = new("owner");
        int drawn = 0;
        AddPage("Passing", owner, static _ => Gui.Label("here"));
        DebugOnGUIClient client = AddDebugOnGUI("Guest", owner, () => drawn++)!;
        // A page that isn't available in release is refused here, and the caller gets null.
        Assert.Null(AddPage("Never", owner, static _ => { }, availableInRelease: false));
        OpenPage("External");
        Press("Guest");
        Assert.True(client.IsEnabled);
        Tick();
        Assert.Equal(1, drawn);
        OpenPage("Passing");
        Assert.Equal("here", Reader.Texts[^1]);

        owner.Destroy();
        Tick();
        // Counting starts again after the frame in which the owner goes, since the client may
        // still be drawn in it.
        drawn = 0;
        Tick(2);
        Assert.Equal(0, drawn);
        Assert.Equal(["DevUI: Removed Client: Guest", "DevUI: Removed Page: Passing"], TakeLog());
        Assert.Equal(["Settings", "External", "Console"], Panel.Pages.Select(static page => page.Name));
        Assert.Equal("Console", Panel.Pages[Panel.CurrentPageIndex].Name);
    }

    [Fact]
    public void Faults_can_be_tried_and_end_nothing()
    {
        // An item without a name or without an action is not taken, so "Own" shows up once, after
        // the built-in ones.
        CrashTest.AddCrashTestItem("", static () => { });
        CrashTest.AddCrashTestItem("Own", null);
        CrashTest.AddCrashTestItem("Own", static () => throw new InvalidDataException("own"));
        DeveloperPages.Init();
        Tick();
        OpenPage("Crash Test");
        string[] buttons =
        [
            "Application Exception", "Null Reference", "Float Divide By Zero", "Integer Divide By Zero", "Stack Overflow", "Duplicates in Dictionary",
            "Out of Range in Array", "Null Reference in Thread", "Native Crash", "Own",
        ];
        Assert.Equal(buttons, Reader.Texts.TakeLast(buttons.Length));
        // Paired with the buttons by position. Dividing floats by zero gives infinity in C#, yet
        // that button must raise an exception too. The stack must end in an exception that can be
        // caught, because a real overflow would take the process down.
        string[] faults =
        [
            "ApplicationException", "NullReferenceException", "DivideByZeroException", "DivideByZeroException", "InsufficientExecutionStackException", "ArgumentException",
            "IndexOutOfRangeException", "NullReferenceException", "EntryPointNotFoundException", "InvalidDataException",
        ];
        foreach ((string button, string fault) in buttons.Zip(faults))
        {
            Press(button);
            string[] logged = [];
            // One fault is raised on another thread and may be logged later, hence the waiting.
            // TakeLog empties the log, so the lambda keeps what it found.
            Assert.True(SpinWait.SpinUntil(() => (logged = TakeLog()).Length > 0, 5000), $"'{button}' raises nothing.");
            Assert.StartsWith($"{fault}:", Assert.Single(logged));
            // The next fault of the same kind is told anew.
            Tick(70);
        }
    }

    [Fact]
    public void A_closed_panel_costs_nothing()
    {
        // Showing and hiding it once gets the first-time allocations out of the way before memory
        // is measured.
        Panel.Show();
        Tick(2);
        Panel.Hide();
        AssertCostsNoMemory(() => Tick(60));
    }

    /// <summary>
    /// Units go in steps of 1024, so 1536 is 1.5 KB. The smallest long has no positive counterpart
    /// in a long, so its sign can't simply be dropped; it is -8 times 2 to the 60th.
    /// </summary>
    [Theory]
    [InlineData(0, "0 B")]
    [InlineData(1536, "1.5 KB")]
    [InlineData(1048576, "1 MB")]
    [InlineData(-2048, "-2 KB")]
    [InlineData(long.MinValue, "-8 EB")]
    public void Bytes_are_told_in_units(long bytes, string text) => Assert.Equal(text, DebugUtils.ByteFormat(bytes));
}
