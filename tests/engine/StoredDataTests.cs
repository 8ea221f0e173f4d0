/*
 * Writes assets, object trees and materials to bytes, puts them into a MemoryAssets source and
 * loads them again through Assets to compare both sides. Shelf and Everything are the data put to
 * the test, and StoreLion builds the tree that two of the tests share. The Broken cases go the
 * other way: hand-written scene text has to fail with an error that names the place, and leave no
 * Animal behind.
 */
namespace Tests.Engine;

[Flags]
public enum Moods { None, Happy = 1, Hungry = 2 }

public partial class Shelf : DataAsset
{
    [SceneData] int m_Count;

    public virtual int Total { get => m_Count; set => m_Count = value; }
}

public sealed partial class DoubleShelf : Shelf
{
    [SceneData] int m_Count;

    /// <summary>
    /// The setter puts the value into the base field and 100 into its own, so Total = 3 reads back
    /// as 103. If both fields named m_Count were stored as one, the sum would be 6 or 200.
    /// </summary>
    public override int Total { get => base.Total + m_Count; set => (base.Total, m_Count) = (value, 100); }
}

public sealed partial class Everything : DataAsset
{
    [SceneData] public bool Yes;
    [SceneData] public byte Small;
    [SceneData] public int Whole;
    [SceneData] public long Large;
    [SceneData] public float Part;
    [SceneData] public float Endless;
    [SceneData] public double Exact;
    [SceneData] public string Text;
    [SceneData] public string? NoText;
    [SceneData] public Moods Mood;
    [SceneData] public Vector2 Flat;
    [SceneData] public Vector3 Deep;
    [SceneData] public Quaternion Turn;
    [SceneData] public Color Color;
    [SceneData] public Color32 Pixel;
    [SceneData] public Rect Rect;
    [SceneData] public int? Maybe;
    [SceneData] public int? Never;
    [SceneData] public float[] Numbers;
    [SceneData] public List<string> Names;
    [SceneData] public List<Moods[]> Nested;
    [SceneData] public Habit? Habit;
    [SceneData] public Bite Bite;
    [SceneData] public Everything? Other;
    [SceneData] public Animal? Template;
    [SceneData] public IEdible? Food;

    public string Told = "";
    /// <summary>
    /// Reads the other asset's text at the moment of the call, so Told reveals whether Other was
    /// already filled: had it not been, nothing would follow 'with'.
    /// </summary>
    protected override void Loaded() => Told = $"{Text} with {Other?.Text}";
    protected override void Reset() => Whole = 42;

    /// <summary>
    /// Picks values at the edges of their types: the smallest int, the largest long, infinity,
    /// negative zero, an empty string, an empty inner array, and text with quotes, umlauts and a
    /// line break. NoText, Never and Other stay null so that null is written and read too. Template
    /// and Food need a stored lion and are left to the test.
    /// </summary>
    public static Everything Filled() => new()
    {
        Yes = true, Small = 255, Whole = int.MinValue, Large = long.MaxValue, Part = 0.1f, Endless = float.PositiveInfinity, Exact = 1e-300,
        Text = "Grüße, \"Löwe\"\n", Mood = Moods.Happy | Moods.Hungry, Flat = new(1, -2), Deep = new(1, 2, 3), Turn = Angles.ToRotation(10, 20, 30),
        Color = new(0.1f, 0.2f, 0.3f, 0.4f), Pixel = new(1, 2, 3, 4), Rect = new(1, 2, 3, 4), Maybe = 5, Numbers = [1.5f, -0f, float.MaxValue],
        Names = ["a", ""], Nested = [[Moods.Happy], []], Habit = new Napping { Hours = 2 }, Bite = new(3, null),
    };
}

/// <summary>What is written is read back as it was; what is broken is refused, with the place where it is.</summary>
public sealed class StoredDataTests : TestSession
{
    readonly MemoryAssets m_Source = new();

