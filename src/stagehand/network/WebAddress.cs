namespace Stagehand;

/// <summary>Which addresses the game talks to: protected ones, and unprotected ones only on this machine.</summary>
public static class WebAddress
{
    public static bool IsSafe(Uri address) => address.Scheme == Uri.UriSchemeHttps || (address.Scheme == Uri.UriSchemeHttp && address.IsLoopback);

    /// <summary>
    /// Whether the game may go to an address that came with an answer from another one: an answer from elsewhere can't send it to this
    /// machine.
    /// </summary>
    public static bool IsSafe(string? address, string from) =>
        Uri.TryCreate(address, UriKind.Absolute, out Uri? uri) && Uri.TryCreate(from, UriKind.Absolute, out Uri? origin) && IsSafe(uri, origin);

    static bool IsSafe(Uri address, Uri from) => IsSafe(address) && (from.IsLoopback || !address.IsLoopback);

    internal static Uri Parse(string address) => Uri.TryCreate(address, UriKind.Absolute, out Uri? uri) && IsSafe(uri)
        ? uri
        : throw new HttpRequestException("There is no address, or none that the game talks to: https, or http on this machine.");

    internal static Uri Next(Uri from, Uri to)
    {
        Uri next = new(from, to);
        return IsSafe(next, from) ? next : throw new HttpRequestException("The answer leads to an address that the game doesn't talk to.");
    }
}
