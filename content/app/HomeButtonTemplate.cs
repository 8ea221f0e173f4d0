using DezoApp;
using DezoLayout;
using DezoTouch;
using Packer;

namespace Content.App;

/// <summary>The button in the corner of a content that leads home when it is tapped twice.</summary>
static class HomeButtonTemplate
{
    const int Layer = 30;

    /// <summary>As large as a finger, compared to how it is drawn.</summary>
    const float IconSize = 0.8f;

    /// <summary>The size of the board on which it lies; the button keeps its share of the screen's height.</summary>
    static readonly Vector2 s_Board = new(12.8f, 8);

    /// <param name="isShownByScene">The scene's own controller gives the button its use.</param>
    public static void AddTo(Workbench bench, SceneObject scene, bool isShownByScene = false)
    {
        SceneObject home = Author.Object("home button", scene);
        home.Transform.LocalPosition = new(0, 60, 0);
        HomeButton button = Author.Add<HomeButton>(home);
        if (isShownByScene)
            button.StartHidden = true;
        else
            Author.Add<ProjectHomeButtonHandler>(home);

        SceneObject board = Author.Object("Artboard", home);
        Artboard artboard = Author.Add<Artboard>(board);
        (artboard.Size, artboard.BackgroundOpaque, artboard.CameraDepth, artboard.Layer, artboard.ApplyEveryFrame) = (s_Board, false, 10, Layer, true);
        SceneObject eye = Author.Object("Camera", board);
        eye.Transform.LocalPosition = new(0, 0, -10);
        Camera camera = Author.Add<Camera>(eye);

        SceneObject meshes = Author.Object("Meshes", board);
        Anchor corner = Author.Add<Anchor>(meshes);
        (corner.Alignment, corner.ApplyEveryFrame, corner.MarginInPointsPhone) = (Anchor.Alignments.TopLeft, true, new(16, 16));
        // Not by what is seen: the icons bounce.
        (corner.UseRendererBounds, corner.Extents) = (false, new(IconSize * 0.64f));
        AddIcon(bench, meshes, "Home", "button-home");
        AddIcon(bench, meshes, "Confirm", "button-tick").IsActive = false;

        SceneObject touch = Author.Object("Touch", meshes);
        TouchArea area = Author.Add<TouchArea>(touch);
        (area.Camera, area.UseRendererBounds, area.Extents, area.Priority) = (camera, false, new(IconSize * 0.7f), 100);
        Author.Add<TouchAreaObserver>(touch);
    }

    static SceneObject AddIcon(Workbench bench, SceneObject meshes, string name, string drawing)
    {
        SceneObject icon = Author.Object(name, meshes);
        SceneObject drawn = bench.PlaceWhole(bench.Drawing("interface")[drawing], icon.Bounces(30));
        (drawn.Transform.LocalPosition, drawn.Transform.LocalScale) = (default, new(IconSize, IconSize, 1));
        return icon;
    }
}
