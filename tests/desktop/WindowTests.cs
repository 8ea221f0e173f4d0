using SDL;

namespace Tests.Desktop;

public sealed class WindowTests : TestSession
{
    /// <summary>The system tells a hidden window nothing of the mouse; the next it hears is that the mouse moves.</summary>
    [Theory]
    [InlineData(SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED, SDL_MouseButtonFlags.SDL_BUTTON_LMASK)]
    [InlineData(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST, default(SDL_MouseButtonFlags))]
    public void A_button_that_was_let_go_out_of_sight_is_not_held(SDL_EventType leaves, SDL_MouseButtonFlags told)
    {
        using SdlWindow window = SdlWindow.Open(new("mouse", 64, 64, Offscreen: true));
        Push(new() { button = new() { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, button = 1, down = true } });
        Push(new() { motion = new() { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = 5, state = SDL_MouseButtonFlags.SDL_BUTTON_LMASK } });
        Assert.True(Input.Mouse.IsHeld);
        Session.Pause(true);
        Push(new() { window = new() { type = leaves } });
        Session.Pause(false);
        Push(new() { motion = new() { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = 9, state = told } });
        Assert.False(Input.Mouse.IsHeld);

        unsafe void Push(SDL_Event happened)
        {
            SDL3.SDL_PushEvent(&happened);
            window.ReadEvents();
            Tick(2);
        }
    }

    [Fact]
    public void A_full_screen_that_the_game_gave_up_comes_back_unless_the_player_has_left_it()
    {
        using SdlWindow window = SdlWindow.Open(new("screen", 64, 64, Offscreen: true));
        window.IsFullScreen = true;
        window.SuspendFullScreen();
        Assert.False(window.IsFullScreen);
        window.ResumeFullScreen();
        Assert.True(window.IsFullScreen);
        window.SuspendFullScreen();
        window.IsFullScreen = false;
        window.ResumeFullScreen();
        Assert.False(window.IsFullScreen);
    }
}