    public StoredDataTests() => Assets.Add(m_Source);

    /// <summary>
    /// Builds a lion with an apple below it and stores it as a template under path. Its references
    /// cover a component on a child, the animal itself and a list with a child's Transform.
    /// </summary>
    SceneObject StoreLion(string path = "lion")
    {
        SceneObject lion = Author.Object("Lion");
        lion.Tag = "big";
        lion.Layer = 3;
        lion.Transform.LocalPosition = new(1, 2, 3);
        Animal animal = Author.Add<Animal>(lion);
        Apple apple = Author.Add<Apple>(Author.Object("Apple", lion));
        animal.Food = apple;
        animal.Friend = animal;
        animal.Paws = [apple.Transform];
        // Both the component and its object are switched off, so that each switch has to be
        // stored; searches for the apple need includeInactive because of it.
        apple.IsEnabled = false;
        apple.SceneObject.IsActive = false;
        m_Source.Put(path, AssetFormats.Template, AssetWriter.WriteTemplate(lion));
        return lion;
    }

    [Fact]
    public void Every_kind_of_value_comes_back_as_it_was()
    {
        StoreLion();
        Everything first = Everything.Filled();
        (first.Template, first.Food) = (Assets.Load<Animal>("lion"), Assets.Load<Animal>("lion")!.FindBelow<Apple>(true));
        // Food points at an apple inside another template and is refused with the field's name in
        // the message. Template points at the Animal on the lion's root object, which can be
        // written, so clearing Food is enough.
        Assert.Contains("Food", Assert.Throws<BadDataException>(() => AssetWriter.WriteData(first)).Message);
        first.Food = null;
        byte[] bytes = AssetWriter.WriteData(first);
        m_Source.Put("all", AssetFormats.Data, bytes);

        Everything second = Assets.Load<Everything>("all")!;
        // Equal bytes compare all written fields at once, but would also agree if a value were
        // left out both times. That is why some values are compared directly below.
        Assert.Equal(bytes, AssetWriter.WriteData(second));
        Assert.Equal((first.Text, first.Turn, first.Mood, first.Large, first.Exact), (second.Text, second.Turn, second.Mood, second.Large, second.Exact));
        Assert.Equal(2, Assert.IsType<Napping>(second.Habit).Hours);
        Assert.Same(first.Template, second.Template);
        Assert.Equal("all", second.Name);
        Assert.Equal(bytes, AssetWriter.WriteData(second.CopyAsset()));
    }

    [Fact]
    public void A_tree_comes_back_with_its_references()
    {
        StoreLion();
        Animal lion = Assets.Load<Animal>("lion")!;
        Apple apple = lion.FindBelow<Apple>(includeInactive: true)!;
        Assert.Equal(("Lion", "big", 3, new Vector3(1, 2, 3)), (lion.Name, lion.SceneObject.Tag, lion.SceneObject.Layer, lion.Transform.Position));
        Assert.Equal((apple, lion, apple.Transform), (lion.Food, lion.Friend, lion.Paws[0]));
        // The lion itself was not switched off before it was stored, yet IsOn is false: a loaded
        // template doesn't count as on.
        Assert.False(apple.IsEnabled || apple.SceneObject.IsActive || lion.IsOn);
        Assert.Same(lion.SceneObject, Assets.Load<SceneObject>(MemoryAssets.GuidOf("lion")));
        Assert.Same(lion, Assets.LoadAsync<Animal>("lion") is var load && Finish(load) ? load.Asset : null);
        Assert.Null(Assets.Load<Mesh>("lion"));
        Assert.Null(Assets.Load<Animal>("no lion"));
    }

    [Fact]
    public void Private_fields_of_one_name_stay_apart()
    {
        m_Source.Put("shelf", AssetFormats.Data, AssetWriter.WriteData(new DoubleShelf { Total = 3 }));
        Assert.Equal(103, Assets.Load<Shelf>("shelf")!.Total);
    }

