/*
 * Shows the picture that stands in for a game without content, in a wide and a tall window, and
 * checks its edges and how a touch ends it. Touch sends a press and a release by mouse or finger,
 * each in a tick of its own.
 */
using Desktop;

namespace Tests.Desktop;

public sealed class BrokenGameTests() : TestSession(TestWindow.Take())
{
    [Theory]
    [InlineData(400, 180, true)]
    [InlineData(180, 320, false)]
    public void Without_any_content_there_is_a_picture_and_a_touch_leads_on(int width, int height, bool isMouse)
    {
        DeviceProfile.Current.Screen.Resize(width, height);
        BrokenGame game = BrokenGame.Show();
        Tick(2);
        // The first and last rows are compared with the first pixel, as they have to be of one
        // colour.
        Color32[] seen = [.. Session.Picture.Capture().GetPixels()];
        // It is whole, and nobody sees where it ends.
        Assert.All(Enumerable.Range(0, width), x => Assert.Equal((seen[0], seen[0]), (seen[x], seen[^(x + 1)])));
        Assert.Contains(seen, static pixel => pixel.R > 230 && pixel.B < 100);

        Touch(isMouse);
        // A touch right after the start is ignored; the same touch 60 ticks later leads on.
        Assert.False(game.IsOver);
        Tick(60);
        Touch(isMouse);
        Assert.True(game.IsOver);
    }

    void Touch(bool isMouse)
    {
        foreach (FingerPhase phase in (FingerPhase[])[FingerPhase.Began, FingerPhase.Ended])
        {
            if (isMouse)
                Input.Post(new MouseInput(new(50, 50), phase == FingerPhase.Began));
            else
                Input.Post(new FingerInput(1, phase, new(50, 50)));
            Tick();
        }
    }
}
