using Content.App;
using Content.Crew;
using DezoApp.Pastimes;
using DezoCrew.Rigs;
using DezoPlayset.Rigs;
using Packer;

namespace Content.Workshop;

/// <summary>An empty place, and whoever makes strangers: <c>./play --scene crew</c> lines them up there.</summary>
sealed class CrewSheet : IContent
{
    public void AddTo(Workbench bench) => bench.Scene("content/workshop/Crew.scene", static () => [Build()]);

    static SceneObject Build()
    {
        SceneObject scene = Author.Object("crew");
        Author.Add<PastimeSceneController>(scene);
        Author.Add<RigManager>(scene).IsSelfDriving = true;
        StageSet.AddCamera(scene, "#EFE3C6");
        Author.Add<CrewCharacterFactory>(scene).BaseCharacterTemplate = Author.Asset<SceneObject>(Crew.Crew.Root);
        Strangers.AddTo(scene);
        return scene;
    }
}
