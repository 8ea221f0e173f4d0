using DezoApp;
using DezoApp.Project;
using DezoNavigation;
using DezoTouch;
using PaperTheatre;

namespace Tests.AppShell;

/// <summary>The game as it is packed, played by a finger.</summary>
public abstract class PackedGame : TestSession
{
    protected PackedGame(Edition? edition = null, GraphicsDevice? graphics = null, string? dataFolder = null) : base(graphics, Path.Combine(AppContext.BaseDirectory, "content"), dataFolder) =>
        Beginning.Run(edition);

    public override void Dispose()
    {
        AssertQuiet();
        base.Dispose();
    }

    /// <summary>Only bundles that go say so.</summary>
    protected void AssertQuiet() => Assert.All(TakeLog(), static text => Assert.Contains("AssetBundleReference.Dispose()", text));

    /// <summary>The ways to all that a child sees: for <see cref="Follow"/>.</summary>
    public static TheoryData<string[]> Everywhere =>
    [
        [""], ["meadow"], ["friends"], ["friends", "cabin-star"], ["sky"], ["sky", "menu-spring"], ["sky", "menu-winter"], ["painting"],
    ];

    protected static SceneController? Current => SceneNavigator.Instance?.CurrentSceneController;
    protected static ProjectNavigator Navigator => ProjectNavigator.Instance!;

    /// <summary>On the screen: a little above where the part stands, or below where it hangs.</summary>
    protected static Vector2 PlaceOf(string part)
    {
        Transform target = Current!.FindAllBelow<Transform>().First(transform => transform.Name == part);
        Camera camera = target.Root.FindAllBelow<Camera>().MinBy(camera => Vector3.Distance(camera.Transform.Position, target.Position))!;
        Vector3 place = target.Position, above = new(0, 0.3f, 0);
        bool hangs = target.Find<TouchArea>() is { TouchAnywhere: false } area && area.Bounds.Max.Y < (place + above).Y;
        return camera.SceneToScreen(hangs ? place - above : place + above).AsVector2();
    }

    protected void Tap(string part, int heldFor = 4, int finger = 1)
    {
        Vector2 place = PlaceOf(part);
        Input.Post(new FingerInput(finger, FingerPhase.Began, place));
        Tick(heldFor);
        Input.Post(new FingerInput(finger, FingerPhase.Ended, place));
        Tick();
    }

    /// <param name="way">The title's name, if any, and what is touched there.</param>
    protected void Follow(ReadOnlySpan<string> way)
    {
        string title = way[0];
        if (title != "")
            Beginning.OpenTitle(title);
        Until("it is open", () => Current is { IsReady: true } && Navigator.IsReady && (title == "" ? Current is HubSceneController : Navigator.State == ProjectNavigatorState.Content), limit: 20);
        Tick(60);
        foreach (string part in way[1..])
        {
            SceneController before = Current!;
            Tap(part);
            Until("it has led on", () => Current is { IsReady: true } now && now != before && Navigator.IsReady, limit: 20);
            Tick(120);
        }
    }

    protected void UntilTitle(float limit) => Until("the title can be touched", () => Current is HubSceneController && Navigator.IsReady, limit);
}
