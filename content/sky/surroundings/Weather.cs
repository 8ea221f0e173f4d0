using Packer;
using Packer.Art;
using Quillory;
using Quillory.Environment;
using Quillory.Environment.Weather;

namespace Content.Sky;

/// <summary>Sun, rain, thunder, rainbow and snow, and the colours of the land in each.</summary>
static class Weather
{
    /// <summary>How deep in the scene the rainbow is, in metres: behind the hills.</summary>
    const float RainbowDepth = 8;

    /// <summary>How deep in the scene the rain falls, in metres: before everything that the flyer can reach.</summary>
    const float RainDepth = -0.8f;

    static readonly Color s_RainyClouds = Color.Parse("#C9D3E2"), s_RainyHills = Color.Parse("#B5C4DA");

    public static void AddTo(Land land)
    {
        Author.Add<WeatherManager>(land.Contents);
        Author.Add<SunnyWeatherPattern>(land.Contents);
        Author.Add<SunnyWithRainbowWeatherPattern>(land.Contents);
        Author.Add<RainyWeatherPattern>(land.Contents);
        Author.Add<RainyWithLightningWeatherPattern>(land.Contents);
        Author.Add<SnowyWeatherPattern>(land.Contents);
        AddColours(land);
        AddSnow(land);
        if (land.Season != MenuButtonType.Spring)
            return;
        AddSky(land);
        AddHills(land);
        AddRainbow(land);
        AddRain(land);
        AddLightning(land);
    }

    static void AddColours(Land land)
    {
        Camera eye = land.Contents.FindBelow<Camera>()!;
        Author.Add<SkyColorController>(eye.SceneObject);
        WeatherColourManager colours = Author.Add<WeatherColourManager>(land.Contents);
        colours.SunnyColours = new(eye.Background, Color.White, Color.White);
        colours.RainyColours = land.Season == MenuButtonType.Spring ? new(Color.Parse("#8DA9BC"), s_RainyClouds, s_RainyHills) : colours.SunnyColours;
    }

    /// <summary>
    /// The sky is the camera's background, which follows the weather and lights up with lightning. Its drawn bands lie over it as
    /// pale veils, each on top of those above it.
    /// </summary>
    static void AddSky(Land land)
    {
        IReadOnlyList<ArtPart> parts = land.Sheet["sky"].Parts;
        float? depth = null;
        foreach (ArtPart tile in parts.Where(static part => part.Parts.Count == 0 && !part.Name.Contains("bank")))
        {
            // At different depths, neighbours would come apart by a hair where the view slides by.
            Transform veil = land.Whole(tile.Name, Veil(tile)).Transform.Children[0];
            depth ??= veil.LocalPosition.Z;
            veil.LocalPosition = veil.LocalPosition with { Z = depth.Value };
        }
        foreach (ArtPart bank in parts.Where(static part => part.Name.Contains("bank")))
            Follow<CloudColorController>(land.Whole(bank.Name));
    }

    static ArtPart Veil(ArtPart tile)
    {
        const float Width = 15.36f;
        Color32 veil = (Color32)Color.Parse("#FFF6DC").WithAlpha(0.13f);
        Mesh drawn = tile.Mesh!, mesh = new(tile.Name);
        Color32 sky = drawn.Colors[0];
        // Where two tiles lay over each other, a stripe would show.
        mesh.SetVertices([.. drawn.Vertices.ToArray().Select(static vertex => vertex with { X = Math.Clamp(vertex.X, 0, Width) })]);
        mesh.SetColors([.. Enumerable.Repeat(veil, drawn.Vertices.Length)]);
        // Where both faded, a line would.
        mesh.SetEdges([.. drawn.Edges.ToArray().Zip(drawn.Vertices.ToArray(), static (edge, vertex) => vertex.X is > 0 and < Width ? edge : edge with { Step = edge.Step with { X = 0 } })]);
        mesh.SetIndices([.. drawn.Indices.ToArray().Chunk(3).Where(corners => drawn.Colors[corners[0]] != sky).SelectMany(static corners => corners)]);
        ArtPart whole = new($"{tile.Name}-veil") { File = "content/sky/weather.svg" };
        whole.Add(new ArtPart(tile.Name) { Mesh = mesh });
        return whole;
    }

    static void AddHills(Land land)
    {
        foreach (ArtPart tile in land.Sheet["ground"].Parts.Where(static part => part.Name.StartsWith("ground-")))
            Follow<HillColorController>(land.Whole(tile.Name));
        foreach (string layer in (string[])["far", "mid", "wood", "floor"])
        {
            foreach (ArtPart part in land.Sheet[layer].Parts.Where(part => !land.IsTaken(part.Name)))
            {
                if (part.Name.Contains("cloud"))
                    Follow<CloudColorController>(land.Whole(part.Name));
                else
                    Follow<HillColorController>(land.Whole(part.Name));
            }
        }
    }

    /// <summary>Lets everything that a thing shows take the colours of the weather.</summary>
    public static void Follow<T>(SceneObject thing) where T : MeshColorController, new()
    {
        foreach (MeshRenderer renderer in thing.FindAllBelow<MeshRenderer>())
            Author.Add<T>(renderer.SceneObject);
    }

