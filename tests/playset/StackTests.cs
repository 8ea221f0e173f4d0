using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Sockets;

namespace Tests.Playset;

/// <summary>Toys that stand on toys.</summary>
public sealed class StackTests : Playground
{
    /// <summary>A toy one unit high on which others can stand.</summary>
    Piece AddBlock(string name, float x, int size = 2)
    {
        Piece toy = AddToy(name, new(x, Ground));
        // As if an author had made it: nothing runs before it is complete.
        toy.SceneObject.IsActive = false;
        toy.SceneObject.Add<RigDriver>();
        Stacks.AddTop(toy, Add(toy.SceneObject, "body"), new(0, 1), size);
        toy.SceneObject.IsActive = true;
        return toy;
    }

    Piece[] AddBlocks(params ReadOnlySpan<string> names)
    {
        List<Piece> blocks = [];
        foreach (string name in names)
            blocks.Add(AddBlock(name, (blocks.Count - (names.Length - 1) / 2f) * 2.5f));
        Rest(blocks);
        return [.. blocks];
    }

    void Rest(IEnumerable<Piece> toys) =>
        Until("everything lies still", () => toys.All(toy => toy.Socketable!.Socket is { } home && home != Air && home != Hand && toy.Moveable!.Velocity.Length() < 0.001f));

    /// <summary>Carries a toy to where its feet are a little above the top of the other, and lets go.</summary>
    void Stack(Piece toy, Piece on)
    {
        Vector2 start = Middle(toy), lifted = new(start.X, 1), above = new(on.Moveable!.Position.X, 1);
        Draw(1, start, lifted, 10);
        Carry(1, lifted, above, 10);
        Vector2 place = on.Moveable.Position + new Vector2(0, 1.3f);
        Carry(1, above, place, 10);
        Carry(1, place, place, 20);
        Lift(1, place);
    }

    static bool IsNear(Vector2 a, Vector2 b) => Vector2.Distance(a, b) < 0.01f;

    static string Describe(Piece lowest)
    {
        List<string> names = [];
        StackUtil.ForEachPiece(lowest, piece => names.Add(piece.SKU));
        return string.Join(" ", names);
    }

    [Fact]
    public void What_comes_from_stock_has_the_shadow_of_its_new_place()
    {
        Socket branch = Stacks.AddPlace(PlaysetStage.AddLayer("branch", Scenery.SceneObject, new(-2, 0))), cart = Stacks.AddPlace(PlaysetStage.AddLayer("cart", Scenery.SceneObject, new(2, 0)));
        cart.Find<SocketSnapper>()!.IsOnGround = true;
        Piece toy = MakeToy("ball");
        Transform shadow = Add(toy.SceneObject, "shadow").Transform;
        Posture posture = toy.SceneObject.Add<Posture>();
        (posture.Shadow, posture.Reach) = (shadow, 4);
        SceneObject stock = Add(Root, "stock");
        stock.IsActive = false;
        foreach ((Socket place, float size) in ((Socket, float)[])[(branch, 0), (cart, 1), (branch, 0)])
        {
            toy.Socketable!.Socket?.Detach(toy);
            toy.Moveable!.SetParent(stock.Transform);
            place.Attach(toy);
            Tick(3);
            Assert.Equal(size, shadow.LocalScale.X);
        }
    }

    [Fact]
    public void Whoever_sits_in_a_crate_is_small_and_what_comes_later_is_not()
    {
        Socket top = AddBlock("crate", 0).Socket!;
        top.SceneObject.Add<HollowTop>().Size = 0.5f;
        Piece bear = MakeToy("bear"), ball = AddToy("ball", new(3, Ground));
        Add(bear.SceneObject, "seat", new(0, 0.5f, 0)).Add<ButtAnchor>();
        Stagehand.Scene.Active.Add(bear.SceneObject);
        foreach ((Piece toy, float size) in ((Piece, float)[])[(bear, 0.5f), (ball, 1)])
        {
            top.Attach(toy);
            Assert.Equal(size, toy.Transform.ToSceneVector(Vector3.UnitY).Length(), 0.001f);
            top.Detach(toy);
        }
    }

