using System.Text.Json;
using Desktop;
using DezoDebug;
using DezoLayout;

namespace Tests.Desktop;

public sealed class DesktopProfileTests
{
    [Fact]
    public void A_computer_plays_a_tablet_and_tells_the_support_what_it_is()
    {
        using SdlWindow window = SdlWindow.Open(new("computer", 64, 64, Offscreen: true));
        using Session session = new(new SessionSettings { Device = new DesktopProfile(window, dataFolder: null), Time = new SteppedTimeSource() });
        AppInfoSection.Init();
        using JsonDocument report = JsonDocument.Parse(BugReporter.Instance!.CreateBugReport().ToJsonString());
        string Of(string section, string fact) => report.RootElement.GetProperty("appInfo").GetProperty(section).GetProperty(fact).ToString();

        string system = Of("productInfo", "platform");
        Assert.Contains(system, (string[])["Windows", "macOS", "Linux"]);
        Assert.Matches($@"^{system} \d+(\.\d+)+$", Of("systemInfo", "operatingSystem"));
        // Nothing that an owner has chosen.
        Assert.All((string[])["deviceType", "deviceName", "deviceModel"], fact => Assert.Equal("Desktop", Of("systemInfo", fact)));
        Assert.Equal(window.HasAccelerometer.ToString(), Of("systemInfo", "supportsAccelerometer"));
        Assert.Equal((DevicePlatform.Android, true), (DeviceProfile.Current.Platform, ScreenUtility.IsKindle));
    }
}
