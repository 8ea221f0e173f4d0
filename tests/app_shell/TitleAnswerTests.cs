using DezoApp;
using DezoTouch;
using PaperTheatre;

namespace Tests.AppShell;

/// <summary>Whatever is in view on a title answers a finger, whatever else lies over it.</summary>
public abstract class TitleAnswerTests(Edition edition) : PackedGame(edition)
{
    /// <summary>Places in each direction where a finger tries, since others may stand before a part of it.</summary>
    const int Tries = 7;

    [Theory]
    [InlineData(1280, 800)]
    [InlineData(800, 1280)]
    [InlineData(2400, 1080)]
    public void All_that_is_in_view_answers(int width, int height)
    {
        DeviceProfile.Current.Screen.Resize(width, height);
        Until("the title can be touched", static () => Current is TitleSceneController && Navigator.IsReady
            && StandaloneStore.StandaloneStore.Facade is null or { IsBusy: false, IsShowing: true }, limit: 40);
        // What is let down is there, too.
        Tick(120);
        List<string> silent = [];
        foreach (TouchArea area in Current!.FindAllBelow<TouchArea>())
        {
            if (!area.TouchAnywhere && area.Find<TouchAnswer>() is not null && Answers(area) == false)
                silent.Add(area.Name);
        }
        Assert.Empty(silent);
    }

    [Fact]
    public void Nothing_is_cut_off_at_the_side()
    {
        Until("the title is there", static () => Current is TitleSceneController && Navigator.IsReady, limit: 40);
        Tick(120);
        const int Height = 360;
        HashSet<string> cut = [];
        for (int width = Height * 4 / 3; width <= Height * 32 / 9; width += 10)
        {
            DeviceProfile.Current.Screen.Resize(width, Height);
            Tick(2);
            cut.UnionWith(ScreenFit.FindHalfSeen(Current!));
        }
        Assert.Empty(cut);
    }

    /// <summary>Null for what lies beside the screen.</summary>
    bool? Answers(TouchArea area)
    {
        bool? answers = null;
        area.SceneObject.Add<TouchAreaObserver>().TouchDownDelegate = (_, _) => answers = true;
        Rect screen = new(default, new(DeviceProfile.Current.Screen.Width, DeviceProfile.Current.Screen.Height));
        for (int i = 0; i < Tries * Tries && answers != true; i++)
        {
            Vector2 part = new Vector2(i % Tries + 0.5f, i / Tries + 0.5f) / Tries * 2 - Vector2.One;
            Vector2 place = area.Camera!.SceneToScreen(area.Bounds.Center + area.Bounds.Extents * new Vector3(part, 0)).AsVector2();
            if (!screen.Contains(place))
                continue;
            answers ??= false;
            // A finger that is lifted could lead away from the title.
            Input.Post(new FingerInput(1, FingerPhase.Began, place));
            Tick();
            Input.Post(new FingerInput(1, FingerPhase.Cancelled, place));
            Tick();
        }
        return answers;
    }
}

public sealed class TheatreAnswerTests() : TitleAnswerTests(Edition.Theatre);

public sealed class MeadowEditionAnswerTests() : TitleAnswerTests(Edition.Meadow);
