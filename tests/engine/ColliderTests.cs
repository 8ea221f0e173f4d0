/*
 * Checks flat and solid colliders against points, boxes and rays whose answers can be worked out
 * by hand, and then which messages triggers send as objects move, switch off or go. The builders
 * give each shape an object of its own through Add, so that offset, turn and scale are part of the
 * result. Trigger tests change the scene first, let frames run with Tick and then read what the
 * witnesses wrote. The last two tests watch memory, during many meetings and after a pair has
 * gone.
 */
using System.Runtime.CompilerServices;

namespace Tests.Engine;

/// <summary>What is in a shape, what a ray hits, and what triggers notice.</summary>
public sealed class ColliderTests : TestSession
{
    /// <summary>
    /// Place, turn (degrees about Z) and scale are set before the collider is added, and set runs
    /// once it is attached.
    /// </summary>
    static T Add<T>(Action<T>? set = null, Vector3 at = default, float turn = 0, float scale = 1) where T : Component, new()
    {
        SceneObject holder = new(typeof(T).Name);
        holder.Transform.Position = at;
        holder.Transform.LocalAngles = new(0, 0, turn);
        holder.Transform.LocalScale = new(scale, scale, scale);
        T collider = holder.Add<T>();
        set?.Invoke(collider);
        return collider;
    }

    /// <summary>
    /// The box spans x 9 to 13 and y -1 to 1. Turned by 90 degrees, its centre offset (1, 0)
    /// becomes (0, 1), so it spans x 9 to 11 and y -1 to 3. The circle's radius of 1 doubles with
    /// the scale.
    /// </summary>
    static Collider2D Make2D(string shape) => shape switch
    {
        "box" => Add<BoxCollider2D>(static box => (box.Size, box.Center) = (new(4, 2), new(1, 0)), at: new(10, 0, 5)),
        "turned box" => Add<BoxCollider2D>(static box => (box.Size, box.Center) = (new(4, 2), new(1, 0)), at: new(10, 0, 5), turn: 90),
        "circle" => Add<CircleCollider2D>(static circle => circle.Radius = 1, at: new(10, 0, 0), scale: 2),
        // A square with a square hole, open to the right.
        "ring" => Add<PolygonCollider2D>(static polygon => polygon.Paths = [[new(-3, -3), new(3, -3), new(3, 3), new(-3, 3)], [new(-1, -1), new(4, -1), new(4, 1), new(-1, 1)]], at: new(10, 0, 0)),
        _ => throw new ArgumentException(shape),
    };

    /// <summary>
    /// The arrays hold x, y pairs. Corners such as (13, 1) count as inside. For the circle, (11.4,
    /// 1.4) is 1.98 from the middle and inside, (11.5, 1.5) is 2.12 away and outside.
    /// </summary>
    [Theory]
    [InlineData("box", new float[] { 11, 0, 13, 1, 9.01f, -0.99f }, new float[] { 8.9f, 0, 11, 1.1f })]
    [InlineData("turned box", new float[] { 10, 3, 9, -1 }, new float[] { 13, 0, 10, 3.1f })]
    [InlineData("circle", new float[] { 12, 0, 11.4f, 1.4f }, new float[] { 11.5f, 1.5f, 7.9f, 0 })]
    [InlineData("ring", new float[] { 8, 0, 12, 2, 7, -3 }, new float[] { 10, 0, 12, 0, 6.9f, 0 })]
    public void A_flat_shape_knows_its_points_also_when_it_is_off(string shape, float[] inside, float[] outside)
    {
        Collider2D collider = Make2D(shape);
        foreach (bool isEnabled in (bool[])[true, false])
        {
            collider.IsEnabled = isEnabled;
            for (int i = 0; i < inside.Length; i += 2)
                Assert.True(collider.Contains(new(inside[i], inside[i + 1])), $"{shape} has {inside[i]}, {inside[i + 1]}");
            for (int i = 0; i < outside.Length; i += 2)
                Assert.False(collider.Contains(new(outside[i], outside[i + 1])), $"{shape} lacks {outside[i]}, {outside[i + 1]}");
        }
    }

