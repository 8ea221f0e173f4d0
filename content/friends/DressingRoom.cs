using Content.App;
using DezoApp.Pastimes;
using Packer;

namespace Content.Friends;

/// <summary>Where a child makes a friend.</summary>
sealed class DressingRoom : IContent
{
    public void AddTo(Workbench bench) => bench.Scene("content/friends/DressingRoom.scene", () => [Build(bench)]);

    static SceneObject Build(Workbench bench)
    {
        SceneObject scene = Author.Object("dressing room");
        Author.Add<PastimeSceneController>(scene);
        StageSet.AddCamera(scene, "#F6DDBB");
        HomeButtonTemplate.AddTo(bench, scene);
        return scene;
    }
}
