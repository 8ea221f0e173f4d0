using System.Text;

namespace Stagehand;

/// <summary>
/// One request over HTTP. It is filled in, sent and waited for by a routine:
/// <code>
/// using WebRequest request = new(address) { Method = "POST", Text = json };
/// yield return request.Send();
/// if (request.IsSuccessful) ...
/// </code>
/// Without an answer <see cref="Status"/> is 0 and <see cref="Error"/> says why; nothing is raised or logged, since being without a
/// network is no fault. Disposing one that is out gives it up.
/// </summary>
public sealed class WebRequest : IWaitable, IDisposable
{
    readonly string m_Address;
    BackgroundWork<Answer>? m_Way;
    long m_Received;
    long m_Expected;
    double m_End;
    bool m_IsLate;
    volatile bool m_HasArrived;

    public WebRequest(string address) => m_Address = address;

    public string Address => m_Address;
    public string Method { get; init; } = "GET";

    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>The bytes that are sent with the request.</summary>
    public byte[]? Body { get; set; }

    /// <summary>Sends a text as the request's <see cref="Body"/>.</summary>
    public string Text { set => Body = Encoding.UTF8.GetBytes(value); }

    /// <summary>Sends a form as the request's <see cref="Body"/>, as it is filled in by now.</summary>
    public WebForm Form
    {
        set
        {
            Body = value.ToBytes();
            Headers["Content-Type"] = value.ContentType;
        }
    }

    /// <summary>The path of a file that is sent instead of a <see cref="Body"/>. It is read while it goes out, so it may be long.</summary>
    public string? BodyFile { get; init; }

    /// <summary>The most bytes that the answer may have; a longer one ends in an error.</summary>
    public long Limit { get; init; } = 4L << 20;

    /// <summary>How many seconds a routine waits for the whole answer before it goes on without.</summary>
    public float Patience { get; set; } = float.PositiveInfinity;

    /// <summary>
    /// Whether the request goes on to where an answer leads, if that is as safe as the first address. Only for what carries no secrets:
    /// everything that is sent would go there, too.
    /// </summary>
    public bool FollowsRedirects { get; init; }

    /// <summary>Where the answer's bytes go, instead of into <see cref="AnswerBytes"/>. The file is there once the request has succeeded, and whole.</summary>
    public string? AnswerFile { get; init; }

    /// <summary>
    /// Reads the whole file that has come before it takes its place as <see cref="AnswerFile"/>. What this throws ends the request, and whatever
    /// was there before stays. It runs in the background.
    /// </summary>
    public Action<Stream>? Check { get; init; }

    public bool IsDone => m_Way is { IsDone: true };

    public bool KeepWaiting
    {
        get
        {
            if (m_Way is not { IsDone: false } way)
                return false;
            m_IsLate = Clock.Real > m_End;
            if (m_IsLate)
                way.Stop();
            return !m_IsLate;
        }
    }

    /// <summary>The status code of the answer; 0 without an answer.</summary>
    public int Status => m_Way?.Result?.Status ?? 0;

    public bool IsSuccessful => Status is >= 200 and < 300;

    public byte[] AnswerBytes => m_Way?.Result?.Bytes ?? [];
    public string AnswerText => Encoding.UTF8.GetString(AnswerBytes);

    /// <summary>The headers that came with the answer.</summary>
    public IReadOnlyDictionary<string, string> AnswerHeaders => m_Way?.Result?.Headers ?? new Dictionary<string, string>();

    /// <summary>Why there is no answer.</summary>
    public string? Error => m_IsLate ? "There was no answer in time." : m_Way?.Error?.Message;

    /// <summary>Whether the request failed because its <see cref="AnswerFile"/> found no room on the disk.</summary>
    public bool IsDiskFull => SafeFile.IsDiskFull(m_Way?.Error);

    /// <summary>How many bytes of the answer have come, for callers that give up when no more do.</summary>
    public long Received => Interlocked.Read(ref m_Received);

    /// <summary>
    /// Whether all bytes of the answer are here. A file may still have to be checked and put in its place, which takes a while when it is
    /// long.
    /// </summary>
    public bool HasArrived => m_HasArrived;

