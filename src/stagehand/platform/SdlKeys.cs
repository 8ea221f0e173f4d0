using SDL;
using static SDL.SDL_Keycode;

namespace Stagehand;

static class SdlKeys
{
    public static KeyCode Translate(SDL_Keycode key) => key switch
    {
        >= SDLK_A and <= SDLK_Z => KeyCode.A + (int)(key - SDLK_A),
        >= SDLK_0 and <= SDLK_9 => KeyCode.Digit0 + (int)(key - SDLK_0),
        >= SDLK_F1 and <= SDLK_F12 => KeyCode.F1 + (int)(key - SDLK_F1),
        SDLK_ESCAPE or SDLK_AC_BACK => KeyCode.Escape,
        SDLK_RETURN => KeyCode.Return,
        SDLK_KP_ENTER => KeyCode.KeypadEnter,
        SDLK_TAB => KeyCode.Tab,
        SDLK_SPACE => KeyCode.Space,
        SDLK_BACKSPACE => KeyCode.Backspace,
        SDLK_DELETE => KeyCode.Delete,
        SDLK_LEFT => KeyCode.Left,
        SDLK_RIGHT => KeyCode.Right,
        SDLK_UP => KeyCode.Up,
        SDLK_DOWN => KeyCode.Down,
        SDLK_HOME => KeyCode.Home,
        SDLK_END => KeyCode.End,
        SDLK_PAGEUP => KeyCode.PageUp,
        SDLK_PAGEDOWN => KeyCode.PageDown,
        SDLK_COMMA => KeyCode.Comma,
        SDLK_PERIOD => KeyCode.Period,
        SDLK_LSHIFT or SDLK_RSHIFT => KeyCode.Shift,
        SDLK_LCTRL or SDLK_RCTRL => KeyCode.Control,
        SDLK_LALT or SDLK_RALT => KeyCode.Alt,
        SDLK_LGUI or SDLK_RGUI => KeyCode.Command,
        _ => KeyCode.None,
    };
}
