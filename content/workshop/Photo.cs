/*
 * Builds a scene in which one object carries the rigs, the factory for characters and the creator.
 * The creator is given all its helpers by hand, since no steps are there to bring them, and the
 * studio is then added around it with the scene's camera.
 */
using Content.App;
using Content.Crew;
using Content.Moments;
using DezoApp.Pastimes;
using DezoCore.Depth;
using DezoCrew.Creator;
using DezoCrew.Rigs;
using DezoPlayset.Rigs;
using Packer;

namespace Content.Workshop;

/// <summary>A creator without any steps, in which strangers are photographed: <c>./play --scene photo</c>.</summary>
sealed class Photo : IContent
{
    public void AddTo(Workbench bench) => bench.Scene("content/workshop/Photo.scene", () => [Build(bench)]);

    static SceneObject Build(Workbench bench)
    {
        SceneObject scene = Author.Object("photo");
        Author.Add<PastimeSceneController>(scene);
        Author.Add<RigManager>(scene).IsSelfDriving = true;
        Camera eye = StageSet.AddCamera(scene, "#F8E0BC");
        CharacterCreatorController creator = Author.Add<CharacterCreatorController>(scene);
        creator.CharacterFactory = Author.Add<CrewCharacterFactory>(scene);
        creator.CharacterFactory.BaseCharacterTemplate = Author.Asset<SceneObject>(Crew.Crew.Root);
        creator.RandomCharacter = Strangers.AddTo(scene);
        creator.ResourceEquivalenceInfo = Choices.Equivalents;
        creator.CharacterPreviewLayer = Author.Add<Layer>(Author.Object("previews", scene));
        // The studio gets the creator only after its factory, its source of strangers and its
        // layer for previews are set, so it can rely on them.
        PhotoStudio.AddTo(bench, scene, creator, eye);
        return scene;
    }
}
