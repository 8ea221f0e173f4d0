/*
 * Checks the panel's smaller tools: the windows for frame rate and memory, the graphs, and the
 * list to choose from. Windows are switched on through their DebugGUIClient and then worked
 * through Reader, by pressing or dragging, with a Tick to draw the result. Graphs and lists are
 * mostly driven directly through their own members.
 */
using DezoDebug;

namespace Tests.DeveloperTools;

public sealed class WindowTests : PanelSession
{
    [Fact]
    public void The_frame_rate_is_measured_in_a_window_that_stays_on_the_screen()
    {
        FrameRateStatsWindow window = Panel.Find<FrameRateStatsWindow>()!;
        window.DebugGUIClient!.IsEnabled = true;
        Tick();
        Assert.Contains("Target:60.0", Reader.Texts);
        // It starts in the lower right corner of 1280 by 800: 980 + 300 and 700 + 100.
        Assert.Equal(new Rect(980, 700, 300, 100), window.WindowRect);

        window.StartSampling();
        // Warming up lasts through these 101 frames and ends with the next. Until then no minimum
        // is taken, and it stays at infinity.
        Tick(101);
        Assert.Equal((FrameRateStatsWindow.SamplingState.WarmingUp, float.PositiveInfinity), (window.State, window.MinFPS));
        Tick();
        Assert.Contains("FPS Stats: Sampling", Reader.Texts);
        Press("Stop");
        Assert.InRange(window.MinFPS, 1, 61);

        // Dropped far outside, the window is pushed back until it fits: x to 1280 - 300 and y to
        // 0. A touch at height 790 is then 10 below the top and hits it.
        Reader.Drag = (window.InstanceNumber, new(2000, -50));
        Tick();
        Assert.Equal(new Rect(980, 0, 300, 100), window.WindowRect);
        Assert.True(window.OnTouchBegan(new() { Position = new(1000, 790) }));
        Press("Start");
        // Closing ends the sampling while it still warms up, so there is no minimum.
        Press("X");
        Tick(2);
        Assert.Equal(FrameRateStatsWindow.SamplingState.Done, window.State);
        Assert.Equal(float.PositiveInfinity, window.MinFPS);
        Assert.False(window.OnTouchBegan(new() { Position = new(1000, 790) }));
    }

    [Fact]
    public void Memory_can_be_taken_on_trial_and_given_back()
    {
        Panel.Find<MemoryStatsWindow>()!.DebugGUIClient!.IsEnabled = true;
        Tick();
        for (int i = 0; i < 3; i++)
            Press("Allocate");
        Tick();
        // The value is the text written right after its label. Each press took 1 MB.
        Assert.Equal("3 MB", Reader.Texts[Reader.Texts.ToList().IndexOf("Test Memory (approx)") + 1]);
        Press("Release");
        Tick();
        Assert.Equal("0 B", Reader.Texts[Reader.Texts.ToList().IndexOf("Test Memory (approx)") + 1]);
        Press("UnloadUnusedAssets");
        Tick(3);
        Assert.Contains(Panel.ConsoleMessages, static message => message.Message.StartsWith("UnloadUnusedAssets: complete", StringComparison.Ordinal));
    }

    [Fact]
    public void Graphs_keep_their_latest_points_and_lie_below_each_other()
    {
        DeviceProfile.Current.Screen.Resize(400, 250);
        Panel.ScalePopup.SelectedIndex = 3;
        Graph[] graphs = [.. Enumerable.Range(0, 4).Select(static i => new SceneObject($"{i}").Add<Graph>())];
        graphs[0].Init("values", "x", "y", 3);
        for (int i = 1; i <= 13; i++)
            Assert.Equal(i - 1, graphs[0].AddSeries($"{i}", i == 2 ? GraphStyle.Bar : GraphStyle.Line));
        // The colours start over, so the thirteenth series looks like the first.
        Assert.Equal(graphs[0].GetSeriesFormat(0).PrimaryColor, graphs[0].GetSeriesFormat(12).PrimaryColor);
        for (int i = 1; i <= 5; i++)
            graphs[0].AddPoint(i);
        // Goes to the second series and leaves the first alone. That one keeps four points with
        // the 3 given to Init, so of 1 to 5 the 1 has dropped out.
        graphs[0].AddPoint(99, 1);
        Assert.Equal([2, 3, 4, 5], graphs[0].SeriesList[0].Data.Select(static point => point.Y));
        // A series with a function is filled by itself in each frame, so its latest point is the
        // current frame.
        graphs[1].AddSeries("frame", static () => Clock.Frame);
        Tick(5);
        Assert.Equal([0, 100, 200, 50], graphs.Select(static graph => graph.GuiRect.Y));
        Assert.Equal(Clock.Frame, graphs[1].SeriesList[0].Data[^1].Y);
    }

    [Fact]
    public void A_list_keeps_a_selection_that_it_has()
    {
        List<(int, int)> changes = [];
        Popup popup = Popup.Create(default, "none yet", ["a", "b", "c", "d", "e", "f"]);
        popup.SelectedIndex = 5;
        popup.OnSelectionDidChange = (from, to) => changes.Add((from, to));
        // Choosing what is chosen already tells nobody. A shorter list moves the selection from 5
        // to its last entry, 2, and an empty one to 0 with no text on the button.
        popup.SelectedIndex = 5;
        popup.ListContent = ["x", "y", "z"];
        Assert.Equal("z", popup.ButtonContent);
        popup.ListContent = [];
        Assert.Equal([(5, 2), (2, 0)], changes);
        Assert.Equal("", popup.ButtonContent);
        Assert.Equal(["Line", "Bar"], Popup.Create<GraphStyle>(default, "").ListContent);
        Assert.Throws<ArgumentException>(static () => Popup.Create<int>(default, ""));
    }
}
