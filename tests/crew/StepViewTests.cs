/*
 * Tests the views of the creator's steps: how hub and steps take turns, how the hub's wheel picks
 * an icon, and how colours and items are filled in and chosen. The constructor builds a room with
 * a hub, a step for hats and one for hair, all off stage; a test brings it into the scene itself
 * or through Open. m_Told collects the events in order, with "hub" for those of the view and "Hub"
 * for those of the root, and TakeTold empties it at each check.
 */
using DezoCore.Depth;
using DezoCrew.Creator;
using DezoCrew.Creator.Views;
using DezoCrew.Creator.Views.Controls;
using DezoPlayset.Core;

namespace Tests.Crew;

/// <summary>What the creator's steps hear of their views, and what these ask of them.</summary>
public sealed class StepViewTests : TestSession
{
    readonly SceneObject m_Room = SceneObject.OffStage("room");
    readonly List<string> m_Told = [];
    readonly CharacterCreatorView m_Root;
    readonly HubStepView m_Hub;
    readonly HatStepView m_Hats;
    readonly HairStepView m_Hair;

    public StepViewTests()
    {
        m_Root = m_Room.Add<CharacterCreatorView>();
        m_Hub = AddView<HubStepView>("hub");
        m_Hats = AddView<HatStepView>("hats");
        m_Hair = AddView<HairStepView>("hair");
        (m_Hub.WheelView, m_Hair.ColorWheel) = (AddWheel(m_Hub), AddWheel(m_Hair));
        foreach (PlainItemStepView view in (PlainItemStepView[])[m_Hats, m_Hair])
        {
            ScrollView list = Author.Add<ScrollView>(new SceneObject("list", view.SceneObject));
            list.CellSize = Vector2.One;
            list.CellPadding = default;
            list.VisibleElements = 4;
            list.TetheredOffset = -0.5f;
            (view.ItemScroller, view.Placeholder) = (list, SceneObject.OffStage("placeholder"));
        }
        m_Hair.ColorSampler = SceneObject.OffStage("paint").Add<ColorSample>();
        // Both steps share this one icon as a template, while the hub is listed without any.
        SceneObject icon = SceneObject.OffStage("icon");
        icon.Add<HubIconGift>();
        m_Root.HubStepView = m_Hub;
        m_Root.ViewOptions = [new(m_Hub, null, default), new(m_Hats, icon, default), new(m_Hair, icon, default)];
        m_Root.RootViewWillShow += () => m_Told.Add("Hub comes");
        m_Root.RootViewDidShow += () => m_Told.Add("Hub is there");
        m_Root.RootViewWillHide += () => m_Told.Add("Hub goes");
        m_Root.RootViewDidHide += () => m_Told.Add("Hub is gone");
    }

    /// <summary>
    /// Builds a step that is inactive at first, so it appears only when the root shows it. Its two
    /// waypoints, at x = 9 and x = 0, are in the order of StepView.Waypoint.
    /// </summary>
    T AddView<T>(string name) where T : StepView, new()
    {
        SceneObject view = new(name, m_Room);
        view.IsActive = false;
        WaypointMover mover = view.Add<WaypointMover>();
        mover.Moveable = view.Add<Moveable>();
        mover.Spring = 0.2f;
        mover.Damping = 0.5f;
        mover.WaypointTransforms = [.. ((float[])[9, 0]).Select(x => new SceneObject("waypoint", m_Room) { Transform = { LocalPosition = new(x, 0, 0) } }.Transform)];
        T made = view.Add<T>();
        made.WaypointMover = mover;
        made.WillShow += _ => m_Told.Add($"{name} comes");
        made.DidShow += _ => m_Told.Add($"{name} is there");
        made.WillHide += _ => m_Told.Add($"{name} goes");
        made.DidHide += _ => m_Told.Add($"{name} is gone");
        return made;
    }

    /// <summary>
    /// Controller, signal and the layer of the content are added before the WheelView.
    /// </summary>
    static WheelView AddWheel(Component view)
    {
        SceneObject wheel = new("wheel", view.SceneObject), content = new("content", wheel);
        wheel.Add<WheelController>();
        wheel.Add<Signal>();
        content.Add<Layer>();
        WheelView made = wheel.Add<WheelView>();
        (made.ContentTransform, made.DetentCount) = (content.Transform, 12);
        return made;
    }

