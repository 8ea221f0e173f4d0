/*
 * Makes the whole floor a place where a bear leaves something behind after eating, and checks what
 * comes, when and where. There are two causes: a berry brings a violet one by way of the map, and
 * every third meal brings a brown one. Feed reports a meal, the driver waits for its delay and
 * lets the piece fly, and Poops tells what has arrived on the Floor.
 */
using Content.Playset;
using DezoCore.Depth;
using DezoPlayset.Core;
using DezoPlayset.Eating;
using DezoPlayset.Flooring;
using DezoPlayset.Pieces;
using DezoPlayset.Pooping;
using DezoPlayset.Spots.Splats;

namespace Tests.Playset;

/// <summary>Whoever eats in the right place leaves something behind.</summary>
public sealed class PoopTests : Playground
{
    PoopDriver m_Driver = null!;

    /// <summary>
    /// Runs inside the constructor of Playground, when Floor is already set but Air and Hand are
    /// still null. That is why toys are made for the supply here, and eaters are added later by the
    /// tests.
    /// </summary>
    private protected override void Furnish(PlaysetStage stage)
    {
        foreach (string kind in (string[])["brown", "violet", "cookie", "berry"])
        {
            stage.Supply.Add(MakeToy(kind));
            stage.Supply.Stock(kind, 2);
        }
        // Seen from the bear, which is added later, the whole floor is the place.
        SceneObject place = Floor.SceneObject, map = Add(place, "map");
        Author.Add<PieceSKUMap>(map);
        Kinds.Map(map, "berry", "violet");
        Author.Add<MapPieceSpawner>(place);
        Dropper dropper = Author.Add<Dropper>(place);
        dropper.GravityStrength = 0.01f;
        Floorer floorer = Author.Add<Floorer>(place);
        floorer.Floor = stage.Floors;
        m_Driver = Author.Add<PoopDriver>(place);
        m_Driver.Socket = Floor;
        m_Driver.Dropper = dropper;
        m_Driver.Floorer = floorer;
        // Just the bear is on the list, so a rabbit can eat as many berries as it likes and leave
        // nothing.
        m_Driver.PoopingPieceList = Kinds.AddList(place, "bear");
        m_Driver.PoopSKU = "brown";
        m_Driver.Rarity = 3;
        m_Driver.Delay = 0.5f;
        m_Driver.Force = 0.05f;
        Author.Add<PoopingEatObserver>(place);
    }

    /// <summary>What lies on the ground and what waits, one after the other.</summary>
    string Poops => string.Join(" ", Floor.Contents.Cast<Piece>().Select(static piece => piece.SKU).Where(static kind => kind is "brown" or "violet"));

    /// <summary>
    /// The food goes back to the supply after the meal. With two of a kind in stock, the third
    /// cookie couldn't be served otherwise.
    /// </summary>
    void Feed(Piece eater, string food)
    {
        IPiece piece = PieceManager.Instance!.GetPiece(food)!;
        EaterUtil.NotifyDidEat(eater.FindBelow<SplatEmitter>()!, piece);
        PieceManager.Instance.StashPiece(piece);
    }

    Piece AddEater(string name, float x)
    {
        // Put straight onto the Floor and snapped to it, so that the eater sits from the start and
        // needn't fall first. Feed relies on the emitter in the mouth.
        Piece eater = AddToy(name, new(x, Ground), Floor);
        eater.Floorable!.SnapToFloor(FloorSegment.FindInstance(Floor));
        SceneObject mouth = Add(eater.SceneObject, "mouth", new(0, 0.5f, 0));
        mouth.Add<Layer>();
        mouth.Add<SplatEmitter>();
        Add(eater.SceneObject, "seat", new(0, 0.6f, 0)).Add<ButtAnchor>();
        return eater;
    }

    [Fact]
    public void It_depends_on_the_food_and_on_the_meals()
    {
        Piece bear = AddEater("bear", -2), rabbit = AddEater("rabbit", 2);
        for (int meal = 1; meal <= 3; meal++)
        {
            Feed(rabbit, "berry");
            Feed(bear, "cookie");
            Tick(60);
            Assert.Equal(meal == 3 ? "brown" : "", Poops);
        }
        Assert.Equal(0, m_Driver.PooperEatCounts[bear]);
        // The third meal set the count back to 0, so this one is the first again; the violet piece
        // comes from the berry alone.
        Feed(bear, "berry");
        Tick(60);
        Assert.Equal("brown violet", string.Join(" ", Poops.Split(' ').Order()));
        Assert.Empty(m_Driver.Poops);
        // It came down where the bear sits, and lies behind it.
        Piece[] lying = [.. Floor.Contents.Cast<Piece>().Where(static piece => piece.SKU == "violet")];
        Assert.Equal((-2, Ground), (lying[0].Moveable!.Position.X, lying[0].Moveable!.Position.Y), (a, b) => Math.Abs(a.Item1 - b.Item1) < 1 && Math.Abs(a.Item2 - b.Item2) < 0.01f);
        Assert.True(lying[0].Socketable!.Layer!.Rank < bear.Socketable!.Layer!.Rank);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_leaves_in_time_leaves_nothing(bool isSwitchedOff)
    {
        Piece bear = AddEater("bear", 0);
        Feed(bear, "berry");
        // The piece is taken out of the supply at the meal itself, before any frame is played.
        // Calling it off therefore has to bring the stock from 1 back to 2, while the meal still
        // counts.
        Assert.Equal(1, PieceManager.Instance!.GetInventorySupply("violet"));
        if (isSwitchedOff)
            m_Driver.StopAllRoutines();
        else
            Draw(1, Middle(bear), Middle(bear) + new Vector2(0, 3), 10);
        Tick(60);
        Assert.Equal(2, PieceManager.Instance.GetInventorySupply("violet"));
        Assert.Equal(1, m_Driver.PooperEatCounts[bear]);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_flies_is_never_lost(bool isSwitchedOff)
    {
        // As far as past the ends of the ground.
        m_Driver.Force = 1;
        m_Driver.MinAngle = 150;
        m_Driver.MaxAngle = 160;
        Feed(AddEater("bear", 0), "berry");
        Until("it flies", () => m_Driver.Poops.Count == 1);
        // Switched off in mid-flight, the driver must still see to it that the piece reaches the
        // ground.
        m_Driver.IsEnabled = !isSwitchedOff;
        Until("it lies on the ground", () => Poops == "violet", limit: 20);
    }
}
