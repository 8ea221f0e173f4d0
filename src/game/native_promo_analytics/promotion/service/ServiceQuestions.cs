using DezoUtils;

namespace DezoBiz;

/// <summary>What the server is told when it is asked. The order of the members is part of it.</summary>
static class ServiceQuestions
{
    const string Maker = "Vessano";

    public static string AppList(Native native) => Write(new Dictionary<string, object?>
    {
        ["platform"] = native.Platform.ToString(),
        ["kivobiz_sdk_version"] = Version.Current,
    });

    public static string TitleTile(Native native, List<App> apps, object? appData) => Write(new Dictionary<string, object?>
    {
        ["total_memory"] = native.TotalMemory,
        ["bundle_id"] = native.BundleId,
        ["bundle_version"] = native.BundleVersion,
        ["bundle_version_code"] = native.BundleVersionCode,
        // Which of the maker's titles are installed, so that nobody is offered what the family has. They travel as text within the text.
        ["apps"] = Write(apps),
        ["preferences"] = BizUtil.WebClientPreferences,
        ["internet_connection_type"] = native.InternetConnectionType,
        ["language"] = native.Language,
        ["locale"] = native.Locale,
        ["operating_system"] = native.OperatingSystem,
        ["operating_system_version"] = native.OperatingSystemVersion,
        ["platform"] = native.Platform.ToString(),
        ["platform_features"] = native.PlatformFeatures,
        ["region"] = native.Region,
        ["screen_density"] = native.ScreenDensity,
        ["screen_orientation"] = native.ScreenOrientation.ToString(),
        ["screen_height"] = native.ScreenHeight,
        ["screen_width"] = native.ScreenWidth,
        ["screen_adjusted_height"] = native.ScreenAdjustedHeight,
        ["screen_adjusted_width"] = native.ScreenAdjustedWidth,
        ["time_zone"] = native.TimeZone,
        ["url_scheme"] = native.UrlScheme,
        ["vendor_id"] = native.VendorId,
        ["company_name"] = string.IsNullOrEmpty(Service.CompanyName) ? Maker : Service.CompanyName,
        ["kivobiz_sdk_version"] = Version.Current,
        ["app_data"] = appData ?? "",
        ["android_device_architecture"] = native.AndroidDeviceArchitecture,
    });

    static string Write(object question) => JsonConvert.SerializeObject(question, settings: JsonConvert.Settings.CSharpToJson);
}

/// <summary>The version of the language that the game and the server speak.</summary>
public static class Version
{
    public const int Current = 5;
}