    [Fact]
    public void A_material_comes_back_with_its_picture()
    {
        m_Source.Put("wood.png", AssetFormats.Image, ImageFile.ToPng(Texture.Filled(2, 1, new(10, 20, 30))));
        Material wood = new(Shaders.Textured) { Color = new(0.5f, 1, 1), MainTexture = Assets.Load<Texture>("wood.png") };
        wood.SetVectors(ShaderProperty.Id("_Rings"), [Vector4.One, Vector4.UnitX]);
        m_Source.Put("wood", AssetFormats.Material, AssetWriter.WriteMaterial(wood));

        Material loaded = Assets.Load<Material>("wood")!;
        Assert.Equal((wood.Shader, wood.Color, wood.MainTexture), (loaded.Shader, loaded.Color, loaded.MainTexture));
        Assert.Equal([Vector4.One, Vector4.UnitX], loaded.GetVectors(ShaderProperty.Id("_Rings")).ToArray());
    }

    static bool Finish(LoadOperation load)
    {
        load.Finish();
        return load.Error is null;
    }

    [Fact]
    public void Two_assets_that_need_each_other_are_complete_when_they_are_told()
    {
        Everything a = new() { Text = "a", Numbers = [], Names = [], Nested = [] }, b = new() { Text = "b", Numbers = [], Names = [], Nested = [] };
        (a.Other, b.Other) = (b, a);
        Assets.Adopt("A", a);
        Assets.Adopt("B", b);
        (byte[] storedA, byte[] storedB) = (AssetWriter.WriteData(a), AssetWriter.WriteData(b));
        // The adopted pair goes away before the load, which could otherwise hand out these
        // instances instead of reading the stored data.
        a.DestroyNow();
        b.DestroyNow();
        m_Source.Put("a", AssetFormats.Data, storedA);
        m_Source.Put("b", AssetFormats.Data, storedB);

        Everything loaded = Assets.Load<Everything>("b")!;
        // Loading b brings in a, which needs b again. Both must have their Text before either is
        // told; otherwise one of them would say 'a with ' and nothing more.
        Assert.Equal(("b with a", "a with b"), (loaded.Told, loaded.Other!.Told));
        Assert.Same(loaded, loaded.Other.Other);
    }

    const string Place = "\"place\":{}";
    /// <summary>
    /// An object takes one id and its Transform the next, so here 0 is Lion and 1 its Transform,
    /// and a second object after one without components has id 2. FIELDS is the gap that a case
    /// fills with the fields of the Animal.
    /// </summary>
    const string Lion = "{\"id\":0,\"name\":\"Lion\"," + Place + ",\"components\":[{\"is\":\"Tests.Engine.Animal\",\"fields\":{FIELDS}}]}";