    [Fact]
    public void A_stack_is_carried_thrown_and_taken_apart()
    {
        Piece[] toys = AddBlocks("crate", "ball", "hat");
        Piece crate = toys[0];
        Piece ball = toys[1];
        Piece hat = toys[2];
        Stack(ball, crate);
        Stack(hat, ball);
        Assert.Equal("crate ball hat", Describe(crate));
        Assert.Equal(crate.Moveable!.Position + new Vector2(0, 2), hat.Moveable!.Position, IsNear);

        Draw(1, Middle(crate), new(0, 1), 20);
        Assert.True(Hand.Contains(crate));
        Tick(60);
        AssertCostsNoMemory(() => Tick(10));
        Carry(1, new(0, 1), new(1, 2), 6);
        Lift(1, new(1, 2));
        Assert.True(Air.Contains(crate));
        Rest(toys);
        Assert.Equal("crate ball hat", Describe(crate));
        Assert.Equal(2, crate.Socket!.NestedChildCount);

        // Whoever takes the middle one takes what stands on it.
        Draw(1, Middle(ball), Middle(ball) + new Vector2(-3, 0), 20);
        Assert.Equal(("crate", "ball hat"), (Describe(crate), Describe(ball)));
        Lift(1, default);
        Rest(toys);
    }

    [Fact]
    public void The_fourth_on_a_stack_of_three_falls()
    {
        Piece[] toys = AddBlocks("a", "b", "c", "d");
        Stack(toys[1], toys[0]);
        Stack(toys[2], toys[1]);
        Stack(toys[3], toys[2]);
        Rest(toys);
        Assert.Equal(("a b c", true), (Describe(toys[0]), Floor.Contains(toys[3])));

        // Set down on another, the stack loses its highest; and then there is room again on what is left.
        Stack(toys[0], toys[3]);
        Rest(toys);
        Assert.Equal(("d a b", true), (Describe(toys[3]), Floor.Contains(toys[2])));
        Stack(toys[1], toys[2]);
        Stack(toys[0], toys[1]);
        Rest(toys);
        Assert.Equal("c b a", Describe(toys[2]));
    }

    [Theory]
    [InlineData(0.89f, 0, 0.19f, true)]
    [InlineData(0.91f, 0, 0, false)]
    [InlineData(0, 0.91f, 0, false)]
    [InlineData(0, 0.3f, 0.21f, false)]
    public void Only_what_is_let_go_nearby_and_slowly_snaps(float x, float y, float speed, bool snaps)
    {
        Piece below = AddBlock("below", 0), toy = AddToy("toy", new(5, Ground));
        Rest([below, toy]);
        toy.Floorable!.ClearFloor();
        toy.Moveable!.Position = new(x, Ground + 1 + y);
        toy.Moveable.Velocity = new(0, speed);
        DetacherUtil.Detach(Floor, toy);
        Assert.Equal(snaps, below.Socket!.Contains(toy));
    }

    [Fact]
    public void The_nearest_free_place_in_sight_counts()
    {
        Piece near = AddBlock("near", 0), far = AddBlock("far", 0.7f), toy = AddBlock("toy", 5);
        Rest([near, far, toy]);
        float middle = (near.Moveable!.Position.X + far.Moveable!.Position.X) / 2;
        Piece left = near.Moveable.Position.X < middle ? near : far, right = left == near ? far : near;
        Socket? Find(float x)
        {
            toy.SceneObject.FindAbove<Socket>()?.Detach(toy);
            toy.Floorable!.ClearFloor();
            toy.Moveable!.Position = new(x, Ground + 1);
            return Root.FindBelow<SnappingPieceAcceptor>()!.GetAcceptingSocket(toy);
        }
        Assert.Equal(left.Socket, Find(middle - 0.1f));
        Assert.Equal(right.Socket, Find(middle + 0.1f));

        // Behind a bush, nothing is found; and a bush behind it hides nothing.
        SceneObject bush = SceneObject.OffStage("bush");
        bush.Add<DezoCore.Depth.Layer>();
        bush.Add<BoxCollider2D>().Size = new(0.2f, 4);
        bush.Add<SocketBlocker>();
        bush.Transform.Position = right.Socket!.Position.AsVector3();
        bush.Transform.SetParent(Scenery.Transform);
        Assert.Equal(left.Socket, Find(middle + 0.1f));
        bush.Transform.SiblingIndex = 0;
        Scenery.Find<DezoCore.Depth.Layer>()!.Insert(0, bush.Find<DezoCore.Depth.Layer>()!);
        Assert.Equal(right.Socket, Find(middle + 0.1f));
        right.Socket.Find<SocketProximityPoint>()!.IsEnabled = false;
        Assert.Equal(left.Socket, Find(middle + 0.1f));
    }

