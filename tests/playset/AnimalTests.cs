/*
 * Steps the packed animal scene frame by frame and checks bodies, legs, wings and springs while
 * animals change between seat, floor and air. The tests of single animals find them by SKU and by
 * the name of the socket that holds them, move them by hand or through sockets, and let Tick or
 * Until run the scene before they look again. Sitting and Standing search anew at every call, so a
 * piece, and the seat it came from, must be kept in a variable before anything is moved.
 */
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs.Bird;
using DezoPlayset.Sockets;

namespace Tests.Playset;

/// <summary>The bodies of all animals, as they are packed: six sit on seats, six stand on the ground.</summary>
public sealed class AnimalTests() : PackedPlayset("workshop", "content/workshop/Animals.scene")
{
    /// <summary>
    /// Single throws unless exactly one animal of that kind sits. Once that one is lifted, the same
    /// call fails.
    /// </summary>
    Piece Sitting(string kind) => Pieces.Values.Single(animal => animal.SKU == kind && animal.Socketable!.Socket?.Name == "seat");
    Piece Standing(string kind) => Pieces.Values.Single(animal => animal.SKU == kind && animal.Socketable!.Socket?.Name == "floor");
    static SceneObject? StandingLegsOf(Piece animal) => animal.FindBelow<LockStandingLegs>()?.SceneObject;

    /// <summary>Into the air, where neither a seat nor a head is near.</summary>
    static void Lift(Piece animal)
    {
        // The animal has to be in a socket. No frame runs between the two steps, so the next Tick
        // finds it free and already at the new place.
        animal.Moveable!.Position = new(2.1f, 2);
        DetacherUtil.Detach(animal.Socketable!.Socket!, animal);
    }

    [Fact]
    public void Sitting_they_have_another_body_and_standing_their_legs_are_still()
    {
        Piece sitting = Sitting("rabbit"), standing = Standing("rabbit");
        Tick(120);
        Assert.Null(StandingLegsOf(sitting));
        Assert.Contains(sitting.FindAllBelow<MeshRenderer>(), static part => part.Name == "rabbit-sitting-body");
        RotationSpring leg = StandingLegsOf(standing)!.FindBelow<RotationSpring>()!;
        Assert.Equal(0, leg.Rotatable!.Degrees);

        // Once lifted, the rabbit no longer leads to its seat, which the other one needs below.
        Socket seat = sitting.Socketable!.Socket!;
        Lift(sitting);
        Tick();
        // In the air it dangles them, whatever pulls it about.
        sitting.Moveable!.Velocity = new(0.3f, 0.1f);
        Tick(4);
        // The spring is kept, so the zero after landing is read from the very leg that was seen
        // swinging.
        RotationSpring dangling = StandingLegsOf(sitting)!.FindBelow<RotationSpring>()!;
        Assert.NotEqual(0, dangling.Rotatable!.Degrees);
        Until("it has landed", () => sitting.Socketable.Socket?.Name == "floor");
        Tick(60);
        Assert.Equal(0, dangling.Rotatable.Degrees);
        seat.Attach(standing);
        Tick(2);
        Assert.Null(StandingLegsOf(standing));
    }

