using DezoEngine;
using Packer;

namespace Content.Sky.Pictures;

/// <summary>
/// Flip-books for <see cref="MeshAnimator"/>, which has one mesh for each picture. They hold only what moves: whatever stands
/// still is scenery. Pictures that look the same are one, also those of different books.
/// <code>
/// PictureBook.Add(bench, "house/Open", 15, () => Motion.Through((0, closed), (12, open)));
/// PictureBook.Fetch(bench, lid, "house/Open");
/// </code>
/// </summary>
static class PictureBook
{
    const string Books = "content/sky/books/", Pages = "content/sky/pages/";

    /// <summary>The names of all books that there are so far.</summary>
    public static IEnumerable<string> All(Workbench bench) => bench.PathsIn(Books).Select(static path => path[Books.Length..^".asset".Length]);

    /// <param name="sounds">What is heard with which picture.</param>
    public static void Add(Workbench bench, string name, int picturesPerSecond, Func<IEnumerable<Pose>> draw, params (int Picture, string Sound)[] sounds) =>
        bench.Data(PathOf(name), () => Build(bench, name, picturesPerSecond, draw(), sounds));

    /// <summary>Adds an animator whose flip-book is loaded with the scene.</summary>
    public static MeshAnimator Show(Workbench bench, SceneObject on, string name, bool isLoop = false)
    {
        MeshAnimator animator = AddAnimator(bench, on, isLoop);
        animator.AnimationAsset = Author.Asset<MeshAnimationAsset>(PathOf(name));
        return animator;
    }

    /// <summary>Adds an animator whose flip-book is loaded when it is asked for, and goes when nobody needs it.</summary>
    public static MeshAnimator Fetch(Workbench bench, SceneObject on, string name, bool isLoop = false)
    {
        MeshAnimator animator = AddAnimator(bench, on, isLoop);
        (animator.AnimationAssetGuid, animator.IsAsync) = (bench.GuidOf(PathOf(name)), true);
        return animator;
    }

    static string PathOf(string name) => $"{Books}{name}.asset";

    static MeshAnimator AddAnimator(Workbench bench, SceneObject on, bool isLoop)
    {
        Author.Add<MeshFilter>(on);
        Author.Add<MeshRenderer>(on).SharedMaterial = bench.Paper;
        MeshAnimator animator = Author.Add<MeshAnimator>(on);
        animator.Loop = isLoop ? -1 : 0;
        return animator;
    }

    static MeshAnimationAsset Build(Workbench bench, string name, int picturesPerSecond, IEnumerable<Pose> poses, (int Picture, string Sound)[] sounds)
    {
        MeshAsset?[] pictures = [.. poses.Select(pose => DrawPicture(bench, pose))];
        MeshAnimationAsset book = Author.Data<MeshAnimationAsset>(name);
        (book.Meshes, book.Duration) = (pictures, (float)pictures.Length / picturesPerSecond);
        book.RecalculateBounds();
        book.RecalculateCrop();
        if (sounds.Length > 0)
            book.Audio = AddSounds(bench, name, sounds);
        return book;
    }

    /// <summary>Makes the picture of a pose, unless it is there already. It is called by what it looks like, so that there is only one of each in all books.</summary>
    static MeshAsset? DrawPicture(Workbench bench, Pose pose)
    {
        string name = AssetGuid.Of(pose.Look()), path = $"{Pages}{name}.asset";
        if (bench.Find(path) is not null)
            return Author.Asset<MeshAsset>(path);
        if (bench.Whole(pose.ToPart($"{Pages[..^1]}.svg", name)) is not { } mesh)
            return null;
        MeshAsset picture = Author.Data<MeshAsset>(name);
        Vector2 size = mesh.Bounds.Size.AsVector2(), min = mesh.Bounds.Min.AsVector2();
        (picture.Mesh, picture.ContentSize) = (mesh, size);
        picture.AnchorPoint = size is { X: > 0, Y: > 0 } ? -min / size : default;
        return bench.Adopt(path, picture);
    }

    static MeshAudioAsset AddSounds(Workbench bench, string book, (int Picture, string Sound)[] sounds)
    {
        MeshAudioAsset audio = Author.Data<MeshAudioAsset>("sounds");
        foreach ((int picture, string sound) in sounds)
            audio.AddAudioClip(picture, Author.Asset<SoundClip>($"content/sounds/{sound}.ogg"));
        return bench.Adopt($"{Pages}{book}/sounds.asset", audio);
    }
}
