using DezoLayout;

namespace Tests.Foundation;

public sealed class ScreenTests : TestSession
{
    [Theory]
    [InlineData(DevicePlatform.Android, 2400, 1080, 400, false, 1.35f, 800)]
    [InlineData(DevicePlatform.Android, 1080, 2400, 400, false, 1.35f, 1777.78f)]
    [InlineData(DevicePlatform.Android, 1280, 800, 200, false, 1, 800)]
    [InlineData(DevicePlatform.IOS, 1136, 640, 326, true, 2, 320)]
    [InlineData(DevicePlatform.IOS, 2048, 1536, 264, false, 2, 768)]
    [InlineData(DevicePlatform.Editor, 1136, 640, 326, true, 2, 320)]
    [InlineData(DevicePlatform.Editor, 1536, 2048, 264, false, 2, 1024)]
    public void Points_are_the_same_on_all_screens_of_a_kind(DevicePlatform platform, int width, int height, float dpi, bool isPhone, float ratio, float points)
    {
        DeviceProfile.Current.Platform = platform;
        DeviceProfile.Current.Screen.Dpi = dpi;
        DeviceProfile.Current.Screen.Resize(width, height);
        Assert.Equal((isPhone, ratio), (ScreenUtility.IsPhone, ScreenUtility.PointsToPixelsRatio));
        Assert.Equal(points, ScreenUtility.HeightInPoints, 0.01f);
        Assert.Equal(points * width / height, ScreenUtility.WidthInPoints, 0.01f);
    }

    [Fact]
    public void Without_a_density_the_shape_tells_a_phone()
    {
        DefaultDeviceTypeDetectionPlatform shape = new();
        Assert.Equal((true, false), (shape.IsPhoneSize(new(1136, 640)), shape.IsPhoneSize(new(1024, 768))));
    }

    [Fact]
    public void Low_screens_are_scaled_as_phones()
    {
        DeviceProfile.Current.Screen.Resize(2400, 1080);
        DeviceProfile.Current.Screen.Dpi = 400;
        Assert.Equal(ScaleDevice.Tablet, Scale.Device);
        DeviceProfile.Current.Screen.Dpi = 420;
        Assert.Equal(ScaleDevice.Phone, Scale.Device);
    }
}