    string[] TakeTold()
    {
        string[] told = [.. m_Told];
        m_Told.Clear();
        return told;
    }

    /// <summary>
    /// Leaves the hub fully shown and m_Told empty, so a test sees only what it causes itself.
    /// </summary>
    void Open()
    {
        Scene.Active.Add(m_Room);
        m_Root.ShowCharacterHub();
        Tick(60);
        TakeTold();
    }

    [Fact]
    public void Hub_and_step_pass_each_other_and_a_step_makes_way_for_another()
    {
        Scene.Active.Add(m_Room);
        TakeTold();
        m_Root.ShowCharacterHub();
        Assert.Equal(["hub comes", "Hub comes"], TakeTold());
        Tick(60);
        Assert.Equal(["hub is there", "Hub is there"], TakeTold());

        m_Root.Show(m_Hats, animated: true);
        // Asking again for the step that is already on its way changes nothing and tells nothing.
        m_Root.Show(m_Hats, animated: true);
        Assert.Equal(["hub goes", "Hub goes", "hats comes"], TakeTold());
        Tick(60);
        // Hub and hats move at the same time, so which of them arrives first isn't fixed. The
        // events are sorted for that reason, with capitals first.
        Assert.Equal(["Hub is gone", "hats is there", "hub is gone"], TakeTold().Order(StringComparer.Ordinal));
        Assert.False(m_Hub.SceneObject.IsActive);

        m_Root.Show(m_Hair, animated: true);
        // Between two steps it goes one after the other: hair comes only when hats is gone, unlike
        // the hub, which passes the step on the way.
        Assert.Equal(["hats goes"], TakeTold());
        Tick(60);
        Assert.Equal(["hats is gone", "hair comes", "hair is there"], TakeTold());
        Assert.Equal(m_Hair, m_Root.CurrentView);
    }

    [Fact]
    public void Whoever_asks_last_is_shown()
    {
        Open();
        m_Root.Show(m_Hats, animated: true);
        Tick(3);
        // Three wishes arrive while the hats are still gliding in. Only the last one counts, and
        // the hub in between must not stay open.
        m_Root.Show(m_Hair, animated: true);
        m_Root.ShowCharacterHub();
        m_Root.Show(m_Hair, animated: true);
        Tick(120);
        Assert.Equal((m_Hair, null), (m_Root.CurrentView, m_Root.NextView));
        Assert.Equal([false, false, true], ((StepView[])[m_Hub, m_Hats, m_Hair]).Select(static view => view.SceneObject.IsActive));
    }

    [Fact]
    public void Coming_back_to_the_room_finds_it_as_it_was()
    {
        Open();
        m_Room.IsActive = false;
        m_Room.IsActive = true;
        Tick(60);
        Assert.Equal(m_Hub, m_Root.CurrentView);
        Assert.True(m_Hub.WaypointMover!.IsAtWaypoint((int)StepView.Waypoint.Show));
        // Of the icons, there is no second set.
        m_Root.SetStepViewDetail(m_Hats, new(IsUpdated: true, IsIconHidden: true));
        m_Root.SetStepViewDetail(m_Hub, default);
        // The icon of the hats is hidden, which leaves that of the hair; a second set after the
        // room's return would show here as a higher number.
        Assert.Equal(1, m_Hub.WheelView!.ElementCount);
        // The hub no longer has an icon for the hats and says so in the log. The call for the hub
        // itself logs nothing.
        m_Root.SetStepViewDetail(m_Hats, default);
        Assert.Equal(["View does not exist in hub: hats"], TakeLog());
    }

    /// <summary>One that is still opening when the hub goes is open when it comes back.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(1)]
    public void The_wheel_turns_to_the_latest_gift_that_is_still_closed(int framesToOpen)
    {
        Scene.Active.Add(m_Room);
        m_Root.SetStepViewDetail(m_Hats, new(IsUpdated: true, IsIconHidden: false));
        m_Root.SetStepViewDetail(m_Hair, new(IsUpdated: true, IsIconHidden: false));
        m_Root.ShowCharacterHub();
        Tick(60);
        // Both icons have a gift, and the wheel turns to the hair, which comes later in
        // ViewOptions.
        Assert.Equal(m_Hub.HolderMap[m_Hair].Holder, m_Hub.WheelView!.SelectedGameObject);
        m_Hub.HolderMap[m_Hair].ContentExpansions[0].Hide();
        // After 60 frames the gift is open; after one it is still opening when the hub goes.
        Tick(framesToOpen);
        m_Root.Show(m_Hats, animated: false);
        m_Root.ShowCharacterHub();
        Tick(60);
        Assert.Equal(m_Hub.HolderMap[m_Hats].Holder, m_Hub.WheelView.SelectedGameObject);
    }

