using Content.App;
using DezoApp.Pastimes;
using Packer;
using Packer.Art;

namespace Content.Sky.Pictures;

/// <summary>Flip-books of the flight beside each other, for whoever draws them: <c>./play --scene album</c>.</summary>
sealed class Album : IContent
{
    const string Folder = "content/sky/album";

    public void AddTo(Workbench bench)
    {
        PictureBook.Add(bench, "flyer/Ride", 15, () =>
        {
            ArtSheet flyer = bench.Drawing("flyer");
            Pose holds = Pose.Of(flyer["flyer-ride-0"]), cheers = Pose.Of(flyer["flyer-ride-1"]);
            return Motion.Through((0, holds), (8, holds), (12, cheers), (20, cheers), (24, holds));
        });
        bench.Scene($"{Folder}/Album.scene", () => [Build(bench)]);
    }

    static SceneObject Build(Workbench bench)
    {
        SceneObject scene = Author.Object("album");
        Author.Add<PastimeSceneController>(scene);
        StageSet.AddCamera(scene, "#BFE3E6");
        string[] books = [.. PictureBook.All(bench)];
        for (int i = 0; i < books.Length; i++)
        {
            SceneObject shown = Author.Object(books[i], scene).At(new(-5 + i % 6 * 2, 2 - i / 6 * 2), 1);
            PictureBook.Show(bench, shown, books[i], isLoop: true).AutoPlay = true;
        }
        return scene;
    }
}
