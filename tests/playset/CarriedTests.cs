/*
 * Plays with up to three fingers at once: one holds an animal or a friend in the air while another
 * brings food, and the tests follow what the held one does by the name of its current behaviour.
 * Hold takes a piece into the air and grabs it, Offer uses Hold to bring food to a mouth, and Feed
 * uses Offer and then lets go. In these helpers and their callers finger 1 holds the eater and
 * finger 2 the food. Offer leaves finger 2 down, so its caller has to end it.
 */
using DezoPlayset.Core;
using DezoPlayset.Effects.Rain;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Sockets;
using Tests.Crew;

namespace Tests.Playset;

/// <summary>Whoever is held in one hand, and the other hand.</summary>
public sealed class CarriedTests() : PackedPlayset(friends: [GuestTests.Make("round"), GuestTests.Make("small"), GuestTests.Make("tall")])
{
    /// <summary>
    /// Only the beginning of a key into Pieces: 0, 1 or 2 is appended, one for each friend given to
    /// the base class.
    /// </summary>
    const string Friend = "DezoCrew.Pieces.CrewMember0";

    static readonly string[] s_Animals = ["bear", "rabbit", "cat", "bird", "hedgehog", "pony"], s_Everybody = [.. s_Animals, $"{Friend}0", $"{Friend}1", $"{Friend}2"];

    /// <summary>Where nothing else is near.</summary>
    static readonly Vector2 s_Held = new(-1, 1.2f);

    /// <summary>
    /// Each value is also the beginning of what is left of it: the rabbit's fish-bun leaves a
    /// fish-bun-bitten-0.
    /// </summary>
    static readonly Dictionary<string, string> s_Dislikes = new()
        { ["rabbit"] = "fish-bun", ["cat"] = "carrot", ["bird"] = "sandwich", ["hedgehog"] = "cake-slice", ["pony"] = "cookie" };

    static RigBehaviourDriver MindOf(Piece piece) => piece.FindOwn<RigBehaviourDriver>()!;
    /// <summary>
    /// Behaviours are told apart by the names of their components, so renaming one breaks the
    /// comparisons here.
    /// </summary>
    static string Doing(Piece piece) => (MindOf(piece).Behaviour as Component)!.Name;
    /// <summary>
    /// The flag alone is not enough, since somebody held in the air can also be looking or eating.
    /// It counts only when the hanging behaviour is the one at work.
    /// </summary>
    static bool Hangs(Piece piece) => piece.FindOwn<BehaveWhileHanging>() is { IsHanging: true } hanging && MindOf(piece).Behaviour == hanging.Behaviour;
    static Vector2 MouthOf(Piece piece) => piece.FindOwn<EatingMouth>()!.Position;

    /// <summary>Takes hold of something, wherever it was.</summary>
    void Hold(int finger, IPiece piece, Vector2 place)
    {
        // Where a floor tips, feet keep to it.
        piece.Floorable!.ClearFloor();
        // It goes into the air before its position is set, so that the place holds for the air and
        // not for the socket it came from.
        SocketManager.Instance!.AirSocket!.Attach(piece);
        piece.Moveable!.Position = place;
        // Its touch area comes along with the next frame.
        Tick();
        Finger(finger, FingerPhase.Began, place);
        Tick();
        Assert.True(piece.Grabbable!.IsGrabbed, $"The {piece.SKU} can't be taken.");
    }

    /// <summary>From the side, and so that it can be eaten when it is let go.</summary>
    IPiece Offer(Piece eater, string food)
    {
        IPiece piece = PieceManager.Instance!.GetPiece(food)!;
        Vector2 from = MouthOf(eater) + new Vector2(3, -0.5f);
        Hold(2, piece, from);
        // Twenty frames, each a twentieth of the way. The mouth is asked for anew in each of them,
        // because a hanging eater does not keep still.
        for (int i = 1; i <= 20; i++, Tick())
            Finger(2, FingerPhase.Moved, Vector2.Lerp(from, MouthOf(eater), i / 20f));
        Until($"the {eater.SKU} hopes for the {food}", () => Doing(eater) == "looking", 1);
        Tick(20);
        return piece;
    }

