/*
 * Checks searches for components up, down and across the tree of objects, and the cache that keeps
 * an answer. The constructor builds one small tree with a shut drawer in it, and the tests compare
 * the names of what is found, which shows both the choice and the order. Ball and Kite share the
 * interface IToy, so a search can go by component type or by interface.
 */
namespace Tests.Engine;

public sealed class SearchTests : TestSession
{
    interface IToy;

    sealed class Ball : Component, IToy;

    sealed class Kite : Component, IToy;

    /// <summary>A box with a ball; in it a drawer that is shut, with a kite, and a bag with another ball.</summary>
    readonly SceneObject m_Box, m_Drawer, m_Bag;

    public SearchTests()
    {
        m_Box = new("box");
        (m_Drawer, m_Bag) = (new("drawer", m_Box) { IsActive = false }, new("bag", m_Box));
        m_Box.Add<Ball>();
        m_Drawer.Add<Kite>();
        new SceneObject("pocket", m_Bag).Add<Ball>();
    }

    /// <summary>
    /// IToy has no members, so the cast to Component is what gets at the name. It holds because
    /// both toys are components.
    /// </summary>
    static string Names(IEnumerable<IToy> toys) => string.Join(' ', toys.Select(toy => ((Component)toy).Name));

    [Fact]
    public void What_is_looked_for_is_found_in_the_order_of_the_tree()
    {
        Assert.Equal("box pocket", Names(m_Box.FindAllBelow<IToy>()));
        Assert.Equal("box drawer pocket", Names(m_Box.FindAllBelow<IToy>(includeInactive: true)));
        Assert.Null(m_Box.FindBelow<Kite>());
        Assert.Equal("drawer", m_Box.FindBelow<Kite>(includeInactive: true)!.Name);
        Assert.Equal("box", m_Bag.FindAbove<IToy>() is Ball ball ? ball.Name : "");
        // Find looks at the object itself only: the bag has no ball, though its pocket has one.
        Assert.Null(m_Bag.Find<Ball>());
        // The search upwards begins with the object itself and goes from near to far, so pocket
        // comes before box.
        Assert.Equal("pocket box", Names(m_Box.FindChild("bag/pocket")!.FindAllAbove<IToy>()));
        Assert.Equal("pocket", m_Box.FindChild("bag/pocket")!.Name);
        // A path goes down one level per part, and the drawer lies beside the bag, not in it.
        Assert.Null(m_Box.FindChild("bag/drawer"));
        new SceneObject("floor").Add<Kite>();
        Assert.Equal("box pocket floor", Names(Scene.FindAllAnywhere<IToy>()));
        Assert.Equal("floor", Scene.FindAnywhere<Kite>()!.Name);
    }

    [Fact]
    public void A_search_for_who_is_active_passes_over_all_others()
    {
        SceneObject crumb = new("crumb", new("paper", m_Drawer));
        crumb.Parent!.Add<Ball>();
        // FindAbove takes the ball on paper although the shut drawer makes it inactive.
        // FindActiveAbove passes over paper and drawer and reaches box.
        Assert.Equal(("paper", "box"), (crumb.FindAbove<IToy>() is Ball near ? near.Name : "", crumb.FindActiveAbove<Ball>()!.Name));
        Assert.Null(crumb.FindActiveAbove<Kite>());
        m_Drawer.IsActive = true;
        Assert.Equal(("paper", "drawer"), (crumb.FindActiveAbove<Ball>()!.Name, crumb.FindActiveAbove<Kite>()!.Name));
        // With the box off, everything in it is inactive too, so nothing is left to find.
        m_Box.IsActive = false;
        Assert.Null(crumb.FindActiveAbove<IToy>());
    }

    [Fact]
    public void A_kept_answer_serves_until_it_is_gone()
    {
        int searches = 0;
        Cached<Kite> kept = new();
        Kite? Get() => kept.Get(m_Bag, bag =>
        {
            searches++;
            return bag.Find<Kite>();
        });
        Assert.Null(Get());
        Kite first = m_Bag.Add<Kite>();
        Assert.Same(first, Get());
        Assert.Same(first, Get());
        // The first search found nothing and wasn't kept, the second found the kite, and the third
        // request was served without a search.
        Assert.Equal(2, searches);
        first.DestroyNow();
        Kite second = m_Bag.Add<Kite>();
        Assert.Same(second, Get());
    }
}
