using Content.Playset;
using DezoMesh;
using Packer;
using FlipBook = Content.App.FlipBook;

namespace Content.Meadow;

/// <summary>The fireflies, which are about at night and follow a lantern.</summary>
static class Fireflies
{
    const string Glimmer = "content/meadow/Firefly.data";

    static readonly (float X, float Y)[] s_Places =
        [(690, 560), (1010, 470), (1330, 585), (1560, 520), (1900, 470), (2250, 540), (2610, 590), (2900, 500), (3320, 470), (3700, 560)];

    /// <summary>Adds what fireflies need that isn't part of the scene.</summary>
    public static void AddAssets(Workbench bench) => bench.Data(Glimmer, () =>
    {
        Mesh?[] light = [.. bench.Drawing("meadow-life").Frames("firefly").Select(bench.Whole)];
        return FlipBook.Of("firefly", 10, [Enumerable.Range(0, 12).Select(frame => light[2 - Math.Abs(frame / 3 - 2)])]);
    });

    /// <summary>Adds the fireflies, which fly in front of whatever has been built so far.</summary>
    public static void AddTo(MeadowKit kit)
    {
        SceneObject air = Daylight.AddNight("fireflies", kit.Stage.AddLayer("fireflies"));
        for (int i = 0; i < s_Places.Length; i++)
            Add(air, Meadow.Place(s_Places[i].X, s_Places[i].Y), i);
    }

    /// <summary>Lets some fireflies follow a lantern wherever it is carried.</summary>
    public static void Attract(SceneObject lantern)
    {
        SceneObject swarm = Daylight.AddNight("fireflies", lantern);
        for (int i = 0; i < 3; i++)
            Add(swarm, new(-0.75f + 0.75f * i, -0.2f - 0.7f * (i % 2)), i);
    }

    /// <summary>Adds a firefly that sways about a place, in no hurry.</summary>
    /// <param name="number">Which firefly it is: no two of them fly in step.</param>
    static void Add(SceneObject below, Vector2 place, int number)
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
}
