using DezoApp;
using DezoCore.Scenes;
using DezoNavigation;
using DezoTouch;

namespace Desktop.Scenes;

/// <summary>
/// Balloons that hide each other, and a gift that opens in the scene and on a canvas. Each place has a button that leads to
/// the other: there through a fade, back through a hole that closes on the button's corner.
/// </summary>
public sealed class PlacesScene : Component
{
    const string Balloons = "content/workshop/Balloons.scene", Gifts = "content/workshop/Gifts.scene";

    /// <summary>How many seconds a place takes to be ready. One that comes at once would show nothing of the spinner.</summary>
    const float Wait = 3;

    public static PlacesScene Open()
    {
        DeveloperScenes.OpenScene("workshop", "Balloons");
        SceneObject home = new("places");
        home.KeepAcrossLoads();
        return home.Add<PlacesScene>();
    }

    protected override void Wake()
    {
        SceneNavigator navigator = SceneNavigator.Instance!;
        LeadOn(navigator.CurrentSceneController!);
        navigator.OnWillNavigateToScene += LeadOn;
    }

    static void LeadOn(SceneController place)
    {
        place.FindBelow<TouchAreaObserver>(includeInactive: true)!.TouchUpDelegate = Go;
        if (place is not IDelayableSceneController slow)
            return;
        float ready = Clock.Now + Wait;
        slow.IsReadyCheck += () => Clock.Now >= ready;
    }

    static void Go(TouchArea button, Touch touch)
    {
        SceneNavigator navigator = SceneNavigator.Instance!;
        bool isBack = navigator.CurrentScene == SceneMap.GetSceneReference(Gifts);
        SceneReference next = SceneMap.GetSceneReference(isBack ? Balloons : Gifts);
        if (!navigator.CanNavigateToScene(next))
            return;
        LoadingSpinner? spinner = LoadingSpinner.Create();
        spinner?.IsProgressTextEnabled = false;
        // In front of the transition, which covers everything else.
        spinner?.FindBelow<Camera>(includeInactive: true)?.Depth = 150;
        navigator.NavigateToScene(next, MakeTransition(), MakeTransition(), spinner, unloadCurrentScene: false, unloadUnusedAssets: false);

        SceneTransition? MakeTransition()
        {
            if (!isBack)
                return FadeTransition.Create();
            Vector3 corner = button.Camera!.SceneToViewport(button.Transform.Position);
            CircleWipeTransition? wipe = CircleWipeTransition.Create();
            wipe?.Focus = new(corner.X, corner.Y);
            return wipe;
        }
    }
}
