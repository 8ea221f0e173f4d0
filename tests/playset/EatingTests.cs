using Content.Playset;
using DezoCore.Depth;
using DezoPlayset.Core;
using DezoPlayset.Eating;
using DezoPlayset.Effects.Color;
using DezoPlayset.Effects.Rain;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Splats;

namespace Tests.Playset;

public sealed class EatingTests : Playground
{
    readonly List<string> m_Eaten = [];

    sealed class Witness : Component, IEatObserver
    {
        public List<string> Eaten { get; set; } = [];
        public void OnDidEat(IEater eater, IEdible edible) => Eaten.Add($"{((Component)eater).Name} ate {((Piece)edible).SKU}");
    }

    SceneObject AddMouth(string name, Vector2 place, SceneObject? below = null)
    {
        SceneObject mouth = SceneObject.OffStage(name);
        mouth.Transform.LocalPosition = place.AsVector3();
        mouth.Add<Layer>();
        mouth.Add<Witness>().Eaten = m_Eaten;
        mouth.Add<SplatEmitter>();
        mouth.Transform.SetParent((below ?? Scenery.SceneObject).Transform, keepScenePosition: false);
        return mouth;
    }

    Piece AddFood(string name, Vector2 place)
    {
        Piece food = AddToy(name, place, Hand);
        (food.IsEdible, food.EdibleColors) = (true, [Color.Parse("#FF0000"), Color.Parse("#00FF00")]);
        Hand.Detach(food);
        return food;
    }

    /// <summary>No inventory takes it back, so it is gone for good.</summary>
    void Feed(Piece food)
    {
        SocketManager.Instance!.FindAcceptingSocket(food)!.Attach(food);
        Assert.Equal([$"No PieceInventoryEntry found for SKU {food.SKU}"], TakeLog());
    }

    [Fact]
    public void The_nearest_mouth_eats_what_is_let_go_before_it()
    {
        AddMouth("bear", new(0, 2));
        SceneObject rabbit = AddMouth("rabbit", new(1, 2));
        Piece apple = AddFood("apple", new(0.7f, 2)), ball = AddToy("ball", new(0, 2)), far = AddFood("pear", new(5, 2)), own = AddFood("bun", new(-5, 2));
        AddMouth("hungry bun", default, own.SceneObject);
        Feed(apple);
        foreach (Piece piece in (Piece[])[ball, far, own])
            SocketManager.Instance!.FindAcceptingSocket(piece)!.Attach(piece);
        Assert.Equal(["rabbit ate apple"], m_Eaten);
        Tick();
        Assert.Equal((false, true, true, true), (apple.Exists(), Air.Contains(ball), Air.Contains(far), Air.Contains(own)));

        // A mouth is found where it has gone.
        rabbit.Transform.LocalPosition = new(9, 2, rabbit.Transform.LocalPosition.Z);
        Piece cookie = AddFood("cookie", new(9, 2.5f));
        Feed(cookie);
        Assert.Equal("rabbit ate cookie", m_Eaten[^1]);
    }

