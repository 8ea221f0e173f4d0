using Content.App;
using Packer;
using Quillory;

namespace Content.Sky;

/// <summary>The choice of a season: a room with a window, and two small worlds on its sill.</summary>
static class Menu
{
    public static SceneObject Build(Workbench bench)
    {
        SceneObject menu = Author.Object("menu");
        Author.Add<MenuSceneController>(menu);
        StageSet.AddCamera(menu, "#C4E4E8");
        HomeButtonTemplate.AddTo(bench, menu);
        return menu;
    }
}
