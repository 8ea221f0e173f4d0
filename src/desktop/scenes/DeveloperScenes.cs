using System.Runtime.CompilerServices;
using DezoApp;
using DezoCore.AssetBundles;
using PaperTheatre;

namespace Desktop.Scenes;

/// <summary>
/// Scenes in which one thing can be seen and tried alone, with <c>./play --scene NAME</c>. Another one is a line here.
/// </summary>
static class DeveloperScenes
{
    public static readonly IReadOnlyDictionary<string, Action> All = new Dictionary<string, Action>
    {
        ["accounts"] = static () => AccountsScene.Open(),
        ["accounts-offline"] = static () => AccountsScene.Open(hasService: false),
        ["album"] = static () => OpenScene("sky", "album/Album"),
        ["animals"] = static () => OpenScene("workshop", "Animals"),
        ["carousels"] = static () => CarouselsScene.Open(),
        ["controls"] = static () => ControlsScene.Open(),
        ["crew"] = static () => CrewScene.Open(columns: 6, rows: 2),
        ["crowd"] = static () => CrewScene.Open(columns: 20, rows: 10),
        ["dressing"] = static () => DressingScene.Open(),
        ["effects"] = static () => EffectsScene.Open(),
        ["faces"] = static () => FacesScene.Open(),
        ["forces"] = static () => ForcesScene.Open(),
        ["forms"] = static () => FormsScene.Open(),
        ["greetings"] = static () => GreetingsScene.Open(),
        ["intro"] = static () => IntroScene.Open(),
        ["layout"] = static () => LayoutScene.Open(),
        ["overlay"] = static () => OverlayScene.Open(),
        ["panel"] = static () => PanelScene.Open(),
        ["pebbles"] = static () => PebblesScene.Open(),
        ["photo"] = static () => PhotoScene.Open(),
        ["places"] = static () => PlacesScene.Open(),
        ["slow"] = static () => FlySlowly(),
        ["splash"] = static () => Beginning.Run(Edition.Meadow with { FirstScene = "content/edition/Splash.scene" }),
        ["spring"] = static () => OpenScene("sky", "Game", fetchesLater: true),
        ["stacks"] = static () => StacksScene.Open(),
        ["statistics"] = static () => StatisticsScene.Open(),
        ["statistics-online"] = static () => StatisticsScene.Open(isOnline: true),
        ["tile"] = static () => TileScene.Open(),
        ["titles"] = static () => TitlesScene.Open(),
        ["waiting"] = static () => WaitingScene.Open(),
        ["walk"] = static () => WalkScene.Open(),
        ["walk-pictures"] = static () => WalkScene.Open(takesPictures: true),
        ["winter"] = static () => OpenScene("sky", "Winter", fetchesLater: true),
    };

    /// <summary>Opens the bundle that is always there in the game, and those that only some titles need.</summary>
    public static void OpenContent(params ReadOnlySpan<string> titles)
    {
        // A scene that is all content can be the first to need the game's classes.
        RuntimeHelpers.RunModuleConstructor(typeof(Beginning).Module.ModuleHandle);
        foreach (string bundle in (ReadOnlySpan<string>)["app", .. titles])
            Assets.Add(Bundle.Open(Path.Combine(AppContext.BaseDirectory, "content", bundle)));
    }

    /// <summary>Opens a scene that is all content, in the folder of that name.</summary>
    /// <param name="fetchesLater">Whether the scene brings only a part of what it shows, and asks for the rest by GUID.</param>
    public static void OpenScene(string content, string scene, bool fetchesLater = false)
    {
        OpenContent(content, $"{content}-scenes");
        if (fetchesLater)
            AssetBundleReference.FindOrCreateReference(content).Retain();
        new StartPlan { FirstScene = $"content/{content}/{scene}.scene" }.Run();
    }

    /// <summary>Spring as a slow device shows it: with 30 frames a second.</summary>
    static void FlySlowly()
    {
        Quillory.Game.IsSlowDevice = true;
        OpenScene("sky", "Game", fetchesLater: true);
    }

    /// <summary>Adds a scene's main camera, with that colour behind everything.</summary>
    /// <param name="width">The width, in scene units, of what the camera shows on every screen. That is 8 high, and more is seen around it.</param>
    public static Camera AddCamera(string background, float width = 12.8f)
    {
        SceneObject eye = new("Camera") { Tag = "MainCamera" };
        eye.Transform.Position = new(0, 0, -10);
        Camera camera = eye.Add<Camera>();
        camera.Background = Color.Parse(background);
        eye.Add<ViewFit>().Size = new(width, 8);
        return camera;
    }
}
