using System.Text.Json;
using static DezoMoments.DebugContext;

namespace DezoMoments;

/// <summary>
/// Keeps moments on the device, each in a folder of its own below that of its account. A moment is complete once its text lies there,
/// which comes last.
/// </summary>
public sealed partial class MomentsCache : Component
{
    public const string MomentFilename = "moment.json";
    public const string PrefKeyDeleteWithoutUploading = "MomentsCache.DeleteWithoutUploading";
    const string ConfigurationResource = "MomentsCacheConfiguration";

    static readonly PerSession<bool> s_HasInstance = new();
    static readonly PerSession<MomentsCacheConfiguration?> s_Configuration = new();
    static readonly PerSession<Action<Moment>?> s_OnMomentWasCached = new();
    static readonly PerSession<Func<long, bool>?> s_IsDiskSpaceLow = new();

    /// <summary>The component that looks after moments that are to be sent; null while the app sends none.</summary>
    public static MomentsCache? Instance => s_HasInstance.Value || (s_HasInstance.Value = MomentsAdaptor.CanUseMomentsCache) ? Persistent<MomentsCache>.Instance : null;

    public static event Action<Moment>? OnMomentWasCached { add => s_OnMomentWasCached.Value += value; remove => s_OnMomentWasCached.Value -= value; }

    /// <summary>Asked whether there is too little room for so many bytes; if so, they aren't written.</summary>
    public static Func<long, bool>? IsDiskSpaceLow { get => s_IsDiskSpaceLow.Value; set => s_IsDiskSpaceLow.Value = value; }

    /// <summary>Says which moments are kept: what the app brings with it, with the adaptor's changes. Made when it is first asked for.</summary>
    public static MomentsCacheConfiguration Configuration
    {
        get
        {
            if (s_Configuration.Value is null)
            {
                LoadDefaultConfiguration();
                UpdateConfiguration();
            }
            return s_Configuration.Value!;
        }
        set => s_Configuration.Value = value;
    }

    /// <summary>Whether moments are deleted in place of being sent: for developers, whose moments nobody wants to look at.</summary>
    public static bool DeleteMomentsWithoutUploading
    {
        get => Preferences.GetInt(PrefKeyDeleteWithoutUploading, DezoPlatform.PlatformEnvironmentUtil.TargetPlatformEnvironment == DezoPlatform.Environment.Development ? 1 : 0) != 0;
        set => Preferences.SetInt(PrefKeyDeleteWithoutUploading, value ? 1 : 0);
    }

    public static bool IsConnectionOkForUpload => MomentsAdaptor.IsConnectionOkForUpload;
    public static bool IsProjectStateOkForProcessing => MomentsAdaptor.ReadyToProcessMomentsCache;
    public static bool IsUserSignedIn => MomentsAdaptor.IsUserSignedIn;
    public static bool CanDoProcessingNow => IsConnectionOkForUpload && IsProjectStateOkForProcessing && IsUserSignedIn;

    public static void OnApplicationStart() => _ = Instance;

    /// <summary>Writes a moment to the disk within the call. What isn't to be kept is passed over without a word.</summary>
    public static void Save(Moment moment)
    {
        if (string.IsNullOrEmpty(moment.AccountId) || Configuration.AreAllMomentsDisabled)
            return;
        MomentSaveModifier[] modifiers = [.. Configuration.SaveModifiers.Where(modifier => modifier.Affects(moment))];
        if (Array.Exists(modifiers, static modifier => modifier.IsMomentDiscarded) || GetAccountUploadFolder(moment.AccountId) is not { } accountFolder)
            return;
        if (!IsPlainName(moment.CacheId))
        {
            Moments.Error($"A moment can't be kept under the name '{moment.CacheId}'");
            return;
        }
        string folder = Path.Combine(accountFolder, moment.CacheId), path = Path.Combine(folder, MomentFilename);
        if (File.Exists(path))
            return;
        bool isWanted = MomentsAdaptor.HasUserRequestedMoments;
        CleanUp(accountFolder, isForced: !isWanted);
        if (!isWanted)
            return;

        if (!Array.Exists(modifiers, static modifier => modifier.AreImagesDiscarded))
            WriteImages(ref moment, folder);
        if (!Array.Exists(modifiers, static modifier => modifier.AreVideosDiscarded))
            CopyVideos(ref moment, folder);
        string text = moment.ToJson();
        if (IsDiskSpaceLow?.Invoke(text.Length) == true)
            return;
        try
        {
            SafeFile.WriteText(path, text);
            s_OnMomentWasCached.Value?.Invoke(moment);
        }
        catch (Exception exception)
        {
            Moments.Error($"Failed to write Moment JSON '{path}'");
            Moments.Exception(exception);
        }
        Instance?.StartProcessingUpdate();
    }

    public static void LoadDefaultConfiguration()
    {
        if (NamedResources.Load<TextAsset>(ConfigurationResource) is { } resource)
        {
            LoadConfiguration(resource.Text);
            return;
        }
        Moments.Error($"Failed to load default MomentsCacheConfiguration from 'Resources/{ConfigurationResource}'");
        Configuration = MomentsCacheConfiguration.Default;
    }

    /// <summary>Reads the configuration from a text. The default holds in place of one that isn't enabled or can't be read.</summary>
    public static void LoadConfiguration(string jsonText)
    {
        MomentsCacheConfiguration? configuration = null;
        try
        {
            if (DezoUtils.JsonConvert.DeserializeObject<MomentsCacheConfiguration.Json>(jsonText) is { } json)
                configuration = MomentsCacheConfiguration.Create(json);
        }
        catch (JsonException exception)
        {
            Moments.Error($"The MomentsCacheConfiguration can't be read: {exception.Message}");
        }
        Configuration = configuration is { IsEnabled: true } ? configuration : MomentsCacheConfiguration.Default;
    }

    public static void UpdateConfiguration()
    {
        if (MomentsAdaptor.GetCacheConfiguration() is not { } update)
            return;
        Moments.Info(update.IsEnabled ? "Applying updated MomentsCacheConfiguration" : "Updated MomentsCacheConfig is disabled; not applying");
        Configuration.Apply(update);
    }

    protected override void Enabled() => MomentsAdaptor.OnEnableMomentsCache();
    protected override void Disabled() => MomentsAdaptor.OnDisableMomentsCache();
}
