/*
 * Navigates between a red and a blue scene and judges the result by the pixels on the screen, by
 * who hears of touches and by the ranks of layers. The constructor stores both scenes and starts
 * with the red one, and most tests then send the navigator to the blue one. MakeFade and MakeWipe
 * build covers by hand, and Look measures how much of either scene shows through them. Each
 * navigation runs over several frames, so the tests tick until the navigator is ready or no longer
 * busy.
 */
using DezoCore.Depth;
using DezoCore.Scenes;
using DezoNavigation;
using DezoNavigation.Depth;
using DezoTouch;
using DezoTouch.Depth;

namespace Tests.Navigation;

/// <summary>Scenes that change places before a camera: a red one makes way for a blue one.</summary>
public sealed partial class TransitionTests : TestSession
{
    readonly StoredContent m_Content;

    public TransitionTests() : base(TestWindow.Take())
    {
        DeviceProfile.Current.Screen.Resize(160, 90);
        m_Content = new(["red", "blue"]);
        StoreScene("red", new(1, 0, 0));
        StoreScene("blue", new(0, 0, 1));
        // Comes last, since the plan asks for the red scene by its name and it has to be stored by
        // then.
        new StartPlan { FirstScene = "red" }.Run();
    }

    static SceneNavigator Navigator => SceneNavigator.Instance!;

    internal sealed class Controller : SceneController;

    void StoreScene(string name, Color color)
    {
        SceneObject content = Author.Object(name);
        Author.Add<Camera>(content).Background = color;
        Author.Add<Controller>(content);
        m_Content.PutScene(name, content);
    }

    static FadeTransition MakeFade()
    {
        FadeTransition fade = new SceneObject("fade").Add<FadeTransition>();
        fade.Duration = 0.25f;
        fade.Layer = 1;
        fade.CameraDepth = 100;
        // A grey with equal channels, which Look counts as neither red nor blue.
        fade.Material = new Material(Shaders.OneColor) { Color = new(0.2f, 0.2f, 0.2f) };
        return fade;
    }

    /// <summary>
    /// The camera of the wipe draws layer 1 only, which is where its fill lies.
    /// </summary>
    static CircleWipeTransition MakeWipe()
    {
        CircleWipeTransition wipe = new SceneObject("wipe").Add<CircleWipeTransition>();
        wipe.Duration = 0.25f;
        // The corner whose pixel SeesFocus reads.
        wipe.Focus = new(1, 0);
        wipe.Delay = 0.1f;
        Camera camera = new SceneObject("camera", wipe.SceneObject).Add<Camera>();
        camera.Clear = CameraClear.Masks;
        camera.Layers = 1u << 1;
        camera.Depth = 100;
        SceneObject fill = new("fill", wipe.SceneObject) { Layer = 1 };
        fill.Add<MeshFilter>();
        fill.Add<MeshRenderer>().SharedMaterial = new Material(Shaders.OneColor);
        (wipe.CameraTransform, wipe.FillTransform) = (camera.Transform, fill.Transform);
        return wipe;
    }

    /// <summary>How much of each scene's colour is on the screen, from 0 to 1.</summary>
    (float Red, float Blue) Look()
    {
        // Adds up by how much one channel exceeds the other, so grey adds nothing. A picture full
        // of (153, 26, 26) gives 127 / 255 for red, about 0.5, and 0 for blue.
        Color32[] pixels = Session.Picture.Capture().GetPixels();
        int red = 0, blue = 0;
        foreach (Color32 pixel in pixels)
        {
            red += Math.Max(0, pixel.R - pixel.B);
            blue += Math.Max(0, pixel.B - pixel.R);
        }
        return (red / 255f / pixels.Length, blue / 255f / pixels.Length);
    }

    /// <summary>In the corner on which the wipes close, and from which they open.</summary>
    bool SeesFocus()
    {
        Texture seen = Session.Picture.Capture();
        // The last pixel of the first row. Red and blue differ there as long as a scene shows, and
        // are equal under a grey cover.
        Color32 corner = seen.GetPixels()[seen.Width - 1];
        return corner.R != corner.B;
    }

    [Theory]
    [InlineData("fade", false)]
    [InlineData("fade", true)]
    [InlineData("wipe", false)]
    [InlineData("wipe", true)]
    public void One_scene_goes_and_the_other_comes_without_a_flash(string kind, bool isLoadedBefore)
    {
        SceneReference blue = new("blue");
        // With the scene loaded beforehand the navigator finds it ready; otherwise it has to load
        // it while the cover is closed or closing.
        if (isLoadedBefore)
        {
            Navigator.LoadScene(blue);
            Until("the scene is loaded", () => Navigator.SceneIsLoaded(blue));
        }
        Tick();
        Assert.Equal((1, 0), Look());
        SceneTransition transitionOut = kind == "fade" ? MakeFade() : MakeWipe(), transitionIn = kind == "fade" ? MakeFade() : MakeWipe();
        Navigator.NavigateToScene(blue, transitionOut, transitionIn, null, false, false);

        // Starts with the picture just asserted, so that the first frame of the navigation is
        // compared with it too.
        List<(float Red, float Blue)> seen = [(1, 0)];
        while (Navigator.IsBusy)
        {
            Tick();
            seen.Add(Look());
            // Below 0.002, which is about 29 of the 14400 pixels, too little is left to ask where
            // it is.
            Assert.True(seen[^1].Red + seen[^1].Blue < 0.002f || SeesFocus(), "what is left of a scene is elsewhere");
            Assert.True(seen.Count < 200, "the navigation ends");
        }
        Assert.Equal((0, 1), seen[^1]);
        // At least one frame is covered completely, which is when the scenes can change places.
        Assert.Contains((0, 0), seen);
        // From frame to frame red may only shrink and blue only grow, and no frame may show both.
        // A single frame of the wrong scene breaks one of these rules.
        Assert.All(seen.Zip(seen.Skip(1)), step =>
        {
            Assert.True(step.Second.Red <= step.First.Red && step.Second.Blue >= step.First.Blue, $"{step.First} is followed by {step.Second}");
            Assert.True(step.Second.Red == 0 || step.Second.Blue == 0, $"both scenes are seen: {step.Second}");
        });
        // Covering and uncovering take their time, a quarter of a second each.
        Assert.InRange(seen.Count(frame => frame is not ((1, 0) or (0, 0) or (0, 1))), 20, 32);
        // One frame more, in case something flashes up after the navigator has finished.
        Tick();
        Assert.Equal((0, 1), Look());
        Assert.Empty(Navigator.Transform.Children);
    }