    /// <summary>What snaps far away pushes no harder than the clamp, and where the stack stands.</summary>
    [Fact]
    public void A_landing_pushes_what_the_stack_stands_on()
    {
        SceneObject platform = Add(Scenery.SceneObject, "platform", new(0, 1, 0));
        platform.Add<DezoCore.Depth.Layer>();
        Socket seat = Stacks.AddPlace(platform);
        SnappingForce force = platform.Add<SnappingForce>();
        List<(Vector2 Push, Vector2 Place)> pushes = [];
        force.OnForceAt += (push, place) => pushes.Add((push, place));
        Piece low = AddBlock("low", 0), high = AddBlock("high", 3);
        (low.Mass, high.Mass) = (2, 3);
        Rest([low, high]);
        low.Moveable!.Position = new(0, 1.5f);
        seat.Attach(low);
        high.Moveable!.Position = new(0, 2.5f);
        force.ForceClamp = 1;
        low.Socket!.Attach(high);
        // Two units of mass half a unit down, then three: the second push is clamped.
        Assert.Equal([new Vector2(0, -1), new Vector2(0, -1)], pushes.Select(static push => push.Push), IsNear);
        Assert.All(pushes, static push => Assert.Equal(new(0, 1), push.Place, IsNear));

        // A toy that has left takes its socket along.
        seat.Detach(low);
        low.Socket.Detach(high);
        low.Socket.Attach(high);
        Assert.Equal(2, pushes.Count);
    }

    [Fact]
    public void What_a_piece_brings_along_flies_on_where_it_must_not_be()
    {
        SceneObject shelf = Add(Scenery.SceneObject, "shelf", new(0, 3.6f, 0));
        shelf.Add<DezoCore.Depth.Layer>();
        Socket place = Stacks.AddPlace(shelf);
        shelf.Add<PruneOffscreenStack>();
        Piece[] toys = AddBlocks("a", "b", "c");
        toys[0].Socket!.Attach(toys[1]);
        toys[1].Socket!.Attach(toys[2]);
        Air.Attach(toys[0]);
        toys[0].Moveable!.Position = new(0.4f, 3.2f);
        toys[0].Moveable!.Velocity = new(0.1f, 0);
        place.Attach(toys[0]);
        // The top of "b" lies above the screen.
        Assert.Equal(("a b", true), (Describe(toys[0]), Air.Contains(toys[2])));
        Assert.Equal(new(0.4f, 5.2f), toys[2].Moveable!.Position, IsNear);
        Assert.Equal(new(0.1f, 0), toys[2].Moveable!.Velocity, IsNear);

        // What may not be taken away stays.
        SkuPrunePreventer preventer = toys[1].Socket!.SceneObject.Add<SkuPrunePreventer>();
        preventer.SKUs = ["c"];
        place.Detach(toys[0]);
        toys[1].Socket!.Attach(toys[2]);
        place.Attach(toys[0]);
        Assert.Equal("a b c", Describe(toys[0]));

        // Whoever comes to stand beside a stack leaves it alone.
        preventer.SKUs = ["none of them"];
        place.Attach(AddBlock("d", 5));
        Assert.Equal("a b c", Describe(toys[0]));
    }

    /// <summary>Whatever three hands do with six toys, each has one place in the end, and no stack is higher than three.</summary>
    [Fact]
    public void No_rider_is_ever_lost()
    {
        Piece[] toys = AddBlocks("a", "b", "c", "d", "e", "f");
        Vector2?[] fingers = new Vector2?[3];
        for (int act = 0; act < 1000; act++)
        {
            int finger = act % 3;
            if (fingers[finger] is { } from)
            {
                Vector2 to = Chance.Pick(toys).Moveable!.Position + new Vector2(Chance.Range(-0.5f, 0.5f), Chance.Range(0.5f, 2.5f));
                Carry(finger + 1, from, to, Chance.Range(2, 12));
                Carry(finger + 1, to, to, Chance.Range(1, 8));
                Lift(finger + 1, to);
                fingers[finger] = null;
            }
            else
            {
                fingers[finger] = Middle(Chance.Pick(toys));
                Draw(finger + 1, fingers[finger]!.Value, fingers[finger]!.Value, 1);
            }
            Assert.All(toys, static toy => Assert.True(toy.Socketable!.Socket?.Contains(toy)));
        }
        for (int finger = 0; finger < 3; finger++)
        {
            if (fingers[finger] is { } place)
                Lift(finger + 1, place);
        }
        Rest(toys);
        Assert.Equal(toys.Length, Floor.NestedChildCount);
        Assert.All(Floor.Contents, static toy => Assert.InRange(SocketUtil.GetNestedChildCount(toy), 0, 2));
    }
}