    [Fact]
    public void A_box_finds_what_it_touches_on_the_layers_asked_for()
    {
        List<Collider2D> found = [];
        int Count(float x, float y, float size, uint layers = 1)
        {
            // Emptied before the search, so that the count is of this search alone and found keeps
            // its hits for the caller.
            found.Clear();
            Collider2D.FindInBox(new(x, y), new(size, size), layers, found);
            return found.Count;
        }
        Collider2D ring = Make2D("ring"), circle = Make2D("circle");
        circle.SceneObject.Layer = 8;
        // The hole reaches 1 from the middle: a box of 1.9 reaches 0.95 and floats in it, one of
        // 2.1 reaches 1.05 and touches the ring. The circle lies there too, but layer 8 isn't in
        // the default mask.
        Assert.Equal(0, Count(10, 0, 1.9f));
        Assert.Equal(1, Count(10, 0, 2.1f));
        Assert.Equal(1, Count(8, 0, 0.1f));
        Assert.Equal(1, Count(10, 0, 100));
        Assert.Equal([ring, circle], Count(10, 0, 100, layers: 1 | 1 << 8) == 2 ? found : []);
        // Where a square would have its corner.
        Assert.Equal(0, Count(11.75f, 1.75f, 0.5f, layers: 1 << 8));
        // The box's nearest corner is now (11.35, 1.35), 1.91 from the middle and within the
        // radius of 2. Before, it was (11.5, 1.5), 2.12 away.
        Assert.Equal(1, Count(11.6f, 1.6f, 0.5f, layers: 1 << 8));

        ring.IsEnabled = false;
        Assert.Equal(0, Count(10, 0, 100));
        ring.IsEnabled = true;
        // No frame runs after the move, so the search has to know the new place at once: the ring
        // now ends at x 3.
        ring.Transform.Position = new(0, 0, 0);
        Assert.Equal(0, Count(8, 0, 1));
    }

    /// <summary>
    /// All the shapes have their middle at z 10. The sphere gets there from z 8 because the scale
    /// doubles its local centre of 1. The turn swaps the box's width and height and lays the
    /// capsule along X.
    /// </summary>
    static Collider Make(string shape) => shape switch
    {
        "box" => Add<BoxCollider>(static box => box.Size = new(4, 2, 2), at: new(0, 0, 10), turn: 90),
        "sheet" => Add<BoxCollider>(static box => box.Size = new(4, 2, 0), at: new(0, 0, 10)),
        "sphere" => Add<SphereCollider>(static sphere => sphere.Center = new(0, 0, 1), at: new(0, 0, 8), scale: 2),
        "capsule" => Add<CapsuleCollider>(static capsule => (capsule.Height, capsule.Radius) = (4, 1), at: new(0, 0, 10), turn: 90),
        _ => throw new ArgumentException(shape),
    };

    /// <summary>
    /// Rays start at z 0 and run along Z, so the distance is the z of the surface. The scaled
    /// sphere has a radius of 1: at x 0.6 the hit is at 10 - sqrt(1 - 0.36) = 9.2. The capsule's
    /// height includes its round ends, whose middles are at x -1 and 1, so x 1.6 gives 9.2 too.
    /// </summary>
    [Theory]
    [InlineData("box", 0, 1.9f, 9f)]
    [InlineData("box", 1.1f, 0, null)]
    [InlineData("sheet", 1.9f, 0.9f, 10f)]
    [InlineData("sheet", 0, 1.1f, null)]
    [InlineData("sphere", 0, 0, 9f)]
    [InlineData("sphere", 0.6f, 0, 9.2f)]
    [InlineData("sphere", 0.8f, 0.8f, null)]
    [InlineData("capsule", 1, 0, 9f)]
    [InlineData("capsule", 1.6f, 0, 9.2f)]
    [InlineData("capsule", 0, 1.1f, null)]
    public void A_ray_hits_the_surface_also_when_it_is_off(string shape, float x, float y, float? expected)
    {
        Collider collider = Make(shape);
        collider.IsEnabled = false;
        Ray ray = new(new(x, y, 0), Vector3.UnitZ);
        Assert.Equal(expected is not null, collider.IsHitBy(ray, 100, out float distance));
        if (expected is { } wanted)
        {
            Assert.Equal(wanted, distance, 0.001f);
            Assert.False(collider.IsHitBy(ray, wanted - 0.1f, out _), "beyond the reach");
            Assert.False(collider.IsHitBy(ray with { Direction = -ray.Direction }, 100, out _), "behind");
        }
        // The sheet has no depth, so a ray from z 10 would start on its surface, not inside.
        if (shape != "sheet")
            Assert.False(collider.IsHitBy(ray with { Origin = new(0, 0, 10) }, 100, out _), "from inside");
        Assert.True(collider.Contains(new(0, 0, 10)));
        Assert.False(collider.Contains(new(0, 0, 13)));
    }

    [Theory]
    [InlineData(0.9f, 0.9f, 9f)]
    [InlineData(1.1f, 0, null)]
    public void A_ray_hits_the_nearest_triangle_of_a_mesh(float x, float y, float? expected)
    {
        Mesh cube = Primitives.Create(Primitive.Cube);
        // The cube's faces land at z 9 and z 11, so a distance of 9 shows that the nearer one won.
        Matrix4x4 place = Matrix4x4.CreateScale(2) * Matrix4x4.CreateTranslation(0, 0, 10);
        Ray ray = new(new(x, y, 0), Vector3.UnitZ);
        Assert.Equal(expected is not null, cube.IsHitBy(ray, place, 100, out float distance));
        if (expected is { } wanted)
            Assert.Equal(wanted, distance, 0.001f);
        Assert.False(cube.IsHitBy(ray, place, 8.9f, out _), "beyond the reach");
        Assert.False(cube.IsHitBy(ray with { Direction = -ray.Direction }, place, 100, out _), "behind");
    }

