using SDL;
using static SDL.SDL3;

namespace Stagehand;

/// <summary>Text that was copied. Without a window it is the session's own.</summary>
public static class Clipboard
{
    static readonly PerSession<string> s_Own = new(() => "");

    public static string Text
    {
        get => HasWindow ? SDL_GetClipboardText() ?? "" : s_Own.Value;
        set
        {
            s_Own.Value = value;
            if (HasWindow)
                SDL_SetClipboardText(value);
        }
    }

    static bool HasWindow => SDL_WasInit(SDL_InitFlags.SDL_INIT_VIDEO) != 0;
}
