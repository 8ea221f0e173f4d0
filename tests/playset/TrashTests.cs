/*
 * Checks a trash can that waits under a piece, lifts it a little, sinks with it and returns it to
 * the supply. Furnish builds the trial pieces and the can and fills m_Can; Platform and Height
 * read that field, so neither works before Furnish has run. The tests place pieces with Put and
 * advance the clock in steps, 50 to the second, so the step counts they use follow from the times
 * set in Furnish.
 */
using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Trash;

namespace Tests.Playset;

/// <summary>A can that swallows in two and a quarter seconds: 1 waiting, 0.5 rising, 0.5 sinking, 0.25 at the bottom.</summary>
public sealed class TrashTests : Playground
{
    TrashDriver m_Can = null!;

    static PieceManager Manager => PieceManager.Instance!;

    private protected override void Furnish(PlaysetStage stage)
    {
        foreach (string kind in (string[])["cake", "bear", "stone"])
        {
            Piece toy = MakeToy(kind);
            // The bear is the one kind the can must refuse; the other two may be swallowed.
            toy.IsTrashable = kind != "bear";
            toy.SceneObject.Add<DezoPlayset.Rigs.RigDriver>();
            Stacks.AddTop(toy, Add(toy.SceneObject, "body"), new(0, 0.8f), 3);
            stage.Supply.Add(toy);
            // Two of each kind are in stock, so a count of 1 means one is out in the scene and 2
            // means it has come back.
            stage.Supply.Stock(kind, 2);
        }
        SceneObject can = stage.AddLayer("can"), platform = PlaysetStage.AddLayer("platform", can);
        Author.Add<Moveable>(platform);
        Stacks.AddPlace(platform);
        Author.Add<DetachOnGrab>(platform);
        Author.Add<SnappingForce>(can);
        m_Can = Author.Add<TrashDriver>(can);
        m_Can.Delay = 1;
        m_Can.AnticipationTime = 0.5f;
        m_Can.PrincipalTime = 0.5f;
        m_Can.RecoveryTime = 0.25f;
        m_Can.AnticipationDistance = 0.2f;
        // At each step it is where it wants to be.
        m_Can.Mass = 1;
        m_Can.SpringStiffness = 1;
        m_Can.SpringDamping = 1;
    }

    Socket Platform => m_Can.Socket!;
    float Height => m_Can.Moveable!.LocalPosition.Y;

    Piece Put(string kind, Socket on)
    {
        Piece piece = (Piece)Manager.GetPiece(kind)!;
        piece.Moveable!.Position = on.Position;
        on.Attach(piece);
        return piece;
    }

    [Fact]
    public void It_rises_sinks_by_the_height_of_the_piece_and_swallows_it()
    {
        Piece cake = Put("cake", Platform);
        // The delay ends at step 50, the rise of 0.2 is half done at 62 and complete at 75. By
        // step 100 the platform is 0.8 below rest, the height at which Furnish puts the top of a
        // piece, and it stays there.
        foreach ((int steps, float height) in (ReadOnlySpan<(int, float)>)[(50, 0), (62, 0.1f), (75, 0.2f), (100, -0.8f), (112, -0.8f)])
        {
            // The elapsed time is a float, so it is rounded to a whole step before comparing.
            while (MathF.Round(m_Can.TimeSinceTrashed / Clock.FixedDelta) < steps)
                Tick();
            Assert.Equal(height, Height, 0.01f);
        }
        Assert.True(Platform.Contains(cake));
        // The whole course takes 2.25 seconds, or 112.5 steps, so the piece is still there at 112
        // and gone one step later.
        Tick();
        Assert.Equal((true, 2, 0), (Platform.IsEmpty, Manager.GetInventorySupply("cake"), Height));
    }

    [Fact]
    public void Who_stood_on_the_piece_stands_on_the_can_and_is_next_unless_it_is_a_friend()
    {
        Piece cake = Put("cake", Platform), stone = Put("stone", cake.Socket!), bear = Put("bear", stone.Socket!);
        float place = stone.Moveable!.Position.Y;
        Until("the cake is gone", () => Platform.Contains(stone), 3);
        Assert.True(stone.Moveable.Position.Y < place && bear.Socketable!.Socket == stone.Socket);
        // It doesn't wait again.
        Tick(62);
        Assert.True(Platform.Contains(stone));
        // Without the delay a round takes 1.25 seconds, or 62.5 steps: the stone survives 62 and
        // is gone after two more.
        Tick(2);
        Assert.True(Platform.Contains(bear));
        Tick(200);
        Assert.True(Platform.Contains(bear));
        Assert.Equal((0, 2, 2, 1), (Height, Manager.GetInventorySupply("cake"), Manager.GetInventorySupply("stone"), Manager.GetInventorySupply("bear")));
    }

    [Fact]
    public void A_child_can_take_it_back()
    {
        Piece cake = Put("cake", Platform);
        // Step 90 lies between 75 and 100, so the platform is caught on its way down.
        Tick(90);
        Assert.True(Height < 0);
        Draw(1, Middle(cake), Middle(cake) + new Vector2(0, 2), 10);
        Assert.Equal((true, 0, null), (Hand.Contains(cake), Height, m_Can.Trashable));
        // Under a finger that only rests on it, it isn't swallowed either.
        Lift(1, Middle(cake));
        Piece stone = Put("stone", Platform);
        Finger(1, FingerPhase.Began, Middle(stone));
        Tick(200);
        Assert.Equal(1, Manager.GetInventorySupply("stone"));
    }

    [Fact]
    public void What_nobody_takes_comes_up_again_once()
    {
        Piece stranger = MakeToy("stranger");
        stranger.IsTrashable = true;
        Scene.Active.Add(stranger.SceneObject);
        Platform.Attach(stranger);
        // Eight seconds would be enough for several rounds, yet the single log line shows that the
        // can tries only once.
        Tick(400);
        Assert.Equal(["No PieceInventoryEntry found for SKU stranger"], TakeLog());
        Assert.Equal((true, 0), (Platform.Contains(stranger), Height));
    }
}
