/*
 * Puts a pond from -4 to 4 on the playground and checks where pieces come to lie: on a float at
 * the surface, on the ground, or back in the supply. Furnish builds the pond and stocks five
 * apples, which are trashable and sink, and five crates, which aren't and stay afloat. The tests
 * fetch pieces with Take, let frames pass, and then compare IsAfloat, Floor, the supply and the
 * number of Floats.
 */
using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Water;

namespace Tests.Playset;

/// <summary>What falls into the water floats or sinks, and nothing is lost there.</summary>
public sealed class PondTests : Playground
{
    /// <summary>At which things float, from -4 to 4. The ground runs on below it.</summary>
    const float Surface = -1;

    /// <summary>
    /// Set by Furnish, which the constructor of Playground calls. Field initializers run before
    /// that constructor, so this null doesn't wipe out the pond; an assignment in a constructor of
    /// this class would.
    /// </summary>
    PondSocketDriver m_Pond = null!;

    private protected override void Furnish(PlaysetStage stage)
    {
        foreach (string kind in (string[])["apple", "crate"])
        {
            Piece toy = MakeToy(kind);
            toy.IsTrashable = kind == "apple";
            SceneObject top = PlaysetStage.AddLayer("top", toy.SceneObject);
            top.Transform.LocalPosition += new Vector3(0, 1, 0);
            Stacks.AddPlace(top);
            Author.Add<DetachOnGrab>(top);
            stage.Supply.Add(toy);
            stage.Supply.Stock(kind, 5);
        }
        SceneObject pond = stage.AddLayer("pond"), sunk = PlaysetStage.AddLayer("under water", pond), floats = PlaysetStage.AddLayer("floats", pond);
        PondDriver driver = Author.Add<PondDriver>(pond);
        driver.m_LeftBound = -4;
        driver.m_RightBound = 4;
        driver.m_WaterHeight = Surface;
        (sunk.Transform.LocalPosition, floats.Transform.LocalPosition) = (new(0, Surface, 0), new(0, Surface, 0));
        m_Pond = Author.Add<PondSocketDriver>(floats);
        m_Pond.Mass = 10;
        m_Pond.Gravity = 0.01f;
        m_Pond.FloatWeightLimit = 0.01f;
        m_Pond.FloatStiffness = 0.05f;
        m_Pond.FloatDamping = 0.04f;
        m_Pond.SinkDelay = 1;
        m_Pond.SinkDamping = 0.05f;
        m_Pond.SubmergedDepth = 0.5f;
        m_Pond.SubmergedSocket = Author.Add<Socket>(sunk);
        m_Pond.ImpartVelocityOnAttach = true;
        m_Pond.VelocityLimit = 0.02f;
        SceneObject made = m_Pond.ClonablePondSocket = PlaysetStage.AddLayer("float", floats);
        // The floats in use are copies of this one. Switched off, it holds no piece itself and
        // isn't counted by Floats.
        made.IsActive = false;
        Author.Add<Moveable>(made);
        SceneObject place = PlaysetStage.AddLayer("place", made);
        Author.Add<Moveable>(place);
        Stacks.AddPlace(place);
        Author.Add<DetachOnGrab>(place);
        stage.AddPond(driver);
    }

    /// <summary>
    /// Takes a piece out of the supply, so one of its kind has to be left there. The velocity is
    /// set after Attach, so that the caller's value is the last one written.
    /// </summary>
    Piece Take(string kind, Vector2 place, Vector2 velocity = default)
    {
        Piece piece = (Piece)PieceManager.Instance!.GetPiece(kind)!;
        piece.Moveable!.Position = place;
        Air.Attach(piece);
        piece.Moveable.Velocity = velocity;
        return piece;
    }

    /// <summary>Only the one that others are made of is switched off.</summary>
    int Floats => m_Pond.Transform.Children.Count(static child => child.SceneObject.IsActive);

    /// <summary>
    /// Goes up from the piece's socket to the layer of the floats, so a piece that stands on a
    /// floating one counts too. What has sunk lies in a layer beside it and doesn't count, nor does
    /// a piece without a socket.
    /// </summary>
    bool IsAfloat(Piece piece) => piece.Socketable!.Socket is { } socket && socket.Transform.IsPartOf(m_Pond.Transform);

