using System.Text.Json;
using DezoDebug;
using Server;

namespace Tests.Foundation;

public sealed class BugReportTests : TestSession
{
    static BugReporter Reporter => BugReporter.Instance!;

    [Fact]
    public void A_report_has_a_section_for_each_who_has_something_to_say()
    {
        Assert.Equal("{\n}\n", Reporter.CreateBugReport().ToJsonString());
        Reporter.OnCreateBugReport += static report => report.Add("a", new[] { 1 });
        Reporter.OnCreateBugReport += static _ => throw new InvalidOperationException("nothing to say");
        Reporter.OnCreateBugReport += static report =>
        {
            report.Add("b", "two");
            report.Add("a", new[] { 3 });
        };
        Assert.Equal("{\n\"a\" : [3]\n,\"b\" : \"two\"\n}\n", Reporter.CreateBugReport().ToJsonString());
        Assert.Contains("nothing to say", Assert.Single(TakeLog()));
    }

    [Fact]
    public void It_tells_of_the_device_and_of_what_was_logged()
    {
        AppInfoSection.Init();
        Log.Info("the curtain opens");
        Log.Guard(static () => throw new InvalidOperationException("a rope is torn"));
        Assert.Single(TakeLog());
        using JsonDocument report = JsonDocument.Parse(Reporter.CreateBugReport().ToJsonString());
        JsonElement info = report.RootElement.GetProperty("appInfo");
        // Without the way there, nobody could find the fault.
        Assert.Contains($"a rope is torn\n   at {typeof(BugReportTests).FullName}", info.GetProperty("consoleMessages").EnumerateArray().Last().GetProperty("message").GetString());
        Assert.Equal("Log", info.GetProperty("consoleMessages").EnumerateArray()
            .Single(static message => message.GetProperty("message").GetString() == "the curtain opens").GetProperty("logType").GetString());
        Assert.Equal((31, "Tablet"), (info.GetProperty("systemInfo").EnumerateObject().Count(), info.GetProperty("systemInfo").GetProperty("deviceModel").GetString()));
        Assert.StartsWith("System Info:\ndeviceType:\n\tHandheld\ndeviceName:\n", DezoDebug.Json.SystemInfo.Default.GetFields());
    }

    [Theory]
    [InlineData(200, """{"status":1}""", "[Export] Upload complete")]
    [InlineData(201, """{"status":1}""", """[Export] Request failed: data = {"status":1}""")]
    [InlineData(200, """{"status":2,"errorTitle":"No","errorDescription":"too long"}""", "[Export] Request failed: error = No: too long")]
    [InlineData(200, "<html>", "[Export] Request failed: data = <html>")]
    public void The_support_says_whether_it_has_taken_it(int status, string answer, string told)
    {
        using TestServer server = TestServer.Start();
        server.Switch("/api/1.0/support/uploadConsoleLog", Answer.With(status, answer));
        string address = $"{server.Address}{BugReporter.GetExportUrl()}";
        RecentLog log = new(Log.Handler);
        Log.Handler = log;
        Reporter.SendBugReport(address);
        Reporter.SendBugReport(address);
        Until("it has been sent", () => !Reporter.IsSendingBugReport, limit: 60);
        Assert.Equal(told, log.Messages[^1].Text);
        Assert.Equal("{\n}\n", Assert.Single(server.Requests).Text);
    }

    [Fact]
    public void Without_an_address_nothing_is_sent()
    {
        Reporter.SendBugReport();
        Until("it has given up", () => !Reporter.IsSendingBugReport);
        Assert.StartsWith("[Export] Upload failed", Assert.Single(TakeLog()));
    }
}
