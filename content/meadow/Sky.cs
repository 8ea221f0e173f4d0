using Content.Playset;
using DezoMesh;
using DezoPlayset.Core;
using DezoPlayset.Spots.Common;
using DezoPlayset.Time;
using Packer;
using Packer.Art;
using FlipBook = Content.App.FlipBook;

namespace Content.Meadow;

/// <summary>
/// Day and night. The back of the sun is the moon, the owl in the apple tree brings the night, and the weathercock the morning.
/// At night the windows are lit, flowers close, and fireflies are about.
/// </summary>
static class Sky
{
    const string Glimmer = "content/meadow/Firefly.data", Twinkle = "content/meadow/Twinkle.data";

    /// <summary>Small stars twinkle in three groups, in so many steps from dim to bright.</summary>
    const int Groups = 3, Steps = 8;

    /// <summary>Ground, buildings, and whatever has no other colour at night.</summary>
    const string Ground = "#7F8BB8";

    static readonly (float X, float Y)[] s_Fireflies =
        [(690, 560), (1010, 470), (1330, 585), (1560, 520), (1900, 470), (2250, 540), (2610, 590), (2900, 500), (3320, 470), (3700, 560)];

    static readonly (string Color, float X, float Y)[] s_Flowers =
    [
        ("yellow", 22, 690), ("white", 52, 684), ("rose", 1176, 640), ("white", 1204, 650), ("red", 1500, 652), ("yellow", 1530, 664),
        ("white", 2214, 668), ("rose", 2240, 658), ("yellow", 2846, 668), ("red", 2874, 660), ("white", 3186, 672), ("rose", 3790, 676), ("yellow", 3816, 664),
    ];

