using Content.App;
using Packer;
using Quillory;

namespace Content.Sky;

/// <summary>The flying game: a menu with two seasons, and a land without an end for each.</summary>
sealed class Sky : IContent
{
    public const string Menu = "content/sky/Menu.scene", Spring = "content/sky/Game.scene", Winter = "content/sky/Winter.scene";

    public void AddTo(Workbench bench)
    {
        Contents.Add<ContentInfo>(bench, "sky", "Menu");
        Flyer.AddAssets(bench);
        bench.Template("content/sky/PersistentMusicPlayer.template", BuildMusicPlayer, guid: "4a31e10e068e7467497e9a8b6135f442");
        Actions.AddAssets(bench);
        Surroundings.AddAssets(bench);
        bench.Scene(Menu, () => [Content.Sky.Menu.Build(bench)]);
        bench.Scene(Spring, () => [Season.Build(bench, MenuButtonType.Spring)]);
        bench.Scene(Winter, () => [Season.Build(bench, MenuButtonType.Winter)]);
    }

    static SceneObject BuildMusicPlayer()
    {
        SceneObject player = Author.Object("PersistentMusicPlayer");
        Author.Add<PersistentMusicPlayer>(player);
        return player;
    }
}
