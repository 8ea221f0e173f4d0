namespace Desktop;

/// <summary>
/// Keeps the window and the screen of the device in step: a window that is resized resizes the screen, and a game that turns the
/// device turns the window.
/// </summary>
sealed class DeviceWindow
{
    readonly SdlWindow m_Window;
    readonly DeviceScreen m_Screen;
    (int Width, int Height) m_Size;

    /// <summary>The size that the window has, or finds back to when it fills the screen no longer.</summary>
    (int Width, int Height) m_SizeInWindow;

    /// <summary>The size that the window had before the game turned it last.</summary>
    (int Width, int Height) m_SizeBeforeTurn;

    (bool Wide, bool High) m_Allowed;
    bool m_IsTurnedByDesktop;

    public DeviceWindow(SdlWindow window, DeviceScreen screen)
    {
        (m_Window, m_Screen) = (window, screen);
        TakeSize();
        m_SizeInWindow = m_Size;
        TurnWithWindow();
    }

    /// <summary>
    /// Takes in what happened to the window, and does to it what the game did to its device. Called before each step; <paramref
    /// name="stepsToCome"/> of them come before the next picture.
    /// </summary>
    public void Follow(int stepsToCome = 1)
    {
        if ((m_Screen.Width, m_Screen.Height) != m_Size)
            TurnWindow();
        m_Window.ReadEvents(stepsToCome);
        if ((m_Window.Width, m_Window.Height) != m_Size)
            TakeSize();
        TurnWithWindow();
        if (m_Window.FillsScreen)
            return;
        m_SizeInWindow = m_Size;
        LimitShape();
    }

    /// <summary>
    /// Lets F11, or Alt and Return, fill the whole screen and leave it again. Escape leaves it, too, where the game has no use for that
    /// key.
    /// </summary>
    public void TakeKeys()
    {
        if (m_Window.IsFullScreen && Input.WentDown(KeyCode.Escape))
            m_Window.IsFullScreen = false;
        else if (Input.WentDown(KeyCode.F11) || (Input.WentDown(KeyCode.Return) && Input.IsHeld(KeyCode.Alt)))
            m_Window.IsFullScreen = !m_Window.IsFullScreen;
    }

    public void Show(Picture picture)
    {
        picture.Present(m_Window.Width, m_Window.Height);
        m_Window.Swap();
    }

    void TakeSize()
    {
        m_Screen.Resize(m_Window.Width, m_Window.Height);
        m_Size = (m_Screen.Width, m_Screen.Height);
    }

    /// <summary>
    /// Gives the window the shape that the device has now. Few screens have room for the same size, turned, so it finds back to the one that it
    /// had in this shape before.
    /// </summary>
    void TurnWindow()
    {
        (int Width, int Height) turned = (m_Screen.Width, m_Screen.Height), wanted = HaveSameShape(m_SizeBeforeTurn, turned) ? m_SizeBeforeTurn : turned;
        if (!HaveSameShape(m_SizeInWindow, turned))
            m_SizeBeforeTurn = m_SizeInWindow;
        m_Window.SuspendFullScreen();
        LimitShape();
        m_Window.Resize(wanted.Width, wanted.Height);
        // A desktop can refuse; what the window has now is what the device has.
        TakeSize();
    }

    /// <summary>Turns the device when a desktop that puts windows side by side has given its window another shape, so that everything finds its place on what is really seen.</summary>
    void TurnWithWindow()
    {
        (bool wide, bool high) = (m_Screen.RotatesToLandscapeLeft || m_Screen.RotatesToLandscapeRight, m_Screen.RotatesToPortrait || m_Screen.RotatesToPortraitUpsideDown);
        if (wide == high || high == (m_Screen.Height > m_Screen.Width))
            return;
        if (HaveSameShape(m_SizeInWindow, m_Size) && HaveSameShape(m_SizeBeforeTurn, (m_Size.Height, m_Size.Width)))
        {
            // This shape is the game's own: it has turned its device back while the window filled the screen.
            m_Screen.Resize(m_SizeBeforeTurn.Width, m_SizeBeforeTurn.Height);
            TurnWindow();
            return;
        }
        m_Screen.RotatesToPortrait = wide;
        m_Screen.RotatesToPortraitUpsideDown = wide;
        m_Screen.RotatesToLandscapeLeft = high;
        m_Screen.RotatesToLandscapeRight = high;
        m_IsTurnedByDesktop = !m_IsTurnedByDesktop;
    }

    /// <summary>
    /// Lets the window be made wide or high only as the game lets its device be turned, and as the game holds it now. One that still has to
    /// turn can have any shape: a busy desktop takes its time, and would make a square of it.
    /// </summary>
    void LimitShape()
    {
        bool isFree = m_IsTurnedByDesktop || HaveSameShape(m_SizeBeforeTurn, m_Size);
        (bool Wide, bool High) allowed = (
            isFree || m_Screen.RotatesToLandscapeLeft || m_Screen.RotatesToLandscapeRight || m_Screen.Width > m_Screen.Height,
            isFree || m_Screen.RotatesToPortrait || m_Screen.RotatesToPortraitUpsideDown || m_Screen.Height > m_Screen.Width);
        if (allowed == m_Allowed)
            return;
        m_Allowed = allowed;
        m_Window.LimitAspect(least: allowed.High ? 0 : 1, most: allowed.Wide ? 0 : 1);
    }

    /// <summary>Whether both lie or both stand. A size that there never was does neither.</summary>
    static bool HaveSameShape((int Width, int Height) one, (int Width, int Height) other) => (one.Width - one.Height) * (other.Width - other.Height) > 0;
}
