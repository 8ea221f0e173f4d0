using System.Collections;
using System.Text;
using DezoStore;
using static DezoMoments.DebugContext;

namespace DezoMoments;

/// <summary>
/// One moment on its way to the service: its record, then the files that the service asks for, then the word that this was all. It
/// leaves the device only when the service has agreed to that.
/// </summary>
sealed class MomentUpload(string folder)
{
    /// <summary>How long sending a file may take: so many seconds, and one more for each so many bytes of it.</summary>
    const int LeastSeconds = 60, LeastBytesPerSecond = 16 << 10;

    readonly string m_Account = MomentsAdaptor.GetCurrentAccountId();
    bool m_IsWhole = true;

    /// <summary>Whether the service gives no answer. That is no fault of this moment: the next one would get none either.</summary>
    public bool IsServiceAway { get; private set; }

    bool CanGoOn => MomentsCache.CanSendMoments && MomentsAdaptor.GetCurrentAccountId() == m_Account;

    public IEnumerator Run()
    {
        if (ReadRecord(out HashSet<string> files) is not { } record)
            yield break;
        if (MomentsAdaptor.GetCurrentWebServerConfig() is not { } service)
        {
            Moments.Error("No web server config found");
            IsServiceAway = true;
            yield break;
        }

        MomentUploadOperation post = new(record, service);
        yield return post;
        if (post.State != AccountOperationState.Complete)
        {
            Moments.Error($"Error when uploading Moment: {post.Error}");
            IsServiceAway = CanGoOn && HasNoAnswer(post);
            yield break;
        }
        foreach ((string name, string url) in post.AssetUploadInfos)
        {
            if (!CanGoOn)
                yield break;
            // An answer could name any file of the device. Only this moment's own go out, each once.
            string path = Path.Combine(folder, name);
            if (!files.Remove(name) || !File.Exists(path))
                Moments.Error($"Could not find requested file to upload: '{path}'");
            else if (new FileInfo(path).Length == 0)
                Moments.Error($"Requested file to upload is empty: '{path}'");
            else
                yield return Send(path, url, post.RequestUrl);
            if (!m_IsWhole)
                break;
        }
        if (!CanGoOn)
            yield break;

        MomentUploadCompleteOperation completion = new(post.MomentId, m_IsWhole, service);
        yield return completion;
        if (completion.State != AccountOperationState.Complete)
        {
            Moments.Error($"{completion.Error}");
            IsServiceAway = CanGoOn && HasNoAnswer(completion);
        }
        else if (m_IsWhole)
        {
            Moments.Info($"Successfully uploaded moment {folder}");
            MomentsCache.Delete(folder);
        }
        else
        {
            Moments.Info($"Unsuccessful upload; leaving moment {folder}");
        }
    }

    /// <summary>Reads the record as it lies on the disk, and the names of the files that belong to it. Null when there is nothing to send.</summary>
    byte[]? ReadRecord(out HashSet<string> files)
    {
        files = [];
        string path = Path.Combine(folder, MomentsCache.MomentFilename);
        try
        {
            byte[] record = File.ReadAllBytes(path);
            if (record.Length > 0)
            {
                Moment moment = Moment.FromJson(Encoding.UTF8.GetString(record));
                // On some disks, two parents can have one folder.
                if (moment.AccountId != m_Account)
                    return null;
                files = [.. (moment.Assets ?? []).Select(static asset => asset.filename).Where(MomentsCache.IsPlainName).OfType<string>()];
                return record;
            }
            Moments.Warning($"Read empty Moment file; deleting Moment: {path}");
            MomentsCache.Delete(folder);
        }
        catch (Exception exception)
        {
            Moments.Error($"Exception while reading Moment for upload: {path}");
            Moments.Exception(exception);
        }
        return null;
    }

    IEnumerator Send(string path, string url, string from)
    {
        m_IsWhole = false;
        if (!WebAddress.IsSafe(url, from))
        {
            Moments.Error($"The service wants '{path}' at an address that the game doesn't talk to");
            yield break;
        }
        using WebRequest request = new(url) { Method = "PUT", BodyFile = path, FollowsRedirects = true, Patience = LeastSeconds + new FileInfo(path).Length / LeastBytesPerSecond };
        request.Headers["Content-Type"] = MomentsAdaptor.ContentTypes.GetValueOrDefault(Path.GetExtension(path).ToLowerInvariant(), "image");
        // Whoever reads the whole address could write there, too.
        Moments.Info($"Starting upload: '{path}' ==> '{new Uri(url).GetComponents(UriComponents.SchemeAndServer, UriFormat.UriEscaped)}'");
        yield return request.Send();
        m_IsWhole = request.IsSuccessful;
        if (m_IsWhole)
            Moments.Info($"Upload complete: {path}");
        else
            Moments.Error($"'{path}' didn't arrive: {(request.Status > 0 ? $"the answer was {request.Status}" : request.Error)}");
    }

    static bool HasNoAnswer(AccountOperation operation) => operation.RequestResponseCode == 0 || operation.Error is AccountOperationError.AuthorizationFailed or AccountOperationError.Cancelled;
}
