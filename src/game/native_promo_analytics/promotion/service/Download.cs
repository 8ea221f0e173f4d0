namespace DezoBiz;

/// <summary>
/// Brings what a reply has named, from the network or from the program's own files. It never lasts longer than the given seconds,
/// and whoever disposes it gives it up.
/// </summary>
sealed class Download : IWaitable, IDisposable
{
    readonly WebRequest? m_Request;
    readonly BackgroundWork<byte[]>? m_File;
    readonly double m_End;

    /// <param name="place">As <see cref="ReplyAddress.Resolve"/> gave it.</param>
    /// <param name="limit">In bytes.</param>
    public Download(string place, long limit, float seconds)
    {
        m_End = Clock.Real + seconds;
        if (ReplyAddress.IsOwnFile(place))
            m_File = new(stop => ReadFile(place, limit, stop));
        else
            m_Request = new WebRequest(place) { Limit = limit, FollowsRedirects = true, Patience = seconds }.Send();
    }

    public bool KeepWaiting => m_Request?.KeepWaiting ?? (m_File!.KeepWaiting && Clock.Real < m_End);

    /// <summary>What has been downloaded; none when that has failed.</summary>
    public byte[]? Bytes => m_Request is { IsSuccessful: true } ? m_Request.AnswerBytes : m_File?.Result;

    public string Error => m_Request?.WhyNot() ?? m_File!.Error?.Message ?? "The file didn't come in time.";

    public void Dispose()
    {
        m_Request?.Dispose();
        m_File?.Stop();
    }

    static async Task<byte[]> ReadFile(string path, long limit, CancellationToken stop) => new FileInfo(path).Length <= limit
        ? await File.ReadAllBytesAsync(path, stop)
        : throw new BadDataException($"the file is longer than {limit} bytes");
}

static class RequestError
{
    /// <summary>Why a request that is over brought nothing.</summary>
    public static string WhyNot(this WebRequest request) => request.Error ?? $"The server answered with {request.Status}.";
}
