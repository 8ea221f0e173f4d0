namespace DezoStore;

/// <summary>
/// The keyboard that a device shows on its screen while somebody writes. Computers have none; developers can pretend one, to see
/// how forms make room for it.
/// </summary>
public sealed class ScreenKeyboard
{
    static readonly PerSession<ScreenKeyboard> s_Current = new(static () => new ScreenKeyboard());

    /// <summary>The keyboard of this device; none where it shows none on its screen.</summary>
    public static ScreenKeyboard? Current => s_Current.Value.IsSupported ? s_Current.Value : null;

    /// <summary>The height of the keyboard in pixels; 0 while it is hidden.</summary>
    public static float Height => Current is { } keyboard && Input.TextArea is not null ? keyboard.FullHeight : 0;

    public bool IsSupported { get; private set; }

    /// <summary>The height of the keyboard in pixels when it is shown.</summary>
    public float FullHeight { get; private set; }

    /// <summary>Whether the keyboard's own button for the end of a text was pressed.</summary>
    public bool IsDone { get; set; }

    /// <summary>Whether the keyboard leaves out the line in which it repeats what is written.</summary>
    public bool HidesInput { get; set; }

    /// <param name="height">In pixels; 0 takes it away again.</param>
    public static void Pretend(float height)
    {
        s_Current.Value.IsSupported = height > 0;
        s_Current.Value.FullHeight = height;
    }

    /// <summary>The part of the screen that the keyboard covers, in units of a canvas and measured down from the top. The factor says how many pixels such a unit has.</summary>
    public static Rect AreaOnCanvas(float canvasToScreen)
    {
        Vector2 screen = new(Session.Current.Picture.Width, Session.Current.Picture.Height);
        float height = Height;
        return new(new Vector2(0, screen.Y - height) / canvasToScreen, new Vector2(screen.X, height) / canvasToScreen);
    }
}
