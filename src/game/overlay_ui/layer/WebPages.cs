using DezoLocalization;

namespace DezoStore;

/// <summary>Opens the maker's pages in the browser of the device. Only addresses that are safe on their way are taken.</summary>
public static class WebPages
{
    /// <summary>False when it is no such address; then nothing opens.</summary>
    public static bool Open(string? address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out Uri? page) || page.Scheme != Uri.UriSchemeHttps)
            return false;
        Log.Guard(() => DeviceProfile.Current.OpenPage(page.AbsoluteUri));
        return true;
    }

    /// <summary>The same for a button that somebody has pressed: where there is no page yet, a notice says so.</summary>
    public static void OpenOrTell(string? address)
    {
        if (!Open(address))
            Notice.Show(LocalizationUtil.GetString("WebPages.NoPage.Text", "This page is still being written. Please look in again soon."));
    }
}
