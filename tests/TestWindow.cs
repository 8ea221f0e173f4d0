namespace Tests;

/// <summary>One window without a display for all tests that look at pictures; opening it takes longer than most of them.</summary>
static class TestWindow
{
    static readonly Lazy<GlGraphicsDevice> s_Device = new(static () =>
    {
        SdlWindow.Open(new("tests", 64, 64, Offscreen: true));
        return new GlGraphicsDevice(SdlWindow.GetProcAddress);
    });

    public static GraphicsDevice Device => s_Device.Value;
}
