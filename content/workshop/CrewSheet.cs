using Content.App;
using Content.Creator;
using Content.Crew;
using DezoApp;
using DezoApp.Pastimes;
using DezoCrew.Rigs;
using DezoPlayset.Rigs;
using Packer;

namespace Content.Workshop;

/// <summary>
/// An empty place, and whoever makes strangers: <c>./play --scene crew</c> lines them up there. All that can be chosen for them lies
/// there, too, but sleeps.
/// </summary>
sealed class CrewSheet : IContent
{
    public void AddTo(Workbench bench) => bench.Scene("content/workshop/Crew.scene", () => [Build(bench)]);

    static SceneObject Build(Workbench bench)
    {
        SceneObject scene = Author.Object("crew");
        Author.Add<PastimeSceneController>(scene);
        Author.Add<RigManager>(scene).IsSelfDriving = true;
        // With room at the edge for those who stroll there.
        StageSet.AddCamera(scene, "#EFE3C6").Find<ViewFit>()!.Size = new(14.4f, 9);
        Author.Add<CrewCharacterFactory>(scene).BaseCharacterTemplate = Author.Asset<SceneObject>(Crew.Crew.Root);
        Strangers.AddTo(scene);
        Steps.AddCreator(bench, scene, static _ => null).SceneObject.IsActive = false;
        return scene;
    }
}