    /// <summary>How much of the answer has come, from 0 to 1; 0 while nobody knows how long it will be.</summary>
    public float Progress => IsSuccessful ? 1 : m_Expected > 0 ? Math.Min(1, (float)Received / m_Expected) : 0;

    public WebRequest Send()
    {
        if (m_Way is not null)
            throw new EngineException($"The request to {m_Address} was already sent; make a new one to ask again.");
        m_End = Clock.Real + Patience;
        m_Way = new BackgroundWork<Answer>(Fetch);
        return this;
    }

    /// <summary>
    /// Holds up the game until all requests have been answered or the time is over. Only for its very end, when no frame follows in which
    /// somebody could wait.
    /// </summary>
    public static void WaitForAll(IEnumerable<WebRequest> requests, TimeSpan most) =>
        Task.WaitAll([.. requests.Select(static request => request.m_Way?.Ended ?? Task.CompletedTask)], most);

    public void Dispose() => m_Way?.Stop();

    async Task<Answer> Fetch(CancellationToken stop)
    {
        Uri address = WebAddress.Parse(m_Address);
        for (int hops = 0; ; hops++)
        {
            using HttpRequestMessage message = Message(address);
            using HttpResponseMessage answer = await WebClient.Shared.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, stop);
            if (FollowsRedirects && answer.Headers.Location is Uri next && (int)answer.StatusCode is >= 300 and < 400)
            {
                if (hops == 5)
                    throw new HttpRequestException("The address leads on and on.");
                address = WebAddress.Next(address, next);
                continue;
            }
            return await Read(answer, stop) with { Headers = answer.Headers.Concat(answer.Content.Headers).ToDictionary(static item => item.Key, static item => string.Join(", ", item.Value)) };
        }
    }

    HttpRequestMessage Message(Uri address)
    {
        HttpRequestMessage message = new(new HttpMethod(Method), address);
        if (BodyFile is not null)
            message.Content = new StreamContent(File.OpenRead(BodyFile));
        // The kind of what is sent can only be stated with a body, even if that is empty.
        else if (Body is not null || Headers.ContainsKey("Content-Type"))
            message.Content = new ByteArrayContent(Body ?? []);
        foreach ((string name, string value) in Headers)
        {
            // What stands behind a line break would be another header.
            if (value.Any(char.IsControl))
                throw new HttpRequestException($"The header {name} holds letters that can't be sent.");
            if (name.Equals("Content-Type", StringComparison.OrdinalIgnoreCase))
                message.Content?.Headers.TryAddWithoutValidation(name, value);
            else
                message.Headers.TryAddWithoutValidation(name, value);
        }
        return message;
    }

    async Task<Answer> Read(HttpResponseMessage answer, CancellationToken stop)
    {
        long expected = answer.Content.Headers.ContentLength ?? 0;
        if (expected > Limit)
            throw new HttpRequestException($"The answer is longer than {Limit} bytes.");
        Interlocked.Exchange(ref m_Expected, expected);
        using Stream from = await answer.Content.ReadAsStreamAsync(stop);
        if (AnswerFile is null || !answer.IsSuccessStatusCode)
        {
            using MemoryStream kept = new();
            await Copy(from, kept, stop);
            return new Answer((int)answer.StatusCode, kept.ToArray());
        }
        SafeFile.Write(AnswerFile, to =>
        {
            Copy(from, to, stop).GetAwaiter().GetResult();
            to.Position = 0;
            Check?.Invoke(to);
        });
        return new Answer((int)answer.StatusCode, []);
    }

    async Task Copy(Stream from, Stream to, CancellationToken stop)
    {
        byte[] part = new byte[32 << 10];
        for (int count; (count = await from.ReadAsync(part, stop)) > 0;)
        {
            if (Interlocked.Add(ref m_Received, count) > Limit)
                throw new HttpRequestException($"The answer is longer than {Limit} bytes.");
            await to.WriteAsync(part.AsMemory(0, count), stop);
        }
        m_HasArrived = true;
    }

    sealed record Answer(int Status, byte[] Bytes)
    {
        public Dictionary<string, string>? Headers { get; init; }
    }
}
