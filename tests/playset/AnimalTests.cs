using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs.Bird;
using DezoPlayset.Sockets;

namespace Tests.Playset;

/// <summary>The bodies of all animals, as they are packed: six sit on seats, six stand on the ground.</summary>
public sealed class AnimalTests : TestSession
{
    readonly Piece[] m_Animals;

    public AnimalTests()
    {
        foreach (string bundle in (string[])["app", "workshop", "workshop-scenes"])
            Assets.Add(Bundle.Open(Path.Combine(AppContext.BaseDirectory, "content", bundle)));
        Scene.Load("content/workshop/Animals.scene");
        Until("the animals are there", () => Scene.FindAnywhere<Piece>() is not null);
        Tick(2);
        m_Animals = Scene.FindAllAnywhere<Piece>();
    }

    Piece Sitting(string kind) => m_Animals.Single(animal => animal.SKU == kind && animal.Socketable!.Socket?.Name == "seat");
    Piece Standing(string kind) => m_Animals.Single(animal => animal.SKU == kind && animal.Socketable!.Socket?.Name == "floor");
    static SceneObject? StandingLegsOf(Piece animal) => animal.FindBelow<LockStandingLegs>()?.SceneObject;

    /// <summary>Into the air, where neither a seat nor a head is near.</summary>
    static void Lift(Piece animal)
    {
        animal.Moveable!.Position = new(2.1f, 2);
        DetacherUtil.Detach(animal.Socketable!.Socket!, animal);
    }

    [Fact]
    public void They_sit_on_a_body_of_its_own_and_stand_with_their_legs_still()
    {
        Piece sitting = Sitting("rabbit"), standing = Standing("rabbit");
        Tick(120);
        Assert.Null(StandingLegsOf(sitting));
        Assert.Contains(sitting.FindAllBelow<MeshRenderer>(), static part => part.Name == "rabbit-sitting-body");
        RotationSpring leg = StandingLegsOf(standing)!.FindBelow<RotationSpring>()!;
        Assert.Equal(0, leg.Rotatable!.Degrees);

        Socket seat = sitting.Socketable!.Socket!;
        Lift(sitting);
        Tick();
        // In the air it dangles them, whatever pulls it about.
        sitting.Moveable!.Velocity = new(0.3f, 0.1f);
        Tick(4);
        RotationSpring dangling = StandingLegsOf(sitting)!.FindBelow<RotationSpring>()!;
        Assert.NotEqual(0, dangling.Rotatable!.Degrees);
        Until("it has landed", () => sitting.Socketable.Socket?.Name == "floor");
        Tick(60);
        Assert.Equal(0, dangling.Rotatable.Degrees);
        seat.Attach(standing);
        Tick(2);
        Assert.Null(StandingLegsOf(standing));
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
            Piece animal = m_Animals[Chance.Range(0, m_Animals.Length)];
            if (frame % 5 == 0 && Chance.Range(0, 3) == 0 && places[Chance.Range(0, places.Length)] is var place && !place.Transform.IsBelow(animal.Transform))
                place.Attach(animal);
            else if (frame % 5 == 0 && animal.Socketable!.Socket is { } home)
                DetacherUtil.Detach(home, animal);
            animal.Moveable!.Velocity += new Vector2(Chance.Range(-0.5f, 0.5f), Chance.Range(-0.2f, 0.5f));
            Tick();
        }
        foreach (Piece animal in m_Animals)
        {
            if (animal.Socketable!.Socket is { } home)
                DetacherUtil.Detach(home, animal);
        }
        Tick(900);
        Assert.All(m_Animals, static animal => Assert.All(animal.FindAllBelow<Rotatable>(includeInactive: true), part =>
        {
            RotationSpring spring = part.Find<RotationSpring>()!;
            // Nobody stands quite still, and whoever twitches an ear goes a little beyond its limit.
            Assert.True(Math.Abs(Angles.Difference(spring.RestAngle, part.Degrees)) < Math.Max(3, 1.25f * spring.RotationLimit), $"The {part.Name} is at {part.Degrees}° and rests at {spring.RestAngle}°.");
        }));
        Assert.All(m_Animals, static animal => Assert.All(animal.FindAllBelow<Stretchable>(), part => Assert.InRange(part.StretchScale, 0.95f, 1.05f)));
    }

    [Fact]
    public void Standing_about_costs_no_memory()
    {
        Tick(300);
        AssertCostsNoMemory(() => Tick(60));
    }
}
