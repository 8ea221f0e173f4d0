using Content.Playset;
using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Effects.Rain;
using DezoPlayset.Effects.Scaling;
using DezoPlayset.Effects.Weather;
using DezoPlayset.Pieces;
using DezoPlayset.Time;
using DezoTouch;
using Packer;
using Packer.Art;

namespace Content.Meadow;

/// <summary>
/// The weather of the meadow. A tap on a cloud lets it rain, another one thunder softly, a third brings the rainbow. It rains in three
/// layers; in the middle one, where the toys are, drops burst on whatever is in their way, and those who are hit notice.
/// </summary>
static class Weather
{
    /// <summary>How wide the rain is, in scene units: as wide as the widest view, and a little more.</summary>
    const float Width = 40;

    /// <summary>The height from which drops fall, in scene units: higher than any view.</summary>
    const float Top = 5.6f;

    /// <summary>What rain does to the colours of the scenery, far away and on the ground. Toys and animals stay as warm as they are.</summary>
    const string FarColor = "#C4D4DE", GroundColor = "#E4E8E7";

    const int Bands = 6;

    static readonly string[] s_CloudParts = ["cloud-friendly-back", "cloud-friendly-body"];
    static readonly string[] s_Notes = ["option-do", "option-re", "option-mi", "option-so", "option-la"];

    static readonly (int Shape, float X, float Y)[] s_Puddles =
        [(1, 480, 772), (3, 1110, 774), (2, 1490, 786), (1, 1840, 788), (3, 2330, 784), (2, 2700, 768), (1, 3040, 770), (3, 3440, 780)];

    /// <summary>What keeps the rain off whoever is below it.</summary>
    static readonly string[] s_Roofs = ["hut-roof", "slide-roof", "fruit-tree-crown"];

    /// <summary>Adds what the weather needs that isn't part of the scene.</summary>
    public static void AddAssets(Workbench bench)
    {
        for (int number = 1; number <= Bands; number++)
        {
            string band = $"rainbow-band-{number}";
            bench.Mesh(PaleBand(number), () => Shapes.Paint(bench.Drawing("weather")[band].Mesh!, static color => Color.Lerp(color, Color.Parse("#DDEDE8").WithAlpha(color.A), 0.3f)));
        }
        foreach (string part in s_CloudParts)
            bench.Mesh(GreyPart(part), () => Shapes.Paint(bench.Drawing("weather")[part].Mesh!, static color => Color.Lerp(color, Color.Parse("#B9D3F0"), 0.6f)));
    }

    /// <summary>Adds the weather far away. Called after the sky, and before anything that stands on the ground.</summary>
    public static void AddBackground(MeadowKit kit)
    {
        WeatherManager weather = Author.Add<WeatherManager>(kit.Stage.Root);
        weather.RainDuration = 45;
        weather.ThunderDuration = 14;
        weather.RainbowDuration = 16;
        weather.ThunderAudio = kit.Sounds.Takes("thunder-soft");
        for (int i = 1; i <= 7; i++)
            AddSwitch(kit.Scenery[$"cloud-{i}"]);
        SceneObject sky = kit.Scenery["cloud-1"].Parent!;
        AddRainbow(kit, sky);
        AddClouds(kit, sky);
        foreach (TimeStateColorer layer in kit.Stage.Scenery.FindAllBelow<TimeStateColorer>())
            Author.Add<WeatherColorer>(layer.SceneObject).RainColor = Color.Parse(layer.SceneObject == kit.Stage.Scenery ? GroundColor : FarColor);
        Plants.AddWind(kit.Stage);
        AddLayer(kit, "far rain", ground: -2.1f, drop: "raindrop-3", size: 0.42f, emitters: 24, interval: 0.11f);
    }

    public static void AddPuddles(MeadowKit kit)
    {
        Site site = new(kit, "puddles");
        SceneObject puddles = site.AddLayer("puddles", 0, 0);
        WeatherScaler growth = Author.Add<WeatherScaler>(puddles);
        growth.First = WeatherState.Rain;
        growth.Last = WeatherState.Rainbow;
        growth.Delay = 2;
        growth.Interval = 0.5f;
        foreach ((int shape, float x, float y) in s_Puddles)
        {
            SceneObject place = Author.Object("puddle", puddles);
            place.Transform.LocalPosition = new(Meadow.Place(x, y) - Meadow.Place(0, 0), 0);
            AddGrowth(place, 0.004f, 0.12f);
            SceneObject puddle = kit.Bench.PlaceWhole(kit.Bench.Drawing("weather")[$"puddle-{shape}"], place);
            puddle.Transform.LocalPosition = default;
            Bounds bounds = puddle.Find<MeshFilter>()!.SharedMesh!.Bounds;
            kit.Answers.Add(bounds with { Extents = bounds.Extents with { Y = 0.3f } }, puddle, Springs.Squash(puddle, 0.4f), "splash");
        }
    }

