using DezoStore;
using DezoUtils;

namespace DezoMoments;

/// <summary>For families without an account: moments are kept on this device, and never leave it.</summary>
public class LocalMomentsAdaptor : IMomentsAdaptor
{
    public const string AccountName = "local";

    /// <summary>How many bytes must be free on the device after a picture, so that friends and settings can still be kept.</summary>
    const long LeastRoom = 64 << 20;

    /// <summary>The size from which on a file counts as a picture, in bytes. The record of a moment is shorter. It always may be written, or its pictures would count for nothing.</summary>
    const long ShortestPicture = 4 << 10;

    public static void Init()
    {
        MomentsAdaptor.CreateMomentsAdaptorImpl = static () => new LocalMomentsAdaptor();
        // Rather no new picture than an old one less.
        MomentsCache.IsDiskSpaceLow = static bytes => bytes >= ShortestPicture && DeviceStorageUtil.AvailableBytes(externalStorage: false) - bytes < LeastRoom;
    }

    public virtual string? MomentsFolder => MomentsAdaptor.DefaultMomentsFolder;

    public virtual bool IsUserSignedIn => false;
    public virtual bool CanUseMomentsCache => false;
    public virtual bool ReadyToProcessMomentsCache => false;
    public virtual bool IsConnectionOkForUpload => false;

    public string GetCurrentActivityType() => "";
    public string GetCurrentActivityId() => "";
    public string GetProductLine() => "paper-theatre";
    public string GetCurrentTopicId() => "friends";
    public virtual string GetCurrentAccountId() => AccountName;
    public virtual string GetCurrentAccountEmail() => "";
    public string GetCurrentUserId() => "";

    public virtual string? GetUploadUrl() => null;
    public virtual string? GetUploadConfirmUrl(string momentId) => null;
    public virtual IAccountWebServerConfig? GetCurrentWebServerConfig() => null;
    public MomentsCacheConfiguration? GetCacheConfiguration() => null;

    public void OnEnableMomentsCache() { }
    public void OnDisableMomentsCache() { }
}
