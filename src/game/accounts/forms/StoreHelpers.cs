using System.Text.RegularExpressions;

namespace DezoStore;

/// <summary>Checks what was typed as an address or as a password.</summary>
public static partial class StoreHelpers
{
    const int ShortestPassword = 6;

    // Capital letters count as small ones by the same rules in every language. The time limit is for texts that are made to take long.
    [GeneratedRegex(@"\A[a-z0-9!#$%&'*+/=?^_`{|}~-]+(?:\.[a-z0-9!#$%&'*+/=?^_`{|}~-]+)*@(?:[a-z0-9](?:[a-z0-9-]*[a-z0-9])?\.)+[a-z0-9](?:[a-z0-9-]*[a-z0-9])?\z",
        RegexOptions.IgnoreCase | RegexOptions.CultureInvariant, matchTimeoutMilliseconds: 250)]
    private static partial Regex EmailAddress();

    public static bool IsValidEmailAddress(string? emailAddress)
    {
        try
        {
            return !string.IsNullOrEmpty(emailAddress) && EmailAddress().IsMatch(emailAddress);
        }
        catch (RegexMatchTimeoutException)
        {
            return false;
        }
    }

    public static bool IsValidPassword(string? password) => password?.Length >= ShortestPassword;
}