    static void AddRainbow(Land land)
    {
        SceneObject rainbow = Author.Object("Rainbow", land.Contents);
        rainbow.Transform.LocalPosition = new(0, 2, RainbowDepth);
        Author.Add<Wrap>(rainbow).UseZ = true;
        RainbowWeatherElement element = Author.Add<RainbowWeatherElement>(rainbow);
        element.OnAlpha = 1;
        element.OffAlpha = 0;
        element.OnDuration = 3;
        element.OffDuration = 1.5f;
        SceneObject arch = Author.Object("Arch", rainbow), bands = Author.Object("Bands", arch);
        (arch.Transform.LocalPosition, arch.Transform.LocalScale) = (new(0, -1.6f, 0), new(1.9f, 1.9f, 1));
        // The sky shows through the bands, but their ends don't through the clouds.
        Author.Add<Tint>(bands).Color = Color.White.WithAlpha(0.75f);
        ArtSheet drawing = land.Bench.Drawing("weather");
        foreach (ArtPart band in drawing["rainbow"].Parts.Where(static part => part.Name.StartsWith("rainbow-band-")))
            Author.Add<RainbowBand>(land.Bench.PlaceWhole(band, bands));
        // It rises at any height, and whoever flies on sees where it ends.
        foreach (ArtPart cloud in (ArtPart[])[drawing["rainbow-cloud-left"], drawing["rainbow-cloud-right"]])
        {
            SceneObject foot = land.Bench.PlaceWhole(cloud, arch);
            foot.Transform.LocalPosition = new(cloud.Position - drawing["rainbow"].Position, 0);
            Author.Add<RainbowBand>(foot);
        }
        rainbow.AddVoices().WithTakes("Sparkles", "chime-star");
    }

    static void AddRain(Land land)
    {
        SceneObject rain = Author.Object("Rain", land.Contents);
        rain.Transform.LocalPosition = new(0, 0, RainDepth);
        Author.Add<RainWeatherElement>(rain);
        SceneObject sheet = land.Bench.PlaceWhole(DrawRain(land.Bench), rain);
        Author.Add<RainDrop>(sheet);
        rain.AddVoices().WithLoop("RainLoop", "rain-loop").With("LongThunder1", 0.8f, "thunder-soft-2").With("LongThunder2", 0.6f, "thunder-soft-3");
    }

    /// <summary>Draws a sheet of rain: thin drops, spread evenly but never in rows.</summary>
    static ArtPart DrawRain(Workbench bench)
    {
        const int Count = 24;
        const float Size = 4;
        ArtSheet weather = bench.Drawing("weather");
        ArtPart sheet = new("rain") { File = "content/sky/weather.svg" };
        for (int i = 0; i < Count; i++)
        {
            Vector2 place = new(i * 0.618f % 1 - 0.5f, (i + 0.5f) / Count - 0.5f);
            float size = 0.55f + i * 0.37f % 1 * 0.45f;
            sheet.Add(new ArtPart($"drop-{i}") { Mesh = weather[i % 2 == 0 ? "raindrop-2" : "raindrop-3"].Mesh, Position = place * Size, Scale = new(0.16f * size, 0.75f * size) });
        }
        return sheet;
    }

    static void AddLightning(Land land)
    {
        SceneObject lightning = Author.Object("Lightning", land.Contents);
        Author.Add<LightningWeatherElement>(lightning).Lightning = Color.Parse("#BCD3EA");
        lightning.AddVoices().With("ShortThunder1", 0.9f, "thunder-soft-1").With("ShortThunder2", 0.9f, "thunder-soft-3");
    }

    /// <summary>Adds snow in two layers, which falls wherever the camera looks.</summary>
    static void AddSnow(Land land)
    {
        SceneObject snow = Author.Object("Snow", land.Contents.FindBelow<Camera>()!.SceneObject.Parent);
        Author.Add<SnowWeatherElement>(snow);
        AddFlakes(land.Bench, snow, depth: 7, rate: 11, size: new(0.1f, 0.24f));
        AddFlakes(land.Bench, snow, depth: 9.5f, rate: 16, size: new(0.08f, 0.17f));
    }

    /// <param name="depth">How far before the camera the flakes fall, in metres.</param>
    static void AddFlakes(Workbench bench, SceneObject snow, float depth, float rate, Between size)
    {
        SceneObject flakes = Author.Object("Flakes", snow);
        flakes.Transform.LocalPosition = new(0, 0, depth);
        ParticleSystem system = Particles.Add(bench, flakes, "effects/snow-1", "effects/snow-2", "effects/snow-3", "weather/snowflake-1", "weather/snowflake-2", "weather/snowflake-3");
        float height = 2 * depth * MathF.Tan(Game.FieldOfView / 2 * Angles.ToRadians);
        system.Space = ParticleSpace.Scene;
        system.PlaysOnWake = false;
        system.Rate = rate;
        system.Area = new(height * 1.6f, height);
        system.StartSpeed = new(-1, -0.6f);
        system.Life = new(6, 9);
        system.Size = size;
        system.Angle = new(0, 60);
        system.Spin = new(-40, 40);
        system.Sway = 0.3f;
        // They come and go in the middle of the air, and nobody notices.
        system.SizeOverLife = new(new CurveKey(0, 0, 0, 12), new CurveKey(0.08f, 1), new CurveKey(0.92f, 1), new CurveKey(1, 0, -12));
        Author.Add<FillsView>(flakes);
    }
}
