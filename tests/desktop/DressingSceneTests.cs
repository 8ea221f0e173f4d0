using Desktop.Scenes;
using DezoCrew.Creator.Views;
using DezoCrew.Creator.Views.Controls;

namespace Tests.Desktop;

public sealed class DressingSceneTests : TestSession
{
    public DressingSceneTests()
    {
        DeviceProfile.Current.Screen.Resize(1280, 800);
        DressingScene.Open();
        Tick(60);
    }

    /// <summary>From the upper left corner of the screen.</summary>
    void Finger(FingerPhase phase, float x, float y, int finger = 1)
    {
        Input.Post(new FingerInput(finger, phase, new(x, 800 - y)));
        Tick();
    }

    void Tap(float x, float y)
    {
        Finger(FingerPhase.Began, x, y);
        Finger(FingerPhase.Ended, x, y);
        Tick(60);
    }

    T In<T>(string page) where T : class => Scene.FindAllAnywhere<WaypointMover>().Single(mover => mover.Name == page).FindBelow<T>()!;

    bool IsShown(string page) => Scene.FindAllAnywhere<WaypointMover>().Single(mover => mover.Name == page).IsAtWaypoint(1);

    /// <summary>Its icons can be pushed like the rest of the wheel, and a push is no tap.</summary>
    [Fact]
    public void The_wheel_is_turned_by_its_icons_and_opened_by_a_tap()
    {
        WheelView wheel = In<WheelView>("hub");
        Finger(FingerPhase.Began, 980, 540);
        for (int i = 1; i <= 5; i++)
            Finger(FingerPhase.Moved, 980 - 10 * i, 540 - 50 * i);
        Finger(FingerPhase.Ended, 930, 290);
        Assert.True(wheel.Velocity < -5);
        Until("the wheel rests", () => wheel.Signal!.Context is null);
        Assert.True(IsShown("hub"));
        wheel.SetSelectedObject(wheel.FindAllBelow<WheelElement>(includeInactive: true)[0].Element, isAnimated: false);
        Tick();
        Tap(940, 400);
        Assert.False(IsShown("hub"));
        Tap(75, 75);
        Assert.True(IsShown("hub"));
    }

    /// <summary>Below its window, the list has more of them.</summary>
    [Fact]
    public void Only_voices_that_are_seen_can_be_tapped()
    {
        Tap(980, 260);
        AudioVisualizer bars = In<AudioVisualizer>("voice");
        Tap(770, 720);
        Assert.False(bars.IsActive);
        Finger(FingerPhase.Began, 770, 400);
        Finger(FingerPhase.Ended, 770, 400);
        Assert.True(bars.IsActive);
        Assert.Equal(1, In<ScrollView>("voices").SelectedIndex);
    }

    [Fact]
    public void A_gift_is_opened_before_the_step_and_stays_open_when_it_is_left_meanwhile()
    {
        HubIconGift gift = In<WheelView>("hub").FindAllBelow<HubIconGift>().Single(static gift => gift.SceneObject.Parent!.Name == "head");
        Assert.True(gift.IsVisible);
        Assert.False(gift.HubIconToReveal!.IsActive);
        Finger(FingerPhase.Began, 1085, 645);
        Finger(FingerPhase.Ended, 1085, 645);
        Tick(10);
        Assert.True(gift.IsVisible && IsShown("hub"));
        gift.SceneObject.IsActive = false;
        gift.SceneObject.IsActive = true;
        Assert.True(!gift.IsVisible && gift.HubIconToReveal.IsActive);
        Tap(1085, 645);
        Assert.False(IsShown("hub"));
    }

    [Fact]
    public void Two_hands_pull_the_list_and_turn_the_colours()
    {
        Tap(940, 400);
        ScrollView list = In<ScrollView>("options");
        ChosenColor knob = In<ChosenColor>("colours");
        Color before = knob.Sample!.Color;
        float start = list.ScrollPosition;
        Finger(FingerPhase.Began, 770, 500);
        Finger(FingerPhase.Began, 1000, 400, finger: 2);
        for (int i = 1; i <= 10; i++)
        {
            Input.Post(new FingerInput(2, FingerPhase.Moved, new(1000, 400 + 10 * i)));
            Finger(FingerPhase.Moved, 770, 500 - 20 * i);
        }
        Assert.InRange(list.ScrollPosition - start, 1.5f, 2.1f);
        Assert.NotEqual(before, knob.Sample.Color);
        Assert.Equal(In<WheelView>("colours").SelectedGameObject!.Find<ColorSample>()!.Color, knob.Sample.Color);
    }

    [Fact]
    public void A_wheel_that_runs_under_a_list_that_is_pulled_costs_no_memory()
    {
        Tap(940, 400);
        Finger(FingerPhase.Began, 770, 400);
        WheelView wheel = In<WheelView>("colours");
        AssertCostsNoMemory(() =>
        {
            if (Math.Abs(wheel.Velocity) < 2)
                Push();
            for (int i = 0; i < 10; i++)
                Finger(FingerPhase.Moved, 770, 400 - 5 * i);
        });

        void Push()
        {
            Finger(FingerPhase.Began, 1000, 300, finger: 2);
            for (int i = 1; i <= 5; i++)
                Finger(FingerPhase.Moved, 1000, 300 + 40 * i, finger: 2);
            Finger(FingerPhase.Ended, 1000, 500, finger: 2);
        }
    }
}
