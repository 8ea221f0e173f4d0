using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Stagehand;

/// <summary>What the window hears: what the player does goes through the door of <see cref="Input"/>, the rest is kept here.</summary>
public sealed unsafe partial class SdlWindow
{
    const float Gravity = 9.80665f;

    SDL_Sensor* m_Accelerometer;
    Rect? m_TextArea;
    bool m_IsMouseHeld, m_WasMouseLetGo;
    volatile bool m_IsCloseRequested;

    /// <summary>Whether the machine can tell how it is held, as most tablets can.</summary>
    public bool HasAccelerometer => m_Accelerometer is not null;

    /// <summary>Whether the player, or the system, asked to close the window. It stays open until it is disposed.</summary>
    public bool IsCloseRequested => m_IsCloseRequested;

    /// <summary>Whether nobody can see the window, for whatever reason, so that nothing needs to happen in it.</summary>
    public bool IsMinimized => Has(SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_OCCLUDED);

    public bool HasFocus => Has(SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS);

    /// <summary>Asks to close the window as if the player had done so; from any thread.</summary>
    public void RequestClose() => m_IsCloseRequested = true;

    /// <summary>
    /// Takes in what has happened. Where several steps follow before the next picture, each gets its share: all in the first, a
    /// movement would be one jump, and what is thrown would hardly fly.
    /// </summary>
    public void ReadEvents(int stepsToCome = 1)
    {
        FollowTextArea();
        SDL_PumpEvents();
        const uint First = (uint)SDL_EventType.SDL_EVENT_FIRST, Last = (uint)SDL_EventType.SDL_EVENT_LAST;
        int waiting = SDL_PeepEvents(null, 0, SDL_EventAction.SDL_PEEKEVENT, First, Last);
        SDL_Event next;
        for (int share = (waiting + stepsToCome - 1) / stepsToCome; share > 0 && SDL_PeepEvents(&next, 1, SDL_EventAction.SDL_GETEVENT, First, Last) == 1; share--)
            Take(next);
        if (stepsToCome == 1)
            HearMissedPress();
    }

    /// <summary>Waits until the window can be seen again, or closes. Meanwhile the screen may go dark, which it doesn't while somebody plays.</summary>
    public void Rest()
    {
        SDL_EnableScreenSaver();
        while (IsMinimized && !IsCloseRequested)
        {
            // A signal that ends the program is no event.
            SDL_WaitEventTimeout(null, 1000);
            ReadEvents();
        }
        SDL_DisableScreenSaver();
    }

    static void PrepareInput()
    {
        // One finger is one touch: SDL would tell it a second time as a mouse, and a pen as both.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_PEN_MOUSE_EVENTS, "0"u8);
        // The click that brings the window to the front already counts; a child wouldn't know why it doesn't.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        // The program listens to the terminal's signals itself.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        X11Clicks.Watch();
    }

    void Take(in SDL_Event e)
    {
        switch ((SDL_EventType)e.type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
            case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                RequestClose();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
            case SDL_EventType.SDL_EVENT_WINDOW_HIDDEN:
                m_IsMouseHeld = false;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN:
                ComeIntoSight();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED:
            case SDL_EventType.SDL_EVENT_DISPLAY_CURRENT_MODE_CHANGED:
                MeasureRefreshRate();
                break;

            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                Post(e.tfinger, FingerPhase.Began);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                Post(e.tfinger, FingerPhase.Moved);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                Post(e.tfinger, FingerPhase.Ended);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                Post(e.tfinger, FingerPhase.Cancelled);
                break;

            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.button == SDL_BUTTON_LEFT:
                m_IsMouseHeld = e.button.down;
                Input.Post(new MouseInput(ToPicture(e.button.x, e.button.y), m_IsMouseHeld));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                // A hidden window doesn't hear that the button was let go.
                m_IsMouseHeld &= (e.motion.state & SDL_MouseButtonFlags.SDL_BUTTON_LMASK) != 0;
                Input.Post(new MouseInput(ToPicture(e.motion.x, e.motion.y), m_IsMouseHeld));
                break;

            case SDL_EventType.SDL_EVENT_KEY_DOWN:
            case SDL_EventType.SDL_EVENT_KEY_UP:
                Input.Post(new KeyInput(SdlKeys.Translate(e.key.key), e.key.down, e.key.repeat));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Input.Post(new TextInput(Marshal.PtrToStringUTF8((nint)e.text.text) ?? ""));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                Input.Post(new TextInput(Marshal.PtrToStringUTF8((nint)e.edit.text) ?? "", IsComposing: true));
                break;

            case SDL_EventType.SDL_EVENT_SENSOR_UPDATE when m_Accelerometer is not null && e.sensor.which == SDL_GetSensorID(m_Accelerometer):
                // A sensor feels what holds it up, which points away from where things fall.
                Input.PostAcceleration(new Vector3(e.sensor.data[0], e.sensor.data[1], e.sensor.data[2]) / -Gravity);
                break;
        }
    }

