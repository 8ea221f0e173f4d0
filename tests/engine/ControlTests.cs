/*
 * Drives the page of controls by posting fingers, mouse, keys and text to Input, then letting
 * frames run and reading what the controls show or report. The constructor opens the page and
 * gives it two frames, and xUnit makes a new instance, so a new page, for each test. The helpers
 * differ in when they tick: Touch and Press end with a frame, Tap takes two, and Type only posts,
 * so its text arrives with the next frame. Tests that depend on springs, gliding or the blinking
 * caret wait until these have settled before they compare.
 */
using Desktop.Scenes;
using Stagehand.UI;

namespace Tests.Engine;

/// <summary>The page with all controls, used as a player would.</summary>
public sealed class ControlTests : TestSession
{
    readonly ControlsScene m_Page;

    public ControlTests()
    {
        m_Page = ControlsScene.Open();
        Tick(2);
    }

    /// <summary>
    /// The centre of the part's own rectangle, taken into the scene and stripped of its depth. The
    /// tests use it directly as the position of a finger.
    /// </summary>
    static Vector2 MiddleOf(Component part)
    {
        Vector3 middle = part.Transform.ToScenePoint(new(part.Transform.Rect.Center, 0));
        return new(middle.X, middle.Y);
    }

    void Touch(FingerPhase phase, Vector2 at)
    {
        Input.Post(new FingerInput(1, phase, at));
        Tick();
    }

    void Tap(Vector2 at)
    {
        Touch(FingerPhase.Began, at);
        Touch(FingerPhase.Ended, at);
    }

    void Type(string text) => Input.Post(new TextInput(text));

    /// <summary>
    /// Down and up of the key fall into a single frame, wrapped in the held keys, which go down
    /// before it and up after it. The order of the posts is what makes it a combination.
    /// </summary>
    void Press(KeyCode key, params KeyCode[] held)
    {
        foreach (KeyCode other in held)
            Input.Post(new KeyInput(other, true));
        Input.Post(new KeyInput(key, true));
        Input.Post(new KeyInput(key, false));
        foreach (KeyCode other in held)
            Input.Post(new KeyInput(other, false));
        Tick();
    }

    [Fact]
    public void A_button_counts_only_what_begins_and_ends_on_it()
    {
        int clicks = 0;
        Button button = m_Page.SendButton;
        button.Clicked = () => clicks++;
        Vector2 on = MiddleOf(button), off = on + new Vector2(0, 200);
        Tap(on);
        Assert.Equal(1, clicks);

        Touch(FingerPhase.Began, on);
        Assert.Equal(ControlState.Pressed, button.State);
        // Three ways that must not count: begun on the button but ended off it, begun off it but
        // ended on it, and cancelled while on it.
        Touch(FingerPhase.Moved, off);
        Touch(FingerPhase.Ended, off);
        Touch(FingerPhase.Began, off);
        Touch(FingerPhase.Ended, on);
        Touch(FingerPhase.Began, on);
        Touch(FingerPhase.Cancelled, on);
        Assert.Equal((1, ControlState.Normal), (clicks, button.State));

        Touch(FingerPhase.Began, on);
        // Switching the button off drops the press for good, so it comes back as Normal although
        // no Ended was posted.
        button.IsEnabled = false;
        button.IsEnabled = true;
        Assert.Equal(ControlState.Normal, button.State);
        m_Page.SceneObject.Add<CanvasGroup>().IsInteractable = false;
        Tap(on);
        Assert.Equal((1, ControlState.Disabled), (clicks, button.State));
    }

