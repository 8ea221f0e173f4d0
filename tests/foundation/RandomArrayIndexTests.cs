using DezoUtils;
using static DezoUtils.RandomArrayIndex;

namespace Tests.Foundation;

public sealed class RandomArrayIndexTests : TestSession
{
    static RandomArrayIndex Bag(int current, params int[] indices) => FromJson(new Json { current = current, indices = indices });

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(5)]
    public void Every_pass_serves_each_number_once_and_none_twice_in_a_row(int count)
    {
        RandomArrayIndex bag = new(count);
        int last = -1;
        HashSet<string> orders = [];
        for (int pass = 0; pass < 100; pass++)
        {
            int[] served = [.. Enumerable.Range(0, count).Select(_ => bag.Advance())];
            Assert.Equal(Enumerable.Range(0, count), served.Order());
            if (count > 1)
                Assert.NotEqual(last, served[0]);
            last = served[^1];
            orders.Add(string.Join(',', served));
        }
        Assert.True(orders.Count > 20 || count < 3);
    }

    [Fact]
    public void A_stored_bag_is_mended_and_goes_on_where_it_was()
    {
        Assert.Equal("""{"current":2,"indices":[1,0,2]}""", FromJson("""{"current":5,"indices":[1,1,7]}""").ToJsonString(false));
        RandomArrayIndex bag = Bag(1, 2, 0, 1);
        Assert.Equal("""{"current":1,"indices":[2,0,1]}""", bag.ToJsonString(false));
        Assert.Equal((0, 1), (bag.Advance(), (int)bag));
        Assert.Throws<ArgumentOutOfRangeException>(() => FromJson("{}").Advance());
    }

    [Fact]
    public void Resizing_disturbs_neither_what_was_served_nor_what_is_to_come()
    {
        (RandomArrayIndex Bag, int Size, ResizeExtrasMode Extras, string Expected)[] cases =
        [
            (Bag(0, 2, 0, 1), 2, ResizeExtrasMode.Used, """{"current":0,"indices":[0,1]}"""),
            (Bag(1, 2, 0, 1), 2, ResizeExtrasMode.Used, """{"current":0,"indices":[0,1]}"""),
            (Bag(2, 1, 0, 2), 2, ResizeExtrasMode.Used, """{"current":0,"indices":[1,0]}"""),
            (Bag(1, 2, 0, 1), 4, ResizeExtrasMode.Used, """{"current":2,"indices":[3,2,0,1]}"""),
            (Bag(2, 2, 0, 1), 4, ResizeExtrasMode.Unused, """{"current":2,"indices":[2,0,1,3]}"""),
            (Bag(0, 0), -3, ResizeExtrasMode.Used, """{"current":0,"indices":[]}"""),
        ];
        foreach ((RandomArrayIndex bag, int size, ResizeExtrasMode extras, string expected) in cases)
        {
            bag.Resize(size, extras);
            Assert.Equal(expected, bag.ToJsonString(false));
        }
        foreach (ResizeExtrasMode extras in Enum.GetValues<ResizeExtrasMode>())
        {
            RandomArrayIndex empty = new(0), growing = Bag(1, 2, 0, 1);
            empty.Resize(4, extras);
            growing.Resize(40, extras);
            Assert.Equal(0, growing.Current);
            Assert.Equal(4, Enumerable.Range(0, 4).Select(_ => empty.Advance()).Distinct().Count());
            Assert.Equal(Enumerable.Range(0, 40), growing.ToJson().indices!.Order());
        }
    }
}
