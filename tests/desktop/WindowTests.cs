using Desktop;
using DezoApp.Content;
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

    /// <summary>
    /// SDL hears of it from the mouse (m) and from the desktop (d), each with the time when it happened, and ignores a press while the button is held. It doesn't always listen
    /// to the mouse (x).
    /// </summary>
    [Theory]
    [InlineData("m+1 d+1 m-90 d-90", 1)]
    [InlineData("m+1 m-2 d+1 d-2", 1)]
    [InlineData("m+1 m-1 d+1 d-1", 1)]
    [InlineData("m+1 m-2 d+1 d-2 m+60 m-70 d+60 d-70", 2)]
    [InlineData("m+1 m-2 m+60 d+1 d-2 m-70 d+60 d-70", 2)]
    [InlineData("m+1 m-2 m+60 m-70 d+1 d-2 d+60 d-70", 2)]
    [InlineData("x+1 x-2 d+1 d-2", 1)]
    [InlineData("x+1 d+1 m-2 d-2", 1)]
    [InlineData("x+1 d+1 x-2 d-2", 1)]
    [InlineData("m+4294967290 m-4294967291 d+4294967290 d-4294967291 m+5 m-6 d+5 d-6", 2)]
    public void A_click_counts_once_however_slow_the_desktop_is(string words, int clicks)
    {
        X11Clicks x11 = new();
        bool isHeld = false;
        int presses = 0;
        foreach (string word in words.Split(' '))
        {
            x11.Follow(isHeld ? SDL_MouseButtonFlags.SDL_BUTTON_LMASK : default);
            bool isPress = word[1] == '+';
            if (!x11.IsNews(isPress, uint.Parse(word[2..]), isFromMouse: word[0] != 'd') || word[0] == 'x' || isPress == isHeld)
                continue;
            isHeld = isPress;
            presses += isPress ? 1 : 0;
        }
        Assert.Equal((clicks, false), (presses, isHeld));
    }

    /// <summary>All in the first, a drag would be one jump, and nothing that is thrown would fly.</summary>
    [Fact]
    public unsafe void What_happened_during_a_slow_picture_is_spread_over_its_steps()
    {
        using SdlWindow window = SdlWindow.Open(new("slow", 640, 64, Offscreen: true));
        window.ReadEvents();
        for (int x = 10; x <= 120; x += 10)
        {
            SDL_Event moved = new() { motion = new() { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = x } };
            SDL3.SDL_PushEvent(&moved);
        }
        List<float> places = [];
        for (int steps = 4; steps > 0; steps--)
        {
            window.ReadEvents(steps);
            Tick();
            places.Add(Input.Mouse.Position.X);
        }
        Assert.Equal([30, 60, 90, 120], places);
    }

    [Theory]
    [InlineData("LANG=de_AT.UTF-8", "de-AT")]
    [InlineData("LANG=de_AT.UTF-8 LC_MESSAGES=fr_FR@euro", "fr-FR")]
    [InlineData("LANG=de_AT.UTF-8 LC_MESSAGES=fr_FR LC_ALL=zh_TW.UTF-8", "zh-Hant-TW")]
    [InlineData("LANG=de_AT.UTF-8 LANGUAGE=nb:ja", "nb ja de-AT")]
    [InlineData("LANG=en_GB.UTF-8 LC_ALL=", "en-GB")]
    [InlineData("LANG=es_419.UTF-8", "es")]
    [InlineData("LC_ALL=C.UTF-8 LANG=de_DE", "")]
    public void Languages_are_chosen_as_by_other_programs(string variables, string languages)
    {
        Dictionary<string, string> set = variables.Split(' ').Select(static pair => pair.Split('=')).ToDictionary(static pair => pair[0], static pair => pair[1]);
        Assert.Equal(languages, string.Join(' ', SdlSystem.GetLanguages(set.GetValueOrDefault)));
    }

    [Fact]
    public void Who_lacks_both_kinds_of_OpenGL_hears_what_each_has_said()
    {
        WindowSettings settings = new("none", 64, 64, Offscreen: true);
        // What no driver has.
        GlKind first = GlKind.Desktop with { MajorVersion = 9 }, second = GlKind.Tablet with { MajorVersion = 9 };
        Assert.Matches(@"OpenGL 3\.3: .{5,}\. Nor with OpenGL ES 3\.0: .{5,}\.$", Assert.Throws<EngineException>(() => SdlWindow.Open(settings, first, second)).Message);
    }

    /// <summary>Few screens are as high as the window is wide.</summary>
    [Fact]
    public void A_game_that_is_played_standing_fits_on_the_screen()
    {
        // From the first one on, windows open on a screen that nobody sees.
        using SdlWindow first = SdlWindow.Open(new("first", 64, 64, Offscreen: true));
        using SdlWindow window = SdlWindow.Open(new("standing", 1280, 800));
        DeviceScreen screen = DeviceProfile.Current.Screen;
        DeviceWindow device = new(window, screen);
        (int width, int height) = (screen.Width, screen.Height);
        screen.Orientation = ScreenOrientation.Portrait;
        device.Follow();
        Assert.InRange(screen.Height, screen.Width + 1, 768);
        screen.Orientation = ScreenOrientation.LandscapeLeft;
        device.Follow();
        Assert.Equal((width, height), (screen.Width, screen.Height));
    }

    /// <summary>On the way, the game turns its device upright and back, and comes to its next scene; the player presses F11, or pulls at the window.</summary>
    [Theory]
    [InlineData("upright back upright back")]
    [InlineData("upright pulled back")]
    [InlineData("F11 upright back")]
    [InlineData("F11 upright back scene")]
    [InlineData("F11 upright scene back scene upright back scene F11")]
    [InlineData("F11 F11 upright back")]
    [InlineData("F11 upright F11 back scene")]
    [InlineData("F11 upright F11 F11 back scene")]
    [InlineData("upright F11 back")]
    [InlineData("upright F11 F11 back F11")]
    [InlineData("upright F11 back F11 upright back")]
    [InlineData("upright F11 back upright back scene")]
    [InlineData("upright pulled F11 back")]
    public void A_window_that_the_game_turned_finds_back_to_its_size(string way)
    {
        using SdlWindow first = SdlWindow.Open(new("first", 64, 64, Offscreen: true));
        using SdlWindow window = SdlWindow.Open(new("turned", 640, 400));
        DeviceScreen screen = DeviceProfile.Current.Screen;
        DeviceWindow device = new(window, screen);
        device.Follow();
        PortraitAppHelper? standing = null;
        // Whoever ends in a full screen leaves it.
        foreach (string step in way.Split(' ').Append("window"))
        {
            switch (step)
            {
                case "upright":
                    standing = new();
                    standing.SetScreenOrientation();
                    break;
                case "back":
                    standing?.UndoScreenOrientation();
                    standing = null;
                    break;
                case "scene" when standing is null:
                    window.ResumeFullScreen();
                    break;
                case "pulled":
                    window.Resize(300, 500);
                    break;
                case "F11":
                    window.IsFullScreen = !window.IsFullScreen;
                    break;
                case "window":
                    window.IsFullScreen = false;
                    break;
            }
            for (int i = 0; i < 3; i++)
                device.Follow();
            if (!window.IsFullScreen)
                Assert.Equal((step, standing is not null), (step, screen.Height > screen.Width));
        }
        Assert.Equal((640, 400), (window.Width, window.Height));
        Assert.Equal((640, 400), (screen.Width, screen.Height));
    }

    /// <summary>It was as large before, on a television that is switched off now.</summary>
    [Fact]
    public unsafe void A_window_that_leaves_the_full_screen_fits_on_the_screen()
    {
        using SdlWindow first = SdlWindow.Open(new("first", 64, 64, Offscreen: true));
        using SdlWindow window = SdlWindow.Open(new("large", 640, 400));
        using (SDLOpaquePointerArray<SDL_Window> newestFirst = SDL3.SDL_GetWindows()!)
            SDL3.SDL_SetWindowSize(newestFirst[0], 3200, 2000);
        window.IsFullScreen = true;
        window.ReadEvents();
        window.IsFullScreen = false;
        Assert.Equal((3200, 2000), (window.Width, window.Height));
        window.ReadEvents();
        Assert.InRange(window.Width, 640, 1024);
        Assert.Equal(1.6, (double)window.Width / window.Height, tolerance: 0.01);
    }

    /// <summary>Screens and windows as x, y, width and height.</summary>
    [Theory]
    [InlineData("0 0 1280 800", "1500 200 900 600", false)]
    [InlineData("0 0 1280 800", "1190 200 900 600", false)]
    [InlineData("0 0 1280 800", "-1700 200 900 600", false)]
    [InlineData("0 0 1280 800", "200 -900 900 600", false)]
    [InlineData("0 0 1280 800", "200 140 1700 960", false)]
    [InlineData("0 0 1280 800, 0 0 1280 800", "200 140 1700 960", false)]
    [InlineData("0 0 1280 800", "600 100 900 600", true)]
    [InlineData("-1920 0 1920 1080, 0 0 1280 800", "-1700 200 900 600", true)]
    [InlineData("0 0 1280 800, 1280 0 1920 1080", "500 300 1220 760", true)]
    public void A_window_is_in_sight_where_screens_show_half_of_it(string screens, string window, bool isInSight)
    {
        Assert.Equal(isInSight, SdlWindow.IsInSight(Read(window), [.. screens.Split(", ").Select(Read)]));

        static SDL_Rect Read(string text) => text.Split(' ').Select(int.Parse).ToArray() is [int x, int y, int w, int h] ? new() { x = x, y = y, w = w, h = h } : default;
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