    /// <summary>On a page, the nearest; beside it, a touch belongs to the scene. A mouse is exact.</summary>
    [Fact]
    public void A_finger_that_just_misses_a_small_button_still_means_it()
    {
        SceneObject sheet = new("sheet");
        sheet.Add<Canvas>().Order = 1;
        SceneObject page = new("page", sheet);
        page.Add<TouchShield>();
        page.Transform.Size = new(400, 300);
        List<string> told = [];
        AddLink("upper", 40);
        AddLink("lower", -4);
        Tick(2);
        Vector2 middle = MiddleOf(page.Transform);
        // The links reach from 34 to 46 and from -10 to 2. A tap at 71 or -35 misses by 25 and
        // still counts, one at -40 misses by 30 and doesn't. Between the two the smaller gap
        // decides: 20 is 14 from the upper and 18 from the lower, 15 is 19 and 13.
        foreach (float y in (float[])[71, 66, 40, 20, 15, -35, -40])
            Tap(middle + new Vector2(0, y));
        Assert.Equal(["upper", "upper", "upper", "upper", "lower", "lower"], told);

        Vector2 near = middle + new Vector2(0, 66);
        foreach (bool isHeld in (bool[])[true, false])
        {
            // The same spot that counted for a finger, 20 above the upper link, does nothing for a
            // mouse.
            Input.Post(new MouseInput(near, isHeld));
            Tick();
        }
        // Without the page's shield the spot is beside the page, so the near miss is no longer
        // forgiven.
        page.Find<TouchShield>()!.IsEnabled = false;
        Tap(near);
        Assert.Equal(6, told.Count);

        void AddLink(string name, float y)
        {
            SceneObject link = new(name, page);
            (link.Transform.Size, link.Transform.AnchoredPosition) = (new(80, 12), new(0, y));
            link.Add<TouchShield>();
            link.Add<Button>().Clicked = () => told.Add(name);
        }
    }

    [Fact]
    public void A_field_is_written_into_with_a_selection_and_the_clipboard()
    {
        InputField field = m_Page.NameField;
        List<string> told = [];
        field.EditEnded += text => told.Add($"ended {text}");
        Tap(MiddleOf(field));
        Assert.True(field.IsFocused && Input.TextArea is not null);
        Type("Grüne Eule");
        // In the same frame as the text.
        Press(KeyCode.End);
        Press(KeyCode.Left, KeyCode.Shift, KeyCode.Control);
        Assert.Equal("Eule", field.Selected);
        Press(KeyCode.X, KeyCode.Control);
        // The first Backspace takes the space, the second the whole emoji, although that is
        // several characters joined into one sign.
        Type("Igel 👩‍👧 ");
        Press(KeyCode.Backspace);
        Press(KeyCode.Backspace);
        // AltGr, which writes letters.
        Press(KeyCode.V, KeyCode.Control, KeyCode.Alt);
        Assert.Equal("Grüne Igel ", field.Text);
        Press(KeyCode.V, KeyCode.Control);
        Press(KeyCode.Home);
        Press(KeyCode.Right, KeyCode.Shift);
        // Replaces the selected G. The tag has to stay plain text: of 18 characters only the two
        // spaces have no glyph, so the three of the tag are drawn.
        Type("<b>g");
        Tick();
        Assert.Equal("<b>grüne Igel Eule", field.Text);
        Assert.Equal(field.Text.Length, field.Label!.Layout.Glyphs.Length + 2);

        // The witness looks in LateUpdate. It must still see Return go down and find told empty,
        // which proves that EditEnded comes later in that frame than every LateUpdate.
        m_Page.SceneObject.Add<LateWitness>().Look = () => told.Add($"late {Input.WentDown(KeyCode.Return)} {told.Count}");
        Tick();
        // Drops what the witness wrote in the frame before, so that only the frame with Return is
        // compared.
        told.Clear();
        Press(KeyCode.Return);
        Assert.Equal(["late True 0", "ended <b>grüne Igel Eule"], told);
        Assert.False(field.IsFocused);
    }

    [Fact]
    public void Nobody_sees_a_password_also_while_it_is_composed()
    {
        InputField field = m_Page.NameField;
        field.IsPassword = true;
        Tap(MiddleOf(field));
        Type("se");
        Input.Post(new TextInput("same", IsComposing: true));
        Tick();
        // Two written characters and four still being composed make six dots.
        Assert.Equal("●●●●●●", field.Label!.Text);
    }

    sealed class LateWitness : Component
    {
        public Action? Look;
        protected override void LateUpdate() => Look?.Invoke();
    }

