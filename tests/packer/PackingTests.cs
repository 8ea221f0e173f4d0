using Content.App;
using DezoCore.AssetBundles;
using DezoNavigation;
using DezoPlayset.Sockets;
using DezoPlayset.Utils.PropertyAttributes;
using Packer;

namespace Tests.Packer;

sealed partial class ToyBox : Component
{
    [SceneData] public SceneObject? Toy;
}

sealed partial class Needy : Component
{
    [SceneData, Implements(typeof(Component), typeof(IDisposable))] public partial Component? Target { get; set; }
}

/// <summary>Generic classes are in no list of types.</summary>
sealed class Nameless<T> : Component;

sealed class NurseryController : SceneController;

/// <summary>A small content folder of its own, packed for real.</summary>
public sealed class PackingTests : IDisposable
{
    readonly string m_Root = Directory.CreateTempSubdirectory("content").FullName;

    public PackingTests()
    {
        Write("art/toys.svg", "<svg xmlns='http://www.w3.org/2000/svg'><g id='ball'><circle r='20'/><g id='star' transform='translate(0 -5) rotate(33)'><circle r='3' fill='#ffff00'/></g></g></svg>");
        Write("Resources/Greeting.txt", "hello");
        Write("notes.txt", "nobody needs this");
        Write("broken.ogg", "OggS");
        Write("broken.png", "no picture");
    }

    public void Dispose() => Directory.Delete(m_Root, recursive: true);

    string Output => Path.Combine(m_Root, "out");

    void Write(string path, string text) => SafeFile.WriteText(Path.Combine(m_Root, "content", path), text);

    bool Pack(Action<Workbench> describe, string output = "out") => new ContentPacker(m_Root, Path.Combine(m_Root, output), [new Description(describe)]).Pack();

    sealed class Description(Action<Workbench> describe) : IContent
    {
        public void AddTo(Workbench bench) => describe(bench);
    }

    static void Toys(Workbench bench)
    {
        bench.Title("content/nursery", "nursery", "nursery-scenes");
        bench.Template("content/nursery/Ball.template", () => bench.Place(bench.Drawing("toys")["ball"]));
        bench.Scene("content/nursery/Room.scene", () =>
        {
            SceneObject room = bench.PlaceWhole(bench.Drawing("toys")["ball"]);
            Author.Add<NurseryController>(room);
            Author.Add<ToyBox>(room).Toy = Author.Asset<SceneObject>("content/nursery/Ball.template");
            return [room];
        });
    }

    [Fact]
    public void The_same_sources_give_the_same_bytes()
    {
        string[] bundles = ["app", "nursery", "nursery-scenes"];
        byte[][] PackAll(string output)
        {
            Assert.True(Pack(Toys, output));
            return [.. bundles.Select(bundle => File.ReadAllBytes(Path.Combine(m_Root, output, bundle)))];
        }
        byte[][] first = PackAll("out");
        Assert.Equal(first, PackAll("again"));

        // Only the drawings that have been read are left.
        foreach (string file in Directory.GetFiles(Output))
            File.Delete(file);
        Assert.Equal(first, PackAll("out"));
    }

    [Fact]
    public void Assets_go_where_they_are_needed()
    {
        Pack(Toys);
        string[] maps = ["content/Resources/AssetBundleMap.json", "content/Resources/ResourceMap.asset", "content/Resources/SceneMap.asset", "content/Resources/SubmoduleMap.asset"];
        Assert.Equal(["content/Resources/Greeting.txt", "content/materials/Paper.material"], Assets("app").Except(maps));
        Assert.Equal(["content/art/toys/ball-whole.mesh", "content/art/toys/ball.mesh", "content/art/toys/star.mesh", "content/nursery/Ball.template"], Assets("nursery"));
        Assert.Equal(["content/nursery/Room.scene"], Assets("nursery-scenes"));
    }

