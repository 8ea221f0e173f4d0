using SDL;
using static SDL.SDL3;

namespace Stagehand;

/// <summary>
/// How a window opens. Its size is in the units of the desktop, and less where the screen has no room for it. An offscreen one
/// has exactly that many pixels, needs no display and shows nothing, but draws all the same.
/// </summary>
/// <param name="Icon">For the desktop's lists of windows; without one it shows its own.</param>
public readonly record struct WindowSettings(string Title, int Width, int Height, bool Offscreen = false, Texture? Icon = null);

/// <summary>A kind of OpenGL and the least version of it that will do.</summary>
readonly record struct GlKind(string Name, int Profile, int MajorVersion, int MinorVersion)
{
    public static readonly GlKind Desktop = new("OpenGL 3.3", SDL_GL_CONTEXT_PROFILE_CORE, 3, 3);

    /// <summary>OpenGL ES 3.0, which is all that a small computer has, such as a Raspberry Pi.</summary>
    public static readonly GlKind Tablet = new("OpenGL ES 3.0", SDL_GL_CONTEXT_PROFILE_ES, 3, 0);
}

/// <summary>
/// The program's window with its OpenGL context, which is current on the thread that opened it. Sizes are in pixels, as the
/// picture is drawn, not in the units of the desktop, which differ on dense screens.
/// </summary>
public sealed unsafe partial class SdlWindow : IDisposable
{
    SDL_Window* m_Window;
    SDL_GLContextState* m_Context;
    bool m_IsFullScreenSuspended;

    SdlWindow(SDL_Window* window, SDL_GLContextState* context)
    {
        m_Window = window;
        m_Context = context;
        MeasureRefreshRate();
        OpenAccelerometer();
    }

    public int Width => PixelSize().Width;
    public int Height => PixelSize().Height;

    /// <summary>Pixels for each unit of the desktop: 1 on an ordinary screen, 2 on most dense ones.</summary>
    public float PixelDensity => Math.Max(SDL_GetWindowPixelDensity(m_Window), 0.1f);

    /// <summary>How many pictures the screen shows in a second.</summary>
    public double RefreshRate { get; private set; }

    public bool IsFullScreen
    {
        get => Has(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN);
        set
        {
            m_IsFullScreenSuspended = false;
            if (value == IsFullScreen)
                return;
            SDL_SetWindowFullscreen(m_Window, value);
            SDL_SyncWindow(m_Window);
        }
    }

    /// <summary>Whether the window is as large as the screen lets it be, with or without a frame, and has another size to find back to.</summary>
    public bool FillsScreen => Has(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MAXIMIZED);

    /// <summary>Leaves the full screen for as long as the game needs a window of another shape.</summary>
    public void SuspendFullScreen()
    {
        bool wasFull = IsFullScreen || m_IsFullScreenSuspended;
        IsFullScreen = false;
        m_IsFullScreenSuspended = wasFull;
    }

    /// <summary>Fills the screen again after <see cref="SuspendFullScreen"/>, unless the player has chosen otherwise since.</summary>
    public void ResumeFullScreen()
    {
        if (m_IsFullScreenSuspended)
            IsFullScreen = true;
    }