    /// <summary>
    /// A piece has to come down through -1 between -4 and 4. The second one starts outside, but its
    /// speed brings it over the water in time. The third and the last start below the surface
    /// already, at -1.5 and -2, and so pass in front of the pond to the ground.
    /// </summary>
    [Theory]
    [InlineData(0, 3, 0, true, "from above")]
    [InlineData(-8, 3, 0.3f, true, "thrown in from far away")]
    [InlineData(0, -1.5f, 0, false, "let go in front of the pond")]
    [InlineData(5, 3, 0, false, "beside it")]
    [InlineData(-5, -2, 0.3f, false, "past it, in front")]
    public void Only_what_falls_through_the_surface_floats(float x, float y, float speed, bool floats, string how)
    {
        Piece crate = Take("crate", new(x, y), new(speed, 0));
        Tick(300);
        Assert.True(floats == IsAfloat(crate), how);
        Assert.True(floats || Floor.Contains(crate), how);
        // It lies a little deeper than the surface, by as much as Gravity / FloatStiffness = 0.01
        // / 0.05 = 0.2.
        if (floats)
            Assert.Equal(Surface - 0.2f, crate.Moveable!.Position.Y, 0.03f);
    }

    [Fact]
    public void Food_sinks_and_whoever_stood_on_it_floats_on()
    {
        Piece lower = Take("apple", new(0, 2)), upper = Take("apple", new(0, 3)), crate = Take("crate", new(0, 4));
        // Stacked while still in the Air, so that the three fall as one and share a single float.
        lower.Socket!.Attach(upper);
        upper.Socket!.Attach(crate);
        Tick(100);
        Assert.True(IsAfloat(lower) && lower.Socket.Contains(upper));
        // Two of five apples were taken, which leaves 3; the supply is back at 5 once both have
        // sunk and been put away.
        Until("both apples are gone", () => PieceManager.Instance!.GetInventorySupply("apple") == 5, 12);
        Assert.True(IsAfloat(crate));
        Assert.Equal(1, Floats);

        // Fetched out, it leaves nothing behind.
        Tick(200);
        Draw(1, Middle(crate), new(-7, 2), 30);
        Lift(1, new(-7, 2));
        Tick(100);
        Assert.True(Floor.Contains(crate));
        Assert.Equal(0, Floats);

        // What has been under water is as good as new.
        Piece again = Take("apple", new(7, 2));
        Assert.True(SocketProximityPoint.FindInstance(again.Socket)!.IsOn);
    }

    [Fact]
    public void What_nobody_takes_back_is_washed_ashore()
    {
        // Made by hand and never added to the supply, so it is trashable, yet there is no stock to
        // which it could return.
        Piece gift = AddToy("gift", new(1, 2));
        gift.IsTrashable = true;
        Until("it floats", () => IsAfloat(gift), 2);
        Until("it lies on the ground", () => Floor.Contains(gift), 12);
        Tick(300);
        Assert.True(Floor.Contains(gift));
        Assert.Equal(0, Floats);
        // It was tried once.
        Assert.Single(TakeLog());
    }

    [Fact]
    public void Nothing_is_lost_however_it_is_thrown()
    {
        List<Piece> crates = [.. Enumerable.Range(0, 5).Select(i => Take("crate", new(i - 2, 3)))];
        for (int round = 0; round < 60; round++)
        {
            foreach (Piece crate in crates)
            {
                // Takes the crate away from wherever it is by now, be it a float, the ground or
                // the top of another piece.
                Air.Attach(crate);
                crate.Moveable!.Velocity = new(Chance.Range(-0.3f, 0.3f), Chance.Range(0, 0.4f));
            }
            if (PieceManager.Instance!.GetInventorySupply("apple") > 0)
                Take("apple", new(Chance.Range(-5f, 5f), 4), new(Chance.Range(-0.1f, 0.1f), 0));
            Tick(Chance.Range(1, 90));
        }
        Tick(900);
        Assert.All(crates, crate => Assert.True(Floor.Contains(crate) || IsAfloat(crate) || crate.Socketable!.Socket?.Owner is not null));
        int lying = PieceManager.Instance!.ActivePieces.Count(static piece => piece.SKU == "apple");
        // Apples may sink and return at any time, but those in play and those in stock together
        // have to make up the five of the beginning.
        Assert.Equal(5, lying + PieceManager.Instance.GetInventorySupply("apple"));
        // Whatever stands on something has no float of its own.
        Assert.Equal(PieceManager.Instance.ActivePieces.Cast<Piece>().Count(piece => IsAfloat(piece) && piece.Socketable!.Socket!.Owner is null), Floats);

        // All that fall in at one place can be seen: beside each other, or on top of one that floats.
        foreach (Piece crate in crates)
        {
            Air.Attach(crate);
            (crate.Moveable!.Position, crate.Moveable.Velocity) = (new(3.5f, 1), Vector2.Zero);
        }
        Tick(600);
        // Crates on top of others are left out, since they share the X of the one below. Sorted,
        // each place can be compared with its neighbour.
        float[] places = [.. crates.Where(static crate => crate.Socketable!.Socket!.Owner is null).Select(static crate => crate.Moveable!.Position.X).Order()];
        Assert.All(places.Zip(places.Skip(1)), static pair => Assert.True(pair.Second - pair.First > 0.55f));
        Assert.InRange(places[^1], 2, 4);
    }
}