    [Fact]
    public void A_title_that_is_downloaded_is_packed_apart()
    {
        Pack(static bench =>
        {
            bench.Title("content/zoo", "zoo", "zoo-scenes", isElsewhere: true);
            bench.Text("content/zoo/Lion.txt", static () => "roar");
            bench.Title("content/yard", "yard", "yard-scenes");
            bench.Text("content/yard/Hen.txt", static () => "cluck");
        });
        string file = Path.Combine(Output, ContentPacker.ElsewhereFolder, "zoo");
        Assert.True(File.Exists(file) && !File.Exists(Path.Combine(Output, "zoo")));
        using Session session = new();
        using Bundle app = Bundle.Open(Path.Combine(Output, "app"));
        Stagehand.Assets.Add(app);
        using FileStream written = File.OpenRead(file);
        AssetBundleMetadata zoo = AssetBundleMap.Instance.GetAssetBundleMetadata("zoo")!;
        Assert.Equal((Fingerprint.Of(written), AssetBundleAdaptorType.CloudContentDelivery), (new Fingerprint(zoo.Hash, zoo.Crc), zoo.AdaptorType));
        Assert.Equal(AssetBundleAdaptorType.StreamingAssets, AssetBundleMap.Instance.GetAdaptorType("yard"));
    }

    [Fact]
    public void A_title_can_be_opened_though_all_that_it_needs_is_always_there()
    {
        Pack(static bench =>
        {
            bench.Title("content/pond", "pond", "pond-scenes");
            bench.Scene("content/pond/Pond.scene", static () => [Author.Add<NurseryController>(Author.Object("pond")).SceneObject]);
        });
        Assert.Empty(Assets("pond"));
        using Session session = new();
        using Bundle app = Bundle.Open(Path.Combine(Output, "app"));
        Stagehand.Assets.Add(app);
        Assert.Equal(AssetBundleAdaptorType.StreamingAssets, AssetBundleMap.Instance.GetAdaptorType("pond"));
    }

    [Fact]
    public void Only_what_has_changed_is_written()
    {
        Pack(Toys);
        DateTime written = File.GetLastWriteTimeUtc(Path.Combine(Output, "nursery"));
        Assert.False(Pack(Toys));

        Write("Resources/Greeting.txt", "good night");
        Assert.True(Pack(Toys));
        Assert.Equal(written, File.GetLastWriteTimeUtc(Path.Combine(Output, "nursery")));
        using Bundle app = Bundle.Open(Path.Combine(Output, "app"));
        Assert.Equal("good night"u8, app.FindNamed("Greeting")!.Read().Span);
    }

    [Fact]
    public void Only_what_was_packed_is_taken_away()
    {
        Pack(Toys);
        string[] others = ["letter.txt", "letter.txt.hash"];
        foreach (string name in others)
            File.WriteAllText(Path.Combine(Output, name), "dear you");
        Write("notes.txt", "something has changed");
        Pack(static _ => { });
        Assert.Equal(["app", "app.hash", .. others, "packed.stamp"], Directory.GetFiles(Output).Select(Path.GetFileName).Order(StringComparer.Ordinal));
    }

    [Fact]
    public void Settings_for_a_sound_that_is_not_there_are_told()
    {
        Write("sounds/tick-1.ogg", "OggS");
        Write("sounds/sounds.json", """
            {
              "tick": { "volume": 0.5 },
              "tock": { "volume": 0.5 }
            }
            """);
        Assert.StartsWith("content/sounds/sounds.json(3): error: there is no sound 'tock'",
            Assert.Throws<ContentException>(() => Pack(static bench => bench.GuidOf("content/sounds/tick-1.ogg"))).Message);
    }

    /// <summary>In seconds. Music can take its time.</summary>
    [Theory]
    [InlineData(0.1, 1, true)]
    [InlineData(0.3, 1, false)]
    [InlineData(0.3, 6, true)]
    public void No_sound_answers_late(double silence, int length, bool isGood)
    {
        const int Rate = 8000;
        byte[] samples = new byte[length * Rate * 2];
        samples.AsSpan((int)(silence * Rate) * 2).Fill(16);
        Write("sounds/yum.wav", "");
        File.WriteAllBytes(Path.Combine(m_Root, "content/sounds/yum.wav"), Engine.SoundFileTests.Wav(1, 16, samples, rate: Rate));
        Exception? problem = Record.Exception(() => Pack(static bench => bench.GuidOf("content/sounds/yum.wav")));
        Assert.Equal(isGood ? null : "content/sounds/yum.wav: error: it begins with silence, and would answer a touch too late; cut that off.",
            (problem as AggregateException)?.InnerException!.Message);
    }

