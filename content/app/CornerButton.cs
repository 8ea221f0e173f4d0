using DezoLayout;
using DezoTouch;

namespace Content.App;

/// <summary>What the buttons in the corners of the screen have in common. They lie in front of everything, and keep their share of the screen's height.</summary>
static class CornerButton
{
    /// <summary>How large a button is, compared to how it is drawn: as large as a finger.</summary>
    public const float Size = 0.8f;

    const int Layer = 30;

    /// <summary>
    /// The priority of a touch on a button: before all toys, which a finger may hold over the button. They have the rank of their layer,
    /// and a full place has several hundred. Only the developers' panel comes before it.
    /// </summary>
    const int Priority = 9000;

    /// <summary>The size of the board on which a button lies, in scene units.</summary>
    static readonly Vector2 s_Board = new(12.8f, 8);

    /// <param name="button">The button's object, which has to be far from all else that is seen.</param>
    public static (SceneObject Place, Camera Camera) AddPlace(SceneObject button, Anchor.Alignments corner)
    {
        SceneObject board = Author.Object("Artboard", button);
        Artboard artboard = Author.Add<Artboard>(board);
        artboard.Size = s_Board;
        artboard.BackgroundOpaque = false;
        artboard.CameraDepth = 10;
        artboard.Layer = Layer;
        artboard.ApplyEveryFrame = true;
        SceneObject eye = Author.Object("Camera", board);
        eye.Transform.LocalPosition = new(0, 0, -10);
        Camera camera = Author.Add<Camera>(eye);

        SceneObject place = Author.Object("Meshes", board);
        Anchor anchor = Author.Add<Anchor>(place);
        anchor.Alignment = corner;
        anchor.ApplyEveryFrame = true;
        anchor.MarginInPointsPhone = new(16, 16);
        // Not by what is seen: the icons bounce.
        (anchor.UseRendererBounds, anchor.Extents) = (false, new(Size * 0.64f));
        return (place, camera);
    }

    public static TouchAreaObserver AddTouch(SceneObject below, Camera camera)
    {
        SceneObject touch = Author.Object("Touch", below);
        TouchArea area = Author.Add<TouchArea>(touch);
        area.Camera = camera;
        area.UseRendererBounds = false;
        area.Extents = new(Size * 0.7f);
        area.Priority = Priority;
        return Author.Add<TouchAreaObserver>(touch);
    }
}
