using System.Collections;
using DezoUtils;
using static DezoMoments.DebugContext;

namespace DezoMoments;

// How moments leave the device, where the app knows a place for them.
partial class MomentsCache
{
    const string CoKeyProcessing = "up";

    /// <summary>The folder of the moment that is on its way.</summary>
    static readonly PerSession<string?> s_Leaving = new();

    CoroutineHelper? m_Coroutines;

    /// <summary>Raised when a pass that sends moments begins, and when it is over.</summary>
    public event Action? OnProcessingWillStart, OnProcessingDidComplete;

    public bool IsProcessing => Coroutines.IsRunningCoroutine(CoKeyProcessing);

    /// <summary>Whether moments can be sent now. Of a family that wants no moments, none is sent either.</summary>
    internal static bool CanSendMoments => CanDoProcessingNow && MomentsAdaptor.HasUserRequestedMoments;

    CoroutineHelper Coroutines => m_Coroutines ??= new(this);

    /// <summary>Sends all moments of the account, unless that is being done.</summary>
    public void StartProcessingUpdate()
    {
        if (!IsProcessing && CanDoProcessingNow)
            Coroutines.StartCoroutine(CoKeyProcessing, ProcessingUpdateAsync());
    }

    IEnumerator ProcessingUpdateAsync()
    {
        Log.GuardEach(OnProcessingWillStart, static handler => handler());
        yield return ProcessingUpdateAsyncImpl();
        Log.GuardEach(OnProcessingDidComplete, static handler => handler());
    }

    static IEnumerator ProcessingUpdateAsyncImpl()
    {
        yield return Wait.Seconds(1);
        // What can't be sent waits for the next pass, and keeps nobody else waiting.
        HashSet<string> tried = [];
        while (CanSendMoments && FindNext(tried) is { } folder)
        {
            tried.Add(folder);
            if (DeleteMomentsWithoutUploading)
            {
                Moments.Info($"Deleting moment without uploading: '{folder}'");
                Delete(folder);
                continue;
            }
            MomentUpload upload = new(folder);
            s_Leaving.Value = folder;
            try
            {
                yield return upload.Run();
            }
            finally
            {
                s_Leaving.Value = null;
            }
            // The family has changed its mind while this one couldn't be cleaned up.
            if (!MomentsAdaptor.HasUserRequestedMoments && Directory.Exists(folder))
                Delete(folder);
            if (upload.IsServiceAway)
                yield break;
        }
    }

    /// <summary>The oldest complete moment of whoever is signed in now.</summary>
    static string? FindNext(HashSet<string> tried) =>
        GetAccountUploadFolder(MomentsAdaptor.GetCurrentAccountId()) is { } account && Directory.Exists(account)
            ? new DirectoryInfo(account).EnumerateDirectories("*", s_NoLinks)
                .Select(static folder => new FileInfo(Path.Combine(folder.FullName, MomentFilename)))
                .Where(record => record.Exists && !tried.Contains(record.DirectoryName!))
                .MinBy(static record => record.LastWriteTimeUtc)?.DirectoryName
            : null;

    internal static void Delete(string folder) => Log.Guard(() =>
    {
        // Without its record it isn't sent again, should the game end before the rest is gone.
        File.Delete(Path.Combine(folder, MomentFilename));
        Directory.Delete(folder, recursive: true);
    }, Moments);
}
