namespace DezoBiz;

/// <summary>Links that know who has sent them. No service makes any for this build.</summary>
public static class ShareInviteUrlUtil
{
    public static bool IsShareInviteUrlGenerationAvailable => false;

    /// <summary>The link is empty when none could be made.</summary>
    public static void GenerateShareInviteUrl(string? channel, string? campaign, string? linkTemplateId, Action<string> completion) => completion("");
}
