using DezoApp;
using DezoTouch;
using PaperTheatre;

namespace Tests.AppShell;

/// <summary>Whatever is in view on a title answers a finger, whatever else lies over it.</summary>
public abstract class TitleAnswerTests(Edition edition) : PackedGame(edition)
{
    /// <summary>Places in each direction where a finger tries, since others may stand before a part of it.</summary>
    const int Tries = 7;

    /// <summary>The same where their share counts, and the least share. Touch areas are boxes, and take a corner of whatever stands beside them.</summary>
    const int ManyTries = 20;
    const float LeastShare = 0.7f;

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
        MeshRenderer[] drawn = FindDrawn();
        foreach (TouchArea area in Current!.FindAllBelow<TouchArea>())
        {
            if (!area.TouchAnywhere && area.Find<TouchAnswer>() is not null && Answers(area, drawn) == false)
                silent.Add(area.Name);
        }
        Assert.Empty(silent);
    }

    /// <summary>A finger on a bear's cheek means the bear, and not the house behind it.</summary>
    [Fact]
    public void A_finger_gets_what_it_sees()
    {
        Until("the title can be touched", static () => Current is TitleSceneController && Navigator.IsReady, limit: 40);
        Tick(120);
        MeshRenderer[] drawn = FindDrawn();
        List<string> wrong = [];
        foreach (TouchArea area in Current!.FindAllBelow<TouchArea>().Where(static area => !area.TouchAnywhere && area.Find<TouchAnswer>() is not null))
        {
            Bounds box = area.Bounds;
            List<TouchArea?> takers = [];
            for (int i = 0; i < ManyTries * ManyTries; i++)
            {
                Vector3 place = box.Center + box.Extents * new Vector3(PartOf(i, ManyTries), 0);
                if (FindSeen(drawn, place) == area)
                    takers.Add(FindTaker(area.Camera!.SceneToScreen(place)));
            }
            if (takers.Count(taker => taker == area) < LeastShare * takers.Count)
                wrong.Add($"Fingers on the {area.Name} get: {string.Join(", ", takers.Select(static taker => taker?.Name).Distinct())}");
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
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

    /// <summary>A place of a grid in a box, from its middle and as a part of its extents.</summary>
    static Vector2 PartOf(int place, int tries) => new Vector2(place % tries + 0.5f, place / tries + 0.5f) / tries * 2 - Vector2.One;

    /// <summary>All that is drawn on the title, from the back to the front.</summary>
    static MeshRenderer[] FindDrawn() =>
        [.. Current!.FindAllBelow<MeshRenderer>().Where(static part => part.IsVisible && part.SharedMaterial is not null).OrderByDescending(static part => part.Transform.Position.Z)];

    /// <summary>What can be touched of the foremost thing that is drawn at a place.</summary>
    static TouchArea? FindSeen(MeshRenderer[] drawn, Vector3 place) => Array.FindLast(drawn, part => Shows(part, place))?.FindAbove<TouchArea>();

    static bool Shows(MeshRenderer part, Vector3 place) =>
        part.Find<MeshFilter>()?.SharedMesh is { } mesh && mesh.IsHitBy(new Ray(place with { Z = -1000 }, Vector3.UnitZ), part.Transform.LocalToScene, 2000, out _);

    static TouchArea? FindTaker(Vector3 screenPlace) =>
        TouchDispatcher.Instance!.SingleTouchHandler.Bindings.Select(static binding => binding.Observer).OfType<TouchArea>().FirstOrDefault(area => area.HitTest(screenPlace));

    /// <summary>Null for what lies beside the screen, or behind something else.</summary>
    bool? Answers(TouchArea area, MeshRenderer[] drawn)
    {
        bool? answers = null;
        area.SceneObject.Add<TouchAreaObserver>().TouchDownDelegate = (_, _) => answers = true;
        Rect screen = new(default, new(DeviceProfile.Current.Screen.Width, DeviceProfile.Current.Screen.Height));
        for (int i = 0; i < Tries * Tries && answers != true; i++)
        {
            Vector3 spot = area.Bounds.Center + area.Bounds.Extents * new Vector3(PartOf(i, Tries), 0);
            Vector2 place = area.Camera!.SceneToScreen(spot).AsVector2();
            if (!screen.Contains(place) || FindSeen(drawn, spot) != area)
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