    /// <summary>Adds the rain, in front of all toys.</summary>
    public static void AddRain(MeadowKit kit)
    {
        foreach (string roof in s_Roofs)
        {
            Bounds shape = kit.Scenery[roof].Find<MeshFilter>()!.SharedMesh!.Bounds;
            // Roofs are round on top and flat below: half an ellipse.
            AddShelter(kit.Scenery[roof], new(shape.Center.X, shape.Min.Y), new(shape.Extents.X, shape.Size.Y));
        }
        RainLayer rain = AddLayer(kit, "rain", ground: -3.75f, drop: "raindrop-2", size: 0.5f, emitters: 24, interval: 0.12f);
        (rain.MeetsShelters, rain.SplashDensity) = (true, 3);
    }

    /// <summary>Lets the rain fall on all pieces. Called once everybody is there, also those who only wait to come.</summary>
    public static void LetFallOnPieces(PlaysetStage stage)
    {
        foreach (Piece piece in stage.Root.FindAllBelow<Piece>(includeInactive: true))
        {
            TouchArea area = piece.Find<TouchArea>()!;
            AddShelter(piece.SceneObject, area.Center, area.Extents);
            FeelRain feeling = Author.Add<FeelRain>(piece.SceneObject);
            (feeling.Target, feeling.Force) = (piece.Find<PushOnTouch>()!.Target, new(0, -0.012f));
        }
    }

    /// <summary>Adds a few large drops of rain, close by.</summary>
    public static void AddForeground(MeadowKit kit) =>
        AddLayer(kit, "near rain", ground: -5, drop: "raindrop-2", size: 0.95f, emitters: 9, interval: 0.3f).SplashDensity = 0;

    /// <param name="dry">How much of its volume the sound has in dry weather.</param>
    public static MusicOnEnable Sound(MusicOnEnable music, float dry, float rain)
    {
        WeatherVolume volume = Author.Add<WeatherVolume>(music.SceneObject);
        (volume.DryLoudness, volume.RainLoudness) = (dry, rain);
        return music;
    }

    static void AddSwitch(SceneObject cloud)
    {
        cloud.Find<PassiveTouchSensor>()!.IsTapEnabled = true;
        Author.Add<WeatherSwitcher>(cloud);
    }

    static void AddShelter(SceneObject thing, Vector2 middle, Vector2 extents)
    {
        RainShelter shelter = Author.Add<RainShelter>(thing);
        (shelter.Center, shelter.Extents) = (middle, extents);
    }

    static void AddGrowth(SceneObject thing, float response, float damping)
    {
        thing.Transform.LocalScale = new(0, 0, 1);
        ScaleController growth = Author.Add<ScaleController>(thing);
        (growth.Response, growth.Damping) = (response, damping);
    }

    /// <summary>Adds the rain clouds, which come down on their threads until they cover the upper edge of the sky. When it thunders, little flashes look out from behind them.</summary>
    static void AddClouds(MeadowKit kit, SceneObject sky)
    {
        const float Distance = 2.3f, Reach = 19;
        const int FaceDistance = 5;
        SceneObject clouds = Author.Object("rain clouds", sky);
        clouds.Transform.Position = Vector3.Zero with { Z = sky.Transform.Position.Z };
        WeatherMover mover = Author.Add<WeatherMover>(clouds);
        Vector2 place = clouds.Transform.LocalPosition.AsVector2();
        (mover.DryPlace, mover.RainPlace) = (place + new Vector2(0, 3.4f), place);
        WeatherScaler flashes = Author.Add<WeatherScaler>(clouds);
        flashes.First = WeatherState.Thunder;
        flashes.Last = WeatherState.Thunder;
        flashes.Delay = 0.3f;
        flashes.Interval = 0.25f;
        // Those with a face hang lower, in front of the others; there is one on each screen.
        for (int number = 0; number * Distance < 2 * Reach; number++)
        {
            if (number % FaceDistance != 1)
                AddCloud(kit, clouds, new(number * Distance - Reach, 3.75f + 0.25f * MathF.Cos(number * 2.4f)), hasFace: false);
        }
        for (int number = 1; number * Distance < 2 * Reach; number += FaceDistance)
            AddCloud(kit, clouds, new(number * Distance - Reach, 3.3f), hasFace: true);
    }

