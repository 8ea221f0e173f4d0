namespace Tests;

/// <summary>
/// One window without a display for all tests that look at pictures; opening it takes longer than most of them. The runner
/// gives each test any thread it likes, so a test takes the window when it begins and leaves it when it ends.
/// </summary>
static class TestWindow
{
    static SdlWindow? s_Window;
    static GlGraphicsDevice? s_Device;

    public static GraphicsDevice Take()
    {
        Open().DrawOnThisThread();
        return s_Device ??= new GlGraphicsDevice(SdlWindow.GetProcAddress);
    }

    /// <summary>For those who turn it or change its size.</summary>
    public static SdlWindow Open() => s_Window ??= SdlWindow.Open(new("tests", 64, 64, Offscreen: true));

    public static void Leave() => s_Window?.StopDrawing();
}