    /// <summary>A damaged or foreign file, and what is said about it.</summary>
    public static TheoryData<string, string> Broken => new()
    {
        { "", "no valid JSON" },
        { "{\"version\":1,\"objects\":[", "no valid JSON" },
        { "{\"version\":7,\"objects\":[]}", "version 7" },
        { "{\"version\":1}", "'objects' is missing" },
        { "OBJECTS{\"id\":0,\"name\":5," + Place + "}", "object 0: '5' isn't what 'name' can be" },
        { "OBJECTS{\"id\":0,\"name\":\"a\"," + Place + ",\"layer\":32}", "object 0 'a': '32' is no layer" },
        { "OBJECTS{\"id\":0,\"name\":\"a\"," + Place + ",\"below\":0}", "'0' is no object before this one" },
        { "OBJECTS{\"id\":0,\"name\":\"a\"," + Place + "},{\"id\":2,\"name\":\"b\"," + Place + ",\"below\":1}", "'b' stands below 1, which is no object" },
        { "OBJECTS" + string.Join(',', Enumerable.Range(0, 5000).Select(i => $"{{\"id\":{i * 2},\"name\":\"a\",{Place}{(i > 0 ? $",\"below\":{i * 2 - 2}" : "")}}}")),
            "no tree is more than 1000 objects deep" },
        { "OBJECTS{\"id\":4,\"name\":\"a\"," + Place + "}", "its id should be 0" },
        { "OBJECTS" + Lion.Replace("Tests.Engine.Animal", "System.IO.FileInfo"), "object 0 'Lion': there is no type 'System.IO.FileInfo' that content can name" },
        { "OBJECTS" + Lion.Replace("Animal", "Everything"), "'Tests.Engine.Everything' is no Component" },
        { "OBJECTS" + Lion.Replace("FIELDS", "\"Age\":\"old\""), "Animal of 'Lion', Age: 'old' is no whole number" },
        { "OBJECTS" + Lion.Replace("FIELDS", "\"Age\":3000000000"), "'3000000000' is no whole number" },
        { "OBJECTS" + Lion.Replace("FIELDS", "\"Friend\":99"), "Animal of 'Lion', Friend: '99' is no object of this file" },
        { "OBJECTS" + Lion.Replace("FIELDS", "\"Friend\":1"), "Friend: 1 is Lion (Transform), which is no Animal" },
        { "OBJECTS" + Lion.Replace("FIELDS", "\"Friend\":\"BEAR\""), "Friend: there is no asset 'BEAR'" },
        { "OBJECTS" + Lion.Replace("FIELDS", "\"Friend\":\"BAD\""), "Friend: bad can't be loaded: it is no valid JSON" },
        { "OBJECTS" + Lion.Replace("FIELDS", "\"Paws\":[1,0]"), "Paws[1]: 0 is Lion (SceneObject), which is no Transform" },
        { "OBJECTS" + Lion.Replace("FIELDS", "\"Habits\":[{\"is\":\"Tests.Engine.Apple\"}]"), "Habits[0]: Apple can't stand for Habit" },
        { "OBJECTS" + Lion.Replace("FIELDS", "\"Habits\":[{\"is\":\"Tests.Engine.Napping\",\"Hours\":[]}]"), "Habits[0].Hours: '[]' is no number" },
        { "OBJECTS" + Lion.Replace("FIELDS", "\"Habits\":[{}]"), "Habit can't stand for Habit" },
        { "OBJECTS" + Lion.Replace("FIELDS", "\"Coat\":[1,2]"), "Coat: '[1,2]' is no Color, which is a list of 4 numbers" },
    };

    [Theory, MemberData(nameof(Broken))]
    public void A_broken_scene_ends_with_an_error_that_says_where(string text, string expected)
    {
        // OBJECTS stands for the frame of a file with version 1, and its 7 letters are cut off;
        // other texts are taken as they are. A FIELDS that no case has filled becomes nothing,
        // which leaves an empty set of fields.
        text = text.StartsWith("OBJECTS") ? $"{{\"version\":1,\"objects\":[{text[7..].Replace("FIELDS", "")}]}}" : text;
        // An empty file for the case whose Friend is 'BAD', so that an asset which exists but
        // can't be read is told apart from one that is missing.
        m_Source.Put("bad", AssetFormats.Template, "");
        m_Source.Put("scenes/zoo", AssetFormats.Scene, text);
        SceneLoad load = Scene.Load("scenes/zoo");
        Tick(3);
        Assert.True(load.IsDone);
        Assert.Null(load.Scene);
        Assert.StartsWith("scenes/zoo can't be loaded: ", load.Error);
        Assert.Contains(expected, load.Error);
        Assert.Equal(load.Error, Assert.Single(TakeLog()));
        // A refused scene leaves no Animal half-built; inactive objects are searched as well,
        // since one could hide there.
        Assert.Null(Scene.FindAnywhere<Animal>(includeInactive: true));
    }
}