    void Feed(Piece eater, string food)
    {
        Offer(eater, food);
        Finger(2, FingerPhase.Ended, MouthOf(eater));
        Tick(3);
        // The bite has to begin within three frames of letting go.
        Assert.Equal("eating", Doing(eater));
        Assert.Contains(Scene.FindAllAnywhere<SoundSource>(), static source => source.IsPlaying && source.Clip!.Name.StartsWith("munch"));
        // Crumbs are found as raindrops; one that is less than 1 away from the mouth will do.
        Assert.Contains(Scene.FindAllAnywhere<Raindrop>(), crumb => Vector2.Distance(crumb.Transform.Position.AsVector2(), MouthOf(eater)) < 1);
    }

    static IPiece? Find(string? kind) => PieceManager.Instance!.ActivePieces.FirstOrDefault(piece => piece.SKU == kind);

    [Fact]
    public void Everybody_eats_in_a_hand_as_on_the_ground_and_dangles_again()
    {
        foreach (string name in s_Everybody)
        {
            Piece eater = Pieces[name];
            Hold(1, eater, s_Held);
            Until($"the {name} hangs", () => Hangs(eater), 3);
            string? disliked = s_Dislikes.GetValueOrDefault(name);
            // Food and what is left of it: a pear leaves nothing, its juice an empty glass. For
            // the cat the last pair is carrot and carrot-bitten-0; for the bear the food is null.
            foreach ((string? food, string? rest) in (ReadOnlySpan<(string?, string?)>)[("pear", null), ("juice-pear", "glass-empty"), (disliked, $"{disliked}-bitten-0")])
            {
                // The bear and friends like everything.
                if (food is null)
                    continue;
                Feed(eater, food);
                Until("it says how that was", () => Doing(eater) == (food == disliked ? "disliking" : "enjoying"), 2);
                Until("it hangs again", () => Hangs(eater), 3);
                if (rest is null)
                    continue;
                Until($"the {rest} of the {name} lies on the ground", () => Find(rest) is Piece left && HomeOf(left) == "path", 5);
                // The next eater leaves an empty glass, too, and Find returns the first of its
                // kind, so this one must be gone by then.
                PieceManager.Instance!.StashPiece(Find(rest)!);
            }

            // What is taken back isn't missed for long.
            IPiece taken = Offer(eater, "pear");
            // The pear is pulled away by 0.2 a frame, 5.8 in all, before it is let go at 6, out of
            // reach of the mouth.
            for (int i = 0; i < 30; i++, Tick())
                Finger(2, FingerPhase.Moved, MouthOf(eater) + new Vector2(i / 5f, 0));
            Finger(2, FingerPhase.Ended, MouthOf(eater) + new Vector2(6, 0));
            Until("it hangs again", () => Hangs(eater), 2);
            PieceManager.Instance!.StashPiece(taken);

            // Let go in the middle of a bite, it goes on.
            Feed(eater, "pear");
            Finger(1, FingerPhase.Ended, s_Held);
            Until("it has landed", () => HomeOf(eater) is not ("hand" or "air"), 3);
            Until("it says how good that was", () => Doing(eater) == "enjoying", 2);
            Until("it is itself again", () => Doing(eater) == "idle", 3);
            // It would eat what is meant for the next one.
            SocketManager.Instance!.AirSocket!.Attach(eater);
            // Twice the half width is a whole screen, which takes it out of the picture.
            eater.Moveable!.Position += new Vector2(2 * HalfWidth, 0);
        }
    }

