using System.Collections;
using System.Text.Json;
using DezoUtils;

namespace DezoCore.AssetBundles;

public enum HostProviderState { Unknown = 0, Running = 1, Complete = 2, Error = 3 }

/// <summary>Asks the configuration service once which server has the bundles. A routine can wait for the answer, which holds for a while.</summary>
public sealed class HostedAssetBundleHostProvider : IWaitable
{
    public const string AppInfoAppVersionKey = "AppVersion";
    public const string AppInfoLocaleKey = "Locale";
    public const string AppInfoPlatformKey = "Platform";
    public const string AppInfoBundleIdKey = "BundleId";
    public const string AppProductLineKey = "ProductLine";

    const string Tag = $"[{nameof(HostedAssetBundleHostProvider)}]";

    static readonly TimeSpan s_Patience = TimeSpan.FromSeconds(30), s_Freshness = TimeSpan.FromSeconds(15);
    static readonly PerSession<Action<Dictionary<string, string>>?> s_CollectAppInfo = new();

    WebRequest? m_Request;

    public HostedAssetBundleHostProvider(Component host, string? requestUrl)
    {
        (State, ExpiresAt) = (HostProviderState.Running, Clock.UtcNow + s_Patience);
        host.StartRoutine(Ask(requestUrl));
        host.StartRoutine(WatchTime());
    }

    /// <summary>The service's answer, as far as it is used.</summary>
    sealed record Answer(HostedSettings? hab);

    sealed record HostedSettings(string? host);

    /// <summary>
    /// Fills in what the service is told of the game, by keys such as <see cref="AppInfoLocaleKey"/>. Without it, that is nothing.
    /// </summary>
    public static Action<Dictionary<string, string>>? CollectAppInfo
    {
        get => s_CollectAppInfo.Value;
        set => s_CollectAppInfo.Value = value;
    }

    public HostProviderState State { get; private set; }

    /// <summary>The time until which the service may answer and, once it has, the time until which its answer holds.</summary>
    public DateTime ExpiresAt { get; private set; }

    public string? HostName { get; private set; }
    public bool KeepWaiting => State == HostProviderState.Running;
    public bool HasExpiredData => State is HostProviderState.Complete or HostProviderState.Error && ExpiresAt < Clock.UtcNow;

    /// <summary>The address at which the configuration service is asked; null without a service.</summary>
    public static string? GetRequestUrl(string? hostProviderUrl)
    {
        if (string.IsNullOrEmpty(hostProviderUrl))
            return null;
        Dictionary<string, string> info = [];
        CollectAppInfo?.Invoke(info);
        string address = $"{hostProviderUrl.TrimEnd('/')}/config/hab?appVersion={Value(AppInfoAppVersionKey)}&locale={Value(AppInfoLocaleKey)}"
            + $"&platform={Value(AppInfoPlatformKey)}&bundleId={Value(AppInfoBundleIdKey)}";
        return Value(AppProductLineKey) is { Length: > 0 } line ? $"{address}&productLine={line}" : address;

        string Value(string key) => Uri.EscapeDataString(info.GetValueOrDefault(key) ?? "");
    }

    public void Cancel()
    {
        if (State != HostProviderState.Running)
            return;
        Log.Warning($"{Tag} Cancelled state set");
        State = HostProviderState.Error;
        m_Request?.Dispose();
    }

    IEnumerator Ask(string? url)
    {
        if (string.IsNullOrEmpty(url))
        {
            End(HostProviderState.Error);
            Log.Warning($"{Tag} Url is empty.");
            yield break;
        }
        Log.Info($"{Tag} Sending request: url = {url}");
        using WebRequest request = m_Request = new(url) { Limit = 64 << 10, FollowsRedirects = true };
        yield return request.Send();
        if (State != HostProviderState.Running)
            Log.Warning($"{Tag} Operation was cancelled. Ignoring web request return.");
        else if (request.Status == 200)
            Read(request.AnswerText, url);
        else
        {
            End(HostProviderState.Error);
            Log.Warning($"{Tag} Request failed: status = {request.Status}, error='{request.Error}'");
        }
    }

    void Read(string data, string url)
    {
        Answer? answer = null;
        try
        {
            answer = JsonConvert.DeserializeObject<Answer>(data);
        }
        catch (JsonException) { }
        if (answer is null)
        {
            End(HostProviderState.Error);
            Log.Warning($"{Tag} Request response parsing failed: data = {data}");
            return;
        }
        HostName = answer.hab?.host;
        if (!string.IsNullOrEmpty(HostName) && !WebAddress.IsSafe(HostName, from: url))
        {
            Log.Warning($"{Tag} The host is no address that the game talks to: {HostName}");
            HostName = null;
        }
        End(HostProviderState.Complete);
        Log.Info($"{Tag} Request complete: hostname = {HostName} (rawdata = {data})");
    }

    void End(HostProviderState state) => (State, ExpiresAt) = (state, Clock.UtcNow + s_Freshness);

    IEnumerator WatchTime()
    {
        // Not by the clock on the wall, which a device often sets as soon as it has a network.
        double end = Clock.Real + s_Patience.TotalSeconds;
        while (State == HostProviderState.Running && Clock.Real <= end)
            yield return null;
        if (State != HostProviderState.Running)
            yield break;
        Log.Warning($"{Tag} Cancelling due to timeout...");
        Cancel();
    }
}
