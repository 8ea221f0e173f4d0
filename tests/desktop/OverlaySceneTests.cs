using DezoNavigation;
using DezoStore;
using Desktop.Scenes;
using Stagehand.UI;

namespace Tests.Desktop;

public sealed class OverlaySceneTests() : TestSession(TestWindow.Take())
{
    [Fact]
    public void A_page_opens_over_the_toys_and_closes_by_its_button_and_by_the_back_key()
    {
        OverlayScene scene = OverlayScene.Open();
        Tick(2);
        IPausableSceneController toys = (IPausableSceneController)SceneNavigator.Instance!.CurrentSceneController!;
        ICoordinatorRunner runner = scene.Layer.CoordinatorRunner!;
        foreach (bool byKey in (bool[])[false, true])
        {
            Tap(Scene.FindAllAnywhere<Button>().Single(static button => button.Name == "message"));
            Until("the page is open", () => runner is { IsOpen: true, IsBusy: false });
            Assert.True(toys.IsPaused);
            if (byKey)
                Input.Post(new KeyInput(KeyCode.Escape, true));
            else
                Tap(scene.Layer.RootViewController!.SceneObject.FindBelow<ErrorGenericView>()!.CloseButton!);
            Until("the page is closed", () => scene.Layer.IsReady);
            Input.Post(new KeyInput(KeyCode.Escape, false));
            Tick();
            Assert.False(toys.IsPaused);
        }
    }

    [Fact]
    public void Three_fingers_on_three_buttons_open_one_page()
    {
        OverlayScene scene = OverlayScene.Open();
        Tick(2);
        Button[] buttons = [.. Scene.FindAllAnywhere<Button>().Where(static button => button.Name is "update" or "share" or "gate")];
        foreach (FingerPhase phase in (FingerPhase[])[FingerPhase.Began, FingerPhase.Ended])
        {
            for (int i = 0; i < buttons.Length; i++)
                Input.Post(new FingerInput(i + 1, phase, PlaceOf(buttons[i])));
            Tick(3);
        }
        Until("a page is open", () => scene.Layer.CoordinatorRunner is { IsOpen: true, IsBusy: false });
        Assert.Empty(TakeLog());
        Assert.Single(scene.Layer.RootViewController!.SceneObject.FindAllBelow<AnimatedView>());
    }

    static Vector2 PlaceOf(Button button) => button.FindAbove<Canvas>()!.ToScreen(button.Transform.ToScenePoint(new(button.Transform.Rect.Center, 0)));

    void Tap(Button button)
    {
        Vector2 place = PlaceOf(button);
        Input.Post(new FingerInput(1, FingerPhase.Began, place));
        Tick(3);
        Input.Post(new FingerInput(1, FingerPhase.Ended, place));
        Tick();
    }
}
