/*
 * Checks how references between components get their value and how listeners follow what a
 * reference leads to. Bell raises its events only when a test calls Ring or Fall, and Ringer and
 * StubbornRinger count what reaches them. The tests build small trees of objects, then copy,
 * destroy or switch off parts of them and compare the references and the counts. Ringer has one
 * reference that is only set and two that are also searched for, so the same event can be seen to
 * affect them differently.
 */
namespace Tests.Engine;

sealed partial class Bell : Component
{
    public event Action<Bell>? OnRing;
    public event Action? OnFall;

    public void Ring() => OnRing?.Invoke(this);
    public void Fall() => OnFall?.Invoke();
}

sealed partial class Ringer : Component
{
    /// <summary>
    /// Without a Find attribute this is never searched for, so it stays null once its bell is
    /// destroyed.
    /// </summary>
    [SceneData] public partial Bell? Given { get; set; }
    [SceneData, FindAbove] public partial Bell? Bell { get; set; }
    /// <summary>
    /// Unlike Bell, this isn't looked for a second time: after its bell has gone it stays null,
    /// even if a new Bell is added to the ringer's own object.
    /// </summary>
    [SceneData, FindOnce] public partial Bell? Own { get; set; }

    public int Heard, Falls;

    [ListensTo(nameof(Bell))]
    void OnRing(Bell bell) => Heard++;

    [ListensTo(nameof(Bell), nameof(Bell.OnFall))]
    void CountFall() => Falls++;
}

/// <summary>Comes back on whenever it is switched off.</summary>
public sealed partial class StubbornRinger : Component
{
    public int Heard;

    [Find] partial Bell? Bell { get; }

    [ListensTo(nameof(Bell))]
    void OnRing(Bell bell) => Heard++;

    /// <summary>
    /// Switches on again in the middle of being switched off, so listening has to end and begin in
    /// the right order for the count to come out as exactly one.
    /// </summary>
    protected override void Disabled() => IsEnabled = true;
}

/// <summary>References that an author sets or that are found, and listening to what they lead to.</summary>
public sealed class ReferenceTests : TestSession
{
    [Fact]
    public void A_copy_under_another_parent_finds_its_own()
    {
        SceneObject tower = new("tower"), church = new("church");
        Bell old = tower.Add<Bell>(), other = church.Add<Bell>();
        Ringer ringer = new SceneObject("ringer", tower).Add<Ringer>();
        Assert.Same(old, ringer.Bell);

        // The ringer's bell was found, not set, so the copy searches from its new place under the
        // church and gets the other bell.
        Ringer copy = ringer.SceneObject.Copy(church).Find<Ringer>()!;
        Assert.Same(other, copy.Bell);
        other.Ring();
        Assert.Equal((0, 1), (ringer.Heard, copy.Heard));

        // What an author has set comes along.
        ringer.Bell = old;
        Assert.Same(old, ringer.SceneObject.Copy(church).Find<Ringer>()!.Bell);
    }

    [Fact]
    public void What_is_gone_is_none_and_is_looked_for_again()
    {
        SceneObject tower = new("tower"), floor = new("floor", tower);
        Bell upper = tower.Add<Bell>(), lower = floor.Add<Bell>();
        Ringer ringer = new SceneObject("ringer", floor).Add<Ringer>();
        (ringer.Given, ringer.Own) = (lower, upper);
        Assert.Same(lower, ringer.Bell);
        // The search starts again from the ringer's place: floor has no bell left, so the one on
        // tower is next.
        lower.DestroyNow();
        Assert.Null(ringer.Given);
        Assert.Same(upper, ringer.Bell);
        upper.DestroyNow();
        Assert.Null(ringer.Bell);
        Assert.Null(ringer.Own);
        ringer.SceneObject.Add<Bell>();
        Assert.Null(ringer.Own);
    }

    [Fact]
    public void A_listener_hears_only_while_it_is_on_and_only_whom_it_follows()
    {
        Bell first = new SceneObject("first").Add<Bell>(), second = new SceneObject("second").Add<Bell>();
        Ringer ringer = new SceneObject("ringer").Add<Ringer>();
        ringer.Bell = first;
        first.Ring();
        first.Fall();
        ringer.Bell = second;
        first.Ring();
        second.Ring();
        ringer.IsEnabled = false;
        second.Ring();
        ringer.IsEnabled = true;
        second.Ring();
        // Three rings count: the first of first, then second before the pause and after it. The
        // ring of first after the change and the one while the ringer was off don't.
        Assert.Equal((3, 1), (ringer.Heard, ringer.Falls));
    }

    [Fact]
    public void A_listener_that_comes_back_while_it_goes_still_hears()
    {
        Bell bell = new SceneObject("tower").Add<Bell>();
        StubbornRinger ringer = bell.SceneObject.Add<StubbornRinger>();
        ringer.IsEnabled = false;
        Assert.True(ringer.IsOn);
        bell.Ring();
        Assert.Equal(1, ringer.Heard);
    }
}
