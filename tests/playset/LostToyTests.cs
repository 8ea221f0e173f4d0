using DezoCore.Depth;
using DezoPlayset.Flooring;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoTouch;
using Tests.Crew;

namespace Tests.Playset;

/// <summary>What a child puts down in front of somebody is still there afterwards.</summary>
public sealed class LostToyTests() : PackedPlayset(friends:
    [GuestTests.Make("round"), GuestTests.Make("tall"), GuestTests.Make("small", wheelchair: "wheelchair-star"), GuestTests.Make("small"), GuestTests.Make("tall", wheelchair: "wheelchair-motor")])
{
    const string Friend = "DezoCrew.Pieces.CrewMember0";

    /// <summary>The least part of a toy that has to be seen, such as the tip of an umbrella above a small head.</summary>
    const float Enough = 0.15f;

    /// <summary>Where there is little room, toys can hardly give way to somebody.</summary>
    [Fact]
    public void No_toy_that_is_put_onto_somebody_vanishes_behind_them()
    {
        Rest();
        Piece[] toys = [.. Pieces.Values.Where(static piece => !StackUtil.HasFace(piece)).DistinctBy(static piece => piece.SKU)];
        foreach (Piece toy in toys)
            PutAway(toy);
        // Such as the splinters of the hay. Who came first decides whether they are behind the others or before them.
        foreach (Layer floor in Scene.FindAllAnywhere<MakeRoom>().Select(static room => room.Socket!.Layer!))
        {
            foreach (Layer other in floor.GetChildren().Where(static layer => layer.Find<Piece>() is null))
                floor.Insert(0, other);
        }
        List<string> lost = [];
        HashSet<string> tried = [];
        // Those who are there when the playset begins, and then some who come.
        foreach (string kind in (string[])[$"{Friend}4", $"{Friend}3", $"{Friend}2", "bear"])
            TryAll(Pieces[kind]);
        foreach (FloorSegment floor in Scene.FindAllAnywhere<FloorSegment>().Where(static floor => floor.Name is "hay floor" or "jetty floor"))
        {
            foreach (Piece other in Pieces.Values.Where(other => other.Socketable!.Socket == floor.Socket))
                PutAway(other);
            foreach (string kind in (string[])[$"{Friend}3", "cat"])
            {
                Piece guest = Pieces[kind];
                PutDown(guest, (floor.LeftPoint!.Position + floor.RightPoint!.Position) / 2 + new Vector2(0, 0.05f) - guest.Floorable!.FootAnchor!.Position, floor.Socket);
                Tick(20);
                TryAll(guest);
                PutAway(guest);
            }
        }
        Assert.Equal(["hay", "jetty", "path", "see-saw"], tried.Order());
        Assert.True(lost.Count == 0, string.Join('\n', lost));

        void TryAll(Piece somebody)
        {
            Piece root = somebody.Socketable!.Root.Find<Piece>()!;
            tried.Add(HomeOf(root));
            foreach (Piece toy in toys)
            {
                // Lower than the face, or it would come onto the head.
                float low = root.Find<TouchArea>()!.Bounds.Min.Y;
                Vector2 body = new(somebody.Moveable!.Position.X, low + (FaceUtil.GetFace(somebody).Y - low) / 4);
                PutDown(toy, body - toy.Find<TouchArea>()!.Bounds.Center.AsVector2());
                Tick(80);
                float part = PartSeen(toy, root);
                // Whoever is before it breathes and looks about. It is found if it shows at any moment of that.
                for (int look = 0; part < Enough && look < 10; look++)
                {
                    Tick(12);
                    part = PartSeen(toy, root);
                }
                if (part < Enough)
                    lost.Add($"Of the {toy.SKU} that was put onto {somebody.SKU} in the {HomeOf(root)}, {part:0%} is seen.");
                PutAway(toy);
            }
        }
    }

    static void PutAway(Piece piece)
    {
        piece.Socketable!.Socket?.Detach(piece);
        piece.SceneObject.IsActive = false;
    }

    /// <summary>Takes a piece from where it is and lets go of it elsewhere.</summary>
    /// <param name="place">Where it goes; without one, it finds its place.</param>
    static void PutDown(Piece piece, Vector2 way, Socket? place = null)
    {
        piece.SceneObject.IsActive = true;
        piece.Socketable!.Socket?.Detach(piece);
        piece.Floorable!.ClearFloor();
        piece.Moveable!.Velocity = Vector2.Zero;
        piece.Moveable.Position += way;
        if (place is null)
            DetacherUtil.Attach(piece);
        else
            place.Attach(piece);
    }

    /// <summary>How much of what is drawn of a toy isn't behind somebody, or behind what they sit in.</summary>
    static float PartSeen(Piece toy, Piece somebody)
    {
        Bounds box = toy.Find<TouchArea>()!.Bounds;
        MeshRenderer[] drawn = [.. toy.FindAllOwn<MeshRenderer>().Where(IsDrawn)];
        MeshRenderer[] before = [.. somebody.FindAllBelow<MeshRenderer>().Where(part => IsDrawn(part) && part.FindAbove<Piece>() != toy && part.Transform.Position.Z < toy.Transform.Position.Z)];
        int all = 0, seen = 0;
        for (float x = -0.95f; x < 1; x += 0.1f)
        {
            for (float y = -0.95f; y < 1; y += 0.1f)
            {
                Vector2 point = box.Center.AsVector2() + box.Extents.AsVector2() * new Vector2(x, y);
                if (!drawn.Any(part => Covers(part, point)))
                    continue;
                all++;
                seen += before.Any(part => Covers(part, point)) ? 0 : 1;
            }
        }
        Assert.NotEqual(0, all);
        return (float)seen / all;
    }

    static bool IsDrawn(MeshRenderer part) => part.IsOn && !part.Name.EndsWith("-shadow", StringComparison.Ordinal);
}
