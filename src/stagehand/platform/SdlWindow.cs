using SDL;
using static SDL.SDL3;

namespace Stagehand;

/// <summary>How a window opens. An offscreen one needs no display and shows nothing, but draws all the same.</summary>
public readonly record struct WindowSettings(string Title, int Width, int Height, bool Offscreen = false);

/// <summary>
/// The program's window with its OpenGL 3.3 core context, which is current on the thread that opened it. Sizes are in
/// pixels, as the picture is drawn, not in the units of the desktop, which differ on dense screens.
/// </summary>
public sealed unsafe class SdlWindow : IDisposable
{
    SDL_Window* m_Window;
    SDL_GLContextState* m_Context;

    SdlWindow(SDL_Window* window, SDL_GLContextState* context)
    {
        m_Window = window;
        m_Context = context;
    }

    public int Width => PixelSize().Width;
    public int Height => PixelSize().Height;

    /// <summary>Pixels for each unit of the desktop: 1 on an ordinary screen, 2 on most dense ones.</summary>
    public float PixelDensity => Math.Max(SDL_GetWindowPixelDensity(m_Window), 0.1f);

    /// <exception cref="EngineException">The machine has no display or no OpenGL 3.3.</exception>
    public static SdlWindow Open(in WindowSettings settings)
    {
        if (settings.Offscreen)
            SDL_SetHintWithPriority(SDL_HINT_VIDEO_DRIVER, "offscreen", SDL_HintPriority.SDL_HINT_OVERRIDE);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw Failed("find a display");

        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        // The picture has its own target with samples and depth; the window only receives it.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);

        SDL_Window* window = SDL_CreateWindow(settings.Title, settings.Width, settings.Height,
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        SDL_GLContextState* context = window is null ? null : SDL_GL_CreateContext(window);
        if (context is null)
        {
            EngineException failure = Failed("open a window with OpenGL 3.3");
            if (window is not null)
                SDL_DestroyWindow(window);
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
            throw failure;
        }
        return new SdlWindow(window, context);
    }

    /// <summary>The address of an OpenGL function, or 0. The signature that Silk.NET's <c>GL.GetApi</c> takes.</summary>
    public static nint GetProcAddress(string name) => SDL_GL_GetProcAddress(name);

    /// <summary>Shows what was drawn. Waits for the screen when vertical sync is on.</summary>
    public void Swap() => SDL_GL_SwapWindow(m_Window);

    /// <summary>Returns whether the driver took the setting.</summary>
    public bool SetVerticalSync(bool on) => SDL_GL_SetSwapInterval(on ? 1 : 0);

    public void Dispose()
    {
        if (m_Window is null)
            return;
        SDL_GL_DestroyContext(m_Context);
        SDL_DestroyWindow(m_Window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        m_Window = null;
        m_Context = null;
    }

    (int Width, int Height) PixelSize()
    {
        int width, height;
        return SDL_GetWindowSizeInPixels(m_Window, &width, &height) ? (width, height) : (0, 0);
    }

    static EngineException Failed(string what) => new($"Could not {what}: {SDL_GetError()}.");
}
