using DezoStore;

namespace DezoMoments;

/// <summary>What moments have to ask the app: who is playing, what, and where moments go.</summary>
public interface IMomentsAdaptor
{
    /// <summary>The folder of all moments; null where nothing can be kept.</summary>
    string? MomentsFolder { get; }

    bool IsUserSignedIn { get; }

    /// <summary>Whether moments are ever sent from here, so that somebody has to look after that.</summary>
    bool CanUseMomentsCache { get; }

    /// <summary>Whether the app has time to send moments now.</summary>
    bool ReadyToProcessMomentsCache { get; }
    bool IsConnectionOkForUpload { get; }

    string GetCurrentActivityType();
    string GetCurrentActivityId();
    string GetProductLine();
    string GetCurrentTopicId();

    /// <summary>The account to which new moments belong. Without one, they aren't kept.</summary>
    string GetCurrentAccountId();
    string GetCurrentAccountEmail();
    string GetCurrentUserId();

    string? GetUploadUrl();
    string? GetUploadConfirmUrl(string momentId);
    IAccountWebServerConfig? GetCurrentWebServerConfig();

    /// <summary>Changes to the configuration that the app brings with it, if any.</summary>
    MomentsCacheConfiguration? GetCacheConfiguration();

    void OnEnableMomentsCache();
    void OnDisableMomentsCache();
}
