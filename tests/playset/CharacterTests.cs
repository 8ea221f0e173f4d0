/*
 * Plays scenes with the animals of the meadow and reads the outcome from the names of their
 * behaviours and faces, the angles of their springs, the sockets they fill and the sounds that
 * play. The constructor lays out the pieces, waits 60 frames and checks that everybody is idle and
 * only the hedgehog sleeps, and each test goes on from there. Tap and Bring use finger 1, and
 * Bring leaves it down, so a test that wants to let go has to end it. Drop uses no finger and lets
 * a piece fall from a given place.
 */
using DezoPlayset.Core;
using DezoPlayset.Eating;
using DezoPlayset.Flooring;
using DezoPlayset.Parallax;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Sockets;

namespace Tests.Playset;

/// <summary>A child and the animals of the meadow, as it is packed.</summary>
public sealed class CharacterTests : PackedPlayset
{
    public CharacterTests()
    {
        Arrange(("teapot", 4.4f), ("cushion", 11), ("ball", 8), ("bear", 6.8f), ("rabbit", 9.3f));
        Tick(60);
        // Nothing has happened to anybody yet.
        Assert.All(["bear", "rabbit", "bird", "pony", "cat"], animal => Assert.Equal("idle", Doing(animal)));
        Assert.Equal("sleeping", Doing("hedgehog"));
    }

    string Doing(string animal) => (Pieces[animal].FindBelow<RigBehaviourDriver>()!.Behaviour as Component)!.Name;
    /// <summary>
    /// A face may be inactive at the moment, and its expression counts nevertheless.
    /// </summary>
    FaceExpression FaceOf(string animal) => Pieces[animal].FindBelow<Face>(includeInactive: true)!.Expression!;

    /// <summary>
    /// This is the angle the head's spring pulls towards, not the one it has just now, so it can be
    /// compared with exactly 0.
    /// </summary>
    float TiltOf(string animal) => Pieces[animal].FindAllBelow<RotationSpring>().First(spring => spring.Name == $"{animal}-head").RestAngle;

    void Tap(string piece)
    {
        Finger(1, FingerPhase.Began, At(piece));
        Tick(4);
        Finger(1, FingerPhase.Ended, At(piece));
        Tick();
    }

    /// <summary>Takes hold of a piece and brings it there.</summary>
    void Bring(string piece, Vector2 place)
    {
        Vector2 from = At(piece);
        Finger(1, FingerPhase.Began, from);
        // 41 frames, with the finger still at the beginning in the first two, then 20 more at the
        // end of the way for the others to notice.
        for (int i = 0; i <= 40; i++)
        {
            Tick();
            Finger(1, FingerPhase.Moved, Vector2.Lerp(from, place, i / 40f));
        }
        Tick(20);
    }

    [Fact]
    public void An_animal_hopes_for_food_eats_it_and_is_itself_again()
    {
        Piece food = Pieces["sandwich"];
        Vector2 mouth = Pieces["bear"].FindBelow<EatingMouth>()!.Position;
        EaterMap mouths = Scene.FindAnywhere<EaterMap>()!;
        // A mouth is in the map only while it hopes for food: there is none before the sandwich is
        // lifted and none after it is eaten. The two ends are far enough apart to take in all of
        // them.
        Assert.Empty(mouths.GetEaters(new(-100, 0), new(100, 0)));
        Bring("sandwich", mouth + new Vector2(0.2f, 0.3f));
        Assert.Equal(("looking", "bear-hungry"), (Doing("bear"), FaceOf("bear").Name));
        Assert.Equal("looking", Doing("rabbit"));
        Assert.All(["bear", "rabbit"], animal => Assert.NotEqual(0, TiltOf(animal)));

        Finger(1, FingerPhase.Ended, mouth);
        Tick(3);
        Assert.Equal("eating", Doing("bear"));
        // An eaten piece may be gone or merely switched off; either will do, and the second is
        // asked only if it still exists.
        Assert.False(food.Exists() && food.SceneObject.IsActiveInTree);
        Until("it says how good that was", () => FaceOf("bear").Name == "bear-yum", 2);
        Until("it is itself again", () => Doing("bear") == "idle", 2);
        Until("nobody hopes for more", () => Doing("rabbit") == "idle", 2);
        Assert.All(["bear", "rabbit"], animal => Assert.Equal(0, TiltOf(animal)));
        Assert.Empty(mouths.GetEaters(new(-100, 0), new(100, 0)));
    }

