using DezoApp;
using DezoApp.Project;
using PaperTheatre;
using Quillory;
using Quillory.Actions.Concrete;
using Quillory.Actions.Traps;
using Quillory.Players;
using Tests.AppShell;

namespace Tests.FlyingGame;

/// <summary>A season as it is packed, with all that is in it.</summary>
public abstract class PackedSeason : PackedGame
{
    protected static GameController Season => (GameController)Current!;
    protected static PlayerController Flyer => Season.PlayerController!;
    protected static Camera Eye => Season.CameraController!.Camera!;
    protected static bool IsFree => Flyer.State is PlayerState.Idle or PlayerState.Move;

    /// <param name="meanwhile">What the child does while the season comes.</param>
    protected void Open(string button, Action? meanwhile = null)
    {
        Beginning.OpenTitle("sky");
        Until("the menu is there", static () => Navigator is { State: ProjectNavigatorState.Content, IsReady: true } && Current is MenuSceneController);
        Tick(30);
        Tap(button);
        Tick(2);
        meanwhile?.Invoke();
        Until("the season has begun", static () => Current is GameController { HomeButton.State: HomeButton.States.Showing });
    }

    /// <summary>A tap calls the flyer out of its house.</summary>
    protected static void CallOut()
    {
        if (Season.FindBelow<HouseController>() is not { State: TrapState.Done, HoldsPlayer: true })
            return;
        Point(FingerPhase.Began, new(10, 10));
        Point(FingerPhase.Ended, new(10, 10));
    }

    protected void UntilOut() => Until("the flyer has left its house", static () =>
    {
        CallOut();
        return Flyer.State == PlayerState.Idle;
    });

    /// <summary>Puts a finger on the screen, moves it or lifts it, in pixels.</summary>
    protected static void Point(FingerPhase phase, Vector2 place, int finger = 1) => Input.Post(new FingerInput(finger, phase, place));

    /// <summary>Whether a mesh is drawn at a place in the scene, as seen from the front.</summary>
    protected static bool Covers(MeshRenderer renderer, Vector3 place)
    {
        Bounds box = renderer.Bounds;
        if (place.X < box.Min.X || place.X > box.Max.X || place.Y < box.Min.Y || place.Y > box.Max.Y || renderer.Find<MeshFilter>()?.SharedMesh is not { } mesh)
            return false;
        Vector2 at = renderer.Transform.ToLocalPoint(place).AsVector2();
        Vector3[] vertices = mesh.Vertices.ToArray();
        Color32[] colours = mesh.Colors.ToArray();
        return mesh.Indices.ToArray().Chunk(3).Any(corners => colours[corners[0]].A > 128
            && corners.Select((corner, i) => MathF.Sign(SideOf(vertices[corner].AsVector2(), vertices[corners[(i + 1) % 3]].AsVector2()))).Distinct().Count() == 1);

        float SideOf(Vector2 from, Vector2 to) => (to.X - from.X) * (at.Y - from.Y) - (to.Y - from.Y) * (at.X - from.X);
    }
}