    /// <summary>
    /// A short palette is repeated as a whole: two colours four times make 8 samples, while seven
    /// fit once. Index is the place in the palette, not on the wheel.
    /// </summary>
    [Theory]
    [InlineData(2, 8, "0 1 0 1 0 1 0 1")]
    [InlineData(7, 7, "0 1 2 3 4 5 6")]
    [InlineData(0, 0, "")]
    public void A_palette_fills_the_wheel_as_often_as_it_takes(int colors, int samples, string indices)
    {
        Open();
        m_Root.Show(m_Hair, animated: false);
        List<int> chosen = [];
        m_Hair.ColorOptionDidChange += chosen.Add;
        m_Hair.InitializeColorOptions([.. Enumerable.Range(0, colors).Select(static i => new Color(i / 10f, 0, 0))], 0);
        Assert.Equal(samples, m_Hair.ColorWheel!.ElementCount);
        Assert.Equal(indices, string.Join(' ', m_Hair.ColorOptions.Select(static option => option.Index)));
        // Filling the wheel is no choice, so nobody is told.
        Assert.Empty(chosen);
        // Without colours there is nothing to select, and the remainder below would divide by
        // zero.
        if (colors == 0)
            return;
        m_Hair.SelectColorOption(samples - 1, animated: true);
        m_Hair.SelectColorOption(samples, animated: true);
        // The last sample stands for its palette index: 7 % 2 = 1 with two colours, 6 % 7 = 6 with
        // seven. The one past the end is ignored.
        Assert.Equal([(samples - 1) % colors], chosen);
    }

    /// <summary>Each is a whole character.</summary>
    [Fact]
    public void Only_what_comes_near_the_window_is_asked_for_and_only_once()
    {
        Open();
        Dictionary<int, Action<int, SceneObject?>> asked = [];
        // Dictionary.Add throws for a key that it has already, so a second request for the same
        // item fails the test.
        m_Hats.RequestItemOption = asked.Add;
        m_Root.Show(m_Hats, animated: false);
        // Although 12 is handed over, the list opens near 3, the first item that is new. So 3 is
        // asked for and 12 isn't.
        m_Hats.InitializeItemOptions([.. Enumerable.Range(0, 20).Select(static i => new CreatorOptionDetail(IsNew: i is 3 or 7))], 12);
        Tick(3);
        Assert.Contains(3, asked.Keys);
        Assert.DoesNotContain(12, asked.Keys);
        Assert.InRange(asked.Count, 3, 8);

        SceneObject hat = new("hat");
        asked[3](3, hat);
        // An item may also be answered with null, when there is nothing to show for it.
        asked[4](4, null);
        Tick(3);
        Assert.Equal(hat, m_Hats.ItemOptions[3].Shown);
        List<int> chosen = [];
        m_Hats.ItemOptionDidChange += chosen.Add;
        m_Hats.SelectItemOption(3, animated: false);
        m_Hats.SelectItemOption(20, animated: false);
        // Neither call tells of a choice: 3 is selected by the program, and 20 lies past the last
        // item, 19, and leaves the selection alone.
        Assert.Equal((3, 0), (m_Hats.SelectedObjectIndex, chosen.Count));

        // The list is filled anew while somebody is still on the way.
        Action<int, SceneObject?> late = asked[5];
        m_Hats.InitializeItemOptions([], 0);
        SceneObject lost = new("lost");
        late(5, lost);
        Tick();
        // The answer belongs to a list that is gone. No option can take the object any more, so it
        // must be destroyed instead of staying behind.
        Assert.False(lost.Exists());
        // An empty list has no selection, even though 0 was handed over.
        Assert.Equal(-1, m_Hats.SelectedObjectIndex);
    }
}