    sealed class Witness(string name, List<string> told) : Component
    {
        public Witness() : this("", []) { }
        public Action? OnEnter { get; set; }
        protected override void TriggerEntered(Collider other)
        {
            told.Add($"{name} enter {other.SceneObject.Tag}");
            OnEnter?.Invoke();
        }
        protected override void TriggerExited(Collider other) => told.Add($"{name} exit {other.SceneObject.Tag}");
    }

    [Fact]
    public void Whoever_comes_into_a_trigger_goes_out_again_whatever_happens()
    {
        List<string> told = [];
        string[] Told()
        {
            Tick(3);
            string[] now = [.. told];
            told.Clear();
            return now;
        }
        (Collider Collider, Witness Witness) Place(string tag, float x, bool isTrigger)
        {
            // The radius is 0.5, so two of these meet when their middles are less than 1 apart.
            SphereCollider sphere = Add<SphereCollider>(at: new(x, 0, 0));
            (sphere.IsTrigger, sphere.SceneObject.Tag) = (isTrigger, tag);
            return (sphere, (Witness)sphere.SceneObject.Add(new Witness(tag, told)));
        }
        (Collider flyer, Witness pilot) = Place("Player", 0, isTrigger: false);
        (Collider bush, Witness leaves) = Place("Bush", 2, isTrigger: true);
        Place("Hedge", 2.5f, isTrigger: true);
        Place("Rock", 0, isTrigger: false);
        // A witness that is off still gets its messages: the Bush lines below are all written by
        // this one.
        leaves.IsEnabled = false;
        // Bush and Hedge overlap as two triggers, Player and Rock as two solids, and neither pair
        // is worth a message.
        Assert.Empty(Told());

        string[] enter = ["Bush enter Player", "Player enter Bush"], exit = ["Bush exit Player", "Player exit Bush"];
        flyer.Transform.Position = new(1.1f, 0, 0);
        Assert.Equal(enter, Told());
        Assert.Empty(Told());
        flyer.Transform.Position = new(1.2f, 0, 0);
        Assert.Empty(Told());
        bush.Transform.Position = new(2.3f, 0, 0);
        Assert.Equal(exit, Told());

        bush.Transform.Position = new(1.9f, 0, 0);
        Assert.Equal(enter, Told());
        bush.SceneObject.IsActive = false;
        Assert.Equal(exit, Told());
        bush.SceneObject.IsActive = true;
        Assert.Equal(enter, Told());
        // Off and on again without a frame between leaves the pair as it was, so nobody is told.
        bush.SceneObject.IsActive = false;
        bush.SceneObject.IsActive = true;
        Assert.Empty(Told());

        Triggers.Current.IgnoredLayers[3, 0] = true;
        flyer.SceneObject.Layer = 3;
        flyer.Transform.Position = new(1.1f, 0, 0);
        Assert.Equal(exit, Told());
        // The two layers have no order: [0, 3] clears what [3, 0] has set.
        Triggers.Current.IgnoredLayers[0, 3] = false;
        flyer.Transform.Position = new(1.2f, 0, 0);
        // Who goes in the middle of it all still leaves nobody inside.
        pilot.OnEnter = flyer.SceneObject.Destroy;
        // The destroyed flyer hears nothing of its own exit, but the bush does.
        Assert.Equal([.. enter, "Bush exit Player"], Told());
    }

    [Fact]
    public void Triggers_allocate_nothing()
    {
        Collider[] flyers = [.. Enumerable.Range(0, 3).Select(static i => Make("sphere"))];
        for (int i = 0; i < 50; i++)
            Add<BoxCollider>(static box => box.IsTrigger = true, at: new(i, 0, 10));
        void Fly(int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                // At z 8 the spheres' middles are at z 10, in the row of triggers. Over 100 frames
                // x goes from 0 to 9.9, so pairs form and part on the way.
                foreach (Collider flyer in flyers)
                    flyer.Transform.Position = new(i * 0.1f, 0, 8);
                Tick();
            }
        }
        AssertCostsNoMemory(() => Fly(100));
    }

    /// <summary>Between two steps a whole scene could go, and assets are released in such a moment.</summary>
    [Fact]
    public void Who_met_and_went_together_is_held_by_nobody()
    {
        (WeakReference trigger, WeakReference visitor) = Meet();
        GC.Collect();
        Assert.Equal((false, false), (trigger.IsAlive, visitor.IsAlive));

        // What a method leaves on the stack would be held by the test itself.
        [MethodImpl(MethodImplOptions.NoInlining)]
        (WeakReference, WeakReference) Meet()
        {
            SceneObject trigger = Add<BoxCollider>(static box => box.IsTrigger = true).SceneObject, visitor = Add<BoxCollider>().SceneObject;
            Tick(2);
            // Both go before the next frame, which then has to let go of a pair with neither side
            // left.
            trigger.Destroy();
            visitor.Destroy();
            Tick();
            return (new(trigger), new(visitor));
        }
    }
}
