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

    /// <summary>What was asked for is done, but nobody hears of it.</summary>
    public static Answer Unheard { get; } = Whole(static (context, _) => Task.Delay(Timeout.Infinite, context.RequestAborted));

    /// <summary>The right length is promised, half of it comes, and the connection breaks.</summary>
    public static Answer BreaksOff { get; } = Whole(static async (context, whole) =>
    {
        await Send(context, whole[..(whole.Length / 2)]);
        context.Abort();
    });

    /// <summary>The right length is promised, half of it comes, and the connection stays open.</summary>
    public static Answer Stalls { get; } = Whole(static async (context, whole) =>
    {
        await Send(context, whole[..(whole.Length / 2)]);
        await Task.Delay(Timeout.Infinite, context.RequestAborted);
    });

    /// <summary>The right answer, in small parts.</summary>
    public static Answer Drips(TimeSpan over) => Whole(async (context, whole) =>
    {
        const int Parts = 50;
        for (int i = 0; i < Parts; i++)
        {
            await Send(context, whole[(int)((long)whole.Length * i / Parts)..(int)((long)whole.Length * (i + 1) / Parts)]);
            await Task.Delay(over / Parts, context.RequestAborted);
        }
    });

    /// <summary>
    /// Finds an answer by the name that people type. "right" is known, too, and gives null: the address then answers as it should.
    /// </summary>
    public static bool TryFind(string name, out Answer? answer)
    {
        answer = name switch
        {
            "rubbish" => Rubbish,
            "slow" => Slow(TimeSpan.FromSeconds(2)),
            "never" => Never,
            "breaks" => BreaksOff,
            "drips" => Drips(TimeSpan.FromSeconds(4)),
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

    /// <summary>The request is sent on to another address, with all that came with it.</summary>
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

    /// <summary>The right answer, but not before somebody lets it come.</summary>
    public static Answer Held(out Action letCome)
    {
        TaskCompletionSource isFree = new(TaskCreationOptions.RunContinuationsAsynchronously);
        letCome = isFree.SetResult;
        return new(async (context, answer) =>
        {
            await isFree.Task.WaitAsync(context.RequestAborted);
            await answer();
        });
    }

    /// <summary>Takes the right answer and promises its length; what comes of it is up to the call.</summary>
    static Answer Whole(Func<HttpContext, ReadOnlyMemory<byte>, Task> send) => new(async (context, answer) =>
    {
        Stream to = context.Response.Body;
        using MemoryStream whole = new();
        context.Response.Body = whole;
        await answer();
        context.Response.Body = to;
        context.Response.ContentLength = whole.Length;
        await send(context, whole.GetBuffer().AsMemory(0, (int)whole.Length));
    });

    static async Task Send(HttpContext context, ReadOnlyMemory<byte> part)
    {
        await context.Response.Body.WriteAsync(part);
        await context.Response.Body.FlushAsync();
    }
}