    [Fact]
    public void Who_is_put_away_eats_nothing()
    {
        EaterMap mouths = Scene.FindAnywhere<EaterMap>()!;
        EatingMouth mouth = Pieces["bear"].FindBelow<EatingMouth>()!;
        Bring("sandwich", mouth.Position + new Vector2(0.2f, 0.3f));
        Assert.Contains(mouth, mouths.GetEaters(new(-100, 0), new(100, 0)));
        PieceManager.Instance!.StashPiece(Pieces["bear"]);
        // The bear was hopeful when it was stashed, so nothing but the stashing can have taken its
        // mouth out of the map.
        Assert.DoesNotContain(mouth, mouths.GetEaters(new(-100, 0), new(100, 0)));
    }

    [Fact]
    public void What_it_dislikes_it_throws_away()
    {
        Piece cake = Pieces["cake-slice"];
        PieceManager.Instance!.StashPiece(cake);
        // The second bite's leftover is the last stage, while eating the whole slice leaves
        // cake-slice-bitten-0.
        IPiece rest = PieceManager.Instance.GetPiece("cake-slice-bitten-1")!;
        rest.Moveable!.Position = At("hedgehog");
        EatingMouth mouth = Pieces["hedgehog"].FindBelow<EatingMouth>()!;

        // The last bite leaves nothing.
        mouth.Eat(rest);
        Until("it has noticed", () => Doing("hedgehog") == "disliking", 2);
        Tick(120);
        // Only pieces that sit in a socket count, the air included; a bitten slice without one is
        // nowhere in the meadow.
        Assert.DoesNotContain(Scene.FindAllAnywhere<Piece>(), static piece => piece.SKU.StartsWith("cake-slice-bitten", StringComparison.Ordinal) && piece.Socketable!.Socket is not null);
        mouth.Eat(cake);
        Until("the rest lies beside it", static () => Scene.FindAllAnywhere<Piece>().Any(static piece => piece.SKU == "cake-slice-bitten-0" && piece.Socketable!.Socket?.Name == "path"), 5);
        // The bear gets the same slice the hedgehog disliked, so the difference lies in the eater.
        Pieces["bear"].FindBelow<EatingMouth>()!.Eat(cake);
        Until("the bear likes it", () => Doing("bear") == "enjoying", 2);
    }

    [Fact]
    public void Tapped_it_laughs_and_tapped_at_once_again_it_wobbles()
    {
        Tap("bear");
        Assert.Equal("answering", Doing("bear"));
        Tick(30);
        Assert.Equal("bear-giggle", FaceOf("bear").Name);
        RotationSpring ear = Pieces["bear"].FindAllBelow<RotationSpring>().First(static spring => spring.Name == "bear-ear-left");
        float before = ear.Rotatable!.Degrees;
        Tap("bear");
        Tick(5);
        // Some ten frames after the second tap began, the ear must be more than 8 degrees from
        // where it was, to either side. One tap alone leads to laughing, not to this.
        Assert.True(Math.Abs(ear.Rotatable.Degrees - before) > 8);
        Until("it has laughed enough", () => Doing("bear") == "idle", 2);
    }

    /// <summary>Lets one fall from there, wherever it has been.</summary>
    void Drop(string piece, Vector2 place)
    {
        Pieces[piece].Moveable!.Position = place;
        SocketManager.Instance!.AirSocket!.Attach(Pieces[piece]);
    }

    [Fact]
    public void What_falls_onto_a_head_stays_there_and_the_bear_laughs_about_every_hat_up_to_the_fifth()
    {
        string[] hats = ["hat-tall", "hat-wool", "bucket", "crate", "toy-boat", "drum"];
        Socket head = Pieces["bear"].Socket!;
        Rotatable neck = head.Find<RiggedSocket>()!.Rotatable!;
        (float, float) free = (neck.Mass, neck.LocalLength);
        for (int i = 0; i < hats.Length; i++)
        {
            // Each one starts 1 higher than the last, so that it begins above the growing stack.
            Drop(hats[i], new(At("bear").X + 0.2f, 4 + i));
            if (i < 5)
                Until($"the bear laughs about the {hats[i]}", () => Doing("bear") == "answering", 3);
            Until("it has laughed enough", () => Doing("bear") == "idle", 3);
            Tick(60);
            // 1, 2, 3, 4, 5 and 5 again: the sixth does not stay, and the bear does not laugh
            // about it.
            Assert.Equal(Math.Min(i + 1, 5), head.NestedChildCount);
        }
        Assert.NotEqual(free, (neck.Mass, neck.LocalLength));
        foreach (ISocketable hat in head.GetContents())
            head.Detach(hat);
        // The comparison is exact, so bare again, the neck must have the very mass and length it
        // began with.
        Assert.Equal(free, (neck.Mass, neck.LocalLength));
    }

