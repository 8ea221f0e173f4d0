using Content.App;
using Content.Pages;
using DezoStore;
using DezoStore.Dev;
using Packer;
using Stagehand.UI;

namespace Content.Workshop;

/// <summary>All pages that can lie over the scenes, to be looked at in every language: <c>./play --scene walk</c>.</summary>
sealed class Walk : IContent
{
    public void AddTo(Workbench bench) => bench.Scene("content/workshop/Walk.scene", () => [Build(bench)]);

    static SceneObject Build(Workbench bench)
    {
        SceneObject scene = Author.Object("walk");
        Author.Add<StoreLocalizationSceneController>(scene);
        StageSet.AddCamera(scene, "#D9E9DF");
        SceneObject walker = Author.Object("walker", scene);
        Author.Add<StoreLocalizationViewController>(walker).Views = [.. PageLayer.PagesOn(bench).Select(Author.Asset<View>)];
        SceneObject sheet = Author.Object("canvas", walker);
        Author.Add<Canvas>(sheet);
        Author.Add<CanvasScaler>(sheet);
        BackgroundView background = PageLayer.AddBackground(sheet);
        background.ShowBackgroundGraphic();
        background.SceneObject.IsActive = true;
        return scene;
    }
}
