using DezoCrew;
using DezoPlayset.Pieces;
using DezoPlayset.Scene;
using DezoPlayset.Scene.Restoring;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Trash;
using DezoPlayset.Spots.Water;
using DezoPlayset.Time;
using Tests.Playset;

namespace Tests.Crew;

/// <summary>What friends bring along to the meadow: a crown, a wheelchair, and a headscarf below a hat.</summary>
public sealed class BelongingsTests() : PackedPlayset(friends: [GuestTests.Make("round", "hat-crown"), GuestTests.Make("tall", wheelchair: "wheelchair-sun"), MakeCovered()])
{
    const string Crown = "DezoCrew.Pieces.HatCrown", Wheelchair = "DezoCrew.Pieces.WheelchairManual", Cat = "DezoCrew.Pieces.HatCat", Covered = "DezoCrew.Pieces.CrewMember02";

    static CrewCharacterDefinition MakeCovered()
    {
        CrewCharacterDefinition friend = GuestTests.Make("small", "hat-bear");
        CrewCharacterDefinitionUtil.UpdateDefinition(friend.Parts![0],
        [
            new() { Identifier = "hair-low", Part = new() { Identifier = "hair-puffs-low" } }, new() { Identifier = "cover-back", Part = new() { Identifier = "cover-scarf-back" } },
            new() { Identifier = "cover-front", Part = new() { Identifier = "cover-scarf" } },
        ]);
        return friend;
    }

    static Socket Funnel => Scene.FindAllAnywhere<MapPieceSpawnerDriver>().Single(static machine => machine.Name == "machine's works").Socket!;

    [Fact]
    public void In_every_place_they_are_treated_like_the_toys_there()
    {
        Rest();
        Socket[] places = [.. Scene.FindAllAnywhere<SocketProximityPoint>().Select(static point => point.Socket!).Where(static place => place.Owner is null or Piece { SKU: "crate" or "barrel" })];
        Assert.Contains(Funnel, places);
        string[] kinds = [Crown, "hat-tall", Wheelchair, "drum"];
        HashSet<(Socket Place, string Kind)> swallowed = [];
        // All at the same time, each in another place.
        for (int round = 0; round < places.Length; round++)
        {
            (Socket Place, string Kind)[] pairs = [.. kinds.Select((kind, i) => (places[(round + i) % places.Length], kind))];
            foreach ((Socket place, string kind) in pairs)
                Put(Pieces[kind], place);
            Tick(130);
            foreach ((Socket place, string kind) in pairs)
            {
                if (HomeOf(Pieces[kind]) == "stock")
                {
                    swallowed.Add((place, kind));
                    // It isn't lost.
                    Assert.Same(Pieces[kind], PieceManager.Instance!.GetPiece(kind));
                }
                SocketManager.Instance!.AirSocket!.Attach(Pieces[kind]);
            }
        }
        foreach (Socket place in places)
        {
            // The can only pretends to eat what a friend needs.
            bool isCan = place.Find<EatsToys>() is not null;
            for (int i = 0; i < kinds.Length; i += 2)
                Assert.True(swallowed.Contains((place, kinds[i])) == (!isCan && swallowed.Contains((place, kinds[i + 1]))),
                    $"In {place.Transform.Parent!.Name}/{place.Name}, {kinds[i]} isn't treated like {kinds[i + 1]}.");
        }
        PondSocketDriver pond = Scene.FindAnywhere<PondSocketDriver>()!;
        foreach (string own in (string[])[Crown, Wheelchair])
        {
            pond.TemporarilySocketPiece(Pieces[own]);
            Tick(300);
            Assert.Equal("place", HomeOf(Pieces[own]));
        }
    }

    static void Put(Piece piece, Socket place)
    {
        foreach (ISocketable other in place.GetContents())
            SocketManager.Instance!.AirSocket!.Attach(other);
        place.Attach(piece);
    }

    [Fact]
    public void The_machine_gives_another_hat_for_a_friends_own_which_is_on_its_head_at_the_next_visit()
    {
        Rest();
        Funnel.Attach(Pieces[Crown]);
        List<string> hats = [];
        while (hats.Count < 20 && !hats.Contains(Crown))
        {
            string before = ((IPiece)Funnel.GetFirstContent()!).SKU;
            Until($"{before} has changed", () => Funnel.GetFirstContent() is IPiece hat && hat.SKU != before);
            IPiece made = (IPiece)Funnel.GetFirstContent()!;
            hats.Add(made.SKU);
            Tick(60);
            // A child takes it out and drops it in again.
            Funnel.Detach(made);
            Funnel.Attach(made);
        }
        Assert.StartsWith("hat-", hats[0]);
        Assert.Equal(Crown, hats[^1]);
        Until("it has gone in again", () => HomeOf(Pieces[Crown]) == "stock");

        Scene.FindAnywhere<PlaysetSceneRestorer>()!.SaveState();
        Projector.SceneObject.Scene!.Unload();
        Scene.Load("content/meadow/Meadow.scene").Finish();
        Until("they are back", static () => Scene.FindAnywhere<PlaysetSceneController>() is { IsReady: true });
        Tick();
        Piece crown = Scene.FindAllAnywhere<Piece>().Single(static piece => piece.SKU == Crown);
        Assert.Equal("DezoCrew.Pieces.CrewMember00", ((IPiece)crown.Socketable!.Socket!.Owner!).SKU);
        Assert.StartsWith("hat-", ((IPiece)Funnel.GetFirstContent()!).SKU);
    }

    [Fact]
    public void A_scarf_stays_on_whoever_lends_hats_tries_them_on_or_sleeps()
    {
        Rest();
        Piece friend = Pieces[Covered];
        AssertCovered("its own hat");
        Pieces["rabbit"].Socket!.Attach(Pieces[Cat]);
        AssertCovered("no hat");
        TimeStateManager.Instance!.SetTime(TimeState.Night);
        Tick(200);
        AssertCovered("sleep");
        friend.Socket!.Attach(Pieces["hat-wool"]);
        AssertCovered("another hat");

        void AssertCovered(string when)
        {
            Tick(10);
            string[] seen = [.. friend.FindAllBelow<MeshRenderer>().Where(part => part.FindAbove<Piece>() == friend).Select(static part => part.Name)];
            Assert.True(seen.Contains("cover-scarf-hood") && !seen.Any(static part => part.StartsWith("hair-", StringComparison.Ordinal) || part == "nightcap-bear"),
                $"With {when}: {string.Join(' ', seen)}");
        }
    }
}
