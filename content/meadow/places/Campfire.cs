using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Effects.Fire;
using DezoPlayset.Effects.Rain;
using Packer;
using Packer.Art;

namespace Content.Meadow;

/// <summary>The campfire. A tap lights it, rain and the watering can put it out. At night it warms whoever sits around it with its light.</summary>
static class Campfire
{
    const float X = 2095, Y = 742;
    const string FlameMaterial = "content/meadow/Flame.material";

    static readonly string[] s_Flames = ["campfire-flame-left", "campfire-flame-right", "campfire-flame-middle"];

    /// <summary>Adds what the campfire needs that isn't part of the scene.</summary>
    public static void AddAssets(Workbench bench)
    {
        bench.Material(FlameMaterial, static () =>
        {
            Material material = new(Shaders.Wave);
            material.SetFloat(ShaderProperty.Id("_Hold"), 0.8f);
            return material;
        });
        foreach (string flame in s_Flames)
            bench.Mesh(Strip(flame), () => LieDown(bench.Drawing("toys")[flame].Mesh!));
    }

    public static void AddTo(MeadowKit kit)
    {
        Site site = new(kit, "campfire");
        SceneObject place = site.AddLayer("campfire", X, Y);
        ArtPart drawn = kit.Bench.Drawing("toys")["campfire"];
        site.Draw(place, drawn, "campfire-shadow", "campfire-log-back");
        Fire fire = AddFire(kit, place, drawn);
        site.Draw(place, drawn, "campfire-log-front", "campfire-stones");

        kit.Answers.Add(new(new(0, 0.35f, 0), new(0.75f, 0.45f, 0)), place, Springs.Squash(place, 0.8f), "land-wood");
        place.Find<PassiveTouchSensor>()!.IsTapEnabled = true;
        RainShelter shelter = Author.Add<RainShelter>(place);
        (shelter.Center, shelter.Extents) = (new(0, 0.2f), new(0.6f, 0.5f));
        FireDriver driver = Author.Add<FireDriver>(place);
        driver.Fire = fire;
        driver.Wetness = 0.08f;
        driver.Recovery = 0.001f;
    }

    /// <summary>Adds the light of the fire, which lies on all that has been built so far.</summary>
    public static void AddLight(MeadowKit kit)
    {
        SceneObject light = kit.Stage.AddLayer("fire light", Meadow.Place(X, Y));
        SceneObject glow = kit.Bench.PlaceWhole(kit.Bench.Drawing("weather")["fire-light"], Daylight.AddNight("light", light));
        glow.Transform.LocalPosition = default;
        Springs.Flicker(glow, 1.8f, 1.7f, 0.025f);
        kit.Stage.Scenery.FindBelow<FireDriver>()!.Light = light.Transform;
    }

    static Fire AddFire(MeadowKit kit, SceneObject place, ArtPart drawn)
    {
        Vector2 embers = new(0, 0.18f);
        SceneObject flames = PlaysetStage.AddLayer("flames", place, embers);
        Author.Add<Moveable>(flames);
        Daylight.LetShine(flames);
        for (int i = 0; i < s_Flames.Length; i++)
            AddFlame(flames, drawn[s_Flames[i]], embers, i);
        Fire fire = Author.Add<Fire>(flames);
        fire.SetScale(0);
        (fire.Stiffness, fire.Damping) = (0.03f, 0.18f);
        (fire.IgniteAudio, fire.ExtinguishAudio) = (kit.Sounds.Takes("fire-light"), kit.Sounds.Takes("fire-hiss"));
        fire.LoopAudio = kit.Sounds.Loop("fire-loop", flames.Find<Moveable>()!, 9);

        SceneObject air = PlaysetStage.AddLayer("sparks and steam", place, embers);
        fire.IgniteParticles = AddParticles(kit, air, "sparks", 7, "#FFD36B", 0.25f, "effects/star-2", "effects/star-3");
        fire.SteamParticles = AddParticles(kit, air, "steam", 1, "#FFFFFFB0", 0.5f, "effects/puff-1", "effects/puff-2");
        fire.ExtinguishedParticles = [AddParticles(kit, air, "smoke", 7, "#F4F0EACC", 0.9f, "effects/puff-1", "effects/puff-2", "effects/puff-3")];
        return fire;
    }

    /// <param name="number">Which flame it is: no two of them burn in step.</param>
    static void AddFlame(SceneObject flames, ArtPart drawn, Vector2 embers, int number)
    {
        SceneObject flame = Author.Object(drawn.Name, flames), strip = Author.Object("strip", flame);
        flame.Transform.LocalPosition = (drawn.Position - embers).AsVector3();
        float height = drawn.Mesh!.Bounds.Max.Y;
        Author.Add<Moveable>(flame);
        Author.Add<Rotatable>(flame).LocalEndPoint = new(0, height);
        Author.Add<Stretchable>(flame).UnstretchedSize = height;
        Author.Add<FireFlameStretch>(flame);
        AddCurve(flame, 0.07f, 0.021f + 0.004f * number, 0.3f * number);
        AddCurve(flame, 0.04f, 0.047f - 0.005f * number, 0.2f * number);
        FireFlameWave wave = Author.Add<FireFlameWave>(flame);
        wave.Amplitude = 0.07f;
        wave.Wavelength = 0.9f;
        wave.Phase = 0.37f * number;
        wave.Velocity = 0.017f + 0.002f * number;
        Author.Add<FireFlameDriver>(flame);

        strip.Transform.LocalAngles = new(0, 0, 90);
        Author.Add<MeshFilter>(strip).SharedMesh = Author.Asset<Mesh>(Strip(drawn.Name));
        Author.Add<MeshRenderer>(strip).SharedMaterial = Author.Asset<Material>(FlameMaterial);
    }

    static void AddCurve(SceneObject flame, float amplitude, float speed, float phase)
    {
        FireSineCurve curve = Author.Add<FireSineCurve>(flame);
        curve.Amplitude = amplitude;
        curve.Speed = speed;
        curve.Phase = phase;
    }

    /// <summary>Adds what flies up from the fire, such as sparks. Each piece grows on its way and shrinks to nothing.</summary>
    static ParticleSystem AddParticles(MeadowKit kit, SceneObject air, string name, int count, string color, float size, params string[] shapes)
    {
        ParticleSystem system = Particles.AddBurst(kit.Bench, Author.Object(name, air), count, shapes).In(kit.Stage.Scenery);
        system.Life = new(0.7f, 1.4f);
        system.StartSpeed = new(0.9f, 1.7f);
        system.Spread = 35;
        system.Size = new(size * 0.7f, size);
        system.Area = new(0.5f, 0.1f);
        system.Colors = new(Color.Parse(color), Color.Parse(color));
        system.SizeOverLife = new(new(0, 0.4f), new(0.4f, 1), new(1, 0));
        return system;
    }

    static string Strip(string flame) => $"content/meadow/{flame}-strip.mesh";

    /// <summary>Turns the mesh of a flame until its tip is on the right, since waves run along strips that way. On stage it is stood up again.</summary>
    static Mesh LieDown(Mesh flame)
    {
        Mesh strip = new(flame.Name);
        strip.SetVertices([.. flame.Vertices.ToArray().Select(static vertex => new Vector3(vertex.Y, -vertex.X, vertex.Z))]);
        strip.SetIndices(flame.Indices);
        strip.SetColors(flame.Colors);
        strip.SetEdges([.. flame.Edges.ToArray().Select(static edge => edge with { Step = new(edge.Step.Y, -edge.Step.X) })]);
        return strip;
    }
}
