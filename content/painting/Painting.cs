using Content.App;
using DezoApp;
using DezoApp.Pastimes;
using DezoTouch;
using Packer;
using Packer.Art;
using PaperTheatre.Painting;

namespace Content.Painting;

/// <summary>A table in the garden, on which a child paints with all fingers and photographs what has become of it.</summary>
sealed class Painting : IContent
{
    static readonly Dictionary<string, string> s_Pots = new() { ["pot-red"] = "#D9583B", ["pot-yellow"] = "#F6C445", ["pot-blue"] = "#3F78AE" };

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
        // The garden is drawn no wider than this.
        camera.Find<ViewFit>()!.Most = new(29.4f, float.MaxValue);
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
        AddMore(bench, sheet, camera);
        tray.AddHeldBrushes();
        CrayonVoice voice = Author.Add<CrayonVoice>(sheet);
        (voice.Clip, voice.Scribbler) = (Author.Asset<SoundClip>("content/sounds/crayon.ogg"), sheet.FindBelow<Scribbler>());
        easel.Paints.Add(sheet.Part("snail-tip-paint").Find<Renderer>()!);
        sheet.Part("sponge").Find<Sponge>()!.Photos = sheet.Part("camera").Find<PhotoCorner>();
        scene.AnswersEverywhere();
        HomeButtonTemplate.AddTo(bench, scene);
        return scene;
    }

    /// <summary>Adds a part of the drawing that isn't a tool. What lies and stands around gives under the finger.</summary>
    static void AddScenery(Workbench bench, ArtPart part, SceneObject sheet, Camera camera)
    {
        switch (part.Name)
        {
            case "mouse":
                Wanderers.AddMouse(bench, part, sheet, camera);
                break;
            case "snail":
                Wanderers.AddSnail(bench, part, sheet, camera);
                break;
            case "stencils":
                foreach (ArtPart stencil in part.Parts)
                    Wanderers.AddStencil(bench, stencil, sheet, camera);
                break;
            case "cloud-left" or "cloud-right":
                bench.PlaceWhole(part, sheet).Hangs(camera);
                break;
            case "place-pots":
                foreach (ArtPart pot in part.Parts)
                {
                    SceneObject placed = bench.PlaceWhole(pot, sheet).Bounces(15);
                    placed.Answers(camera, "splash");
                    AddPaint(bench, placed, Color.Parse(s_Pots[pot.Name]));
                }
                break;
            case "place-beside":
                SceneObject beside = bench.PlaceMesh(part, sheet);
                foreach (ArtPart thing in part.Parts)
                    bench.PlaceWhole(thing, beside).Bounces(15).Answers(camera, "tap");
                StageSet.ShowWhole(part, beside, camera);
                break;
            case "ink":
                StageSet.ShowWhole(part, bench.PlaceWhole(part, sheet).Lies(camera, "drip"), camera);
                break;
            case "pebble-beetle" or "pebble-snail":
                PutOnPaper(bench.PlaceWhole(part, sheet).Bounces(15), camera, "land-wood");
                break;
            case "tape-left" or "tape-right":
                PutOnPaper(bench.PlaceWhole(part, sheet).Bounces(8), camera, "page");
                break;
            default:
                bench.PlaceWhole(part, sheet);
                break;
        }
    }

    /// <summary>Lets a thing that lies on the paper answer where it is drawn, and nowhere else: right beside it, lines begin.</summary>
    static void PutOnPaper(SceneObject thing, Camera camera, string sound)
    {
        Author.Add<MeshTouchArea>(thing).Camera = camera;
        thing.Says(sound);
        Author.Add<LineStart>(thing);
    }

    /// <summary>Adds what only high or wide screens have room for: more hangs in the sky, and more lies on the table.</summary>
    static void AddMore(Workbench bench, SceneObject sheet, Camera camera)
    {
        ArtSheet title = bench.Drawing("title");
        bench.Place(title["mobile"]["mobile-rainbow"], sheet).Hangs(camera);
        // Not behind the home button.
        bench.Place(title["mobile"]["mobile-sun"], sheet).At(new(10.75f, 13.6f), 1).Hangs(camera);
        ArtPart jar = title["brush-jar"];
        StageSet.ShowWhole(jar, bench.Place(jar, sheet).At(jar.Position with { Y = -3.7f }, 1).Lies(camera), camera);
        // This tray reaches lower than the title's stage.
        foreach (ArtPart lying in title["table"].Parts)
            bench.Place(lying, sheet).At(lying.Position - new Vector2(0, 0.45f), 1).Lies(camera);
    }

    static void AddPaint(Workbench bench, SceneObject placed, Color color)
    {
        PaintPot pot = Author.Add<PaintPot>(placed);
        (pot.Color, pot.Splashes) = (color, [.. Enumerable.Range(1, 5).Select(number => bench.Whole(bench.Drawing("painting")[$"splash-{number}"])!)]);
    }
}
