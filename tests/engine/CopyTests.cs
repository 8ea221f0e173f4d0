/*
 * Checks what a copy of an object and everything below it takes along, using small components and
 * records whose marked fields cover plain values, references, lists, records and structs. The
 * constructor builds a zoo with a lion, an apple below the lion and another beside it, so a test
 * can point both into the copied part and out of it. Most tests then change the lion, copy it and
 * compare the two sides.
 */
namespace Tests.Engine;

public interface IEdible;

[SceneData]
public abstract partial class Habit;

[SceneData]
public sealed partial class Napping : Habit
{
    [SceneData] public float Hours;
    [SceneData] public SceneObject? Bed;
}

[SceneData]
public sealed partial class Dreaming : Habit
{
    /// <summary>
    /// May lead back to its own record, a loop that a copy has to refuse.
    /// </summary>
    [SceneData] public Habit? Next;
}

[SceneData]
public readonly partial record struct Bite(float Size, Animal? By);

public sealed partial class Apple : Component, IEdible
{
    [SceneData] public int Seeds;
}

public partial class Animal : Component
{
    [SceneData] public string Sound = "";
    [SceneData] public Color Coat;
    [SceneData] public Animal? Friend;
    [SceneData] public IEdible? Food;
    [SceneData] public List<Transform> Paws = [];
    [SceneData] public Habit[] Habits = [];
    [SceneData] public Bite LastBite;
    [SceneData] public int Age { get; set; }

    /// <summary>
    /// Not marked as scene data, so a copy starts with 0 whatever the original holds.
    /// </summary>
    public int Thoughts;
    public event Action? Moved;

    /// <summary>
    /// An event can't be read from outside its class, so this tells a test whether listeners came
    /// along.
    /// </summary>
    public bool IsWatched => Moved is not null;
}

public sealed partial class Nest : Component
{
    [SceneData] public Apple? Egg;
    public string Told { get; private set; } = "";

    /// <summary>
    /// Runs on the copy and reads both sides. The copy's own Egg is null when the apple was left
    /// out.
    /// </summary>
    protected override void Copied(Component original) => Told = $"{((Nest)original).Egg!.Seeds} seeds there, {Egg?.Seeds} here";
}

/// <summary>Copies of objects that have lived: what comes along, what stays, and where references lead.</summary>
public sealed class CopyTests : TestSession
{
    readonly SceneObject m_Zoo;
    readonly Animal m_Lion;
    readonly Apple m_InnerApple, m_OuterApple;

    public CopyTests()
    {
        m_Zoo = new("zoo");
        SceneObject lion = new("lion", m_Zoo) { Tag = "big", Layer = 3 };
        m_Lion = lion.Add<Animal>();
        m_InnerApple = new SceneObject("apple", lion).Add<Apple>();
        m_OuterApple = new SceneObject("other apple", m_Zoo).Add<Apple>();
        lion.Transform.Position = new(1, 2, 3);
    }

    [Fact]
    public void References_inside_lead_to_the_copy_and_others_stay()
    {
        Animal bear = new SceneObject("bear", m_Zoo).Add<Animal>();
        m_Lion.Friend = bear;
        m_Lion.Food = m_InnerApple;
        bear.Food = m_OuterApple;
        m_Lion.Paws = [m_InnerApple.Transform, m_OuterApple.Transform];
        m_Lion.Habits = [new Napping { Hours = 8, Bed = m_InnerApple.SceneObject }];
        m_Lion.LastBite = new(0.5f, m_Lion);

        // References to the lion and what is below it are redirected, also inside the list, the
        // record and the struct. The bear and the outer apple lie outside, so original and copy
        // share them.
        Animal copy = m_Lion.Copy(m_Zoo);
        Apple apple = copy.FindBelow<Apple>()!;
        Assert.NotSame(m_InnerApple, apple);
        Assert.Same(apple, copy.Food);
        Assert.Same(bear, copy.Friend);
        Assert.Equal([apple.Transform, m_OuterApple.Transform], copy.Paws);
        Napping napping = Assert.IsType<Napping>(Assert.Single(copy.Habits));
        Assert.NotSame(m_Lion.Habits[0], napping);
        Assert.Equal((8, apple.SceneObject), (napping.Hours, napping.Bed));
        Assert.Equal(new Bite(0.5f, copy), copy.LastBite);
        Assert.Same(m_InnerApple, m_Lion.Food);
    }

