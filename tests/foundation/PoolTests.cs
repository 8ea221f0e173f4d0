using DezoUtils;
using static DezoUtils.SceneObjectPool;

namespace Tests.Foundation;

public sealed class DropPool : AbstractComponentPool<Drop>;

public sealed class Drop : AbstractComponentPoolElement<DropPool>
{
    public DropPool? From => Pool;
}

public sealed class PoolTests : TestSession
{
    SceneObject? m_Template;

    SceneObject Template => m_Template ??= SceneObject.OffStage("Drop");

    SceneObjectPool Make(int size, ExhaustBehaviour behaviour = ExhaustBehaviour.UseOldest)
    {
        SceneObjectPool pool = Create(Template, size, new SceneObject("scene").Transform)!;
        pool.ExhaustionBehaviour = behaviour;
        return pool;
    }

    static string Name(SceneObject? item) => item?.Name["Drop (Pooled) ".Length..] ?? "none";

    [Fact]
    public void The_last_element_is_copied_and_never_leaves()
    {
        SceneObject sky = new("sky");
        DropPool pool = new SceneObject("pool", sky) { IsActive = false }.Add<DropPool>();
        Drop[] waiting = [.. Enumerable.Range(0, 3).Select(i => new SceneObject($"drop {i}", pool.SceneObject).Add<Drop>())];
        waiting[2].Transform.LocalPosition = new(1, 2, 3);
        Assert.Equal(2, pool.Count);
        Assert.Equal([waiting[0], waiting[1]], [pool.Depool(), pool.Depool()]);
        Drop copy = pool.Depool()!;
        Assert.Equal(("drop 2", new Vector3(1, 2, 3), sky.Transform, pool), (copy.Name, copy.Transform.Position, copy.Transform.Parent, copy.From));
        Assert.True(copy.IsOn && !waiting[2].IsOn);
        Assert.Equal((3, 1), (pool.Count, pool.Transform.Children.Count));

        copy.SceneObject.Destroy();
        Tick();
        Assert.Equal(2, pool.Count);
        ((IComponentPool)pool).Repool(waiting[0]);
        Assert.Null(waiting[0].From);
        waiting[2].SceneObject.Destroy();
        Assert.NotSame(waiting[2], pool.Depool());
        Assert.Single(pool.Transform.Children, child => !child.SceneObject.IsMarkedForRemoval);
    }

    [Fact]
    public void The_maximum_of_a_pool_lets_one_more_through()
    {
        DropPool pool = new SceneObject("pool").Add<DropPool>();
        Assert.Null(pool.Depool());
        pool.Maximum = 2;
        new SceneObject("drop", pool.SceneObject).Add<Drop>();
        Assert.Equal(3, Enumerable.Range(0, 9).Count(_ => pool.Depool() is not null));
    }

    [Fact]
    public void Copies_are_made_of_any_of_the_templates()
    {
        SceneObject splash = SceneObject.OffStage("Splash");
        Transform parent = new SceneObject("scene").Transform;
        SceneObjectPool pool = Create([Template, splash], 30, parent)!;
        Assert.Equal("Random Pool - Drop (+1 more)", pool.Name);
        string[] names = [.. pool.InactivePool!.Children.Select(child => child.Name)];
        Assert.Contains(names[7], new[] { "Drop (Pooled) #007", "Splash (Pooled) #007" });
        Assert.Equal(2, names.Select(name => name[0]).Distinct().Count());
        Assert.Throws<ArgumentException>(() => Create(Template, 1, null));
        Assert.Null(Create([], 1, parent));
        Assert.Single(TakeLog());
    }

    [Theory]
    [InlineData(ExhaustBehaviour.Ignore, "#001 #000 none none", 2)]
    [InlineData(ExhaustBehaviour.UseOldest, "#001 #000 #001 #000", 2)]
    [InlineData(ExhaustBehaviour.Grow, "#001 #000 #002 #003", 4)]
    public void An_empty_pool_does_as_it_is_told(ExhaustBehaviour behaviour, string expected, int size)
    {
        SceneObjectPool pool = Make(2, behaviour);
        Assert.Equal(expected, string.Join(' ', Enumerable.Range(0, 4).Select(i => Name(pool.Spawn(new(i, 0, 0))))));
        Assert.Equal(size, pool.PoolSize);
        if (behaviour == ExhaustBehaviour.UseOldest)
            Assert.Equal(new Vector3(3, 0, 0), pool.GetActiveAt(1)!.Position);
    }

    [Fact]
    public void The_number_of_active_objects_can_be_set_whatever_was_destroyed()
    {
        SceneObjectPool pool = Make(4, ExhaustBehaviour.Ignore);
        pool.SetActiveCount(10);
        Assert.Equal(4, pool.ActivePool.Count);
        pool.GetActiveAt(0)!.SceneObject.Destroy();
        pool.ExhaustionBehaviour = ExhaustBehaviour.UseOldest;
        pool.SetActiveCount(4);
        Assert.Equal((3, null), (pool.ActivePool.Count, pool.GetActiveAt(3)));
        pool.SetActiveCount(1);
        Assert.Equal("#002", Name(pool.GetActiveAt(0)?.SceneObject));
        pool.DestroyAll();
        Assert.Empty(pool.ActivePool);
        Assert.Null(new SceneObject().Add<SceneObjectPool>().Spawn(default));
    }

    sealed class Stubborn : Component
    {
        protected override void Disabled() => Transform.Root.FindBelow<SceneObjectPool>()?.Spawn(default);
    }

    [Fact]
    public void Taking_all_back_ends_though_they_come_out_again()
    {
        Template.Add<Stubborn>();
        SceneObjectPool pool = Make(3);
        pool.SetActiveCount(3);
        pool.DestroyAll();
        pool.SetActiveCount(0);
        Assert.InRange(pool.ActivePool.Count, 0, 3);
        pool.InactivePool!.SceneObject.DestroyNow();
        pool.DestroyAll();
    }

    [Fact]
    public void Objects_return_a_while_after_their_latest_spawn()
    {
        Template.Add<SimplePooledObject>();
        SceneObjectPool pool = Make(1);
        pool.Spawn(default);
        Tick(40);
        SceneObject item = pool.Spawn(default)!;
        Tick(40);
        Assert.True(item.IsActiveInTree);
        Tick(22);
        Assert.Equal(pool.InactivePool, item.Transform.Parent);
    }
}