    /// <summary>In a hand, on whoever is held there, and in other places; the place itself may have something to give, too.</summary>
    [Theory]
    [InlineData("rabbit", "fish-bun", "fish-bun-bitten-0")]
    [InlineData("cat", "carrot-bitten-0", "carrot-bitten-1")]
    [InlineData($"{Friend}0", "juice-pear", "glass-empty")]
    public void What_is_left_flies_away_wherever_it_is_eaten(string name, string food, string rest)
    {
        Piece eater = Pieces[name], friend = Pieces[$"{Friend}1"];
        // The friend's own socket comes first, then the empty ones that belong to nobody and take
        // their guests by a ButtAnchor.
        Socket[] places = [friend.Socket!, .. Scene.FindAllAnywhere<SocketProximityPoint>().Select(static point => point.Socket!)
            .Where(static place => place is { Owner: null, IsEmpty: true } && SocketSnapper.FindInstance(place)?.AnchorType == typeof(ButtAnchor))];
        // Without this, a filter that matches nothing would leave only the friend to be tried, and
        // the test would still pass.
        Assert.InRange(places.Length, 5, 50);
        foreach (Socket place in places)
        {
            // Only the friend's socket has an owner. That friend is held in the air during its
            // round and let go at the end of it.
            if (place.Owner is not null)
                Hold(1, friend, s_Held);
            place.Attach(eater);
            Tick();
            IPiece piece = PieceManager.Instance!.GetPiece(food)!;
            piece.Moveable!.Position = MouthOf(eater);
            // The mouth is called directly, with no finger and no hoping before it, so the test
            // puts the food away itself.
            eater.FindOwn<EatingMouth>()!.Eat(piece);
            PieceManager.Instance.StashPiece(piece);
            Until($"the {rest} lies on the ground below {place.Name}", () => Find(rest) is Piece left && HomeOf(left) == "path", 5);
            // One bite leaves exactly one piece. It is stashed afterwards, or the next place would
            // find two.
            Assert.Single(PieceManager.Instance.ActivePieces, left => left.SKU == rest);
            PieceManager.Instance.StashPiece(Find(rest)!);
            if (place.Owner is not null)
                Finger(1, FingerPhase.Ended, s_Held);
        }
    }

    /// <summary>In the other hand.</summary>
    [Theory]
    [InlineData("bear")]
    [InlineData($"{Friend}0")]
    public void The_next_bite_on_its_way_interrupts_nobody(string name)
    {
        Piece eater = Pieces[name];
        Hold(1, eater, s_Held);
        Until($"the {name} hangs", () => Hangs(eater), 3);
        Feed(eater, "pear");
        using SoundsCutShort cut = new(Session);
        // The second pear is taken while the first is still being eaten. From the feeding on, no
        // sound may be cut short by it.
        Hold(2, PieceManager.Instance!.GetPiece("pear")!, s_Held + new Vector2(2.5f, 0));
        Until("it says how good that was", () => Doing(eater) == "enjoying", 2);
        Until("it hopes for the next", () => Doing(eater) == "looking", 2);
        Assert.Empty(cut.All);
    }

    [Theory]
    [InlineData(1, 2)]
    [InlineData(2, 1)]
    public void Food_and_animal_let_go_in_one_frame_still_find_each_other(int first, int second)
    {
        Hold(1, Pieces["bear"], s_Held);
        Offer(Pieces["bear"], "pear");
        // No frame passes between the two, so both orders of letting go are seen by the same
        // frame.
        foreach (int finger in (int[])[first, second])
            Finger(finger, FingerPhase.Ended, finger == 1 ? s_Held : MouthOf(Pieces["bear"]));
        Until("it eats", () => Doing(Pieces["bear"]) == "eating", 0.2f);
        Until("it is itself again", () => Doing(Pieces["bear"]) == "idle", 5);
    }

