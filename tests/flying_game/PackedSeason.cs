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

    protected void Open(string button)
    {
        Beginning.OpenTitle("sky");
        Until("the menu is there", static () => Navigator is { State: ProjectNavigatorState.Content, IsReady: true } && Current is MenuSceneController);
        Tick(30);
        Tap(button);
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
}
