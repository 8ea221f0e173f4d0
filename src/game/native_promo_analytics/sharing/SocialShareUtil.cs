namespace DezoBiz;

/// <summary>Hands something on to friends. Here, it is copied for them, and the sender pastes it wherever he writes to them.</summary>
public static class SocialShareUtil
{
    /// <param name="completion">Told whether it worked.</param>
    public static void SocialShare(string url, string text, Action<bool>? completion)
    {
        Clipboard.Text = text.Length > 0 ? $"{text} {url}" : url;
        completion?.Invoke(true);
    }
}