    /// <summary>Whether there is anything that a window could open on. It may still turn out that nothing can be drawn there.</summary>
    public static bool HasDisplay()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            return false;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        return true;
    }

    /// <exception cref="EngineException">The machine has no display, or neither kind of OpenGL.</exception>
    public static SdlWindow Open(in WindowSettings settings) => Open(settings, GlKind.Desktop, GlKind.Tablet);

    /// <summary>Opens a window with the first kind of OpenGL, or with the second where the driver lacks the first.</summary>
    internal static SdlWindow Open(in WindowSettings settings, GlKind first, GlKind second)
    {
        // Desktops group windows by this, and sound controls show it; otherwise all would be called like the .NET runtime.
        SDL_SetAppMetadata(settings.Title, null, settings.Title);
        PrepareInput();
        // Only Linux can draw without a display; elsewhere the window is there, and hidden.
        if (settings.Offscreen && OperatingSystem.IsLinux())
            SDL_SetHintWithPriority(SDL_HINT_VIDEO_DRIVER, "offscreen"u8, SDL_HintPriority.SDL_HINT_OVERRIDE);
        SdlWindow? window = Create(settings, first, out string problem);
        if (window is null && !settings.Offscreen && OperatingSystem.IsLinux())
        {
            // Remote and virtual displays often lack GLX, the usual way to OpenGL there; EGL does without.
            SDL_SetHint(SDL_HINT_VIDEO_FORCE_EGL, "1"u8);
            window = Create(settings, first, out problem);
        }
        return window ?? Create(settings, second, out string other)
            ?? throw new EngineException($"Could not open a window with {first.Name}: {problem}. Nor with {second.Name}: {other}.");
    }

    /// <summary>Shows a message where nobody reads a console, and waits until it was read. Needs no window.</summary>
    public static void ShowMessage(string title, string message) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, message, null);

    /// <summary>Lets the calling thread draw. Another one that did has to <see cref="StopDrawing"/> first.</summary>
    public void DrawOnThisThread()
    {
        if (!SDL_GL_MakeCurrent(m_Window, m_Context))
            throw Failed("draw on another thread");
    }

    public void StopDrawing() => SDL_GL_MakeCurrent(m_Window, null);

    /// <summary>The address of an OpenGL function, or 0. The signature that Silk.NET's <c>GL.GetApi</c> takes.</summary>
    public static nint GetProcAddress(string name) => SDL_GL_GetProcAddress(name);

    /// <summary>Shows what was drawn. Waits for the screen when vertical sync is on.</summary>
    public void Swap() => SDL_GL_SwapWindow(m_Window);

    /// <summary>Lets <see cref="Swap"/> wait for the screen or not, and returns whether the driver took the setting.</summary>
    public bool SetVerticalSync(bool on) => SDL_GL_SetSwapInterval(on ? 1 : 0);

    /// <summary>
    /// Asks the desktop for another size and waits for its answer. It may refuse. On a screen that has no room for it, the window
    /// becomes smaller, in the same shape.
    /// </summary>
    public void Resize(int width, int height)
    {
        (width, height) = ((int)MathF.Round(width / PixelDensity), (int)MathF.Round(height / PixelDensity));
        bool isSeen = !Has(SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        SDL_DisplayID display = FindScreen();
        if (isSeen)
            (width, height) = LimitToScreen(display, width, height);
        SDL_SetWindowSize(m_Window, width, height);
        SDL_SyncWindow(m_Window);
        if (!isSeen)
            return;
        // Its upper left corner has stayed, so the other one may be off the screen.
        int middle = (int)SDL_WINDOWPOS_CENTERED_DISPLAY(display);
        SDL_SetWindowPosition(m_Window, middle, middle);
        SDL_SyncWindow(m_Window);
    }

    /// <summary>Keeps the player from giving the window a shape that the game has no layout for.</summary>
    public void LimitAspect(float least, float most) => SDL_SetWindowAspectRatio(m_Window, least, most);

    /// <summary>Sleeps as exactly as the system can.</summary>
    public static void Sleep(double seconds) => SDL_DelayPrecise((ulong)(Math.Max(seconds, 0) * 1e9));

    public void Dispose()
    {
        if (m_Window is null)
            return;
        CloseAccelerometer();
        SDL_GL_DestroyContext(m_Context);
        SDL_DestroyWindow(m_Window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        m_Window = null;
        m_Context = null;
    }

    /// <summary>Opens a window with this kind of OpenGL. Returns null where there is no display or no such kind.</summary>
    static SdlWindow? Create(in WindowSettings settings, GlKind kind, out string problem)
    {
        problem = "";
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
        {
            problem = SDL_GetError() ?? "";
            return null;
        }

        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, kind.Profile);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, kind.MajorVersion);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, kind.MinorVersion);
        // The picture has its own target, with samples and masks; the window only receives it.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);

        (int width, int height) = settings.Offscreen ? (settings.Width, settings.Height) : FitOnScreen(settings.Width, settings.Height);
        // Nobody sees it before it is known that it can be drawn on.
        SDL_WindowFlags flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        if (!settings.Offscreen)
            flags |= SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        SDL_Window* window = SDL_CreateWindow(settings.Title, width, height, flags);
        SDL_GLContextState* context = window is null ? null : SDL_GL_CreateContext(window);
        if (context is null)
        {
            problem = SDL_GetError() ?? "";
            if (window is not null)
                SDL_DestroyWindow(window);
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
            return null;
        }
        SDL_SetWindowMinimumSize(window, 160, 100);
        if (settings.Icon is not null)
            SetIcon(window, settings.Icon);
        if (!settings.Offscreen)
            SDL_ShowWindow(window);
        return new SdlWindow(window, context);
    }

    static void SetIcon(SDL_Window* window, Texture icon)
    {
        // Surfaces begin at the top.
        Color32[] pixels = [.. icon.GetPixels().Chunk(icon.Width).Reverse().SelectMany(static row => row)];
        fixed (Color32* first = pixels)
        {
            SDL_Surface* surface = SDL_CreateSurfaceFrom(icon.Width, icon.Height, SDL_PIXELFORMAT_RGBA32, (nint)first, icon.Width * sizeof(Color32));
            SDL_SetWindowIcon(window, surface);
            SDL_DestroySurface(surface);
        }
    }

    /// <summary>
    /// Puts the window where it can be seen, and makes it smaller where there is less room. One that leaves the full screen goes back to where it was before, and
    /// that screen may be switched off by now, such as a television.
    /// </summary>
    void ComeIntoSight()
    {
        // A slow desktop may still be moving it.
        SDL_SyncWindow(m_Window);
        if (!Has(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_HIDDEN) && !IsInSight())
            Resize(Width, Height);
    }

    bool IsInSight()
    {
        SDL_Rect window;
        SDL_GetWindowPosition(m_Window, &window.x, &window.y);
        SDL_GetWindowSize(m_Window, &window.w, &window.h);
        return IsInSight(window, [.. FindScreens().Select(static screen => screen.Room)]);
    }

    /// <summary>Whether about half of a window can be seen, or more. Two screens can show the same, so their shares can't be added up.</summary>
    internal static bool IsInSight(SDL_Rect window, IReadOnlyList<SDL_Rect> rooms)
    {
        int seen = 0;
        for (int quarter = 0; quarter < 4; quarter++)
        {
            int x = window.x + window.w * (quarter % 2 * 2 + 1) / 4, y = window.y + window.h * (quarter / 2 * 2 + 1) / 4;
            if (rooms.Any(room => x >= room.x && x < room.x + room.w && y >= room.y && y < room.y + room.h))
                seen++;
        }
        return seen >= 2;
    }

    /// <summary>The screen that the window is on, or another one where that is switched off.</summary>
    SDL_DisplayID FindScreen()
    {
        SDL_DisplayID nearest = SDL_GetDisplayForWindow(m_Window);
        return HasRoom(nearest, out _) || FindScreens() is not [var other, ..] ? nearest : other.Screen;
    }

    /// <summary>The screens that are switched on, with the room for windows there. SDL may list others, too.</summary>
    static List<(SDL_DisplayID Screen, SDL_Rect Room)> FindScreens()
    {
        List<(SDL_DisplayID, SDL_Rect)> found = [];
        using SDLArray<SDL_DisplayID>? screens = SDL_GetDisplays();
        for (int i = 0; i < (screens?.Count ?? 0); i++)
        {
            if (HasRoom(screens![i], out SDL_Rect room))
                found.Add((screens[i], room));
        }
        return found;
    }

    static bool HasRoom(SDL_DisplayID display, out SDL_Rect room)
    {
        fixed (SDL_Rect* found = &room)
            return SDL_GetDisplayUsableBounds(display, found) && room is { w: > 0, h: > 0 };
    }

    /// <summary>The size that a window gets on this desktop: scaled as the owner has his programs, and no larger than the screen has room for.</summary>
    static (int Width, int Height) FitOnScreen(int width, int height)
    {
        SDL_DisplayID display = SDL_GetPrimaryDisplay();
        // 1 where the units of the desktop are scaled already.
        float wanted = Math.Max(SDL_GetDisplayContentScale(display), 1);
        return LimitToScreen(display, (int)(width * wanted), (int)(height * wanted));
    }

    static (int Width, int Height) LimitToScreen(SDL_DisplayID display, int width, int height)
    {
        if (!HasRoom(display, out SDL_Rect room))
            return (width, height);
        // Some room for the frame around the window, which nobody can tell before it is there.
        float scale = MathF.Min(1, MathF.Min((float)room.w / width, room.h * 0.95f / height));
        return ((int)(width * scale), (int)(height * scale));
    }

    (int Width, int Height) PixelSize()
    {
        int width, height;
        return SDL_GetWindowSizeInPixels(m_Window, &width, &height) ? (width, height) : (0, 0);
    }

    void MeasureRefreshRate()
    {
        SDL_DisplayMode* mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(m_Window));
        RefreshRate = mode is null || mode->refresh_rate < 1 ? 60
            : mode->refresh_rate_denominator > 0 ? (double)mode->refresh_rate_numerator / mode->refresh_rate_denominator
            : mode->refresh_rate;
    }

    bool Has(SDL_WindowFlags flags) => (SDL_GetWindowFlags(m_Window) & flags) != 0;

    static EngineException Failed(string what) => new($"Could not {what}: {SDL_GetError()}.");
}
