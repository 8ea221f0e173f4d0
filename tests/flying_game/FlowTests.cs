using Quillory.Flows;

namespace Tests.FlyingGame;

public sealed class FlowTests : TestSession
{
    static T Build<T>(params string[] places) where T : Flow, new()
    {
        SceneObject home = new("flow") { IsActive = false };
        foreach (string place in places)
            new SceneObject(place, home).Add<FlowElement>();
        T flow = home.Add<T>();
        home.IsActive = true;
        return flow;
    }

    static string Take(Flow flow) => flow.Advance() ? flow.Current!.Name : "-";

    [Fact]
    public void A_fixed_one_goes_by_the_letters_of_the_names_and_begins_anew()
    {
        FixedFlow flow = Build<FixedFlow>("a2", "b", "a10", "B", "ä");
        Assert.Equal("B a10 a2 b ä - -", string.Join(' ', Enumerable.Range(0, 7).Select(_ => Take(flow))));
        Assert.Equal(("ä", null), (flow.Current!.Name, flow.Next));
        flow.RewindUnlessNextExists();
        Assert.Equal((null, "B"), (flow.Current, flow.Next!.Name));
        flow.Advance();
        flow.RewindUnlessNextExists();
        Assert.Equal("B", flow.Current!.Name);

        Assert.True(flow.Seek(flow.Elements[3]));
        Assert.Equal(("b", "ä"), (flow.Current.Name, flow.Next!.Name));
        Assert.False(flow.Seek(null));
        Assert.Equal(("ä", null), (flow.Current.Name, flow.Next));
    }

    [Fact]
    public void A_random_one_shows_each_before_one_comes_again()
    {
        RandomFlow flow = Build<RandomFlow>("a", "b", "c", "d");
        HashSet<string> orders = [];
        string last = "";
        for (int round = 0; round < 40; round++)
        {
            string order = string.Concat(Enumerable.Range(0, 4).Select(_ => Take(flow)));
            Assert.Equal("abcd", string.Concat(order.Order()));
            Assert.NotEqual(last, order[..1]);
            orders.Add(order);
            last = order[^1..];
            flow.Rewind();
        }
        Assert.InRange(orders.Count, 6, 24);
        Assert.True(flow.Seek(flow.Elements[2]));
        Assert.Equal("abd", string.Concat(Enumerable.Range(0, 3).Select(_ => Take(flow)).Order()));
        Assert.False(flow.Seek(null));
    }

    [Fact]
    public void A_concurrent_one_is_only_where_it_is_called()
    {
        ConcurrentFlow flow = Build<ConcurrentFlow>("a", "b");
        Assert.Equal((null, null, false), (flow.Current, flow.Next, flow.Advance()));
        Assert.True(flow.Seek(flow.Elements[1]));
        Assert.False(flow.Advance());
        Assert.Equal(("b", null), (flow.Current!.Name, flow.Next));
    }
}
