using System.Collections;
using DezoBiz;
using static DezoLocalization.LocalizationUtil;

namespace DezoStore;

/// <summary>Asks parents to tell their friends of the app. Between the question and the link lies the gate.</summary>
public class SocialShareCoordinator : Coordinator
{
    /// <summary>Whether a link is on its way. It can take a while, and the gate stays open meanwhile: who answers it again gets no second link, and who leaves gets none.</summary>
    bool m_IsSharing;

    public string? ShareInviteUrlChannel { get; set; }
    public string? Campaign { get; set; }

    /// <summary>The kind of link that each friend gets for himself. Without it, everybody gets the same link.</summary>
    public string? ShareInviteUrlTemplateId { get; set; }

    /// <summary>Whether a few words go along with the link.</summary>
    public bool IncludeText { get; set; }

    public Action? CloseAction { get; set; }
    public Action? SuccessAction { get; set; }

    public static bool IsShareInviteUrlGenerationEnabled => StorePrefs.Find()?.SocialSharePrefs.IsShareInviteGenerationEnabled ?? true;
    public static string DefaultShareInviteUrl => StorePrefs.Find()?.SocialSharePrefs.DefaultShareInviteUrl ?? "";

    /// <summary>Shares a link at once, without any page before it.</summary>
    /// <param name="completionHandler">Told whether the link went out.</param>
    public static void SocialShare(string? campaign, bool includeText, Action<bool>? completionHandler, string? channel, string? linkTemplateId) =>
        SocialShare(campaign, includeText, completionHandler, channel, linkTemplateId, static () => true);

    static void SocialShare(string? campaign, bool includeText, Action<bool>? completionHandler, string? channel, string? linkTemplateId, Func<bool> isWanted)
    {
        string text = includeText ? GetString("SocialShare.Body.Text", "I think you'll like this app, full of play for young children.") : "";
        if (IsShareInviteUrlGenerationEnabled && ShareInviteUrlUtil.IsShareInviteUrlGenerationAvailable && !string.IsNullOrEmpty(linkTemplateId))
            ShareInviteUrlUtil.GenerateShareInviteUrl(channel, campaign, linkTemplateId, Share);
        else
            Share(DefaultShareInviteUrl);

        void Share(string url)
        {
            if (!isWanted())
                return;
            if (!string.IsNullOrEmpty(url))
            {
                SocialShareUtil.SocialShare(url, text, Finish);
                return;
            }
            Notice.Show(GetString("SocialShare.NoLink.Text", "There is no link to share yet. Please try again soon."));
            Finish(false);
        }

        void Finish(bool isShared)
        {
            if (isShared)
                Notice.Show(GetString("SocialShare.Copied.Text", "Link copied. Paste it into a message."));
            TrackResult(isShared);
            completionHandler?.Invoke(isShared);
        }
    }

    protected override IEnumerator RunImpl()
    {
        if (CreateSocialSharePitch(Close, OnSocialShareContinue) is { } pitch)
            yield return CoordinatorRunner?.OpenViewAsCoroutine(pitch, animated: true, keepPrevious: false);

        void Close()
        {
            TrackResult(false);
            OnSocialShareClose();
        }
    }

    protected virtual void OnSocialShareContinue()
    {
        if (StoreFactory?.CreateCoordinator<ParentalLockCoordinator>("ShareScreen") is not { } gate)
            return;
        (gate.PassAction, gate.FailAction) = (OnParentalLockPass, OnParentalLockFail);
        gate.CancelAction = () =>
        {
            m_IsSharing = false;
            TrackResult(false);
            OnParentalLockCancel();
        };
        CoordinatorRunner?.RunNext(gate);
    }

    protected virtual void OnSocialShareClose() => CloseAction?.Invoke();

    protected virtual void OnParentalLockPass()
    {
        if (m_IsSharing)
            return;
        m_IsSharing = true;
        SocialShare(Campaign, IncludeText, Finish, ShareInviteUrlChannel, ShareInviteUrlTemplateId, () => m_IsSharing);

        void Finish(bool isShared)
        {
            m_IsSharing = false;
            if (isShared)
                OnSocialShareSuccess();
            else
                OnSocialShareFail();
        }
    }

    /// <summary>Called after a wrong answer. The gate stays for another try.</summary>
    protected virtual void OnParentalLockFail() { }

    protected virtual void OnParentalLockCancel() => CloseAction?.Invoke();
    protected virtual void OnSocialShareSuccess() => SuccessAction?.Invoke();
    protected virtual void OnSocialShareFail() => CloseAction?.Invoke();

    protected virtual IViewLoader? CreateSocialSharePitch(Action closeAction, Action continueAction)
    {
        ViewLoader<SocialShareView>? loader = StoreFactory?.CreateViewLoader<SocialShareView>();
        loader?.OnViewDidLoadAction = view => (view.CloseAction, view.PrimaryAction) = (closeAction, continueAction);
        return loader;
    }

    static void TrackResult(bool isShared) =>
        StoreAnalytics.TrackEvent(StoreAnalytics.Event_SocialShareResult, new Dictionary<string, object?> { ["Status"] = isShared ? "Yes" : "No" });
}
