using Content.Playset;
using DezoMesh;
using DezoPlayset.Core;
using DezoPlayset.Time;
using Packer;
using Packer.Art;
using FlipBook = Content.App.FlipBook;

namespace Content.Meadow;

/// <summary>
/// Day and night. The back of the sun is the moon; the owl in the apple tree brings the night as well, and the weathercock the
/// morning.
/// </summary>
static class Sky
{
    const string Twinkle = "content/meadow/Twinkle.data";

    /// <summary>Small stars twinkle in three groups, in so many steps from dim to bright.</summary>
    const int Groups = 3, Steps = 8;

    /// <summary>The colour that night gives to the ground, to buildings, and to whatever has no other one then.</summary>
    const string Ground = "#7F8BB8";

    /// <summary>Adds what the sky needs that isn't part of the scene.</summary>
    public static void AddAssets(Workbench bench)
    {
        for (int group = 0; group < Groups; group++)
        {
            for (int step = 0; step <= Steps; step++)
            {
                (string stars, float light) = ($"night-twinkle-{group + 1}", 0.5f + 0.5f * step / Steps);
                bench.Mesh(Stars(group, step), () => Shapes.Paint(bench.Drawing("meadow-life")[stars].Mesh!, color => color.WithAlpha(color.A * light)));
            }
        }
        bench.Data(Twinkle, () => FlipBook.Of("twinkle", 10, Enumerable.Range(0, Groups).Select(static group => Enumerable.Range(0, 30).Select(frame =>
            Author.Asset<Mesh>(Stars(group, (int)MathF.Round(Steps * (0.5f + 0.5f * MathF.Cos(MathF.Tau * (frame / 30f - group / 3f))))))))));
    }

    /// <summary>Adds night, stars and sun. Called after the background, and before anything that stands in front of it.</summary>
    public static void AddTo(MeadowKit kit)
    {
        Daylight.Darken(kit.Stage.Scenery, Ground);
        AddStars(kit);
        AddSun(kit);
        Lights.Add(kit, kit.Scenery["far-village"], "far-village-lit", new(17.55f, -4.7f));
    }

    /// <param name="shape">What a child sees of it, and touches.</param>
    /// <param name="sound">Heard at each touch.</param>
    public static PushOnTouch AddSwitch(MeadowKit kit, SceneObject on, TimeState time, in Bounds shape, string sound)
    {
        kit.Stage.AddHandle(on, shape.Center.AsVector2(), shape.Extents.AsVector2());
        Author.Add<TimeStateSwitcher>(on).TimeState = time;
        PushOnTouch push = Author.Add<PushOnTouch>(on);
        (push.Force, push.Audio) = (new(0, -1), kit.Sounds.Takes(sound));
        return push;
    }

    static void AddStars(MeadowKit kit)
    {
        Transform bands = kit.Scenery["sky-band-lower"].Transform;
        SceneObject night = Daylight.AddNight("night", bands.Parent!.SceneObject);
        night.Transform.Parent!.SiblingIndex = bands.SiblingIndex + 1;
        ArtPart sky = kit.Life("night-sky");
        kit.Bench.PlaceMesh(sky, night).Transform.LocalPosition = default;
        int count = 0;
        foreach (ArtPart part in sky.Parts)
        {
            if (part.Name.StartsWith("night-band", StringComparison.Ordinal))
                kit.Bench.PlaceWhole(part, night);
            if (!part.Name.StartsWith("night-star", StringComparison.Ordinal))
                continue;
            // It hangs from the upper end of its thread.
            float length = part.Mesh!.Bounds.Max.Y;
            SceneObject thread = Author.Object("thread", night);
            thread.Transform.LocalPosition = new(part.Position + new Vector2(0, length), 0);
            SceneObject star = kit.Bench.PlaceWhole(part, thread);
            star.Transform.LocalPosition = new(0, -length, 0);
            Springs.Sway(thread, new(0, -length), 5.5f + 0.4f * (count % 4), 2, MathF.Cos(count++ * 2.4f));
        }
        FlipBook.Play(Author.Object("twinkle", night), Author.Asset<MeshAnimation>(Twinkle), isLoop: true);
    }

    static string Stars(int group, int step) => $"content/meadow/stars-{group}-{step}.mesh";

    static void AddSun(MeadowKit kit)
    {
        SceneObject sun = kit.Scenery["sun"], disc = Author.Object("disc", sun);
        // Its own shape is the thread.
        sun.Find<MeshFilter>()!.SharedMesh = kit.Bench.Drawing("meadow")["sun"].Mesh;
        disc.Transform.LocalPosition = new(0, -1.5f, 0);
        Daylight.LetShine(disc);
        Daylight.AddBook(kit.Bench, disc, "sun-moon", 0.125f);
        sun.Find<PassiveTouchSensor>()!.IsTapEnabled = true;
        Author.Add<TimeStateSwitcher>(sun);
        Author.Add<TimeStateAlternator>(sun);
    }
}