    [Fact]
    public void A_list_is_thrown_glides_and_comes_back_from_its_end()
    {
        ScrollView list = m_Page.List;
        Vector2 at = MiddleOf(list);
        Assert.Equal(1, list.NormalizedPosition.Y, 0.001f);
        Touch(FingerPhase.Began, at);
        // Moving up by 12 a frame pulls the content along, and NormalizedPosition.Y falls from 1,
        // the beginning, towards the end.
        for (int i = 1; i <= 5; i++)
            Touch(FingerPhase.Moved, at + new Vector2(0, 12 * i));
        Touch(FingerPhase.Ended, at + new Vector2(0, 60));
        float thrown = list.NormalizedPosition.Y;
        Assert.InRange(list.Velocity.Y, 300, 1000);
        Until("the list has come to rest", () => list.Velocity == default);
        Assert.True(list.NormalizedPosition.Y < thrown);

        Touch(FingerPhase.Began, at);
        Touch(FingerPhase.Moved, at - new Vector2(0, 20));
        // Pulls far beyond the beginning, so the position goes over 1 until the finger lets go.
        Touch(FingerPhase.Moved, at - new Vector2(0, 800));
        Assert.True(list.NormalizedPosition.Y > 1);
        Touch(FingerPhase.Ended, at - new Vector2(0, 800));
        Until("its beginning is back", () => list.Velocity == default && MathF.Abs(list.NormalizedPosition.Y - 1) < 0.001f, limit: 2);
    }

    [Fact]
    public void Of_several_fingers_on_a_list_the_latest_leads()
    {
        ScrollView list = m_Page.List;
        Vector2 at = MiddleOf(list);
        float top = list.Content!.AnchoredPosition.Y;
        void Move(int finger, FingerPhase phase, float y) => Input.Post(new FingerInput(finger, phase, at + new Vector2(0, y)));
        // The fingers start at -20, 0 and 20, and the third, being the latest, leads. It stays
        // still, so the moves of the other two shift nothing. Once it is cancelled and the first
        // has ended, the second leads from where it is, not from where it began: 25 to 45 gives
        // the 20 expected below.
        for (int finger = 1; finger <= 3; finger++)
            Move(finger, FingerPhase.Began, 20 * finger - 40);
        Tick();
        Move(1, FingerPhase.Moved, 10);
        Tick();
        Move(2, FingerPhase.Moved, 25);
        Tick();
        Move(1, FingerPhase.Moved, -60);
        Tick();
        Move(1, FingerPhase.Ended, -60);
        Move(3, FingerPhase.Cancelled, 20);
        Move(2, FingerPhase.Moved, 45);
        Tick();
        Assert.Equal(top + 20, list.Content.AnchoredPosition.Y, 1f);
        Move(2, FingerPhase.Ended, 45);
        Until("the list has come to rest", () => list.Velocity == default);
    }

    [Fact]
    public void A_drag_takes_the_click_away_and_goes_to_the_view_of_its_direction()
    {
        // The shelf moves the list's parent sideways, so one finger on an item is wanted by two
        // views and by the item's button.
        ScrollView list = m_Page.List, shelf = m_Page.SceneObject.Add<ScrollView>();
        shelf.Content = list.Transform.Parent;
        shelf.IsHorizontal = true;
        shelf.IsVertical = false;
        shelf.Edges = ScrollEdges.None;
        int clicks = 0;
        Component item = list.Content!.Children[2];
        item.SceneObject.Add<Button>().Clicked = () => clicks++;
        Tick();
        Vector2 at = MiddleOf(item);
        float left = shelf.Content!.AnchoredPosition.X, top = list.Content.AnchoredPosition.Y;
        Drag(at, new(2, 40));
        Assert.Equal((left, true), (shelf.Content.AnchoredPosition.X, list.Content.AnchoredPosition.Y > top + 10));
        // Stops the glide, which would otherwise move the list during the second drag and spoil
        // the exact comparison.
        list.Velocity = default;
        top = list.Content.AnchoredPosition.Y;
        Drag(at, new(-40, 2));
        Assert.Equal((true, top), (shelf.Content.AnchoredPosition.X < left - 10, list.Content.AnchoredPosition.Y));
        Assert.Equal(0, clicks);
        // The item has moved with both views, so its middle is measured again.
        Tap(MiddleOf(item));
        Assert.Equal(1, clicks);
    }

    void Drag(Vector2 from, Vector2 way)
    {
        Touch(FingerPhase.Began, from);
        Touch(FingerPhase.Moved, from + way / 2);
        Touch(FingerPhase.Moved, from + way);
        Touch(FingerPhase.Ended, from + way);
    }