    sealed class Touched : ISingleTouchObserver
    {
        public int Count { get; private set; }

        /// <summary>
        /// The count is raised first, so this returns true each time and claims the touch.
        /// </summary>
        public bool OnTouchBegan(Touch touch) => ++Count > 0;
        public void OnTouchMoved(Touch touch) { }
        public void OnTouchEnded(Touch touch) { }
        public void OnTouchCancelled(Touch touch) { }
    }

    [Theory]
    [InlineData("fade")]
    [InlineData("wipe")]
    public void Nobody_touches_a_scene_that_still_waits_behind_its_cover(string kind)
    {
        Touched touched = new();
        TouchDispatcher.Instance!.Add(touched);
        // Differs from 0, so the test also fails if the event never comes.
        int whileWaiting = -1;
        Navigator.OnWillNavigateToScene += _ =>
        {
            // Pressed inside the event, while the new scene is there but still waits.
            Press();
            whileWaiting = touched.Count;
        };
        Navigator.NavigateToScene(new("blue"), kind == "fade" ? MakeFade() : MakeWipe(), kind == "fade" ? MakeFade() : MakeWipe(), null, false, false);
        Until("the scene is there", () => Navigator.IsReady);
        Assert.Equal(0, whileWaiting);
        Tick();
        Press();
        // Exactly one: the press from behind the cover isn't delivered later either.
        Assert.Equal(1, touched.Count);

        // Goes straight to the dispatcher instead of through the input, so both phases are over
        // when it returns. The same touch is used for both, which makes the second the end of the
        // first.
        static void Press()
        {
            Touch touch = new() { Identifier = 5, Phase = TouchPhase.Began };
            TouchDispatcher.Instance!.Dispatch(TouchPhase.Began, [touch]);
            touch.Phase = TouchPhase.Ended;
            TouchDispatcher.Instance.Dispatch(TouchPhase.Ended, [touch]);
        }
    }

    [Fact]
    public void What_lies_in_front_is_touched_first_also_in_a_scene_that_has_just_come()
    {
        SceneObject content = Author.Object("blue"), root = Author.Object("Layers", content);
        Author.Add<Controller>(content);
        Author.Add<LayerRootHelper>(content).RootLayers = [Author.Add<Layer>(root)];
        // Three sibling layers, each with an area below it that takes its priority from the
        // layer's rank.
        for (int i = 0; i < 3; i++)
        {
            SceneObject place = Author.Object($"layer {i}", root), area = Author.Object("area", place);
            Author.Add<Layer>(place);
            Author.Add<TouchArea>(area);
            Author.Add<LayerRankedTouchPriority>(area);
        }
        // Takes the place of the plain blue scene from the constructor.
        m_Content.PutScene("blue", content);
        Navigator.NavigateToScene(new("blue"), null, null, null, false, false);
        Until("the scene is there", () => Navigator.IsReady);
        // From here on it means the scene on the stage, not the one that was stored.
        content = Navigator.CurrentSceneController!.Content;
        TouchArea[] areas = content.FindAllBelow<TouchArea>();
        // The root layer comes first with rank 0, so layers[1] belongs to areas[0], and so on.
        Layer[] layers = content.FindAllBelow<Layer>();
        Assert.Equal([1, 2, 3], areas.Select(area => area.Priority));

        // The new layer lies inside the first and takes rank 2, which moves the two behind it from
        // 2 and 3 to 3 and 4.
        new SceneObject("on top", layers[1].SceneObject).Add<Layer>();
        Assert.Equal([1, 3, 4], areas.Select(area => area.Priority));
        areas[2].SceneObject.IsActive = false;
        layers[2].SceneObject.IsActive = false;
        // An inactive area keeps its old priority and catches up when it is switched on: with
        // layers[2] gone, its own layer has rank 3.
        Assert.Equal(4, areas[2].Priority);
        areas[2].SceneObject.IsActive = true;
        Assert.Equal(3, areas[2].Priority);

        // On its way out nothing moves any more, until the next scene with layers comes.
        Navigator.NavigateToScene(new("red"), null, null, null, false, false);
        layers[1].SceneObject.IsActive = false;
        // Without the first layer and the one inside it the rank would be 1, but it isn't counted
        // anew while the scene leaves.
        Assert.Equal(3, layers[3].Rank);
        Until("the first scene is back", () => Navigator.IsReady);
        Navigator.NavigateToScene(new("blue"), null, null, null, false, false);
        Until("the scene is there again", () => Navigator.IsReady);
        // The scene that comes back is the same one, with two of its layers still switched off, so
        // only the root is ranked before this area's layer.
        Assert.Equal(1, areas[2].Priority);
    }
}
