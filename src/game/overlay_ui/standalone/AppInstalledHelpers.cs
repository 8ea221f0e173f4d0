using DezoApp;
using DezoStore;

namespace StandaloneStore;

/// <summary>Leads from a build with one title to the maker's main app, or to where it can be had.</summary>
public interface IAppInstalledHelper
{
    bool IsPromotedAppInstalled { get; }
    void OpenPromotedApp();
}

public sealed class AndroidAppInstalledHelper : IAppInstalledHelper
{
    public static string PackageName => StandaloneStorePrefs.Instance?.PlatformConfig?.PromotedAppIdentifier ?? "";
    public static string StoreId => StandaloneStorePrefs.Instance?.PlatformConfig?.PromotedAppStoreUrlId ?? "";

    /// <summary>
    /// Whether the maker's main app is installed. Variants of it count, which go on after a dot; another app whose name only begins alike
    /// doesn't.
    /// </summary>
    public bool IsPromotedAppInstalled => PackageName is { Length: > 0 } name
        && DeviceProfile.Current.InstalledPackages.Any(package => package == name || package.StartsWith($"{name}.", StringComparison.Ordinal));

    public void OpenPromotedApp()
    {
        if (!IsPromotedAppInstalled)
        {
            WebPages.Open($"{StandaloneStorePrefs.Instance?.StoreSite}/store/apps/details?id={Uri.EscapeDataString(StoreId)}");
            return;
        }
        try
        {
            DeviceProfile.Current.OpenPage($"android-app://{PackageName}");
        }
        catch (Exception exception)
        {
            Log.Error($"[StandaloneStore] Failed to open Promo App on Android. {exception.Message}");
        }
    }
}

public sealed class iOSAppInstalledHelper : IAppInstalledHelper
{
    /// <summary>The beginning of the links that open the maker's main app.</summary>
    public static string BundleId => StandaloneStorePrefs.Instance?.PlatformConfig?.PromotedAppIdentifier ?? "";

    public static string StoreId => StandaloneStorePrefs.Instance?.PlatformConfig?.PromotedAppStoreUrlId ?? "";

    public bool IsPromotedAppInstalled => BundleId is { Length: > 0 } scheme
        && InstalledAppsHelper.CheckAppsAvailability([new(scheme, Installed: false)]).Exists(app => app.UrlScheme == scheme && app.Installed);

    public void OpenPromotedApp()
    {
        if (IsPromotedAppInstalled)
            DeviceProfile.Current.OpenPage($"{BundleId}://");
        else
            WebPages.Open($"{StandaloneStorePrefs.Instance?.StoreSite}{Uri.EscapeDataString(StoreId)}");
    }
}

/// <summary>Stands in on machines that have no other apps.</summary>
public sealed class MockAppInstalledHelper : IAppInstalledHelper
{
    public bool IsPromotedAppInstalled => false;

    public void OpenPromotedApp() => Log.Info("[MockAppInstalledHelper] Open Promo App");
}
