using Content.App;
using DezoApp.Pastimes;
using DezoMesh;
using DezoMesh.Audio;
using DezoPlayset.Scene;
using DezoTouch;
using Packer;
using Packer.Art;
using Stagehand.UI;

namespace Content.Workshop;

/// <summary>
/// Two places with a way between them, for whoever works on touches, on flip-books or on what is seen between two scenes:
/// <c>./play --scene places</c>.
/// </summary>
sealed class Places : IContent
{
    const string Folder = "content/workshop", Gift = $"{Folder}/Gift.asset";

    public void AddTo(Workbench bench)
    {
        bench.Title(Folder, resources: "workshop", scenes: "workshop-scenes");
        bench.Data(Gift, () => WrapGift(bench));
        bench.Scene($"{Folder}/Balloons.scene", () => [BuildBalloons(bench)]);
        bench.Scene($"{Folder}/Gifts.scene", () => [BuildGifts(bench)]);
    }

    /// <summary>Builds the place with balloons. They hide each other; the one in front is touched.</summary>
    static SceneObject BuildBalloons(Workbench bench)
    {
        SceneObject scene = Author.Object("balloons");
        Author.Add<PastimeSceneController>(scene);
        Camera camera = StageSet.AddCamera(scene, "#BFE3E6");
        ArtSheet weather = bench.Drawing("weather");
        SceneObject sky = Author.Object("sky", scene).At(new(0, -2.6f), 1.9f);
        foreach (string name in (string[])["rainbow", "rainbow-cloud-left", "rainbow-cloud-right"])
            bench.PlaceWhole(weather[name], sky).Transform.LocalPosition = (weather[name].Position - weather["rainbow"].Position).AsVector3();
        string[] colors = ["plum", "green", "blue", "yellow", "red"];
        for (int i = 0; i < colors.Length; i++)
        {
            SceneObject balloon = Author.Object(colors[i], scene).Bounces(15);
            balloon.Transform.LocalPosition = new(-2.6f + 1.25f * i, 0.9f - i % 2 * 0.7f, 0);
            bench.PlaceWhole(weather[$"balloon-{colors[i]}"], balloon).At(default, 2.4f).Sway(3, 3 + i * 0.4f, bob: 0.06f, phase: i * 0.3f);
            balloon.Answers(camera, "balloon-squeak").Priority = i;
        }
        AddWay(bench, scene, camera, "button-play", new(5.4f, -3));
        return scene;
    }

    /// <summary>Builds the place with the same gift in the scene and, to the right, on a canvas. The scene can be held back, so that one sees the wait for it.</summary>
    static SceneObject BuildGifts(Workbench bench)
    {
        SceneObject scene = Author.Object("gifts");
        Author.Add<PlaysetSceneController>(scene);
        Camera camera = StageSet.AddCamera(scene, "#F2C9B8");
        foreach (float x in (float[])[-2.9f, 2.9f])
            bench.PlaceWhole(bench.Drawing("interface")["panel-medium"], scene).At(new(x, 0.4f), 1.45f);
        SceneObject gift = Author.Object("gift", scene).At(new(-2.9f, -0.7f), 2);
        FlipBook.Play(gift, Author.Asset<MeshAnimation>(Gift), isLoop: true);
        Author.Add<MeshAnimatorAudioObserver>(gift);

        SceneObject sheet = Author.Object("canvas", scene);
        Canvas canvas = Author.Add<Canvas>(sheet);
        (canvas.Space, canvas.Camera) = (CanvasSpace.Scene, camera);
        (sheet.Transform.LocalPosition, sheet.Transform.LocalScale) = (new(2.9f, -0.7f, 0), new(0.02f, 0.02f, 1));
        SceneObject drawn = Author.Object("gift", sheet);
        drawn.Transform.Size = new(100);
        FlipBook.Play(drawn, Author.Asset<MeshAnimation>(Gift), isLoop: true);
        AddWay(bench, scene, camera, "button-back", new(-5.4f, -3));
        return scene;
    }

    /// <summary>Makes the flip-book of a gift, in three layers: what lies behind the box, the box, and what lies before it. It rings when it springs open.</summary>
    static MeshAnimation WrapGift(Workbench bench)
    {
        const int Opens = 6;
        string[] frames = [.. Enumerable.Repeat("closed", 4), "open-1", "open-2", "open-3", .. Enumerable.Repeat("open-4", 7), "open-2", "open-1"];
        ArtPart[] gifts = [.. frames.Select(frame => bench.Drawing("interface")[$"gift-{frame}"])];
        MeshAnimation book = FlipBook.Of("gift", 8,
        [
            gifts.Select(gift => Cut("behind", gift, static (part, box) => part < box)),
            gifts.Select(gift => Cut("box", gift, static (part, box) => part == box)),
            gifts.Select(gift => Cut("before", gift, static (part, box) => part > box)),
        ]);
        book.Frames[Opens].AudioClips = [Author.Asset<SoundClip>("content/sounds/chime-star-1.ogg")];
        return book;

        Mesh? Cut(string layer, ArtPart gift, Func<int, int, bool> belongs)
        {
            ArtPart cut = new($"{gift.Name}-{layer}") { File = gift.File };
            int box = gift.Parts.ToList().FindIndex(part => part.Name == $"{gift.Name}-box");
            for (int i = 0; i < gift.Parts.Count; i++)
            {
                if (belongs(i, box))
                    cut.Add(gift.Parts[i]);
            }
            return bench.Whole(cut);
        }
    }

    static void AddWay(Workbench bench, SceneObject scene, Camera camera, string button, Vector2 place)
    {
        SceneObject way = Author.Object("way", scene).Bounces();
        way.Transform.LocalPosition = new(place, 0);
        bench.PlaceWhole(bench.Drawing("interface")[button], way).At(default, 1.4f);
        way.Answers(camera, "select").Priority = 10;
        Author.Add<TouchAreaObserver>(way);
    }
}