    /// <summary>A fast one, on a seat without room for legs.</summary>
    [Fact]
    public void After_a_ride_everybody_is_as_before()
    {
        static string[] SeenOf(Piece animal) => [.. animal.FindAllBelow<MeshRenderer>().Where(static part => part.IsEnabled).Select(static part => part.Name)];
        // Rest angles are compared, not present ones, because a swinging arm differs from frame to
        // frame.
        static float[] ArmsOf(Piece animal) => [.. animal.FindAllBelow<RotationSpring>().Where(static joint => joint.Name.Contains("-arm-")).Select(static joint => joint.RestAngle)];
        static (Vector2, Vector2) TouchedOf(Piece animal) => (animal.Find<PieceTouchArea>()!.Center, animal.Find<PieceTouchArea>()!.Extents);

        Socket seat = Sitting("rabbit").Socketable!.Socket!;
        Lift(Sitting("rabbit"));
        seat.SceneObject.Add<LockAttachedLegs>().HideLegsToo = true;
        // The others sleep by day or never sit.
        foreach (string kind in (string[])["bear", "cat", "bird"])
        {
            Piece animal = Standing(kind);
            Vector2 place = animal.Moveable!.Position;
            string[] seen = SeenOf(animal);
            float[] arms = ArmsOf(animal);
            (Vector2, Vector2) touched = TouchedOf(animal);
            Assert.Contains(seen, static part => part.Contains("-leg") || part.Contains("-foot"));
            seat.Attach(animal);
            // Twenty frames of 0.2 carry the seat 4 units to the right, and twenty more bring it
            // back.
            for (int i = 0; i < 40; i++, Tick())
                seat.Transform.Position += new Vector3(i < 20 ? 0.2f : -0.2f, 0, 0);
            Assert.DoesNotContain(SeenOf(animal), static part => part.Contains("-leg") || part.Contains("-foot"));
            Assert.All(arms.Zip(ArmsOf(animal)), static arm => Assert.NotEqual(arm.First, arm.Second));
            Assert.NotEqual(touched, TouchedOf(animal));

            // Half a unit above its old place it falls back to the floor. Detaching it also frees
            // the seat for the next kind.
            animal.Moveable.Position = place + new Vector2(0, 0.5f);
            DetacherUtil.Detach(seat, animal);
            Until($"the {kind} has landed", () => animal.Socketable!.Socket?.Name == "floor");
            Assert.Equal(seen, SeenOf(animal));
            Assert.Equal(arms, ArmsOf(animal));
            Assert.Equal(touched, TouchedOf(animal));
        }
    }

    [Fact]
    public void The_bird_flaps_until_it_stands()
    {
        Piece bird = Sitting("bird");
        BirdWingFlapper wing = bird.FindBelow<BirdWingFlapper>()!;
        Assert.Equal(0, wing.TargetAmount);
        Lift(bird);
        Tick(20);
        Assert.True(wing.Amount > 0.5f);
        Tick(300);
        Assert.Equal(0, wing.Amount, 0.01f);
    }

    /// <summary>A minute in which everybody is thrown about, onto seats, heads and floors.</summary>
    [Fact]
    public void None_is_ever_twisted()
    {
        Socket[] places = [.. Scene.FindAllAnywhere<Socket>().Where(static socket => SocketSnapper.FindInstance(socket) is not null)];
        for (int frame = 0; frame < 3600; frame++)
        {
            Piece animal = Pieces.Values.ElementAt(Chance.Range(0, Pieces.Count));
            // On every fifth frame, one draw in three puts the animal into a random place, unless
            // that place is part of the animal itself. Otherwise an animal that is in a socket is
            // taken out of it.
            if (frame % 5 == 0 && Chance.Range(0, 3) == 0 && places[Chance.Range(0, places.Length)] is var place && !place.Transform.IsPartOf(animal.Transform))
                place.Attach(animal);
            else if (frame % 5 == 0 && animal.Socketable!.Socket is { } home)
                DetacherUtil.Detach(home, animal);
            animal.Moveable!.Velocity += new Vector2(Chance.Range(-0.5f, 0.5f), Chance.Range(-0.2f, 0.5f));
            Tick();
        }
        foreach (Piece animal in Pieces.Values)
        {
            if (animal.Socketable!.Socket is { } home)
                DetacherUtil.Detach(home, animal);
        }
        Tick(600);
        // Somebody may just turn its head, but a twisted one stays so.
        HashSet<RotationSpring> twisted = [.. Pieces.Values.SelectMany(static animal => animal.FindAllBelow<RotationSpring>(includeInactive: true))];
        for (int frame = 0; frame < 300; frame++, Tick())
            twisted.RemoveWhere(static spring => Math.Abs(Angles.Difference(spring.RestAngle, spring.Rotatable!.Degrees)) < Math.Max(3, spring.RotationLimit));
        Assert.Empty(twisted.Select(static spring => $"The {spring.Name} is at {spring.Rotatable!.Degrees}° and rests at {spring.RestAngle}°."));
        Assert.All(Pieces.Values, static animal => Assert.All(animal.FindAllBelow<Stretchable>(), part => Assert.InRange(part.StretchScale, 0.95f, 1.05f)));
    }

    [Fact]
    public void Standing_about_costs_no_memory()
    {
        // The first 300 frames let the scene settle, and are not measured.
        Tick(300);
        AssertCostsNoMemory(() => Tick(60));
    }
}
