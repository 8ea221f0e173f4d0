using DezoCore.Depth;
using DezoCrew.Creator.Views;
using DezoCrew.Creator.Views.Controls;
using DezoPlayset.Core;
using DezoPlayset.Utils;
using DezoTouch;

namespace Tests.Crew;

/// <summary>The window shows three cells of 1.75 around the origin.</summary>
public sealed class ListTests : ControlTable
{
    const float Cell = 1.75f;

    readonly List<string> m_Chosen = [];

    ScrollView AddList(int count, int sections = 1)
    {
        SceneObject view = Add("list", place: new(0, 1.5f * Cell));
        SceneObject elements = Add("Elements", view);
        elements.Add<Layer>();
        elements.Add<Moveable>();
        Grabbable grabbable = elements.Add<Grabbable>();
        ScrollView list = view.Add<ScrollView>();
        list.Direction = ScrollView.ScrollDirection.Vertical;
        list.NumberOfSections = sections;
        list.CellSize = new(1.9f, Cell);
        list.VisibleElements = 4;
        list.TetheredOffset = -Cell / 2;
        list.DistanceToEnableItems = 3.6f;
        list.DistanceToLoadItems = 3.6f;
        list.DragResponse = 0.6f;
        list.Damping = 0.05f;
        list.TetheredResponse = 0.1f;
        list.TetheredDamping = 0.4f;
        list.CenterMarker = Add("middle").Transform;
        TouchArea area = Add("hand").Add<TouchArea>();
        (area.Camera, area.Extents) = (Camera, new(2, 2.7f));
        area.SceneObject.Add<TouchAreaGrabber>().Grabbable = grabbable;
        for (int i = 0; i < count; i++)
            list.Add(AddCard($"{i}"));
        list.SelectionDidChange += item => m_Chosen.Add(item.Name);
        Tick();
        return list;
    }

    static SceneObject Item(ScrollView list, int number) =>
        list.FindAllBelow<Transform>(includeInactive: true).First(item => item.Name == $"{number}").SceneObject;

    void Rest(ScrollView list) => Until("the list rests", () => list.IsTethered && list.ScrollVelocity == 0);

    /// <summary>Where the last cell is, how far the list can go, and which cells are there at the beginning and at the end.</summary>
    [Theory]
    [InlineData(0, 1, 0, 0, "", "")]
    [InlineData(1, 1, 0.875f, 0, "0", "0")]
    [InlineData(2, 1, 2.625f, 0, "0 1", "0 1")]
    [InlineData(3, 1, 4.375f, 0, "0 1 2", "0 1 2")]
    [InlineData(4, 1, 6.125f, 1.75f, "0 1 2 3", "0 1 2 3")]
    [InlineData(9, 1, 14.875f, 10.5f, "0 1 2 3", "5 6 7 8")]
    [InlineData(9, 2, 7.875f, 3.5f, "0 1 2 3 4 5 6 7", "2 3 4 5 6 7 8")]
    public void It_is_as_long_as_what_lies_in_it(int count, int sections, float last, float end, string atFirst, string atLast)
    {
        ScrollView list = AddList(count, sections);
        Assert.Equal(new Vector2(0, end), list.ElementsRange);
        Assert.Equal(atFirst, Shown());
        if (count > 0)
        {
            Assert.Equal(-last, Item(list, count - 1).Transform.Parent!.LocalPosition.Y, 0.001f);
            list.ScrollTo(Item(list, count - 1), animated: true);
        }
        Tick(200);
        Assert.Equal(end, list.ScrollPosition, 0.01f);
        Assert.Equal(atLast, Shown());

        string Shown() => string.Join(" ", Enumerable.Range(0, count).Where(i => list.IsElementVisible(Item(list, i))));
    }

    [Fact]
    public void It_follows_the_finger_glides_on_and_rests_on_a_cell()
    {
        ScrollView list = AddList(12);
        Finger(FingerPhase.Began, new(0, -1));
        Finger(FingerPhase.Moved, new(0, -0.5f));
        Assert.Equal(0.5f * 0.6f * 0.95f, list.ScrollPosition, 0.001f);
        for (int i = 1; i <= 6; i++)
            Finger(FingerPhase.Moved, new(0, -0.5f + i * 0.3f));
        float held = list.ScrollPosition;
        Finger(FingerPhase.Ended, new(0, 1.3f));
        Tick(10);
        Assert.True(list.ScrollPosition > held + 1);
        Rest(list);
        Assert.Equal(0, Math.IEEERemainder(list.ScrollPosition, Cell), 0.001f);
        Assert.Empty(m_Chosen);
    }

