/*
 * Sets up what a scene with one page needs: a camera, a scaled canvas and a page that fills it.
 * The caller puts its content into the page and gives the scene to the bench.
 */
using Content.App;
using DezoApp.Pastimes;
using DezoStore;
using Stagehand.UI;

namespace Content.Workshop;

/// <summary>A page with nothing below it.</summary>
static class LonePage
{
    public static (SceneObject Scene, SceneObject Page) Begin(string name)
    {
        SceneObject scene = Author.Object(name);
        Author.Add<PastimeSceneController>(scene);
        StageSet.AddCamera(scene, "#D9E9DF");
        SceneObject sheet = Author.Object("canvas", scene);
        Author.Add<Canvas>(sheet);
        Author.Add<CanvasScaler>(sheet);
        SceneObject page = Author.Object("page", sheet);
        page.Transform.Stretch();
        Author.Add<View>(page);
        return (scene, page);
    }
}
