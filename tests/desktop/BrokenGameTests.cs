using Desktop;

namespace Tests.Desktop;

public sealed class BrokenGameTests() : TestSession(TestWindow.Take())
{
    [Theory]
    [InlineData(400, 180)]
    [InlineData(180, 320)]
    public void Without_any_content_there_is_a_picture_and_a_touch_leads_on(int width, int height)
    {
        DeviceProfile.Current.Screen.Resize(width, height);
        BrokenGame game = BrokenGame.Show();
        Tick(2);
        Color32[] seen = [.. Session.Picture.Capture().GetPixels()];
        // It is whole, and nobody sees where it ends.
        Assert.All(Enumerable.Range(0, width), x => Assert.Equal((seen[0], seen[0]), (seen[x], seen[^(x + 1)])));
        Assert.Contains(seen, static pixel => pixel.R > 230 && pixel.B < 100);

        Touch(1);
        Assert.False(game.IsOver);
        Tick(60);
        Touch(2);
        Assert.True(game.IsOver);
    }

    void Touch(int finger)
    {
        Input.Post(new FingerInput(finger, FingerPhase.Began, new(50, 50)));
        Tick();
        Input.Post(new FingerInput(finger, FingerPhase.Ended, new(50, 50)));
        Tick();
    }
}
