using System.Collections.Frozen;
using DezoStore;

namespace DezoMoments;

/// <summary>Asks the app's adaptor, and answers for itself while there is none.</summary>
public static class MomentsAdaptor
{
    public const string PrefKeyCanSaveMoments = "MomentsCache.HasUserRequestedMoments";

    static readonly PerSession<Func<IMomentsAdaptor?>?> s_CreateMomentsAdaptorImpl = new();
    static readonly PerSession<IMomentsAdaptor?> s_MomentsAdaptorImpl = new();

    /// <summary>Makes the adaptor when it is first needed.</summary>
    public static Func<IMomentsAdaptor?>? CreateMomentsAdaptorImpl { get => s_CreateMomentsAdaptorImpl.Value; set => s_CreateMomentsAdaptorImpl.Value = value; }

    public static IMomentsAdaptor? MomentsAdaptorImpl
    {
        get
        {
            if (s_MomentsAdaptorImpl.Value is null && CreateMomentsAdaptorImpl is null)
                Log.Warning("[Moment] Could not create moment util implementation. Moments will not be set properly");
            return s_MomentsAdaptorImpl.Value ??= CreateMomentsAdaptorImpl?.Invoke();
        }
    }

    /// <summary>The content types of files by their extension, with its dot.</summary>
    public static FrozenDictionary<string, string> ContentTypes { get; } = new Dictionary<string, string>
    {
        [".jpg"] = "image/jpeg",
        [".jpeg"] = "image/jpeg",
        [".png"] = "image/png",
        [".tif"] = "image/tiff",
        [".tiff"] = "image/tiff",
        [".svg"] = "image/svg+xml",
        [".gif"] = "image/gif",
        [".avi"] = "video/x-msvideo",
        [".flv"] = "video/x-flv",
        [".mp4"] = "video/mp4",
        [".mpeg"] = "video/mpeg",
        [".mov"] = "video/quicktime",
        [".ogv"] = "video/ogv",
        [".ts"] = "video/MP2T",
        [".3gp"] = "video/3gpp",
        [".webm"] = "video/webm",
        [".wmv"] = "video/x-ms-wmv",
    }.ToFrozenDictionary();

    /// <summary>The folder of moments below the game's data; null while the game can keep nothing.</summary>
    public static string? DefaultMomentsFolder => Session.Current.Settings.DataFolder is { } data ? Path.Combine(data, "Moments") : null;

    public static bool IsMomentsEnabled => MomentsAdaptorImpl is not null;
    public static string? MomentsFolder => MomentsAdaptorImpl is { } adaptor ? adaptor.MomentsFolder : DefaultMomentsFolder;

    public static bool IsUserSignedIn => MomentsAdaptorImpl?.IsUserSignedIn == true;
    public static bool CanUseMomentsCache => MomentsAdaptorImpl?.CanUseMomentsCache == true;
    public static bool ReadyToProcessMomentsCache => MomentsAdaptorImpl?.ReadyToProcessMomentsCache == true;
    public static bool IsConnectionOkForUpload => MomentsAdaptorImpl?.IsConnectionOkForUpload == true;

    /// <summary>Whether the family wants moments to be kept; it does until it says otherwise.</summary>
    public static bool HasUserRequestedMoments
    {
        get => Preferences.GetInt(PrefKeyCanSaveMoments, 1) != 0;
        set => Preferences.SetInt(PrefKeyCanSaveMoments, value ? 1 : 0);
    }

    public static string GetCurrentActivityType() => MomentsAdaptorImpl?.GetCurrentActivityType() ?? "";
    public static string GetCurrentActivityId() => MomentsAdaptorImpl?.GetCurrentActivityId() ?? "";
    public static string GetProductLine() => MomentsAdaptorImpl?.GetProductLine() ?? "";
    public static string GetCurrentTopicId() => MomentsAdaptorImpl?.GetCurrentTopicId() ?? "";
    public static string GetCurrentAccountId() => MomentsAdaptorImpl?.GetCurrentAccountId() ?? "";
    public static string GetCurrentAccountEmail() => MomentsAdaptorImpl?.GetCurrentAccountEmail() ?? "";
    public static string GetCurrentUserId() => MomentsAdaptorImpl?.GetCurrentUserId() ?? "";

    public static string? GetUploadUrl() => MomentsAdaptorImpl?.GetUploadUrl();
    public static string? GetUploadConfirmUrl(string momentId) => MomentsAdaptorImpl?.GetUploadConfirmUrl(momentId);
    public static IAccountWebServerConfig? GetCurrentWebServerConfig() => MomentsAdaptorImpl?.GetCurrentWebServerConfig();
    public static MomentsCacheConfiguration? GetCacheConfiguration() => MomentsAdaptorImpl?.GetCacheConfiguration();

    public static void OnEnableMomentsCache() => MomentsAdaptorImpl?.OnEnableMomentsCache();
    public static void OnDisableMomentsCache() => MomentsAdaptorImpl?.OnDisableMomentsCache();

    /// <summary>Drops the adaptor and returns it; the next question makes another one.</summary>
    public static IMomentsAdaptor? ClearMomentsAdaptorImpl()
    {
        IMomentsAdaptor? old = s_MomentsAdaptorImpl.Value;
        s_MomentsAdaptorImpl.Value = null;
        return old;
    }
}
