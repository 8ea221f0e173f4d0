using Quillory;

namespace Tests.FlyingGame;

public sealed class SlowDeviceTests() : TestSession(new Card())
{
    [Theory]
    [InlineData("PowerVR SGX 540", 34, true)]
    [InlineData("PowerVR SGX 544", 16, false)]
    [InlineData("", 15, true)]
    public void The_renderer_and_the_system_say_whether_it_is_slow(string renderer, int system, bool isSlow)
    {
        ((Card)Session.Settings.Graphics!).Renderer = renderer;
        DeviceProfile.Current.SystemVersion = system;
        Assert.Equal(isSlow, Game.IsSlowDevice);
    }

    sealed class Card : NullGraphicsDevice
    {
        public string Renderer { get; set; } = "";
        public override string Name => Renderer;
    }
}
