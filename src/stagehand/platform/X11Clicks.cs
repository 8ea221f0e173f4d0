using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Stagehand;

/// <summary>
/// Keeps SDL from taking one click for two on an X11 desktop. SDL is told of each press by the mouse and then by the desktop, and knows that both are one
/// for as long as the button is held. But the desktop asks its window manager first, and a short click is over by then.
/// </summary>
sealed unsafe class X11Clicks
{
    /// <summary>How much later than the mouse the desktop can speak of a click, in milliseconds. Its clock begins anew after seven weeks, so there has to be a limit.</summary>
    const uint LongestDelay = 60_000;

    static readonly X11Clicks s_Clicks = new();

    /// <summary>When the last press and the last release happened that SDL has taken in, by the desktop's clock.</summary>
    uint? m_Pressed, m_LetGo;

    SDL_MouseButtonFlags m_Held;
    uint m_Told;

    public static void Watch()
    {
        if (OperatingSystem.IsLinux())
            SDL_SetX11EventHook(&Hear, 0);
    }

    /// <summary>Notes whether SDL has taken in the last press or release that it was told of. It doesn't always listen to the mouse, such as before the window has the focus.</summary>
    /// <param name="held">The buttons that are held, as far as SDL knows.</param>
    public void Follow(SDL_MouseButtonFlags held)
    {
        if ((held & ~m_Held) != 0)
            m_Pressed = m_Told;
        if ((m_Held & ~held) != 0)
            m_LetGo = m_Told;
        m_Held = held;
    }

    /// <summary>Whether SDL is to be told of a press or a release, because it doesn't know of it yet.</summary>
    /// <param name="time">When it happened: the same from the mouse and from the desktop.</param>
    public bool IsNews(bool isPress, uint time, bool isFromMouse)
    {
        if (!isFromMouse && (isPress ? m_Pressed : m_LetGo) - time < LongestDelay)
            return false;
        m_Told = time;
        return true;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Hear(nint _, nint told)
    {
        s_Clicks.Follow(SDL_GetMouseState(null, null));
        XEvent* e = (XEvent*)told;
        return e->Type != XEvent.OfExtension || e->Kind is not (XEvent.ButtonPress or XEvent.ButtonRelease) || e->Button is null
            || s_Clicks.IsNews(e->Kind == XEvent.ButtonPress, (uint)e->Button->Time, e->Button->Device == e->Button->Source);
    }

    /// <summary>The beginning of Xlib's XGenericEventCookie.</summary>
    [StructLayout(LayoutKind.Sequential)]
    readonly struct XEvent
    {
        public const int OfExtension = 35, ButtonPress = 4, ButtonRelease = 5;

        public readonly int Type;
        readonly nuint m_Serial;
        readonly int m_IsSent;
        readonly nint m_Display;
        readonly int m_Extension;
        public readonly int Kind;
        readonly uint m_Cookie;
        public readonly XButton* Button;
    }

    /// <summary>The beginning of Xlib's XIDeviceEvent. The desktop has a device of its own, which speaks for all mice.</summary>
    [StructLayout(LayoutKind.Sequential)]
    readonly struct XButton
    {
        readonly int m_Type;
        readonly nuint m_Serial;
        readonly int m_IsSent;
        readonly nint m_Display;
        readonly int m_Extension, m_Kind;
        public readonly nuint Time;
        public readonly int Device, Source;
    }
}