    [Fact]
    public void Beyond_its_ends_it_gets_heavy_and_comes_back()
    {
        ScrollView list = AddList(6);
        Pull(new(0, 2), new(0, -2), 20);
        Tick(60);
        Assert.InRange(list.ScrollPosition, -0.3f, -0.1f);
        Finger(FingerPhase.Ended, new(0, -2));
        Rest(list);
        Assert.Equal(0, list.ScrollPosition, 0.001f);

        // Thrown, it bounces.
        list.ScrollTo(Item(list, 3), animated: false);
        Pull(new(0, 1.5f), new(0, -2), 3);
        Finger(FingerPhase.Ended, new(0, -2));
        float farthest = 0;
        for (int i = 0; i < 60; i++)
        {
            Tick();
            farthest = Math.Min(farthest, list.ScrollPosition);
        }
        Assert.InRange(farthest, -2, -0.05f);
        Rest(list);
        Assert.Equal(0, list.ScrollPosition, 0.001f);
    }

    [Fact]
    public void A_tap_chooses_and_brings_what_is_far_from_the_middle_nearer()
    {
        ScrollView list = AddList(9);
        Tap(new(0.5f, 0.3f));
        Assert.Equal(["1"], m_Chosen);
        Rest(list);
        Assert.Equal(0, list.ScrollPosition, 0.001f);

        Tap(new(0, -Cell));
        Assert.Equal(["1", "2"], m_Chosen);
        Rest(list);
        Assert.Equal(2 * Cell, list.ScrollPosition, 0.001f);

        // Beside the list, and with a finger that stays too long.
        Tap(new(3, 0));
        Finger(FingerPhase.Began, default);
        Tick(30);
        Finger(FingerPhase.Ended, default);
        Assert.Equal(2, m_Chosen.Count);
        Assert.Equal(2, list.SelectedIndex);
    }

    [Fact]
    public void A_second_finger_changes_nothing_and_a_jump_takes_the_list_from_the_first()
    {
        ScrollView list = AddList(9);
        Pull(new(0, -1), new(0, 1), 10);
        Tick(20);
        float held = list.ScrollPosition;
        Pull(new(1, 0), new(1, 2), 10, finger: 2);
        Finger(FingerPhase.Ended, new(1, 2), finger: 2);
        Assert.Equal(held, list.ScrollPosition, 0.01f);
        list.ScrollTo(Item(list, 4), animated: false);
        Finger(FingerPhase.Moved, new(0, -2));
        Assert.False(list.IsGrabbed);
        Assert.Equal(4 * Cell, list.ScrollPosition, 0.001f);

        // A finger that has only just come down has chosen nothing.
        Finger(FingerPhase.Ended, new(0, -2));
        Finger(FingerPhase.Began, default);
        list.ScrollTo(Item(list, 0), animated: false);
        Finger(FingerPhase.Ended, default);
        Assert.Empty(m_Chosen);
    }

    [Fact]
    public void A_finger_that_was_on_it_when_it_went_away_chooses_nothing_later()
    {
        ScrollView list = AddList(9);
        Finger(FingerPhase.Began, default);
        list.SceneObject.IsActive = false;
        Finger(FingerPhase.Ended, default);
        list.SceneObject.IsActive = true;
        list.SetLock(true);
        Assert.Empty(m_Chosen);
    }

    [Fact]
    public void Cells_can_be_filled_anew_and_taken_out()
    {
        ScrollView list = AddList(5);
        list.SetSelectedObject(Item(list, 3), isAnimated: false);
        SceneObject late = AddCard("late");
        late.Transform.Position = new(5, 5, 0);
        list.Replace(Item(list, 3), late);
        Assert.Same(late, list.SelectedGameObject);
        Assert.Equal(new Vector3(0, 1.5f * Cell - 3.5f * Cell, late.Transform.Position.Z), late.Transform.Position);
        Assert.Equal(Cell, late.Transform.Scale.X, 0.001f);

        SceneObject first = Item(list, 0);
        list.Remove(first);
        Tick();
        Assert.False(first.IsGone);
        Assert.Equal((4, 2), (list.ElementCount, list.SelectedIndex));
        Assert.Equal(-Cell / 2, Item(list, 1).Transform.Parent!.LocalPosition.Y, 0.001f);
        Assert.Throws<ArgumentException>(() => list.Add(late));
        list.Clear();
        Tick();
        Assert.Equal((0, -1, true), (list.ElementCount, list.SelectedIndex, late.IsGone));
        Assert.Empty(m_Chosen);
    }

    /// <summary>With nothing chosen, nobody else says where it begins.</summary>
    [Fact]
    public void Filled_anew_it_begins_at_its_beginning()
    {
        ScrollView list = AddList(9);
        list.ScrollTo(Item(list, 8), animated: true);
        Tick(30);
        list.Clear();
        list.Add(AddCard("a"));
        list.Add(AddCard("b"));
        Tick(60);
        Assert.Equal(0, list.ScrollPosition, 0.001f);
    }

    /// <summary>Another body has other clothes.</summary>
    [Fact]
    public void A_choice_can_fill_the_list_anew()
    {
        ScrollView list = AddList(9);
        list.SelectionDidChange += _ =>
        {
            list.Clear();
            list.Add(AddCard("late"));
        };
        Tap(new(0, -Cell));
        Assert.Equal(["2"], m_Chosen);
        Assert.Null(list.Touch);
    }

