namespace DezoApp.Utils;

/// <summary>Opens pages of the app store outside the game.</summary>
public static class AndroidPlayerHelper
{
    /// <summary>
    /// Opens a page of the app store. Only a full https address is opened; anything else could make the device do something else.
    /// </summary>
    public static void OpenStoreUrl(string url)
    {
        if (Uri.TryCreate(url, UriKind.Absolute, out Uri? address) && address.Scheme == Uri.UriSchemeHttps)
            Log.Guard(() => DeviceProfile.Current.OpenPage(address.AbsoluteUri));
        else
            DebugContext.DezoApp.Warning($"'{url}' isn't opened: it is no https address.");
    }
}