    [Fact]
    public void A_drop_down_opens_over_everything_and_takes_a_choice()
    {
        DropDown animals = m_Page.Animals;
        List<int> chosen = [];
        animals.ValueChanged += chosen.Add;
        Tap(MiddleOf(animals));
        Assert.True(animals.IsOpen);
        Label second = Scene.FindAllAnywhere<Label>().Last(label => label.Text == animals.Options[1].Text);
        Tap(MiddleOf(second));
        Assert.False(animals.IsOpen);
        Assert.Equal([1], chosen);
        Assert.Equal("Schildkröte", animals.Caption!.Text);

        Tap(MiddleOf(animals));
        int clicks = 0;
        m_Page.SendButton.Clicked = () => clicks++;
        // With the list open, a tap beside it only closes it. The button below gets the next tap,
        // not this one.
        Tap(MiddleOf(m_Page.SendButton));
        Assert.Equal((false, 0), (animals.IsOpen, clicks));
        Tap(MiddleOf(m_Page.SendButton));
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_page_that_stands_still_costs_nothing()
    {
        SceneObject elsewhere = new("elsewhere"), toy = new("toy");
        Tick(120);
        Canvas page = m_Page.Find<Canvas>()!;
        int built = page.Meshes.Version;
        AssertCostsNoMemory(() =>
        {
            for (int i = 0; i < 50; i++)
            {
                // Changes the tree outside the page in each frame. Neither that nor the frame
                // itself may allocate or make the canvas build its meshes again.
                toy.Transform.Parent = i % 2 == 0 ? elsewhere.Transform : null;
                Tick();
            }
        });
        Assert.Equal(built, page.Meshes.Version);
    }

    [Fact]
    public void Whoever_has_the_keys_stands_out_until_another_has_them_or_the_page_closes()
    {
        // The springs have come to rest, and the caret, which blinks, is there.
        const int Settled = 72;
        Tick(Settled);
        Dictionary<Control, ControlSight> atRest = m_Page.FindAllBelow<Control>().ToDictionary(static control => control, static control => new ControlSight(control));
        HashSet<Control> met = [];
        // Tab goes round in a circle, so the walk ends at the first control met twice. The limit
        // of 30 ends it if that never happens.
        while (met.Count < 30)
        {
            Press(KeyCode.Tab);
            Tick(Settled);
            Control chosen = EventSystem.Current!.Focused!.Find<Control>()!;
            if (!met.Add(chosen))
                break;
            AssertOnlySeen(chosen);
        }
        // Guards against a circle so short that the checks above would prove little.
        Assert.True(met.Count > 6);

        m_Page.SendButton.Select();
        Tick(Settled);
        AssertOnlySeen(m_Page.SendButton);
        m_Page.SceneObject.IsActive = false;
        Tick();
        m_Page.SceneObject.IsActive = true;
        Tick(Settled);
        AssertOnlySeen(null);

        // Compares each control with its picture at rest: the chosen one must differ and the
        // others must not. With null, all of them must look as they did.
        void AssertOnlySeen(Control? chosen) => Assert.All(atRest.Keys, control =>
            Assert.True(new ControlSight(control).IsLike(atRest[control]) == (control != chosen), $"'{control.Name}' while '{chosen?.Name}' has the keys"));
    }

    [Fact]
    public void Keys_reach_what_a_finger_can_reach()
    {
        int clicks = 0;
        m_Page.SendButton.Clicked = () => clicks++;
        m_Page.NameField.Select();
        HashSet<SceneObject> reached = [];
        for (int i = 0; i < 30 && !m_Page.SendButton.IsFocused; i++)
        {
            Press(KeyCode.Tab);
            // A second visit to the same object before the button is reached would mean that Tab
            // runs in a circle without it.
            Assert.True(reached.Add(EventSystem.Current!.Focused!));
        }
        Press(KeyCode.Space);
        Tick(2);
        Press(KeyCode.Return);
        Tick(2);
        Assert.Equal(2, clicks);

        // With the list open, the page behind it is out of reach.
        m_Page.Animals.Select();
        Press(KeyCode.Return);
        Tick(3);
        for (int i = 0; i < 10; i++)
        {
            Press(KeyCode.Tab);
            Assert.Contains("Item", EventSystem.Current!.Focused!.Name);
        }
        Press(KeyCode.Escape);
        Assert.True(!m_Page.Animals.IsOpen && m_Page.Animals.IsFocused);
        // Closing the list has used up the key, so nobody else can act on the same Escape.
        Assert.False(Input.Take(KeyCode.Escape));
    }
}
