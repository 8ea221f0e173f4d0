using DezoApp;
using DezoMesh;
using DezoNavigation;
using PaperTheatre;

namespace Tests.AppShell;

/// <summary>The film's way into the title, on screens of every shape.</summary>
public abstract class FilmEndTests(Edition? edition) : PackedGame(edition, TestWindow.Take())
{
    /// <summary>How much of all light may change from one picture to the next, from 0 to 1.</summary>
    const float Most = 0.02f;

    [Theory]
    [InlineData(128, 80)]
    [InlineData(96, 100)]
    [InlineData(80, 128)]
    [InlineData(80, 128, true)]
    public void No_picture_is_suddenly_another(int width, int height, bool isSkipped = false)
    {
        DeviceProfile.Current.Screen.Resize(width, height);
        Until("the film has begun", static () => Current is IntroSceneController);
        MeshAnimator film = ((IntroSceneController)Current!).IntroAnimator!;
        Tick(20);
        if (isSkipped)
            Tap("camera");
        else
            film.Play(film.LastIndex - 5);
        Tick(2);

        Color32[] before = Session.Picture.Capture().GetPixels();
        float most = 0;
        for (int left = 40; left > 0; left -= Current is IntroSceneController || !SceneNavigator.Instance!.IsReady ? 0 : 1)
        {
            Tick();
            Color32[] now = Session.Picture.Capture().GetPixels();
            int change = now.Zip(before, static (a, b) => Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G) + Math.Abs(a.B - b.B)).Sum();
            most = Math.Max(most, change / (3f * 255 * now.Length));
            before = now;
        }
        Assert.InRange(most, 0, Most);
    }
}

public sealed class TheatreFilmEndTests() : FilmEndTests(null);

public sealed class MeadowFilmEndTests() : FilmEndTests(Edition.Meadow);
