namespace DezoBiz;

/// <summary>
/// Where a title begins that wants to know how it came onto the device: with its keys, and then with
/// <see cref="AppsFlyerWrapper.LoadConversionData"/>. None does so by itself.
/// </summary>
public static class AppsFlyerController
{
    public static void Initialize(string? iosApiKey, string? iosAppId, string? androidApiKey, string? androidAppId)
    {
        AppsFlyerWrapper.SetAPIKeys(new(iosApiKey, iosAppId, androidApiKey, androidAppId));
        AppsFlyerAnalyticsBridge.Initialize(AppsFlyerWrapper.LoadCachedConversionData());
    }
}