    [Fact]
    public void Takes_of_one_sound_come_together_and_none_is_heard_twice_in_a_row()
    {
        foreach (string name in (string[])["tick-1", "tick-2", "tick-3", "frog-1", "frog-2"])
        {
            Write($"sounds/{name}.wav", "");
            File.WriteAllBytes(Path.Combine(m_Root, "content/sounds", $"{name}.wav"), Engine.SoundFileTests.Wav(1, 8, new byte[1000]));
        }
        Write("sounds/sounds.json", """{ "frog": { "areTakes": false } }""");
        Pack(static bench => Array.ForEach(["content/sounds/tick-2.wav", "content/sounds/frog-1.wav"], path => bench.GuidOf(path)));

        using Session session = new();
        using Bundle app = Bundle.Open(Path.Combine(Output, "app"));
        Stagehand.Assets.Add(app);
        List<string> heard = [];
        session.Sound.Began += source => heard.Add(source.Clip!.Name);
        // Several at once, as children are.
        SoundSource[] sources = [.. new[] { "tick-2", "frog-1", "tick-2" }.Select(static name =>
        {
            SoundSource source = new SceneObject().Add<SoundSource>();
            source.Clip = Stagehand.Assets.Load<SoundClip>($"content/sounds/{name}.wav");
            return source;
        })];
        for (int i = 0; i < 30; i++)
        {
            Array.ForEach(sources, static source => source.Play());
            session.Tick();
        }
        Assert.Equal(30, heard.RemoveAll(static name => name == "frog-1"));
        Assert.Equal(["tick-1", "tick-2", "tick-3"], heard.Distinct().Order(StringComparer.Ordinal));
        Assert.DoesNotContain(heard.Zip(heard.Skip(1)), static pair => pair.First == pair.Second);
    }

    [Fact]
    public void What_was_packed_can_be_played()
    {
        Pack(Toys);
        using Session session = new();
        using Bundle app = Bundle.Open(Path.Combine(Output, "app")), toys = Bundle.Open(Path.Combine(Output, "nursery")), scenes = Bundle.Open(Path.Combine(Output, "nursery-scenes"));
        Array.ForEach([app, toys, scenes], Stagehand.Assets.Add);
        SceneLoad load = Scene.Load("nursery/Room");
        load.Finish();

        ToyBox box = Scene.FindAnywhere<ToyBox>()!;
        Assert.Equal("ball", box.SceneObject.Find<MeshFilter>()!.SharedMesh!.Name);
        Assert.NotNull(box.SceneObject.Find<MeshRenderer>()!.SharedMaterial);
        Transform star = box.Toy!.Transform.Children[0];
        Assert.Equal(("star", new Vector3(0, 0.05f, 0)), (star.Name, star.LocalPosition));
    }

