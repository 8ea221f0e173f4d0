using Content.App;
using DezoApp;
using DezoApp.Pastimes;
using Packer;
using Packer.Art;

namespace Content.Spring;

/// <summary>
/// Two small titles in one landscape, for a first look at things: everything in it gives way under a finger and has a voice. They
/// don't come with the game. Whoever plays one has already downloaded most of the other.
/// </summary>
sealed class Spring : IContent
{
    const string Shared = "spring";

    public void AddTo(Workbench bench)
    {
        Contents.AddElsewhere<Mobbit.ContentInfo>(bench, "treehouse", Shared, mainScene: "Treehouse");
        bench.Scene("content/treehouse/Treehouse.scene", () => [Build(bench, "treehouse", middle: 760, [("bear", 515), ("rabbit", 1190)])]);
        Contents.AddElsewhere<Lemmick.ContentInfo>(bench, "swing", Shared, mainScene: "Swing");
        bench.Scene("content/swing/Swing.scene", () => [Build(bench, "swing", middle: 1960, [("hedgehog", 1745)])]);
    }

    /// <param name="middle">Where the middle of the screen is in the drawing, in pixels from the left.</param>
    static SceneObject Build(Workbench bench, string name, float middle, (string Animal, float X)[] animals)
    {
        SceneObject scene = Author.Object(name);
        Author.Add<PastimeSceneController>(scene);
        Camera camera = StageSet.AddCamera(scene, "#BFE3E6");
        // What high screens show more is sky.
        camera.SceneObject.Find<ViewFit>()!.Hold = 0;
        new Landscape(bench, camera, middle).AddTo(scene, fillSky: () => AddSky(bench, scene, camera));
        foreach ((string animal, float x) in animals)
            AddAnimal(bench, scene, camera, animal, new((x - middle) / 100, -3.4f));
        scene.AnswersEverywhere();
        HomeButtonTemplate.AddTo(bench, scene);
        return scene;
    }

    /// <summary>Adds the sun, the clouds and the balloons. Some hang so high that only a screen that is held upright shows them.</summary>
    static void AddSky(Workbench bench, SceneObject scene, Camera camera)
    {
        ArtSheet weather = bench.Drawing("weather");
        (string Name, string Voice, float X, float Y, float Size)[] things =
        [
            ("sun", "chime-star", 5.2f, 3, 0.75f), ("cloud-friendly", "cloud-squish", -2.6f, 5.6f, 1.3f), ("balloon-red", "balloon-squeak", 2.2f, 6.4f, 1.3f),
            ("balloon-blue", "balloon-squeak", 3.1f, 7, 1.3f), ("cloud-sleepy", "cloud-squish", 1.4f, 10, 1.3f), ("balloon-yellow", "balloon-squeak", -3, 10.4f, 1.3f),
            ("cloud-friendly", "cloud-squish", -1, 13.2f, 1.3f),
        ];
        for (int i = 0; i < things.Length; i++)
        {
            (string name, string voice, float x, float y, float size) = things[i];
            SceneObject thing = Author.Object(name, scene).Bounces();
            thing.Transform.LocalPosition = new(x, y, 0);
            bench.PlaceWhole(weather[name], thing).At(default, size).Sway(2, 5 + 0.7f * i, bob: 0.08f, phase: 0.3f * i);
            thing.Answers(camera, voice);
        }
    }

    static void AddAnimal(Workbench bench, SceneObject scene, Camera camera, string name, Vector2 place)
    {
        SceneObject animal = Author.Object(name, scene).Bounces();
        animal.Transform.LocalPosition = new(place, 0);
        SceneObject drawn = bench.Place(bench.Drawing("characters")[name], animal).At(default, 0.66f);
        drawn.Part($"{name}-head").Sway(2, 3.4f);
        animal.Answers(camera, $"voice-{name}-hello").Priority = 2;
    }
}
