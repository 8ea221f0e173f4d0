using Microsoft.AspNetCore.Http;

namespace Server;

/// <summary>How an address answers instead of as it should.</summary>
public sealed class Answer
{
    Answer(Func<HttpContext, Func<Task>, Task> give) => Give = give;

    internal Func<HttpContext, Func<Task>, Task> Give { get; }

    public static Answer Rubbish { get; } = With(200, "<html>{ \"access_token\": ");

    /// <summary>The connection stays open and nothing comes.</summary>
    public static Answer Never { get; } = new(static (context, _) => Task.Delay(Timeout.Infinite, context.RequestAborted));

    /// <summary>The right length is promised, half of it comes, and the connection breaks.</summary>
    public static Answer BreaksOff { get; } = new(static async (context, answer) =>
    {
        Stream to = context.Response.Body;
        using MemoryStream whole = new();
        context.Response.Body = whole;
        await answer();
        context.Response.Body = to;
        context.Response.ContentLength = whole.Length;
        await to.WriteAsync(whole.GetBuffer().AsMemory(0, (int)whole.Length / 2));
        await to.FlushAsync();
        context.Abort();
    });

    public static Answer With(int status, string body = "{}") => new(async (context, _) =>
    {
        context.Response.StatusCode = status;
        context.Response.ContentType = "application/json";
        await context.Response.WriteAsync(body);
    });

    /// <summary>What was sent is to be sent there.</summary>
    public static Answer LeadsTo(string address) => new((context, _) =>
    {
        context.Response.StatusCode = 307;
        context.Response.Headers.Location = address;
        return Task.CompletedTask;
    });

    /// <summary>The right answer, but late.</summary>
    public static Answer Slow(TimeSpan by) => new(async (context, answer) =>
    {
        await Task.Delay(by, context.RequestAborted);
        await answer();
    });
}
