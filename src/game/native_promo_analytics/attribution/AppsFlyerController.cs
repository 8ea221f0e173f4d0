namespace DezoBiz;

/// <summary>
/// Prepares the question of how a title came onto the device. A title that wants to know calls <see cref="Initialize"/>, and then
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