    public static TheoryData<string, Action<Workbench>> Mistakes => new()
    {
        { "content/a.txt: error: it is there twice: content/a.txt has the other", bench => { bench.Text("content/a.txt", () => ""); bench.Text("content/a.txt", () => ""); } },
        { "content/b.txt: error: it has the GUID 1, which is also that of content/a.txt", bench => { bench.Text("content/a.txt", () => "", "1"); bench.Text("content/b.txt", () => "", "1"); } },
        { "content/x/Resources/Greeting.txt: error: it would be known to code as 'Greeting'", bench => bench.Text("content/x/Resources/Greeting.txt", () => "") },
        { "content/a.mesh: error: it needs itself", bench => bench.Mesh("content/a.mesh", () => Author.Asset<Mesh>("content/a.mesh")) },
        { "there is no drawing 'content/art/lion.svg'", bench => bench.Template("content/a.template", () => bench.Place(bench.Drawing("lion").Root)) },
        { "there is no group 'cube'", bench => bench.Template("content/a.template", () => bench.Place(bench.Drawing("toys")["cube"])) },
        {
            "there is no part 'wheel/spokes' in 'cart'; did you mean 'spoke'?", bench => bench.Template("content/a.template", () =>
            {
                SceneObject cart = Author.Object("cart");
                Author.Object("spoke", Author.Object("wheel", cart));
                return cart.Part("spoke") == cart.Part("wheel/spoke") ? cart.Part("wheel/spokes") : cart;
            })
        },
        { "there is no asset 'content/moo.ogg'", bench => bench.Template("content/a.template", () => Author.Object(Author.Asset<SoundClip>("content/moo.ogg").Name)) },
        { "content/a.scene: error: the scene has no SceneController", bench => bench.Scene("content/a.scene", () => [Author.Object("a")]) },
        { "content/a.template: error: 'a' holds a Tests.Packer.Nameless`1", bench => bench.Template("content/a.template", () => Author.Add<Nameless<int>>(Author.Object("a")).SceneObject) },
        {
            "the AnchorTypeName of the SocketSnapper on 'hook' is \"FootAncor\", which is no AlignableAnchor",
            bench => bench.Template("content/a.template", () =>
            {
                SocketSnapper hook = Author.Add<SocketSnapper>(Author.Object("hook"));
                hook.AnchorTypeName = "FootAncor";
                return hook.SceneObject;
            })
        },
        {
            "the Target of the Needy on 'a' is a Transform, and has to be a Component that is IDisposable",
            bench => bench.Template("content/a.template", () =>
            {
                Needy needy = Author.Add<Needy>(Author.Object("a"));
                needy.Target = needy.Transform;
                return needy.SceneObject;
            })
        },
        { "content/a.template: error: The sound 'broken' can't be read", bench => bench.Template("content/a.template", () => Author.Object(Author.Asset<SoundClip>("content/broken.ogg").Name)) },
        { "content/broken.ogg: error: ", bench => bench.GuidOf("content/broken.ogg") },
        { "content/broken.png: error: it is no picture", bench => bench.GuidOf("content/broken.png") },
        {
            "content/a.template: error: it refers to content/nursery/Ball.template, which is only there while", bench =>
            {
                Toys(bench);
                bench.Template("content/a.template", () =>
                {
                    SceneObject box = Author.Object("box");
                    Author.Add<ToyBox>(box).Toy = Author.Asset<SceneObject>("content/nursery/Ball.template");
                    return box;
                });
            }
        },
    };

    [Theory]
    [MemberData(nameof(Mistakes))]
    public void Mistakes_are_told_with_their_place(string message, Action<Workbench> describe)
    {
        Assert.Contains(message, Assert.Throws<ContentException>(() => Pack(describe)).Message);
        Assert.True(Pack(static _ => { }));
    }

    [Fact]
    public void Damaged_bundles_are_refused()
    {
        Pack(Toys);
        byte[] good = File.ReadAllBytes(Path.Combine(Output, "nursery"));
        int asked = 0, refused = 0;
        for (int i = 0; i < good.Length; i += 3)
        {
            byte[] bad = [.. good];
            bad[i] ^= 0x55;
            asked++;
            try
            {
                using Bundle bundle = Bundle.Open("bad", new MemoryStream(bad));
                foreach (string path in bundle.AssetPaths)
                    AssetFormats.Read(bundle.Find(path)!);
            }
            catch (BadDataException)
            {
                refused++;
            }
        }
        // A few bytes say nothing that matters, such as the time of day.
        Assert.InRange(refused, asked / 2, asked);
        Assert.Throws<BadDataException>(() => Bundle.Open("short", new MemoryStream(good[..^100])));
        Assert.Throws<BadDataException>(() => Bundle.Open(Path.Combine(m_Root, "nowhere")));
    }

    string[] Assets(string bundle)
    {
        using Bundle opened = Bundle.Open(Path.Combine(Output, bundle));
        return [.. opened.AssetPaths.Order(StringComparer.Ordinal)];
    }
}
