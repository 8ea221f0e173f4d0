using DezoCore.Scenes;
using DezoMesh;
using DezoNavigation;
using DezoTouch;
using Desktop.Scenes;

namespace Tests.Desktop;

public sealed class PlacesSceneTests : TestSession
{
    static readonly Color32 s_Sky = (Color32)Color.Parse("#BFE3E6"), s_Rose = (Color32)Color.Parse("#F2C9B8");

    public PlacesSceneTests() : base(TestWindow.Take())
    {
        DeviceProfile.Current.Screen.Resize(64, 40);
        PlacesScene.Open();
        Tick(2);
    }

    static SceneController Place => SceneNavigator.Instance!.CurrentSceneController!;

    void Touch(Vector3 place)
    {
        Vector3 at = Camera.Main!.SceneToScreen(place);
        Input.Post(new FingerInput(1, FingerPhase.Began, new(at.X, at.Y)));
        Tick();
    }

    void LetGo()
    {
        Input.Post(new FingerInput(1, FingerPhase.Ended, default));
        Tick();
    }

    void Go()
    {
        Touch(Place.FindBelow<TouchAreaObserver>()!.Transform.Position);
        LetGo();
    }

    /// <summary>What is seen in the upper left corner until the next place is there: the sky, the rose of the gifts, or neither.</summary>
    string Travel()
    {
        Go();
        string seen = "";
        Until("the next place is there", () =>
        {
            Color32 corner = Session.Picture.Capture().GetPixels()[^64];
            string what = corner == s_Sky ? "sky." : corner == s_Rose ? "rose." : "covered.";
            seen += seen.EndsWith(what) ? "" : what;
            return SceneNavigator.Instance!.IsReady;
        });
        return seen;
    }

    [Fact]
    public void A_way_leads_there_and_back_without_a_flash_of_either_place()
    {
        Assert.Equal("sky.covered.rose.", Travel());
        Assert.Equal("rose.covered.sky.", Travel());
        Assert.Equal("content/workshop/Gifts.scene", SceneMap.GetAssetPath(SceneNavigator.Instance!.PreviousScene.Guid!));
    }

    [Fact]
    public void The_balloon_in_front_is_touched()
    {
        TouchArea red = Place.FindAllBelow<TouchArea>().Single(static area => area.Name == "red"), yellow = Place.FindAllBelow<TouchArea>().Single(static area => area.Name == "yellow");
        Touch((red.Transform.Position + yellow.Transform.Position) / 2);
        Assert.Equal(red, TouchDispatcher.Instance!.SingleTouchHandler.Bindings.Single(static binding => binding.Touches.Count > 0).Observer);
        LetGo();
    }

    [Fact]
    public void A_flip_book_looks_the_same_on_a_canvas_and_rings_as_it_opens()
    {
        DeviceProfile.Current.Screen.Resize(640, 400);
        Session.Picture.DrawsScreen = false;
        Tick();
        Go();
        Until("the gifts are there", static () => Place.Name == "gifts" && SceneNavigator.Instance!.IsReady);
        MeshAnimator[] gifts = Place.FindAllBelow<MeshAnimator>();
        Assert.Equal([typeof(MeshAnimatorLayer), typeof(MeshAnimatorCanvasLayer)], gifts.Select(static gift => gift.Layers[2]!.GetType()));
        Until("it is closed", () => gifts[0].CurrentIndex == 0);
        using SoundRecording ears = new(Session);
        Until("it opens", () => gifts[0].CurrentIndex == 6);
        Session.Picture.DrawsScreen = true;
        Tick();
        Assert.Equal("chime-star-1", Assert.Single(ears.Heard).Clip);

        Color32[] picture = Session.Picture.Capture().GetPixels();
        int different = 0;
        for (int y = 110; y < 400; y++)
        {
            // Above the button. The panels are 5.8 units apart, and a unit has 50 pixels.
            for (int x = 60; x < 290; x++)
                different += picture[y * 640 + x] == picture[y * 640 + x + 290] ? 0 : 1;
        }
        Assert.InRange(different, 0, 100);
    }
}