    static void AddCloud(MeadowKit kit, SceneObject clouds, Vector2 place, bool hasFace)
    {
        SceneObject cloud = Author.Object("rain cloud", clouds);
        cloud.Transform.LocalPosition = new(place, 0);
        cloud.Transform.LocalScale = new(1.25f, 1.25f, 1);
        // None hangs before the sun, which wants to be seen and tapped.
        if (place.Y < 3.75f && Math.Abs(cloud.Transform.Position.X - kit.Scenery["sun"].Transform.Position.X) > 1.8f)
            AddFlash(kit, cloud);
        // On the thread of a white cloud, which is that one's own shape.
        kit.Bench.PlaceMesh(kit.Bench.Drawing("meadow")["cloud-1"], cloud).Transform.LocalPosition = new(0, 1.45f, 0);
        ArtPart drawn = kit.Bench.Drawing("weather")["cloud-friendly"];
        SceneObject paper = kit.Bench.PlaceMesh(drawn, cloud);
        paper.Transform.LocalPosition = default;
        foreach (string part in s_CloudParts)
            kit.Bench.PlaceMesh(drawn[part], paper).Find<MeshFilter>()!.SharedMesh = Author.Asset<Mesh>(GreyPart(part));
        if (hasFace)
            kit.Bench.PlaceWhole(drawn["cloud-friendly-face"], paper);
        kit.Answers.Add(Shapes.Around(drawn.Parts), paper, Springs.Squash(paper, 1), "cloud-squish");
        AddSwitch(paper);
    }

    /// <summary>Adds a flash that grows out from behind its cloud when it thunders, smiles, and goes in again.</summary>
    static void AddFlash(MeadowKit kit, SceneObject cloud)
    {
        SceneObject place = Author.Object("flash", cloud);
        place.Transform.LocalPosition = new(0.25f, -0.45f, 0);
        AddGrowth(place, 0.03f, 0.14f);
        Daylight.LetShine(place);
        SceneObject flash = kit.Bench.PlaceWhole(kit.Bench.Drawing("weather")["lightning"], place);
        flash.Transform.LocalPosition = new(0, -0.4f, 0);
    }

    static void AddRainbow(MeadowKit kit, SceneObject sky)
    {
        SceneObject rainbow = Author.Object("rainbow", sky);
        rainbow.Transform.Position = new(0, -1.6f, sky.Transform.Position.Z);
        rainbow.Transform.LocalScale = new(1.75f, 1.75f, 1);
        // Behind the sun and the clouds.
        rainbow.Transform.SiblingIndex = kit.Scenery["sun"].Transform.SiblingIndex;
        Author.Add<Tint>(rainbow);
        WeatherScaler growth = Author.Add<WeatherScaler>(rainbow);
        growth.First = WeatherState.Rainbow;
        growth.Last = WeatherState.Rainbow;
        growth.ComesIntoView = true;
        (growth.Delay, growth.Interval) = (1.2f, 0.375f);
        growth.Audio = [.. s_Notes.Select(note => kit.Sounds.Single(note))];
        SceneObject bands = Author.Object("bands", rainbow), band = bands;
        for (int number = Bands; number > 0; number--)
        {
            band = kit.Bench.PlaceWhole(kit.Bench.Drawing("weather")[$"rainbow-band-{number}"], bands);
            band.Find<MeshFilter>()!.SharedMesh = Author.Asset<Mesh>(PaleBand(number));
            AddGrowth(band, 0.02f, 0.12f);
        }
        // The last one spans them all.
        Bounds shape = band.Find<MeshFilter>()!.SharedMesh!.Bounds;
        kit.Answers.Add(shape, band, Springs.Squash(bands, shape.Size.Y), "chime-star");
    }

    static string PaleBand(int number) => $"content/meadow/rainbow-{number}.mesh";
    static string GreyPart(string part) => $"content/meadow/rain-{part}.mesh";

    static RainLayer AddLayer(MeadowKit kit, string name, float ground, string drop, float size, int emitters, float interval)
    {
        SceneObject at = kit.Stage.AddLayer(name, new(0, ground));
        Author.Add<Moveable>(at);
        RainLayer layer = Author.Add<RainLayer>(at);
        layer.m_Gravity = 0.0035f;
        layer.SplashDensity = 1;
        layer.SplashImpact = 0.26f;
        layer.SplashSpread = 65;
        (layer.SplashDeviation, layer.SplashDecay) = (0.5f, 0.075f);
        // Drops catch the light, whatever the weather and the time.
        Daylight.LetShine(at);
        RaindropPool pool = Drops.AddPool(kit.Bench, at, "drops", kit.Bench.Drawing("weather")[drop], size, 0.3f);

        RainDriver driver = Author.Add<RainDriver>(at);
        // Between two drops of one emitter lies the golden part of the width, so that they spread evenly and never fall in a pattern.
        (driver.Width, driver.Stride) = (Width, 0.618f / MathF.Ceiling(interval / 0.02f));
        Author.Add<WeatherRain>(at);
        for (int i = 0; i < emitters; i++)
        {
            SceneObject from = Author.Object("emitter", at);
            from.Transform.LocalPosition = new(Width * i / emitters, Top - ground, 0);
            RaindropEmitter emitter = Author.Add<RaindropEmitter>(from);
            emitter.Source = pool;
            emitter.Destination = layer;
            emitter.Interval = interval * (1 + 0.17f * (i % 5));
            emitter.InitialPhase = (float)i / emitters;
        }
        return layer;
    }
}