    /// <summary>Thrown food flies past, and nobody eats behind a closed door.</summary>
    [Theory]
    [InlineData(0.19f, null, true)]
    [InlineData(0.21f, null, false)]
    [InlineData(0, false, false)]
    [InlineData(0, true, true)]
    public void A_mouth_has_to_be_seen_and_food_to_be_slow(float speed, bool? allowsEating, bool isEaten)
    {
        AddMouth("bear", new(0, 2));
        if (allowsEating is { } allows)
        {
            SceneObject door = SceneObject.OffStage("door");
            door.Add<Layer>();
            door.Add<BoxCollider2D>().Size = new(1, 1);
            door.Add<SocketBlocker>().AllowsEating = allows;
            door.Transform.Position = new(0, 2, 0);
            door.Transform.SetParent(Scenery.Transform);
        }
        Piece apple = AddFood("apple", new(0, 2));
        apple.Moveable!.Velocity = new(speed, 0);
        Assert.Equal(isEaten, Root.FindBelow<EdiblePieceAcceptor>()!.GetAcceptingSocket(apple) is not null);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_stands_on_food_goes_on(bool hasPlace)
    {
        AddMouth("bear", new(0, 2));
        EdiblePieceSocket meal = Root.FindBelow<EdiblePieceSocket>()!;
        meal.DetachedPieceSocket = hasPlace ? Floor : null;
        Piece apple = AddFood("apple", new(0, 2)), first = AddToy("first", new(0, 3)), second = AddToy("second", new(0, 3));
        apple.SceneObject.Add<RigDriver>();
        Socket top = Stacks.AddTop(apple, Add(apple.SceneObject, "body"), new(0, 1), size: 5);
        top.Attach(first);
        top.Attach(second);
        apple.Moveable!.Velocity = new(0.1f, 0);
        Feed(apple);
        Assert.Single(m_Eaten);
        Assert.Equal((hasPlace ? Floor : Air, Air), (first.Socketable!.Socket, second.Socketable!.Socket));
        Assert.Equal(new(0.1f, 0), second.Moveable!.Velocity);
        Tick(5);
        Assert.False(apple.Exists());
    }

    [Fact]
    public void Crumbs_fly_in_the_colours_of_the_food_and_shrink_away()
    {
        SceneObject pool = SceneObject.OffStage("crumbs"), crumb = SceneObject.OffStage("crumb"), look = SceneObject.OffStage("look");
        pool.Add<RaindropPool>();
        crumb.Add<Moveable>();
        MaterialColorer colorer = crumb.Add<MaterialColorer>();
        colorer.Renderer = look.Add<MeshRenderer>();
        colorer.Renderer.SharedMaterial = new Material(Shaders.VertexColor);
        crumb.Add<Raindrop>().ScaleTransform = look.Transform;
        look.Transform.SetParent(crumb.Transform);
        crumb.Transform.SetParent(pool.Transform);
        pool.Transform.SetParent(Scenery.Transform);
        FoodSplatDriver driver = Scenery.SceneObject.Add<FoodSplatDriver>();
        driver.Density = 3;
        driver.Impact = 0.1f;
        driver.Hold = 10;
        driver.Decay = 0.5f;
        Scenery.SceneObject.Add<SplattingEatObserver>();
        SceneObject bear = AddMouth("bear", new(0, 2));
        Tick();
        Assert.False(pool.IsActive);

        Piece apple = AddFood("apple", new(0, 2));
        Feed(apple);
        Raindrop[] crumbs = Scenery.SceneObject.FindAllBelow<Raindrop>();
        Assert.Equal(["#FF0000", "#00FF00", "#FF0000"], crumbs.Select(static drop => drop.Colorer!.Color).Select(static color => color == Color.Parse("#FF0000") ? "#FF0000" : "#00FF00"));
        Assert.All(crumbs, static drop => Assert.Equal(0.1f, drop.Moveable!.Velocity.Length(), 0.001f));
        Assert.Equal(0, crumbs.Aggregate(Vector2.Zero, static (sum, drop) => sum + drop.Moveable!.Velocity).Length(), 0.001f);

        bear.Transform.Position += new Vector3(0, 0, 3);
        Tick(5);
        Assert.All(crumbs, drop => Assert.Equal((1, bear.Transform.Position.Z), (drop.Scale, drop.Transform.Position.Z)));
        Tick(30);
        Assert.Empty(Scenery.SceneObject.FindAllBelow<Raindrop>());
        // They are used again.
        int made = pool.FindAllBelow<Raindrop>(includeInactive: true).Length;
        driver.CreateBurst(bear.Find<SplatEmitter>()!, AddFood("pear", default));
        Tick(40);
        Assert.Equal(made, pool.FindAllBelow<Raindrop>(includeInactive: true).Length);
    }
}