    /// <summary>The beginnings of sounds with that in their names, and how many of them were ever heard together.</summary>
    static (int Begun, int Together) Listen(string sounds, Action<int> tick, int frames)
    {
        // A sound begins when its source plays now and did not a frame ago. A source that plays in
        // frames 1 to 3 and again in 10 counts as two begun and one together. What already plays
        // at the first frame counts as begun, and a restart without a silent frame between is not
        // noticed.
        HashSet<SoundSource> heard = [];
        int begun = 0, together = 0;
        for (int i = 0; i < frames; i++)
        {
            tick(1);
            HashSet<SoundSource> now = [.. Scene.FindAllAnywhere<SoundSource>().Where(source => source.IsPlaying && source.Clip!.Name.Contains(sounds, StringComparison.Ordinal))];
            (begun, together) = (begun + now.Count(source => !heard.Contains(source)), Math.Max(together, now.Count));
            heard = now;
        }
        return (begun, together);
    }

    [Fact]
    public void Carried_the_cat_grumbles_again_and_again_and_only_one_animal_at_a_time_begs()
    {
        Bring("cat", At("cat") + new Vector2(0, 2));
        Assert.InRange(Listen("cat-cross", Tick, 360).Begun, 2, 5);
        Finger(1, FingerPhase.Ended, At("cat"));
        Tick(300);

        // Halfway between the two, so that both hope for it and either could beg.
        Bring("sandwich", (At("bear") + At("rabbit")) / 2 + new Vector2(0, 0.5f));
        Assert.All(["bear", "rabbit"], animal => Assert.EndsWith("-hungry", FaceOf(animal).Name));
        (int begun, int together) = Listen("-hungry", Tick, 360);
        Assert.InRange(begun, 2, 5);
        // Both look hungry for the whole time, but their voices must take turns.
        Assert.Equal(1, together);
    }

    [Fact]
    public void Three_small_ones_lift_the_bear_and_two_do_not()
    {
        // What falls beside the screen comes back to it.
        Scene.FindAnywhere<ParallaxProjector>()!.ParallaxPosition = new(4, 0);
        Tick(60);
        FloorSegment plank = Scene.FindAllAnywhere<FloorSegment>().Single(static floor => floor.Name.StartsWith("see-saw", StringComparison.Ordinal));
        // The places are measured from the middle of the plank, with the bear 1.2 to the left and
        // the small ones 1.2 to the right.
        float middle = (plank.LeftPoint!.Position.X + plank.RightPoint!.Position.X) / 2;
        List<bool> isBearUp = [];
        foreach ((string animal, float x) in (ReadOnlySpan<(string, float)>)[("bear", -1.2f), ("rabbit", 1.2f), ("cat", 1.2f), ("bird", 1.2f)])
        {
            Drop(animal, new(middle + x, 2.5f));
            Tick(240);
            // The bear sits on the left, so a higher left end means that it is up. One entry is
            // added after each animal: the bear alone, with one, with two and with three against
            // it.
            isBearUp.Add(plank.LeftPoint.Position.Y > plank.RightPoint.Position.Y);
        }
        Assert.Equal([false, false, false, true], isBearUp);
    }

    [Fact]
    public void Put_down_the_rabbit_is_surprised_and_the_next_time_it_laughs()
    {
        // The two faces take turns, so the third time is like the first.
        foreach (string face in (string[])["rabbit-surprised", "rabbit-giggle", "rabbit-surprised"])
        {
            Bring("rabbit", new(At("rabbit").X, 0));
            Assert.Equal("hanging", Doing("rabbit"));
            Finger(1, FingerPhase.Ended, At("rabbit"));
            Until("it is down", () => Doing("rabbit") == "put down", 2);
            Tick(30);
            Assert.Equal(face, FaceOf("rabbit").Name);
            Until("it is itself again", () => Doing("rabbit") == "idle", 3);
        }
    }

    [Fact]
    public void Left_alone_they_lie_down_and_a_tap_wakes_them()
    {
        Until("the bear sleeps", () => Doing("bear") == "sleeping", 45);
        Tick(30);
        Assert.Equal("bear-asleep", FaceOf("bear").Name);
        // The cap is looked for among what is drawn of the bear, which shows that it is worn and
        // not only that the bear sleeps.
        Assert.Contains(Pieces["bear"].FindAllBelow<MeshRenderer>(), static part => part.Name == "nightcap-bear");
        Tap("bear");
        Assert.Equal("answering", Doing("bear"));
        Until("it is awake", () => Doing("bear") == "idle", 2);
    }

    [Fact]
    public void Looking_about_costs_no_memory()
    {
        Bring("ball", At("ball") + new Vector2(0, 2));
        // Noticing the ball may cost something. By now the bear is in the middle of looking, and
        // only that is measured.
        Tick(200);
        Assert.Equal("looking", Doing("bear"));
        AssertCostsNoMemory(() => Tick(60));
    }
}
