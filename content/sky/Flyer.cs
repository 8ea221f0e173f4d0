using Content.App;
using Content.Sky.Pictures;
using Packer;
using Packer.Art;
using Quillory;
using Quillory.Players;

namespace Content.Sky;

/// <summary>The winged piglet, and what it does by itself.</summary>
static class Flyer
{
    /// <summary>How large the flyer is in the game, compared to its drawing.</summary>
    public const float Size = 0.66f;

    /// <summary>How high the middle of the drawn flyer is above its hooves, in scene units: the drawing stands on them, and the flyer hangs in its middle.</summary>
    public const float Middle = 0.785f;

    const int BeatsASecond = 16, GlancesASecond = 30, IdlePicturesASecond = 15;

    /// <summary>The numbers of the drawings between flying to the left and flying to the right.</summary>
    static readonly int[] s_Turns = [2, 4, 6, 9, 11];

    static readonly string[] s_Books = ["Idle", "IdleToTurn", "Turn", "TurnToIdle", "Timeout0", "Timeout1", "Timeout2"];

    public static void AddAssets(Workbench bench)
    {
        foreach (MenuButtonType season in Enum.GetValues<MenuButtonType>())
            AddAssets(bench, season);
    }

    static void AddAssets(Workbench bench, MenuButtonType season)
    {
        Add("Idle", BeatsASecond, views => views.Draw([.. Enumerable.Range(0, 8).Select(static beat => $"hover-{beat}")]));
        Add("IdleToTurn", GlancesASecond, static views => views.Draw("idle-to-turn-1", "idle-to-turn-3", "idle-to-turn-4"));
        Add("TurnToIdle", GlancesASecond, static views => views.Draw("turn-to-idle-1", "turn-to-idle-2", "turn-to-idle-3", "turn-to-idle-4"));
        Add("Turn", IdlePicturesASecond, DrawTurn);
        Add("Timeout0", IdlePicturesASecond, static views => Act(views, "look-0", "look-1", "look-2", "look-3", "yawn-0", "yawn-1", "yawn-2", "yawn-3"), (31, "voice-piglet-yawn"));
        Add("Timeout1", IdlePicturesASecond, static views => Act(views, "balance-0", "balance-1", "balance-2", "balance-3", "balance-4"), (45, "voice-piglet-giggle-2"));
        Add("Timeout2", IdlePicturesASecond,
            static views => Act(views, "tail-0", "tail-1", "tail-2", "tail-3", "tail-4", "sneeze-0", "sneeze-1", "sneeze-2", "sneeze-3"), (38, "voice-piglet-sneeze-2"));

        void Add(string name, int rate, Func<FlyerViews, IEnumerable<Pose>> draw, params (int Picture, string Sound)[] sounds) =>
            PictureBook.Add(bench, BookOf(season, name), rate, () => draw(new(name == "Idle" ? bench.Drawing("flyer") : InMotion(bench), season)).Select(Fit), sounds);
    }

    /// <summary>The name of the flip-book with what the flyer does by itself, in the clothes of the season.</summary>
    public static string BookOf(MenuButtonType season, string name) => season == MenuButtonType.Spring ? $"flyer/{name}" : $"flyer/winter/{name}";

    public static void AddTo(Land land)
    {
        SceneObject flyer = Author.Object("Player", land.Contents);
        flyer.Tag = "Player";
        flyer.Transform.LocalPosition = new(6.6f, 3, -0.02f);
        // Ears and cap touch nothing, but have to fit below the upper edge of the sky, also while it hovers. Switched off, the first body only measures.
        CapsuleCollider size = Author.Add<CapsuleCollider>(flyer), body = Author.Add<CapsuleCollider>(flyer);
        (size.Center, size.Radius, size.Height, size.IsEnabled) = (new(0, 0.15f, 0), 0.4f, 1.35f, false);
        (body.Radius, body.Height) = (0.4f, 1.05f);
        Author.Add<PlayerController>(flyer);
        AddSounds(flyer);
        SceneObject animations = Author.Object("Animations", flyer);
        foreach (string book in s_Books)
            PictureBook.Show(land.Bench, Author.Object(book, animations), BookOf(land.Season, book), isLoop: book == "Idle");
    }

    static void AddSounds(SceneObject flyer)
    {
        SceneObject air = Author.Object("Sounds", flyer);
        SoundSource wind = Author.Add<SoundSource>(air);
        wind.Clip = Author.Asset<SoundClip>("content/sounds/flight-wind.ogg");
        wind.Loops = true;
        wind.GivesWay = false;
        PlayerSounds sounds = Author.Add<PlayerSounds>(air);
        sounds.Flaps = StageSet.Takes("wing-flap");
        sounds.Giggles = StageSet.Takes("voice-piglet-giggle");
        sounds.Cheers = StageSet.Takes("voice-piglet-delighted");
    }

    /// <summary>The drawing of the flyer with coarser curves, for pictures that nobody looks at for long.</summary>
    public static ArtSheet InMotion(Workbench bench) => bench.Drawing("flyer", largestSize: 0.3f);

    /// <summary>Any drawing of the flyer, as large and as high as the flyer itself is.</summary>
    public static Pose Fit(Pose pose) => pose.At(new(0, -Middle * Size), Size);

    /// <summary>Draws the flyer for each side to which it looks, from left to right: with its wings up, and with its wings down.</summary>
    static IEnumerable<Pose> DrawTurn(FlyerViews views)
    {
        Pose up = views["idle-0"], down = views["idle-4"];
        IEnumerable<Pose> between = s_Turns.Select(turn => views[$"turn-{turn}"]).SelectMany(static view => (Pose[])[Beat(view, 30), Beat(view, -30)]);
        return between.Prepend(down.Mirrored()).Prepend(up.Mirrored()).Append(up).Append(down);
    }

    static Pose Beat(Pose pose, float degrees) => pose.Turn("wing-left", degrees).Turn("wing-right", -degrees);

    /// <summary>Draws the flyer going from one feeling to the next. It stays with each for a moment, and the wings beat on.</summary>
    static IEnumerable<Pose> Act(FlyerViews views, params string[] feelings)
    {
        const int Pictures = 60, Change = 3;
        List<(int, Pose)> keys = [];
        for (int i = 0; i < feelings.Length; i++)
        {
            // A drawing is placed by the hooves, and those of a flyer that stands on its head are up.
            Pose pose = views[feelings[i]].At(new(0, views.IsOnItsHead(feelings[i]) ? 1.6f : 0));
            keys.Add((i * Pictures / feelings.Length, pose));
            keys.Add(((i + 1) * Pictures / feelings.Length - Change, pose));
        }
        // Up and down is enough: every picture more has to be kept in memory.
        return Motion.Through([.. keys]).Select(static (pose, picture) => Beat(pose, picture % 2 == 0 ? 14 : -14));
    }
}
