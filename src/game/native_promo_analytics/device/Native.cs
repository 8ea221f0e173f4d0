using System.Globalization;
using DezoPlatform;

namespace DezoBiz;

/// <summary>What the system says about the device and the app.</summary>
public sealed partial class Native : Component
{
    public enum ConnectivityType { WIFI, DATA, NONE }

    static DeviceProfile Device => DeviceProfile.Current;
    static ProductInfo? Product => PlatformUtil.GetSettings<ProductInfo>();

    /// <summary>Tells this installation from others, and nothing about its owner.</summary>
    public string VendorId => Device.Identifier;

    public string BundleId => Product?.Identifier ?? "";
    public string UrlScheme => BundleId;
    public string DisplayName => Product?.DisplayName ?? "";
    public string BundleVersion => Product?.Version ?? "";
    public string BundleVersionCode => (Product?.Build ?? 0).ToString(CultureInfo.InvariantCulture);

    /// <summary>The store that the app came from. A desktop has none.</summary>
    public string AppStoreName => "";

    public string Language => Device.Locale.Split('-')[0];

    /// <summary>The country of the device's language. Empty when that was chosen without one, as in zh-Hant.</summary>
    public string Region => Array.Find(Device.Locale.Split('-')[1..], static part => part.Length is 2 or 3) ?? "";

    public string Locale => $"{Language}-{Region}";
    public string TimeZone => Device.TimeZone;
    public string OperatingSystem => "Android";
    public string OperatingSystemVersion => Device.SystemVersion.ToString(CultureInfo.InvariantCulture);
    public string AndroidDeviceArchitecture => Device.Architecture;
    public string Manufacturer => Device.Manufacturer;
    public string Board => Device.Board;
    public string Hardware => Device.Hardware;
    public string Brand => Device.Brand;
    public string DeviceModel => Device.Model;
    public string DeviceName => Device.Name;
    public long TotalMemory => Device.TotalMemory;
    public long AvailableMemory => Device.AvailableMemory;
    public string LowMemory => Text(Device.IsMemoryLow);
    public bool HasCamera => HasFrontCamera || HasRearCamera;
    public bool HasFrontCamera => Device.HasFrontCamera;
    public bool HasRearCamera => Device.HasRearCamera;

    public string InternetConnectionType => (Device.Network switch
    {
        NetworkKind.LocalArea => ConnectivityType.WIFI,
        NetworkKind.Carrier => ConnectivityType.DATA,
        _ => ConnectivityType.NONE,
    }).ToString();

    public Platform Platform => Platform.GooglePlay;

    /// <summary>Which features the device has, in the order in which they are told.</summary>
    public Dictionary<string, string> PlatformFeatures => new()
    {
        ["Accelerometer"] = Text(Device.HasAccelerometer),
        ["Gyroscope"] = Text(Device.HasGyroscope),
        ["Location Service"] = Text(Device.HasLocation),
        ["Vibration"] = Text(Device.HasVibration),
        ["Has Camera"] = Text(HasCamera),
    };

    public float ScreenDensity => Device.Screen.Dpi;
    public ScreenOrientation ScreenOrientation => Device.Screen.Orientation;
    public int ScreenHeight => Device.Screen.Height;
    public int ScreenWidth => Device.Screen.Width;
    public int ScreenAdjustedHeight => ScreenHeight;
    public int ScreenAdjustedWidth => ScreenWidth;
    public bool HasMixpanel => true;

    /// <summary>Marks for each app whether it is installed on this device, and returns the apps.</summary>
    public List<App> CheckAppsAvailability(List<App> apps)
    {
        apps = [.. apps.Where(static app => app is not null)];
        foreach (App app in apps)
            app.Installed = Device.InstalledPackages.Contains(app.BundleId);
        return apps;
    }

    public string[] GetInstalledAppsWithPackageNamePrefix(string prefix) =>
        [.. Device.InstalledPackages.Where(package => package.StartsWith(prefix, StringComparison.Ordinal))];

    static string Text(bool fact) => fact ? "true" : "false";
}
