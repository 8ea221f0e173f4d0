using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;

namespace Server;

/// <summary>Takes the moments of those who are signed in: first the record, then each of its files at a signed address, then the word that this was all.</summary>
public sealed class MomentService(AccountService accounts)
{
    readonly Lock m_Lock = new();
    readonly List<StoredMoment> m_Moments = [];

    /// <summary>All moments that are complete, in the order in which they were begun.</summary>
    public IReadOnlyList<StoredMoment> Complete
    {
        get
        {
            lock (m_Lock)
                return m_Moments.FindAll(static moment => moment.IsComplete);
        }
    }

    /// <summary>Says of a moment's record whether the service refuses it.</summary>
    public Func<string, bool>? Refuses { get; set; }

    internal void Map(WebApplication app)
    {
        app.MapPost("/moments", async (HttpRequest request) => accounts.FindAccountId(request) is { } parent ? await Begin(request, parent) : Results.Unauthorized());
        app.MapPut("/files/{id}/{name}", async (HttpRequest request, string id, string name, string signature) => await Store(request, id, name, signature));
        app.MapPut("/moments/{id}/result", async (HttpRequest request, string id) => accounts.FindAccountId(request) is not null ? await End(request, id) : Results.Unauthorized());
    }

    async Task<IResult> Begin(HttpRequest request, string parent)
    {
        using StreamReader reader = new(request.Body);
        string record = await reader.ReadToEndAsync();
        if (Refuses?.Invoke(record) == true)
            return Results.UnprocessableEntity();
        try
        {
            JsonNode json = JsonNode.Parse(record)!;
            if ((string)json["accountId"]! != parent)
                return Results.StatusCode(403);
            StoredMoment moment = new((string)json["cacheId"]!, record);
            lock (m_Lock)
            {
                // The game may never have heard that the moment was complete. No picture is wanted a second time.
                if (m_Moments.Find(other => other.CacheId == moment.CacheId && other.IsComplete) is { } known)
                    return Results.Json(new { moment_id = known.Id });
                // The same moment may have been begun before, and never have come to an end.
                m_Moments.RemoveAll(other => other.CacheId == moment.CacheId && !other.IsComplete);
                m_Moments.Add(moment);
            }
            return Results.Json(new
            {
                moment_id = moment.Id,
                asset_upload_urls = json["assets"]!.AsArray().Select(asset => (string)asset!["filename"]!)
                    .Select(name => new { filename = name, url = $"{request.Scheme}://{request.Host}/files/{moment.Id}/{Uri.EscapeDataString(name)}?signature={moment.Signature}" }),
            });
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or NullReferenceException)
        {
            return Results.BadRequest();
        }
    }

    async Task<IResult> Store(HttpRequest request, string id, string name, string signature)
    {
        if (Find(id) is not { } moment || moment.Signature != signature)
            return Results.StatusCode(403);
        using MemoryStream file = new();
        await request.Body.CopyToAsync(file);
        lock (m_Lock)
            moment.Files.Add((name, file.ToArray()));
        return Results.Ok();
    }

    async Task<IResult> End(HttpRequest request, string id)
    {
        JsonNode? json = await JsonNode.ParseAsync(request.Body);
        if (Find(id) is not { } moment)
            return Results.NotFound();
        moment.IsComplete = (string?)json?["result"] == "DONE";
        return Results.Ok();
    }

    StoredMoment? Find(string id)
    {
        lock (m_Lock)
            return m_Moments.Find(moment => moment.Id == id);
    }

    public sealed class StoredMoment(string cacheId, string record)
    {
        public string CacheId { get; } = cacheId;
        public string Record { get; } = record;

        /// <summary>The moment's files, in the order in which they came.</summary>
        public List<(string Name, byte[] Bytes)> Files { get; } = [];

        public string Id { get; } = Guid.NewGuid().ToString("N");

        /// <summary>The signature in the addresses for the moment's files: whoever knows it can add some.</summary>
        public string Signature { get; } = RandomNumberGenerator.GetHexString(32);

        public bool IsComplete { get; internal set; }
    }
}
