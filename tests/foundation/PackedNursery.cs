using DezoCore.Submodules;
using DezoNavigation;
using Packer;

namespace Tests.Foundation;

sealed partial class Toy : Component
{
    [SceneData] public int Size;
}

sealed class Room : SceneController;

sealed class Nursery : SubmoduleInfo;

sealed class Shop : SubmoduleInfo;

/// <summary>A nursery with a room and a ball, packed once for all tests; beside it a shop, and a lamp that belongs to the app.</summary>
public sealed class PackedNursery : IDisposable, IContent
{
    readonly string m_Root = Directory.CreateTempSubdirectory("nursery").FullName;

    public PackedNursery()
    {
        Directory.CreateDirectory(Path.Combine(m_Root, "content"));
        new ContentPacker(m_Root, Folder, [this]).Pack();
        byte[] good = File.ReadAllBytes(FileOf("nursery"));
        File.WriteAllBytes(FileOf("damaged"), good[..(good.Length / 2)]);
    }

    public string Folder => Path.Combine(m_Root, "bundles");

    public string FileOf(string bundle) => Path.Combine(Folder, bundle);

    public void Dispose() => Directory.Delete(m_Root, recursive: true);

    void IContent.AddTo(Workbench bench)
    {
        bench.Title("content/nursery", "nursery", "nursery-scenes");
        bench.Template("content/nursery/Ball.template", () => MakeToy("Ball"));
        bench.Scene("content/nursery/Room.scene", () => [Author.Add<Room>(Author.Object("room")).SceneObject]);
        bench.Data("content/nursery/Nursery.asset", () => new Nursery());
        bench.Template("content/app/Lamp.template", () => MakeToy("Lamp"));
        bench.Scene("content/app/Title.scene", () => [Author.Add<Room>(Author.Object("title")).SceneObject]);
        bench.Data("content/nursery-shop/Shop.asset", () => new Shop());
    }

    static SceneObject MakeToy(string name)
    {
        SceneObject toy = Author.Object(name);
        Author.Add<Toy>(toy).Size = 3;
        return toy;
    }
}
