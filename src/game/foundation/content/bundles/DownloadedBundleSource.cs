using System.Collections;

namespace DezoCore.AssetBundles;

/// <summary>
/// A source that brings in its bundle from a network, keeps it, and opens it. A bundle that is on the device already, in the wanted
/// version, isn't downloaded again unless a fault was found in it. Older versions go when the new one is there and can be used.
/// </summary>
public abstract class DownloadedBundleSource : AssetBundleSource
{
    /// <summary>How many seconds an answer may stand still before the download is given up.</summary>
    const float Patience = 30;

    /// <summary>The downloads that run, by the names of their bundles.</summary>
    static readonly PerSession<Dictionary<string, DownloadedBundleSource>> s_Downloads = new(static () => []);

    readonly string m_Tag;
    readonly AssetBundleMetadata m_Metadata;
    bool m_IsCached = true;

    /// <param name="tag">What stands in brackets before the errors of the source.</param>
    protected DownloadedBundleSource(string tag, AssetBundleMetadata metadata, bool downloadOnly) : base(metadata.Name)
    {
        (m_Tag, m_Metadata) = (tag, metadata);
        if (string.IsNullOrEmpty(metadata.Name))
            error = $"[{tag}] Missing asset bundle name";
        else if (metadata.Hash == 0)
            error = $"[{tag}] Missing asset bundle hash";
        else
            Begin(Load(downloadOnly));
    }

    public override bool canSkipLowDiskSpaceCheck => m_IsCached;

    /// <summary>What the log calls the place where bundles are kept.</summary>
    protected virtual string CacheName => "cache";

    /// <summary>Forgets the bundle. One with a fault in it stays in use, but the next one who wants it gets it anew, if it can be had.</summary>
    public override void Dispose()
    {
        if (assetBundle is { IsDamaged: true })
            MarkDamaged();
        base.Dispose();
    }

    /// <summary>
    /// Finds the address below which the bundle lies; null when nothing tells. It is only looked for when the bundle has to come.
    /// </summary>
    protected abstract IEnumerator FindHost(Action<string?> found);

    /// <summary>
    /// Joins the parts of an address by one slash each. What is empty is left out, and what a name means to an address is escaped.
    /// </summary>
    public static string Combine(string? host, string path, string name)
    {
        string address = host ?? "";
        foreach (string part in (ReadOnlySpan<string>)[path, name])
        {
            string escaped = string.Join('/', part.TrimStart('/').Split('/').Select(Uri.EscapeDataString));
            if (escaped != "")
                address = address == "" ? escaped : $"{address.TrimEnd('/')}/{escaped}";
        }
        return address;
    }

    IEnumerator Load(bool downloadOnly)
    {
        // One download serves all who want the bundle meanwhile.
        while (s_Downloads.Value.TryGetValue(m_Metadata.Name, out DownloadedBundleSource? other))
        {
            progress = other.progress;
            yield return null;
        }
        m_IsCached = AssetBundleCache.IsAssetBundleCached(m_Metadata);
        // One with a fault in it comes anew for those who play it, not for those who only ask whether it is there.
        if (!m_IsCached || !downloadOnly && BundleCache.IsDamaged(m_Metadata.Name, m_Metadata.Hash))
            yield return DownloadAlone();
        string? whyNoneCame = error;
        if (whyNoneCame is not null && !m_IsCached)
            yield break;
        // If no new one came, the damaged one has to do: with some luck nobody misses the part that is damaged.
        error = null;
        if (downloadOnly)
            Log.Info($"[{GetType().Name}] Bundle loading skipped : {assetBundleName}");
        else
            yield return Open();
        if (error is null)
            RemoveOlder();
        else
            error = whyNoneCame ?? error;
    }

    IEnumerator DownloadAlone()
    {
        s_Downloads.Value.Add(m_Metadata.Name, this);
        try
        {
            yield return Download();
        }
        finally
        {
            s_Downloads.Value.Remove(m_Metadata.Name);
        }
    }

    IEnumerator Download()
    {
        string? host = null;
        yield return FindHost(found => host = found);
        string address = Combine(host, m_Metadata.Path, m_Metadata.Name);
        Log.Info($"[{GetType().Name}] {address}");
        using WebRequest? request = BundleCache.RequestFor(address, m_Metadata.Name, m_Metadata.Hash, m_Metadata.Crc);
        if (request is null)
        {
            error = LowDiskSpaceAssetBundleAdaptor.LowDiskSpaceError;
            yield break;
        }
        request.Send();
        (long received, double since) = (0, Clock.Real);
        while (request.KeepWaiting)
        {
            if (received != request.Received || request.HasArrived)
                (received, since) = (request.Received, Clock.Real);
            if (Clock.Real - since > Patience)
            {
                error = $"[{m_Tag}] The answer has stopped coming.";
                yield break;
            }
            progress = request.Progress;
            yield return null;
        }
        if (request.IsDiskFull)
            error = LowDiskSpaceAssetBundleAdaptor.LowDiskSpaceError;
        else if (!request.IsSuccessful)
            error = $"[{m_Tag}] {request.Error ?? $"The server answers with {request.Status}."}";
    }

    IEnumerator Open()
    {
        using BundleLoad? load = BundleCache.Find(m_Metadata.Name, m_Metadata.Hash) is { } file ? Bundle.OpenAsync(file) : null;
        yield return load;
        assetBundle = load?.Bundle;
        if (assetBundle is not null)
            yield break;
        Log.Info($"[{GetType().Name}] Asset Bundle cannot be loaded.");
        error = $"[{m_Tag}] Asset Bundle cannot be loaded";
        MarkDamaged();
    }

    void MarkDamaged() => Log.Guard(() => BundleCache.MarkDamaged(m_Metadata.Name, m_Metadata.Hash));

    void RemoveOlder()
    {
        try
        {
            BundleCache.RemoveAllBut(m_Metadata.Name, m_Metadata.Hash);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[{GetType().Name}] Failed to clear {CacheName} for asset bundle name = {m_Metadata.Name}, hash = {m_Metadata.Hash:x32}");
        }
    }
}