    /// <summary>Now and then, and it laughs to the end. The others always say how that is, in the air or back on the ground.</summary>
    [Theory]
    [InlineData("bear")]
    [InlineData("hedgehog")]
    [InlineData("pony")]
    [InlineData($"{Friend}0")]
    public void Being_picked_up_brings_a_face(string name)
    {
        Piece piece = Pieces[name];
        Arrange((name, 6.4f));
        using SoundsCutShort cut = new(Session);
        // The face comes only now and then, so it is picked up again until it is held and answers
        // or laughs. The check on the count allows 31 attempts, 0 to 30, before the test fails.
        for (int tries = 0; !piece.Grabbable!.IsGrabbed || Doing(piece) is not ("answering" or "laughing"); tries++)
        {
            Assert.InRange(tries, 0, 30);
            // Lets go from the attempt before; in the first round there is nothing to let go of.
            Finger(1, FingerPhase.Ended, At(name));
            Tick();
            Until($"the {name} has nothing to do", () => Doing(piece) is "idle" or "sleeping", 6);
            Vector2 from = At(name);
            Finger(1, FingerPhase.Began, from);
            for (int frame = 0; frame < 30; frame++, Tick())
                Finger(1, FingerPhase.Moved, Vector2.Lerp(from, from + new Vector2(0, 1.5f), frame / 30f));
        }
        Until($"the {name} hangs", () => Hangs(piece), 3);
        Assert.Empty(cut.All);
    }

    /// <summary>Three fingers that take hold of whoever and whatever is there, and let go at any moment.</summary>
    [Fact]
    public void After_the_most_careless_feast_everybody_is_themselves_again()
    {
        string[] things = [.. s_Everybody, "sandwich", "cake-slice", "apple", "ball", "bucket"];
        foreach ((int i, string thing) in things.Index())
        {
            SocketManager.Instance!.AirSocket!.Attach(Pieces[thing]);
            // Nine columns from -4 to 4. The tenth thing, the sandwich, starts at -4 again, where
            // the bear is.
            Pieces[thing].Moveable!.Position = new(i % 9 - 4, 1);
        }
        Vector2?[] fingers = new Vector2?[3];
        for (int frame = 0; frame < 3600; frame++, Tick())
        {
            for (int i = 0; i < fingers.Length; i++)
            {
                // A null place means that the finger is up. A finger that is down lets go with a
                // chance of 0.02 a frame, so it holds on for about 50 frames on average.
                if (fingers[i] is not { } place)
                {
                    Piece piece = Pieces[things[Chance.Range(0, things.Length)]];
                    // Whatever is gone, waits in the pool or is more than 5 from the middle can't
                    // be taken; the finger then stays up for this frame.
                    if (!piece.Exists() || PiecePool.IsReady(piece) || Math.Abs(piece.Moveable!.Position.X) > 5)
                        continue;
                    Finger(i + 1, FingerPhase.Began, (fingers[i] = piece.Moveable.Position).Value);
                }
                else if (Chance.Happens(0.02f))
                {
                    Finger(i + 1, FingerPhase.Ended, place);
                    fingers[i] = null;
                }
                else
                {
                    // Where the others are, too.
                    Finger(i + 1, FingerPhase.Moved, (fingers[i] = Vector2.Lerp(place, s_Held, 0.05f)).Value);
                }
            }
        }
        // A finger that is already up has no place of its own and is ended at the common one.
        for (int i = 0; i < fingers.Length; i++)
            Finger(i + 1, FingerPhase.Ended, fingers[i] ?? s_Held);
        Until("everybody has nothing to do", () => Array.TrueForAll(s_Everybody, name => Doing(Pieces[name]) is "idle" or "yawning" or "sleeping"), 10);
        Assert.All(s_Everybody, name => Assert.False(Pieces[name].FindOwn<BehaveWhileHanging>()!.IsHanging));
        // The cat has a body of its own for the air, and all of them have one for the night.
        Assert.All(s_Animals, name => Assert.Single(Pieces[name].FindAllOwn<Transform>(), static part => part.Name is "look" or "lying" or "dangling"));
    }
}
