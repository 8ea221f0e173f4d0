namespace DezoBiz;

public interface IShareInviteUrlPlatform
{
    /// <param name="oneLinkId">The kind of link, where there are several.</param>
    /// <param name="completionHandler">Told the link, or an empty text when there is none.</param>
    void GenerateShareInviteUrl(string? channel, string? campaign, string? oneLinkId, Action<string>? completionHandler);
}

/// <summary>Asks the attribution service for invitation links. Of several requests only the latest is answered.</summary>
public sealed class ShareInviteUrlAndroidPlatform : IShareInviteUrlPlatform
{
    Action<string>? m_LinkGeneratedAction;

    public void GenerateShareInviteUrl(string? channel, string? campaign, string? oneLinkId, Action<string>? completionHandler)
    {
        m_LinkGeneratedAction = completionHandler;
        if (AppsFlyerWrapper.SDKListener is not { } listener)
        {
            OnLinkGenerated(false, null);
            return;
        }
        listener.OnInviteLinkGenerated = OnLinkGenerated;
        AppsFlyerWrapper.Platform.GenerateUserInviteLink(string.IsNullOrEmpty(oneLinkId) ? null : oneLinkId, new() { ["channel"] = channel, ["campaign"] = campaign }, listener);
    }

    void OnLinkGenerated(bool success, string? link)
    {
        AppsFlyerWrapper.SDKListener?.OnInviteLinkGenerated = null;
        Action<string>? told = m_LinkGeneratedAction;
        m_LinkGeneratedAction = null;
        told?.Invoke(success ? link ?? "" : "");
    }
}

/// <summary>Makes links for invitations, which know who has sent them.</summary>
public static class ShareInviteUrlUtil
{
    static readonly PerSession<IShareInviteUrlPlatform> s_Platform = new(static () => new ShareInviteUrlAndroidPlatform());

    /// <summary>Whether a service makes links that know who has sent them. As long as none does, everybody gets the same one.</summary>
    public static bool IsShareInviteUrlGenerationAvailable => AppsFlyerWrapper.Platform is not AppsFlyerMockPlatform;

    public static void GenerateShareInviteUrl(string? channel, string? campaign, string? oneLinkId, Action<string>? completionHandler) =>
        s_Platform.Value.GenerateShareInviteUrl(channel, campaign, oneLinkId, completionHandler);
}