    /// <summary>
    /// Posts a press of the mouse that SDL has missed. It doesn't hear that the button was let go while the window was hidden, and takes
    /// the next press for the same one. The desktop knows better.
    /// </summary>
    void HearMissedPress()
    {
        float x, y;
        if (m_IsMouseHeld || (SDL_GetMouseState(&x, &y) & SDL_MouseButtonFlags.SDL_BUTTON_LMASK) == 0)
        {
            m_WasMouseLetGo = false;
            return;
        }
        float desktopX, desktopY;
        bool isHeld = (SDL_GetGlobalMouseState(&desktopX, &desktopY) & SDL_MouseButtonFlags.SDL_BUTTON_LMASK) != 0;
        m_WasMouseLetGo |= !isHeld;
        if (!m_WasMouseLetGo || !isHeld || SDL_GetMouseFocus() != m_Window)
            return;
        m_IsMouseHeld = true;
        Input.Post(new MouseInput(ToPicture(x, y), true));
    }

    void Post(in SDL_TouchFingerEvent finger, FingerPhase phase)
    {
        // Fingers on a trackpad move the mouse; they don't lie on the picture.
        if (finger.touchID != SDL_PEN_TOUCHID && SDL_GetTouchDeviceType(finger.touchID) != SDL_TouchDeviceType.SDL_TOUCH_DEVICE_DIRECT)
            return;
        (int width, int height) = PixelSize();
        long source = HashCode.Combine(finger.touchID, finger.fingerID);
        Input.Post(new FingerInput(source, phase, new Vector2(finger.x * width, (1 - finger.y) * height)));
    }

    /// <summary>A point of the window in pixels of the picture, from the desktop's units and its upper left corner.</summary>
    Vector2 ToPicture(float x, float y) => new(x * PixelDensity, Height - y * PixelDensity);

    void FollowTextArea()
    {
        if (Input.TextArea == m_TextArea)
            return;
        m_TextArea = Input.TextArea;
        if (m_TextArea is not { } area)
        {
            SDL_StopTextInput(m_Window);
            return;
        }
        float density = PixelDensity;
        SDL_Rect place = new()
        {
            x = (int)(area.X / density),
            y = (int)((Height - area.Y - area.Height) / density),
            w = (int)(area.Width / density),
            h = (int)(area.Height / density),
        };
        SDL_SetTextInputArea(m_Window, &place, 0);
        if (!SDL_TextInputActive(m_Window))
            SDL_StartTextInput(m_Window);
    }

    void OpenAccelerometer()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_SENSOR))
            return;
        using SDLArray<SDL_SensorID>? sensors = SDL_GetSensors();
        for (int i = 0; i < (sensors?.Count ?? 0) && m_Accelerometer is null; i++)
        {
            if (SDL_GetSensorTypeForID(sensors![i]) == SDL_SensorType.SDL_SENSOR_ACCEL)
                m_Accelerometer = SDL_OpenSensor(sensors[i]);
        }
    }

    void CloseAccelerometer()
    {
        if (m_Accelerometer is not null)
            SDL_CloseSensor(m_Accelerometer);
        m_Accelerometer = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_SENSOR);
    }
}
