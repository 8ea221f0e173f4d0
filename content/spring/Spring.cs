using Content.App;
using DezoApp;
using DezoApp.Pastimes;
using Packer;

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
        bench.Scene("content/swing/Swing.scene", () => [Build(bench, "swing", middle: 1960, [("hedgehog", 1745), ("bird", 2515)])]);
    }

    /// <param name="middle">Of the screen, in the drawing.</param>
    static SceneObject Build(Workbench bench, string name, float middle, (string Animal, float X)[] animals)
    {
        SceneObject scene = Author.Object(name);
        Author.Add<PastimeSceneController>(scene);
        Camera camera = StageSet.AddCamera(scene, "#BFE3E6");
        // What high screens show more is sky.
        camera.SceneObject.Find<ViewFit>()!.Hold = 0;
        new Landscape(bench, camera, middle).AddTo(scene);
        foreach ((string animal, float x) in animals)
            AddAnimal(bench, scene, camera, animal, new((x - middle) / 100, -3.4f));
        scene.AnswersEverywhere();
        HomeButtonTemplate.AddTo(bench, scene);
        return scene;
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
