using DezoApp;
using DezoLayout;
using DezoTouch;
using DezoUtils;

namespace Tests.AppShell;

public sealed class HomeButtonTests : TestSession
{
    readonly HomeButton m_Button;
    int m_Fired;

    public HomeButtonTests()
    {
        SceneObject home = SceneObject.OffStage("home button");
        m_Button = Author.Add<HomeButton>(home);
        m_Button.Action = () => m_Fired++;
        SceneObject board = Author.Object("Artboard", home);
        Author.Add<Artboard>(board);
        foreach (string icon in (string[])["Home", "Confirm"])
        {
            SceneObject meshes = board.FindChild("Meshes") ?? Author.Object("Meshes", board);
            Author.Add<BounceScaleBehaviour>(Author.Object(icon, meshes)).IsEnabled = false;
        }
        board.FindChild("Meshes/Confirm")!.IsActive = false;
        SceneObject touch = Author.Object("Touch", board);
        // The screen shows less than the board's width: it begins 56 to the right.
        touch.Transform.LocalPosition = new(116, -60, 0);
        TouchArea area = Author.Add<TouchArea>(touch);
        area.UseRendererBounds = false;
        area.Extents = new(50);
        area.Camera = board.Find<Artboard>()!.Camera;
        Author.Add<TouchAreaObserver>(touch);
        Scene.Active.Add(home);
        Tick();
    }

    static readonly Vector2 s_OnButton = new(75, 725), s_Elsewhere = new(900, 300);

    void Tap(Vector2 at, int frames = 1)
    {
        Input.Post(new FingerInput(1, FingerPhase.Began, at));
        Tick(frames);
        Input.Post(new FingerInput(1, FingerPhase.Ended, at));
        Tick();
    }

    void Do(string what)
    {
        switch (what)
        {
            case "tap": Tap(s_OnButton); break;
            case "hold": Tap(s_OnButton, 30); break;
            case "touch elsewhere": Tap(s_Elsewhere); break;
            case "show": m_Button.Show(); break;
            case "hide": m_Button.Hide(); break;
            case "hide at once": m_Button.HideImmediate(); break;
            case "refuse": m_Button.Refuse(); break;
            default: Tick((int)(float.Parse(what, System.Globalization.CultureInfo.InvariantCulture) * 60)); break;
        }
    }

    [Theory]
    [InlineData("tap", HomeButton.States.Armed, 0)]
    [InlineData("hold", HomeButton.States.Showing, 0)]
    [InlineData("tap|0.2|tap", HomeButton.States.Fired, 1)]
    [InlineData("tap|0.05|tap", HomeButton.States.Showing, 0)]
    [InlineData("tap|1|touch elsewhere", HomeButton.States.Showing, 0)]
    [InlineData("tap|2.9", HomeButton.States.Armed, 0)]
    [InlineData("tap|3.05|tap", HomeButton.States.Armed, 0)]
    [InlineData("tap|1|hold", HomeButton.States.Armed, 0)]
    [InlineData("tap|0.2|tap|1|tap|show", HomeButton.States.Fired, 1)]
    [InlineData("tap|0.2|tap|refuse|1|tap|0.2|tap", HomeButton.States.Fired, 2)]
    [InlineData("tap|show", HomeButton.States.Showing, 0)]
    [InlineData("hide|0.5|show|tap", HomeButton.States.Hiding, 0)]
    [InlineData("hide|0.5|hide at once|show|1|tap", HomeButton.States.Armed, 0)]
    [InlineData("hide at once|tap", HomeButton.States.Hidden, 0)]
    public void Two_taps_lead_home(string way, HomeButton.States end, int fired)
    {
        foreach (string step in way.Split('|'))
            Do(step);
        Assert.Equal((end, fired), (m_Button.State, m_Fired));
        SceneObject icons = m_Button.SceneObject.FindChild("Artboard/Meshes")!;
        Assert.Equal((end is HomeButton.States.Showing or HomeButton.States.Hiding, end is HomeButton.States.Armed or HomeButton.States.Fired),
            (icons.FindChild("Home")!.IsActive, icons.FindChild("Confirm")!.IsActive));
    }

    /// <summary>Small children press for long. That is no tap, but nothing under a finger is dead.</summary>
    [Theory]
    [InlineData("0", "Home")]
    [InlineData("tap|1", "Confirm")]
    public void Its_icon_gives_under_a_finger(string way, string icon)
    {
        foreach (string step in way.Split('|'))
            Do(step);
        Transform seen = m_Button.SceneObject.FindChild($"Artboard/Meshes/{icon}")!.Transform;
        Assert.Equal(1, seen.LocalScale.X, 0.001f);
        Input.Post(new FingerInput(1, FingerPhase.Began, s_OnButton));
        Tick();
        Assert.InRange(seen.LocalScale.X, 0.5f, 0.9f);
    }

    [Fact]
    public void When_the_way_home_fails_the_child_can_try_again()
    {
        m_Button.Action = static () => throw new InvalidOperationException("lost");
        Do("tap");
        Do("0.2");
        Do("tap");
        Assert.Equal(HomeButton.States.Showing, m_Button.State);
        Assert.Equal(["InvalidOperationException: lost"], TakeLog());
    }

    [Fact]
    public void A_hidden_button_unfolds_to_its_full_size()
    {
        m_Button.Hide();
        Tick(20);
        Transform icon = m_Button.SceneObject.FindChild("Artboard/Meshes/Home")!.Transform;
        Assert.InRange(icon.LocalScale.X, 0, 0.001f);
        m_Button.HideImmediate();
        m_Button.ShowAfterDelay(0.5f);
        Tick(25);
        Assert.Equal(HomeButton.States.Hidden, m_Button.State);
        // A content may be hidden for a moment before its button has come.
        m_Button.SceneObject.IsActive = false;
        m_Button.SceneObject.IsActive = true;
        Tick(90);
        Assert.Equal((HomeButton.States.Showing, Vector3.One), (m_Button.State, icon.LocalScale));
    }

    [Fact]
    public void Who_asks_while_armed_still_reaches_the_scene_behind()
    {
        List<string> touched = [];
        SceneObject toy = new("toy");
        TouchArea area = toy.Add<TouchArea>();
        (area.TouchAnywhere, area.Priority) = (true, -5);
        toy.Add<TouchAreaObserver>().TouchDownDelegate = (_, _) => touched.Add("toy");
        Tap(s_OnButton);
        Assert.Empty(touched);
        Tap(s_Elsewhere);
        Assert.Equal(["toy"], touched);
        Assert.Equal(HomeButton.States.Showing, m_Button.State);
    }
}
