using Server;

namespace Tests.Engine;

/// <summary>Requests against a real server, seen from a routine.</summary>
public class WebRequestTests : TestSession
{
    readonly TestServer m_Server = TestServer.Start();

    public override void Dispose()
    {
        base.Dispose();
        m_Server.Dispose();
    }

    [Fact]
    public void AnswersComeWithStatusTextAndReason()
    {
        m_Server.Switch("/good", Answer.With(200, "hello"));
        m_Server.Switch("/bad", Answer.With(500, "no"));
        Assert.Equal((200, "hello", null), Ask("/good"));
        Assert.Equal((500, "no", null), Ask("/bad"));

        m_Server.Switch("/silent", Answer.Never);
        Assert.Equal((0, "", "There was no answer in time."), Ask("/silent", patience: 0.5f));
        m_Server.Dispose();

        (int status, string text, string? error) = Ask("/good");
        Assert.Equal((0, ""), (status, text));
        Assert.NotNull(error);
    }

    [Fact]
    public void A_header_is_never_two()
    {
        using WebRequest request = new($"{m_Server.Address}/appList") { Method = "POST", Headers = { ["Authorization"] = "Bearer a\r\nX-Parent: b" } };
        request.Send();
        Until("nobody has to wait any more", () => !request.KeepWaiting, limit: 30);
        Assert.Equal((0, "The header Authorization holds letters that can't be sent."), (request.Status, request.Error));
        Assert.Empty(m_Server.Requests);
    }

    (int, string, string?) Ask(string path, float patience = 10)
    {
        using WebRequest request = new(m_Server.Address + path) { Patience = patience };
        request.Send();
        Until("nobody has to wait any more", () => !request.KeepWaiting, limit: 30);
        return (request.Status, request.AnswerText, request.Error);
    }
}