    [Fact]
    public void A_live_object_is_copied_as_it_is_now()
    {
        Tick();
        m_Lion.Moved += () => { };
        m_Lion.Coat = Color.Parse("#FFCC00");
        m_Lion.Age = 7;
        m_Lion.Thoughts = 100;
        m_Lion.IsEnabled = false;
        m_InnerApple.SceneObject.IsActive = false;
        // The crumb and the extra apple are destroyed with no frame before the copy, and must be
        // missing from it all the same.
        new SceneObject("crumb", m_Lion.SceneObject).Destroy();
        m_Lion.SceneObject.Add<Apple>().Destroy();

        SceneObject copy = m_Lion.SceneObject.Copy();
        Animal animal = copy.Find<Animal>()!;
        Assert.Equal(("lion", "big", 3, new Vector3(1, 2, 3)), (copy.Name, copy.Tag, copy.Layer, copy.Transform.Position));
        Assert.Equal((Color.Parse("#FFCC00"), 7, 0, false, false), (animal.Coat, animal.Age, animal.Thoughts, animal.IsEnabled, animal.IsWatched));
        Assert.Same(Scene.Active, copy.Scene);
        Assert.Null(copy.Find<Apple>());
        Assert.False(Assert.Single(copy.Transform.Children).SceneObject.IsActive);
    }

    [Fact]
    public void A_template_sleeps_and_its_copies_wake_when_they_go_on_stage()
    {
        SceneObject template = SceneObject.OffStage("template");
        Animal original = template.Add<Animal>();
        Animal waiting = original.CopyOffStage();
        Assert.False(original.IsOn || waiting.IsOn);
        Assert.True(original.Copy(m_Zoo).IsOn);
        Scene.Active.Add(waiting.SceneObject);
        Assert.True(waiting.IsOn);
        // Copied into itself, the template gets the copy as its first child, which also shows that
        // the earlier copies were not put below it.
        Assert.Equal(0, original.Copy(template).SceneObject.Transform.SiblingIndex);
    }

    [Fact]
    public void A_copy_is_told_once_all_of_it_has_its_fields()
    {
        Nest nest = m_Zoo.Add<Nest>();
        (nest.Egg, m_InnerApple.Seeds) = (m_InnerApple, 5);
        Assert.Equal(("5 seeds there, 5 here", ""), (nest.Copy().Told, nest.Told));
        // The apple isn't marked itself, but what it hangs on is.
        m_Lion.SceneObject.Destroy();
        // The apple hangs below the destroyed lion and is left out, so the copy's Egg is null,
        // while the original's can still be read.
        Assert.Equal("5 seeds there,  here", nest.Copy().Told);
    }

    /// <summary>Whoever made it makes one for the copy.</summary>
    [Fact]
    public void What_a_component_has_made_for_itself_stays_with_it()
    {
        SceneObject den = new("den", m_Lion.SceneObject) { IsLeftOutOfCopies = true }, meadow = new("meadow", m_Zoo) { IsLeftOutOfCopies = true };
        // The den is inside the copied part but left out, so its paw becomes null. The meadow is
        // outside, where its mark changes nothing and the reference stays.
        m_Lion.Paws = [new SceneObject("paw", den).Transform, new SceneObject("grass", meadow).Transform, m_InnerApple.Transform];
        Animal copy = m_Lion.Copy();
        Assert.Equal(["apple"], copy.Transform.Children.Select(static child => child.Name));
        Assert.Equal([null, "grass", "apple"], copy.Paws.Select(static paw => paw?.Name));
        // The mark counts when something above is copied, not when the marked object is itself the
        // one to copy.
        Assert.Equal("paw", Assert.Single(den.Copy().Transform.Children).Name);
    }

    [Fact]
    public void What_cannot_be_copied_says_so()
    {
        Dreaming dream = new();
        // The record is its own Next, so following it would never end.
        m_Lion.Habits = [dream.Next = dream];
        Assert.Contains("A Dreaming holds records", Assert.Throws<EngineException>(() => m_Lion.Copy()).Message);
        // Gone at once, without waiting for a frame, so the next copy already fails.
        m_Lion.SceneObject.DestroyNow();
        Assert.Contains("'lion' is gone", Assert.Throws<EngineException>(() => m_Lion.SceneObject.Copy()).Message);
    }
}
