/*
 * Opens the app's content bundle and runs the fade and the circle wipe from it over a blue camera.
 * Counting blue pixels tells how much is uncovered: all of them before the transition runs, none
 * when it has ended. Without the bundle, creating a fade must give null and one message in the
 * log.
 */
using DezoNavigation;

namespace Tests.Navigation;

/// <summary>The transitions that the game ships with.</summary>
public sealed class TransitionTemplateTests : TestSession
{
    readonly Bundle m_App;

    public TransitionTemplateTests() : base(TestWindow.Take())
    {
        m_App = Bundle.Open(Path.Combine(AppContext.BaseDirectory, "content", "app"));
        Assets.Add(m_App);
        DeviceProfile.Current.Screen.Resize(160, 100);
        new SceneObject("camera").Add<Camera>().Background = new(0, 0, 1);
    }

    public override void Dispose()
    {
        base.Dispose();
        m_App.Dispose();
    }

    /// <summary>
    /// A pixel of pure blue has 255 against 0 and counts; a grey one has equal channels and
    /// doesn't.
    /// </summary>
    int CountBlue() => Session.Picture.Capture().GetPixels().Count(static pixel => pixel.B > pixel.R + 100);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void They_cover_the_whole_screen(bool isWipe)
    {
        SceneTransition? transition = isWipe ? CircleWipeTransition.Create() : FadeTransition.Create();
        Assert.NotNull(transition);
        SceneTransition? named = SceneTransition.Create(transition.Name);
        Assert.Equal((transition.GetType(), transition.Name, false), (named?.GetType(), named?.Name, named?.SceneObject.IsActive));
        transition.Direction = SceneTransition.Directions.Out;
        Tick();
        // 160 by 100 pixels, the size set in the constructor.
        Assert.Equal(16000, CountBlue());
        Routine run = transition.StartRoutine(transition.Run())!;
        Until("it has ended", () => run.HasEnded, limit: 1);
        Assert.Equal(0, CountBlue());

        Assets.Remove(m_App);
        Assert.Null(FadeTransition.Create());
        Assert.Contains("FadeTransition", Assert.Single(TakeLog()));
    }
}
