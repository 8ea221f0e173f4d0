using Desktop.Scenes;

namespace Tests.Desktop;

public sealed class ForcesSceneTests() : TestSession(TestWindow.Take())
{
    [Fact]
    public void Arrows_show_how_animals_breathe_and_what_shakes_them_when_they_are_touched()
    {
        const string Breath = "#33384A", Push = "#D9583B";
        DeviceProfile.Current.Screen.Resize(640, 400);
        ForcesScene arrows = ForcesScene.Open();
        Tick(60);
        Assert.InRange(CountArrows(Breath), 100, int.MaxValue);
        Assert.Equal(0, CountArrows(Push));
        // While it still answers the first touch with its face, only its body has time for the next.
        for (int touch = 0; touch < 2; touch++)
        {
            Input.Post(new FingerInput(1, FingerPhase.Began, new(270, 105)));
            Tick(2);
            Input.Post(new FingerInput(1, FingerPhase.Ended, new(270, 105)));
            Tick(touch == 0 ? 28 : 5);
        }
        Assert.InRange(CountArrows(Push), 100, int.MaxValue);

        int CountArrows(string ink)
        {
            Session.Picture.DrawFrame();
            int all = Count(ink);
            arrows.IsEnabled = false;
            Session.Picture.DrawFrame();
            arrows.IsEnabled = true;
            return all - Count(ink);
        }
    }

    int Count(string ink) => Session.Picture.Capture().GetPixels().Count(pixel => pixel == (Color32)Color.Parse(ink));
}
