using DezoLocalization;

namespace DezoStore;

/// <summary>Opens the maker's pages in the browser of the device. Only addresses that are safe on their way are taken.</summary>
public static class WebPages
{
    /// <summary>Opens a page. False when nothing opens: the address isn't safe, or there is no browser.</summary>
    public static bool Open(string? address) => Read(address) is { } page && Open(page);

    /// <summary>Opens a page for a button that somebody has pressed: when nothing opens, a notice says why.</summary>
    public static void OpenOrTell(string? address)
    {
        if (Read(address) is not { } page)
            Notice.Show(LocalizationUtil.GetString("WebPages.NoPage.Text", "This page is still being written. Please look in again soon."));
        else if (!Open(page))
            Notice.Show(LocalizationUtil.GetString("WebPages.NoBrowser.Text", "There is no browser here that could open this page."));
    }

    static Uri? Read(string? address) => Uri.TryCreate(address, UriKind.Absolute, out Uri? page) && page.Scheme == Uri.UriSchemeHttps ? page : null;

    static bool Open(Uri page)
    {
        bool isOpen = false;
        Log.Guard(() => isOpen = DeviceProfile.Current.OpenPage(page.AbsoluteUri));
        return isOpen;
    }
}
