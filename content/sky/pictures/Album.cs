using Content.App;
using DezoApp;
using DezoApp.Pastimes;
using DezoEngine;
using Packer;
using Packer.Art;

namespace Content.Sky.Pictures;

/// <summary>Flip-books of the flight beside each other, for whoever draws them: <c>./play --scene album</c>.</summary>
sealed class Album : IContent
{
    const string Folder = "content/sky/album";

    /// <summary>How far one flip-book is from the next, in scene units.</summary>
    const float Step = 2;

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
        string[] books = [.. PictureBook.All(bench)];
        int columns = (int)MathF.Ceiling(MathF.Sqrt(books.Length * 1.6f)), rows = (books.Length + columns - 1) / columns;
        StageSet.AddCamera(scene, "#BFE3E6").Find<ViewFit>()!.Size = new Vector2(columns, rows) * Step;
        for (int i = 0; i < books.Length; i++)
        {
            SceneObject shown = Author.Object(books[i], scene);
            MeshAnimator book = PictureBook.Show(bench, shown, books[i], isLoop: true);
            book.AutoPlay = true;
            // Some are large, and many play far from where they are put: a place has room for all of their pictures.
            Bounds all = book.AnimationAsset!.Bounds;
            float size = MathF.Min(1, 0.9f * Step / MathF.Max(all.Size.X, all.Size.Y));
            shown.At(new Vector2(i % columns - (columns - 1) / 2f, (rows - 1) / 2f - i / columns) * Step - all.Center.AsVector2() * size, size);
        }
        return scene;
    }
}
