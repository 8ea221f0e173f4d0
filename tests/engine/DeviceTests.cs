namespace Tests.Engine;

public sealed class DeviceTests
{
    [Fact]
    public void Turning_the_device_turns_its_screen_and_its_size_is_never_nothing()
    {
        DeviceScreen screen = new();
        screen.Resize(2400, 1080);
        screen.Resize(0, 0);
        Assert.Equal((2400, 1080, ScreenOrientation.LandscapeLeft), (screen.Width, screen.Height, screen.Orientation));
        screen.Orientation = ScreenOrientation.PortraitUpsideDown;
        screen.Orientation = ScreenOrientation.AutoRotation;
        Assert.Equal((1080, 2400, ScreenOrientation.PortraitUpsideDown), (screen.Width, screen.Height, screen.Orientation));
        Assert.Equal(new Rect(0, 0, 1080, 2400), screen.SafeArea);
        Assert.Throws<EngineException>(() => screen.Dpi = 0);
    }
}