    /// <summary>What it needs that isn't part of the scene.</summary>
    public static void AddAssets(Workbench bench)
    {
        bench.Data(Glimmer, () =>
        {
            Mesh?[] light = [.. bench.Drawing("meadow-life").Frames("firefly").Select(bench.Whole)];
            return FlipBook.Of("firefly", 10, [Enumerable.Range(0, 12).Select(frame => light[2 - Math.Abs(frame / 3 - 2)])]);
        });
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

    /// <summary>After the background, and before anything that stands in front of it.</summary>
    public static void AddTo(Materials materials)
    {
        Daylight.Darken(materials.Stage.Scenery, Ground);
        AddStars(materials);
        AddSun(materials);
        Light(materials, materials.Scenery["far-village"], "far-village-lit", new(17.55f, -4.7f));
        Site meadow = new(materials, "flowers");
        foreach ((string color, float x, float y) in s_Flowers)
            AddFlower(materials, meadow.AddLayer($"flower-{color}", x, y), $"flower-{color}");
    }

    /// <summary>They fly in front of whatever has been built so far.</summary>
    public static void AddFireflies(Materials materials)
    {
        SceneObject air = Daylight.AddNight("fireflies", materials.Stage.AddLayer("fireflies"));
        for (int i = 0; i < s_Fireflies.Length; i++)
            AddFirefly(air, Meadow.Place(s_Fireflies[i].X, s_Fireflies[i].Y), i);
    }

    /// <summary>Some follow it wherever it is carried.</summary>
    public static void Attract(SceneObject lantern)
    {
        SceneObject swarm = Daylight.AddNight("fireflies", lantern);
        for (int i = 0; i < 3; i++)
            AddFirefly(swarm, new(-0.75f + 0.75f * i, -0.2f - 0.7f * (i % 2)), i);
    }

    /// <summary>It sways about that place, in no hurry.</summary>
    /// <param name="number">No two of them fly in step.</param>
    public static void AddFirefly(SceneObject below, Vector2 place, int number)
    {
        const float Far = 1.4f, Near = 0.8f;
        SceneObject far = Author.Object("firefly", below), near = Author.Object("way", far), body = Author.Object("body", near);
        far.Transform.LocalPosition = new(place + new Vector2(0, Far + Near), 0);
        near.Transform.LocalPosition = new(0, -Far, 0);
        body.Transform.LocalPosition = new(0, -Near, 0);
        Springs.Sway(far, new(0, -Far), 5.3f + 0.37f * (number % 4), 17, MathF.Cos(number * 2.4f));
        Springs.Sway(near, new(0, -Near), 2.9f + 0.23f * (number % 5), 25, MathF.Cos(number * 1.7f));
        FlipBook.Play(body, Author.Asset<MeshAnimation>(Glimmer), isLoop: true);
    }

    /// <summary>Puts a light of the drawing "meadow-life" on something. It is on at night.</summary>
    /// <param name="place">In scene units, seen from the thing.</param>
    public static SceneObject Light(Materials materials, SceneObject on, string light, Vector2 place)
    {
        SceneObject lit = materials.Bench.PlaceWhole(materials.Life(light), Daylight.AddNight(light, on));
        lit.Transform.LocalPosition = new(place, 0);
        return lit;
    }

    /// <summary>The light is seen only while the leaf with the window is closed.</summary>
    public static void LightDoor(Materials materials, SlidingPanel door, string light, Vector2 place)
    {
        PanelLeaf leaf = door.SceneObject.Parent!.FindBelow<PanelLeaf>()!;
        SceneObject lit = Light(materials, leaf.SceneObject, light, place);
        PanelLeaf shown = Author.Add<PanelLeaf>(lit);
        Mesh? closed = leaf.Find<MeshFilter>()!.SharedMesh;
        (shown.Panel, shown.Frames) = (door, [.. leaf.Frames.Select(frame => frame == closed ? lit.Find<MeshFilter>()!.SharedMesh : null)]);
    }

    /// <summary>By day it dozes, half hidden.</summary>
    /// <param name="tree">Its trunk is there, but not yet its crown.</param>
    public static void AddOwl(Materials materials, SceneObject tree)
    {
        SceneObject hollow = PlaysetStage.AddLayer("hollow", tree);
        hollow.Transform.LocalPosition += new Vector3(0.01f, 0.7f, 0);
        materials.Bench.PlaceWhole(materials.Life("tree-hollow"), hollow).Transform.LocalPosition = default;
        SceneObject owl = Author.Object("owl", hollow);
        SceneObject look = materials.Bench.PlaceWhole(materials.Life("hollow-owl"), owl);
        look.Transform.LocalPosition = default;
        materials.Bench.PlaceWhole(materials.Life("tree-hollow-rim"), hollow).Transform.LocalPosition = default;

        Author.Add<Moveable>(owl);
        TimeStateMover mover = Author.Add<TimeStateMover>(owl);
        (mover.Response, mover.Damping) = (0.02f, 0.8f);
        mover.Targets = [AddPlace(hollow, TimeState.Day, -0.16f), AddPlace(hollow, TimeState.Night, 0)];
        AddSwitch(materials, hollow, TimeState.Night, new(0.45f), "voice-hummed-hello").Target = Springs.Squash(look, 0.5f);
        HideOnTouch hide = Author.Add<HideOnTouch>(hollow);
        (hide.Look, hide.Seconds) = (owl.Transform, 1.5f);
    }

    /// <param name="sound">Heard at each touch.</param>
    public static PushOnTouch AddSwitch(Materials materials, SceneObject on, TimeState time, Vector2 extents, string sound)
    {
        materials.Stage.AddHandle(on, default, extents);
        Author.Add<TimeStateSwitcher>(on).TimeState = time;
        PushOnTouch push = Author.Add<PushOnTouch>(on);
        (push.Force, push.Audio) = (new(0, -1), materials.Sounds.Takes(sound));
        return push;
    }

    static TimeStateMoveTarget AddPlace(SceneObject below, TimeState time, float height)
    {
        SceneObject place = Author.Object($"by {time}", below);
        place.Transform.LocalPosition = new(0, height, 0);
        return new() { TimeState = time, TargetTransform = place.Transform };
    }

    static void AddStars(Materials materials)
    {
        Transform bands = materials.Scenery["sky-band-lower"].Transform;
        SceneObject night = Daylight.AddNight("night", bands.Parent!.SceneObject);
        night.Transform.Parent!.SiblingIndex = bands.SiblingIndex + 1;
        ArtPart sky = materials.Life("night-sky");
        materials.Bench.PlaceMesh(sky, night).Transform.LocalPosition = default;
        int count = 0;
        foreach (ArtPart part in sky.Parts)
        {
            if (part.Name.StartsWith("night-band", StringComparison.Ordinal))
                materials.Bench.PlaceWhole(part, night);
            if (!part.Name.StartsWith("night-star", StringComparison.Ordinal))
                continue;
            // It hangs from the upper end of its thread.
            float length = part.Mesh!.Bounds.Max.Y;
            SceneObject thread = Author.Object("thread", night);
            thread.Transform.LocalPosition = new(part.Position + new Vector2(0, length), 0);
            SceneObject star = materials.Bench.PlaceWhole(part, thread);
            star.Transform.LocalPosition = new(0, -length, 0);
            Springs.Sway(thread, new(0, -length), 5.5f + 0.4f * (count % 4), 2, MathF.Cos(count++ * 2.4f));
        }
        FlipBook.Play(Author.Object("twinkle", night), Author.Asset<MeshAnimation>(Twinkle), isLoop: true);
    }

    static string Stars(int group, int step) => $"content/meadow/stars-{group}-{step}.mesh";

    static void AddSun(Materials materials)
    {
        SceneObject sun = materials.Scenery["sun"], disc = Author.Object("disc", sun);
        // Its own shape is the thread.
        sun.Find<MeshFilter>()!.SharedMesh = materials.Bench.Drawing("meadow")["sun"].Mesh;
        disc.Transform.LocalPosition = new(0, -1.5f, 0);
        Daylight.LetShine(disc);
        AddBook(materials, disc, "sun-moon", 0.125f);
        sun.Find<PassiveTouchSensor>()!.IsTapEnabled = true;
        Author.Add<TimeStateSwitcher>(sun);
        Author.Add<TimeStateAlternator>(sun);
    }

    /// <summary>It closes at night.</summary>
    /// <param name="frames">In the drawing "meadow-life", from open to closed.</param>
    public static void AddFlower(Materials materials, SceneObject place, string frames)
    {
        SceneObject flower = Author.Object("bloom", place);
        Mesh open = AddBook(materials, flower, frames, 0.4f);
        materials.Scenery.Answer(open.Bounds, flower, Springs.Squash(flower, open.Bounds.Max.Y), new(0, -1), "leaf-rustle");
    }

    /// <summary>From its first picture, by day, to the last.</summary>
    static Mesh AddBook(Materials materials, SceneObject on, string frames, float seconds)
    {
        TimeStateFlipBook book = Author.Add<TimeStateFlipBook>(on);
        (book.Frames, book.SecondsForFrame) = ([.. materials.Bench.Drawing("meadow-life").Frames(frames).Select(materials.Bench.Whole)], seconds);
        Author.Add<MeshFilter>(on).SharedMesh = book.Frames[0];
        Author.Add<MeshRenderer>(on).SharedMaterial = materials.Bench.Paper;
        return book.Frames[0]!;
    }
}
