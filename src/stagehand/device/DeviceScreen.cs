namespace Stagehand;

public enum ScreenOrientation { Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight, AutoRotation }

/// <summary>
/// The screen of the device, in pixels. A window on a desk takes its place there: it has the window's size, and turning the
/// device turns the window. The size is never 0, whatever happens to the window.
/// </summary>
public sealed class DeviceScreen
{
    Rect? m_SafeArea;
    bool m_IsOnOtherSide;

    public int Width { get; private set; } = 1280;
    public int Height { get; private set; } = 800;

    /// <summary>Dots per inch. 240 makes the layouts of a tablet follow the size of a window.</summary>
    public float Dpi
    {
        get;
        set => field = value > 0 ? value : throw new EngineException($"A screen can't have {value} dots per inch; without a known density leave it at 240.");
    } = 240;

    /// <summary>The part that no notch or rounded corner covers, from the lower left corner. Null makes it the whole screen again.</summary>
    public Rect? SafeArea { get => m_SafeArea ?? new Rect(0, 0, Width, Height); set => m_SafeArea = value; }

    /// <summary>Whether the game allows this rotation when the player turns the device.</summary>
    public bool RotatesToPortrait { get; set; }
    public bool RotatesToPortraitUpsideDown { get; set; }
    public bool RotatesToLandscapeLeft { get; set; } = true;
    public bool RotatesToLandscapeRight { get; set; } = true;

    /// <summary>How the device is held. Setting it turns the device at once; <see cref="ScreenOrientation.AutoRotation"/> leaves it to the player.</summary>
    public ScreenOrientation Orientation
    {
        get => Width > Height
            ? m_IsOnOtherSide ? ScreenOrientation.LandscapeRight : ScreenOrientation.LandscapeLeft
            : m_IsOnOtherSide ? ScreenOrientation.PortraitUpsideDown : ScreenOrientation.Portrait;
        set
        {
            if (value is ScreenOrientation.Unknown or ScreenOrientation.AutoRotation)
                return;
            bool isPortrait = value is ScreenOrientation.Portrait or ScreenOrientation.PortraitUpsideDown;
            m_IsOnOtherSide = value is ScreenOrientation.PortraitUpsideDown or ScreenOrientation.LandscapeRight;
            if (isPortrait == Width > Height)
                Resize(Height, Width);
        }
    }

    /// <summary>Takes a new size. One without an area, as of a minimised window, is no size: the last one stays.</summary>
    public void Resize(int width, int height)
    {
        if (width > 0 && height > 0)
            (Width, Height) = (width, height);
    }
}
