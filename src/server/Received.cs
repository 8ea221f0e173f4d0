/*
 * Copies a request into a record that outlives it, and leaves the body ready to be read again by
 * whoever answers.
 */
using Microsoft.AspNetCore.Http;

namespace Server;

/// <summary>A request as it came.</summary>
public sealed record Received(string Method, string Path, string Query, IReadOnlyDictionary<string, string> Headers, byte[] Body)
{
    public string Text => System.Text.Encoding.UTF8.GetString(Body);

    internal static async Task<Received> Read(HttpRequest request)
    {
        request.EnableBuffering();
        using MemoryStream body = new();
        await request.Body.CopyToAsync(body);
        // Without this step back, the service that answers would start at the end and find an
        // empty body.
        request.Body.Position = 0;
        Dictionary<string, string> headers = request.Headers.ToDictionary(item => item.Key, item => item.Value.ToString(), StringComparer.OrdinalIgnoreCase);
        return new Received(request.Method, request.Path.Value ?? "", request.QueryString.Value ?? "", headers, body.ToArray());
    }
}
