namespace DezoBiz;

/// <summary>Hands something on to friends.</summary>
public interface ISocialSharePlatform
{
    /// <param name="completionHandler">Told whether it worked.</param>
    void SocialShare(string url, string text, Action<bool>? completionHandler);
}

/// <summary>Copies what is to be shared, and the sender pastes it wherever he writes to his friends.</summary>
public sealed class SocialShareAndroidPlatform : ISocialSharePlatform
{
    public void SocialShare(string url, string text, Action<bool>? completionHandler)
    {
        Clipboard.Text = text.Length > 0 ? $"{text} {url}" : url;
        completionHandler?.Invoke(true);
    }
}

/// <summary>Shares nothing, and only writes to the log what would be shared.</summary>
public sealed class SocialShareMockPlatform : ISocialSharePlatform
{
    public void SocialShare(string url, string text, Action<bool>? completionHandler)
    {
        Log.Info($"Social share Mock Platform\nUrl: {url}\nText: {text}");
        completionHandler?.Invoke(true);
    }
}

public static class SocialShareUtil
{
    static readonly ISocialSharePlatform s_Platform = new SocialShareAndroidPlatform();

    public static void SocialShare(string url, string text, Action<bool>? completionHandler) => s_Platform.SocialShare(url, text, completionHandler);
}