    /// <summary>Where somebody is in a cell that is one unit large: as wide and high as the view wants it, unless there is no room for that.</summary>
    [Theory]
    [InlineData(0.8f, 0, -0.2f, 0.2f)]
    [InlineData(0.8f, 1, 0.1f, 0.5f)]
    [InlineData(4, 0, -0.3f, 0.5f)]
    public void Whoever_needs_more_room_moves_aside_or_is_shown_smaller(float height, float up, float from, float to)
    {
        OptionFrame frame = Add("view").Add<OptionFrame>();
        (frame.Size, frame.Opening) = (2, new(-0.4f, -0.3f, 0.8f, 0.8f));
        SceneObject option = Add("option");
        AddCard("shown", height).Transform.SetParent(option.Transform);
        option.Transform.Children[0].LocalPosition = new(0, up, 0);
        Bounds shown = frame.Put(option).CalculateRendererBounds<MeshRenderer>();
        Assert.Equal((from, to), (MathF.Round(shown.Min.Y, 3), MathF.Round(shown.Max.Y, 3)));
    }

    [Fact]
    public void One_of_two_pictures_shows_which_cell_is_chosen_even_out_of_sight()
    {
        ScrollView list = AddList(0);
        list.UseSelectedState = false;
        MeshToggle[] toggles = [.. Enumerable.Range(0, 9).Select(AddToggle)];
        foreach (MeshToggle toggle in toggles)
            list.Add(toggle.SceneObject);
        foreach (int chosen in (int[])[0, 8, 1])
        {
            list.SetSelectedObject(toggles[chosen].SceneObject, isAnimated: false);
            Assert.Equal([chosen], Enumerable.Range(0, 9).Where(i => toggles[i].OnMesh!.IsActive));
            Assert.Equal([chosen], Enumerable.Range(0, 9).Where(i => !toggles[i].OffMesh!.IsActive));
        }
        MeshToggle late = AddToggle(9);
        list.Replace(toggles[1].SceneObject, late.SceneObject);
        Assert.True(late.IsSelected);

        static MeshToggle AddToggle(int number)
        {
            SceneObject item = AddCard($"{number}");
            MeshToggle toggle = item.Add<MeshToggle>();
            (toggle.OnMesh, toggle.OffMesh) = (Add("on", item), Add("off", item));
            toggle.OnMesh.IsActive = false;
            return toggle;
        }
    }

    [Fact]
    public void Things_of_any_size_lie_end_to_end_and_the_nearest_is_chosen()
    {
        SceneObject view = Author.Object("scroller");
        Scroller scroller = Author.Add<Scroller>(view);
        Scene.Active.Add(view);
        scroller.SelectionDidChange += item => m_Chosen.Add(item.Name);
        SceneObject[] items = [AddCard("a"), AddCard("b", 2), AddCard("c")];
        foreach (SceneObject item in items)
            scroller.Add(item);
        Tick();
        Assert.Equal(new Vector2(0.5f, 3.9f), scroller.ElementsRange);
        Assert.Equal([-0.5f, -2.2f, -3.9f], items.Select(static item => MathF.Round(item.Transform.Parent!.LocalPosition.Y, 3)));
        Until("it rests on the first", () => Math.Abs(scroller.ScrollPosition - 0.5f) < 0.001f);
        scroller.ScrollTo(items[2], animated: true);
        Until("it rests on the last", () => Math.Abs(scroller.ScrollPosition - 3.9f) < 0.001f);
        scroller.Replace(items[2], AddCard("d", 3));
        Assert.Equal(["a", "b", "c", "d"], m_Chosen);
        Assert.Equal(4.9f, scroller.ScrollPosition, 0.001f);
    }

    /// <summary>Its cell is all that is left: it can't be chosen, but taken out and filled anew.</summary>
    [Fact]
    public void What_was_destroyed_leaves_a_cell_behind()
    {
        ScrollView list = AddList(4);
        SceneObject[] items = [Item(list, 1), Item(list, 2)];
        foreach (SceneObject item in items)
            item.DestroyNow();
        Tap(new(0.5f, 0.3f));
        Tap(new(0, -Cell));
        Assert.Empty(m_Chosen);
        list.Remove(items[0]);
        SceneObject late = AddCard("late");
        list.Replace(items[1], late);
        Tick();
        Assert.Equal((3, true), (list.ElementCount, list.IsElementVisible(late)));

        Scroller scroller = Author.Add<Scroller>(Author.Object("scroller"));
        Scene.Active.Add(scroller.SceneObject);
        scroller.SelectionDidChange += item => m_Chosen.Add(item.Name);
        items = [AddCard("a"), AddCard("b"), AddCard("c")];
        foreach (SceneObject item in items)
            scroller.Add(item);
        Tick();
        items[0].DestroyNow();
        items[1].DestroyNow();
        Tick(9);
        scroller.Remove(items[0]);
        scroller.Replace(items[1], AddCard("d"));
        Tick();
        Assert.Equal(["a", "d"], m_Chosen);
        Assert.Equal(2, scroller.ElementCount);
    }
}
