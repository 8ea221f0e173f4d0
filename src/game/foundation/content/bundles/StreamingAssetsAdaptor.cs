/*
 * Opens bundles straight from a local folder, with no download or version check. The constructor
 * checks its arguments, then starts one routine, and the base class sets the final progress by
 * whether that routine left an error.
 */
using System.Collections;

namespace DezoCore.AssetBundles;

/// <summary>The folder in which the bundles lie that come with the app.</summary>
public readonly record struct StreamingAssetsAdaptorOptions(string StreamingAssetsPath)
{
    public string GetAssetBundlePath(string assetBundleName) => Path.Combine(StreamingAssetsPath, assetBundleName);
}

/// <summary>Opens a bundle that came with the app.</summary>
public sealed class StreamingAssetsAdaptor : AssetBundleSource
{
    public StreamingAssetsAdaptor(string assetBundleName, StreamingAssetsAdaptorOptions options, bool downloadOnly) : base(Required(assetBundleName))
    {
        if (string.IsNullOrEmpty(options.StreamingAssetsPath))
            throw new ArgumentNullException($"{nameof(options)}.{nameof(options.StreamingAssetsPath)}");
        // Skip leaves neither a bundle nor an error, so with downloadOnly the source ends as a
        // success, without looking whether the file exists.
        Begin(downloadOnly ? Skip() : Load(options.GetAssetBundlePath(assetBundleName)));
    }

    IEnumerator Skip()
    {
        Log.Info($"[{nameof(StreamingAssetsAdaptor)}] Bundle loading skipped : {assetBundleName}");
        yield break;
    }

    IEnumerator Load(string file)
    {
        Log.Info($"[{nameof(StreamingAssetsAdaptor)}] Load asset bundle : {assetBundleName}");
        using BundleLoad load = Bundle.OpenAsync(file);
        // Polled here instead of yielding the load itself, so that progress is passed on while it
        // runs.
        while (load.KeepWaiting)
        {
            progress = load.Progress;
            yield return null;
        }
        assetBundle = load.Bundle;
        if (assetBundle is null)
            error = $"Could not load asset bundle from file: {file}";
    }
}
