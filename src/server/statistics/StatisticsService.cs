using System.Collections.Concurrent;
using System.Text;
using System.Text.Json;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;

namespace Server;

/// <summary>
/// Takes in events: /track/?data= and the event's JSON as Base64. The answer is 1, or 0 for what is no event. /statistics shows all that
/// have come, a line each.
/// </summary>
public sealed class StatisticsService
{
    readonly ConcurrentQueue<string> m_Events = new();

    /// <summary>All events that have come, as they were written, oldest first.</summary>
    public IReadOnlyCollection<string> Events => m_Events;

    internal void Map(WebApplication app)
    {
        app.MapGet("/track/", (HttpRequest request) => Take(request.Query["data"].ToString()) ? "1" : "0");
        app.MapGet("/statistics", () => string.Join('\n', m_Events));
    }

    bool Take(string data)
    {
        try
        {
            string text = Encoding.UTF8.GetString(Convert.FromBase64String(data));
            using JsonDocument json = JsonDocument.Parse(text);
            JsonElement properties = json.RootElement.GetProperty("properties");
            if (json.RootElement.GetProperty("event").GetString() is null or "" || properties.GetProperty("token").GetString() is null or "")
                return false;
            m_Events.Enqueue(text);
            return true;
        }
        catch (Exception exception) when (exception is FormatException or JsonException or KeyNotFoundException or InvalidOperationException)
        {
            return false;
        }
    }
}
