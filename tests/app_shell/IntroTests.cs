using DezoApp;
using DezoAudio;
using DezoMesh;
using DezoNavigation;
using PaperTheatre;

namespace Tests.AppShell;

/// <summary>The film with which a packed game begins.</summary>
public abstract class IntroTests : TestSession
{
    protected IntroTests(Edition edition) : base(TestWindow.Take(), Path.Combine(AppContext.BaseDirectory, "content")) => Beginning.Run(edition);

    static SceneController? Current => SceneNavigator.Instance?.CurrentSceneController;

    [Theory]
    [InlineData(640, 400)]
    [InlineData(720, 360)]
    [InlineData(800, 360)]
    public void It_becomes_the_title_without_a_seam(int width, int height)
    {
        DeviceProfile.Current.Screen.Resize(width, height);
        Until("the film has begun", () => Current is IntroSceneController);
        MeshAnimator film = ((IntroSceneController)Current!).IntroAnimator!;
        Assert.InRange(film.Duration, 3, 4.01f);
        // The others needn't be drawn, which takes longer than to play them.
        Session.Picture.DrawsScreen = false;
        Until("its last frame comes next", () => film.CurrentIndex == film.LastIndex - 1, limit: 5);
        Session.Picture.DrawsScreen = true;
        Until("its last frame is shown", () => film.CurrentIndex == film.LastIndex, limit: 0.1f);

        Color32[] end = [.. Session.Picture.Capture().GetPixels()];
        Until("the title is there", () => Current is TitleSceneController, limit: 0.2f);
        int changed = end.Zip(Session.Picture.Capture().GetPixels()).Count(static pair => Differs(pair.First, pair.Second));
        Assert.True(changed < end.Length / 1000, $"{changed} of {end.Length} pixels change when the title begins. What it shows first has to be drawn in the last frame of the film, too.");
        Tick(3);
        Assert.Equal(1, AudioManager.Instance!.Volume);
        Assert.Superset(new HashSet<string> { "intro-jingle", "title" }, Scene.FindAllAnywhere<SoundSource>()
            .Where(static sound => sound.IsPlaying).Select(static sound => sound.Clip!.Name).ToHashSet());
    }

    /// <summary>More than rounding does.</summary>
    static bool Differs(Color32 a, Color32 b) => Math.Max(Math.Abs(a.R - b.R), Math.Max(Math.Abs(a.G - b.G), Math.Abs(a.B - b.B))) > 12;
}

public sealed class TheatreIntroTests() : IntroTests(Edition.Theatre);

public sealed class MeadowEditionIntroTests() : IntroTests(Edition.Meadow);
