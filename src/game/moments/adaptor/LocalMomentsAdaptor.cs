using DezoStore;

namespace DezoMoments;

/// <summary>For families without an account: moments are kept on this device, and never leave it.</summary>
public sealed class LocalMomentsAdaptor : IMomentsAdaptor
{
    public const string AccountName = "local";

    public static void Init() => MomentsAdaptor.CreateMomentsAdaptorImpl = static () => new LocalMomentsAdaptor();

    public string? MomentsFolder => MomentsAdaptor.DefaultMomentsFolder;

    public bool IsUserSignedIn => false;
    public bool CanUseMomentsCache => false;
    public bool ReadyToProcessMomentsCache => false;
    public bool IsConnectionOkForUpload => false;

    public string GetCurrentActivityType() => "";
    public string GetCurrentActivityId() => "";
    public string GetProductLine() => "paper-theatre";
    public string GetCurrentTopicId() => "friends";
    public string GetCurrentAccountId() => AccountName;
    public string GetCurrentAccountEmail() => "";
    public string GetCurrentUserId() => "";

    public string? GetUploadUrl() => null;
    public string? GetUploadConfirmUrl(string momentId) => null;
    public IAccountWebServerConfig? GetCurrentWebServerConfig() => null;
    public MomentsCacheConfiguration? GetCacheConfiguration() => null;

    public void OnEnableMomentsCache() { }
    public void OnDisableMomentsCache() { }
}
