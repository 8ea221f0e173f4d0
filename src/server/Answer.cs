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

    /// <summary>By the names that people type. The right one is none of these.</summary>
    public static bool TryFind(string name, out Answer? answer)
    {
        answer = name switch
        {
            "rubbish" => Rubbish,
            "slow" => Slow(TimeSpan.FromSeconds(2)),
            "never" => Never,
            _ => int.TryParse(name, out int status) && status is >= 200 and < 600 ? With(status, """{"message":"The service says no."}""") : null,
        };
        return answer is not null || name == "right";
    }

    public static Answer With(int status, string body = "{}") => new(async (context, _) =>
    {
        context.Response.StatusCode = status;
        context.Response.ContentType = "application/json";
        await context.Response.WriteAsync(body);
    });

    /// <summary>The right answer, but late.</summary>
    public static Answer Slow(TimeSpan by) => new(async (context, answer) =>
    {
        await Task.Delay(by, context.RequestAborted);
        await answer();
    });
}
