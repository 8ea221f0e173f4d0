using DezoDebug;
using DezoTouch;
using Desktop.Scenes;
using Stagehand.UI;

namespace Tests.Desktop;

/// <summary>The panel as it is drawn, over toys that would like to be touched.</summary>
public sealed class PanelSceneTests : TestSession, ISingleTouchObserver
{
    int m_TouchesBelow;

    public PanelSceneTests() : base(TestWindow.Take())
    {
        PanelScene.Open();
        TouchDispatcher.Instance!.Add(this, -100);
        Tick(3);
    }

    static DevUI Panel => DevUI.Instance;

    /// <summary>In pixels from the upper left corner, as pictures are read.</summary>
    void Drag(Vector2 from, Vector2? to = null)
    {
        Post(FingerPhase.Began, from);
        Tick(2);
        Post(FingerPhase.Moved, to ?? from);
        Tick(2);
        Post(FingerPhase.Ended, to ?? from);
        Tick(3);

        static void Post(FingerPhase phase, Vector2 at) => Input.Post(new FingerInput(1, phase, new(at.X, Session.Current.Picture.Height - at.Y)));
    }

    [Fact]
    public void Its_buttons_and_windows_are_touched_and_nothing_below_them()
    {
        Graph graph = Scene.FindAnywhere<Graph>()!;
        Rect before = graph.GuiRect;
        Drag(before.Center, before.Center + new Vector2(50, -20));
        Assert.Equal(new Rect(before.Min + new Vector2(50, -20), before.Size), graph.GuiRect);

        // A list that reaches beyond the window, and a press elsewhere that closes it.
        Drag(new(260, 62));
        Assert.True(Panel.ScalePopup.IsOpen);
        Drag(new(60, 700));
        Assert.False(Panel.ScalePopup.IsOpen);
        Drag(new(260, 62));
        Drag(new(260, 85 + 5 * 32 + 16));
        Assert.Equal(2, Panel.Scale);
        Drag(new(1250, 48));
        Assert.Equal(DevUI.DevUIState.Hidden, Panel.State);
        Assert.Equal(0, m_TouchesBelow);

        Drag(new(640, 48));
        Assert.Equal(1, m_TouchesBelow);
    }

    [Fact]
    public void It_can_still_be_read_and_closed_in_a_small_window()
    {
        DeviceProfile.Current.Screen.Resize(800, 360);
        Tick(3);
        Assert.Equal((0.75f, new Rect(0, 0, 800, 180)), (Panel.Scale, Panel.WindowRectScreenspace));
        Drag(new(780, 18));
        Assert.Equal(DevUI.DevUIState.Hidden, Panel.State);
    }

    [Fact]
    public void It_lies_over_all_canvases_and_only_where_it_is()
    {
        SceneObject canvas = new("canvas"), sheet = new("sheet", canvas);
        canvas.Add<Canvas>().Order = 1000;
        sheet.Add<Image>();
        sheet.Transform.Size = new(4000);
        int clicks = 0;
        sheet.Add<Button>().Clicked = () => clicks++;
        Tick();
        Drag(new(640, 300));
        Assert.Equal(0, clicks);
        Texture with = Session.Picture.Capture();
        Panel.Hide();
        Tick();
        Drag(new(640, 300));
        Assert.Equal(1, clicks);
        Texture without = Session.Picture.Capture();
        Color32 In(Texture picture, int x, int y) => picture.GetPixels()[(picture.Height - 1 - y) * picture.Width + x];
        Assert.NotEqual(In(without, 640, 300), In(with, 640, 300));
        Assert.Equal(In(without, 640, 450), In(with, 640, 450));
    }

    bool ISingleTouchObserver.OnTouchBegan(Touch touch)
    {
        m_TouchesBelow++;
        return false;
    }

    void ISingleTouchObserver.OnTouchMoved(Touch touch) { }
    void ISingleTouchObserver.OnTouchEnded(Touch touch) { }
    void ISingleTouchObserver.OnTouchCancelled(Touch touch) { }
}
