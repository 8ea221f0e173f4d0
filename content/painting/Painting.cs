using Content.App;
using DezoApp;
using DezoApp.Pastimes;
using Packer;
using Packer.Art;
using PaperTheatre.Painting;

namespace Content.Painting;

/// <summary>A table in the garden, on which a child paints with all fingers and photographs what has become of it.</summary>
sealed class Painting : IContent
{
    public void AddTo(Workbench bench)
    {
        Contents.Add<ContentInfo>(bench, "painting", "Table");
        Paper.AddTo(bench);
        bench.Scene("content/painting/Table.scene", () => [Build(bench)]);
    }

    static SceneObject Build(Workbench bench)
    {
        SceneObject scene = Author.Object("painting");
        Author.Add<PastimeSceneController>(scene).Music = Author.Asset<SoundClip>("content/sounds/painting.ogg");
        Camera camera = StageSet.AddCamera(scene, "#BFE3E6");
        // The garden ends somewhere.
        camera.Find<ViewFit>()!.Most = new(25.4f, float.MaxValue);
        SceneObject sheet = StageSet.AddSheet(scene);
        Easel easel = Author.Add<Easel>(sheet);
        Tray tray = new(bench, sheet, camera, easel);
        PhotoLine line = Author.Add<PhotoLine>(sheet);
        foreach (ArtPart part in bench.Drawing("painting")["place"].Parts)
        {
            if (part.Name == "place-line")
                Photos.AddLine(bench, part, sheet, camera, line);
            else if (part.Name == "camera")
                Photos.AddCamera(bench, part, sheet, camera, line);
            else if (!tray.Add(part))
                AddScenery(bench, part, sheet, camera);
            if (part.Name == "paper")
                easel.Controller = Paper.Place(bench, sheet);
        }
        tray.AddHeldBrushes();
        sheet.Part("sponge").Find<Sponge>()!.Photos = sheet.Part("camera").Find<PhotoCorner>();
        scene.AnswersEverywhere();
        HomeButtonTemplate.AddTo(bench, scene);
        return scene;
    }

    /// <summary>Whatever only lies and stands around gives under the finger.</summary>
    static void AddScenery(Workbench bench, ArtPart part, SceneObject sheet, Camera camera)
    {
        switch (part.Name)
        {
            case "mouse":
                SceneObject mouse = bench.Place(part, sheet).Bounces();
                mouse.Answers(camera, "voice-squeaky-giggle");
                Author.Add<Onlooker>(mouse.Part("mouse-head")).Turn = 10;
                mouse.Part("mouse-tail").Sway(9, 2.7f);
                mouse.Part("mouse-ear").Sway(5, 3.1f);
                mouse.Part("mouse-ear-back").Sway(-5, 3.7f);
                AddBlink(mouse, "mouse-eye");
                break;
            case "snail":
                SceneObject snail = bench.Place(part, sheet).Bounces();
                snail.Answers(camera, "voice-hummed-giggle");
                snail.Part("snail-horn-left").Sway(9, 1.9f);
                snail.Part("snail-horn-right").Sway(9, 2.3f);
                snail.Part("snail-shell").Bounces(15).Breathe(2, 3.4f);
                AddBlink(snail, "snail-eye");
                break;
            case "cloud-left" or "cloud-right":
                bench.PlaceWhole(part, sheet).Sway(2, part.Name == "cloud-left" ? 5.3f : 6.1f);
                break;
            case "place-beside" or "stencils":
                foreach (ArtPart thing in part.Parts)
                    bench.PlaceWhole(thing, sheet).Bounces(15).Answers(camera, part.Name == "stencils" ? "land-wood" : "tap");
                break;
            case "pebble-beetle" or "pebble-snail":
                bench.PlaceWhole(part, sheet).Bounces(15).Answers(camera, "land-wood");
                break;
            case "tape-left" or "tape-right":
                bench.PlaceWhole(part, sheet).Bounces(8).Answers(camera, "page");
                break;
            default:
                bench.PlaceWhole(part, sheet);
                break;
        }
    }

    static void AddBlink(SceneObject animal, string eye) => Author.Add<Blink>(animal).Eyes = [animal.Part(eye).Transform];
}
