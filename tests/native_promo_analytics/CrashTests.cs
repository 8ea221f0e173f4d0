namespace Tests.NativePromoAnalytics;

/// <summary>A crash is told: at once, or by the next session before it says anything else.</summary>
public sealed class CrashTests : StatisticsSession
{
    static string? Property(System.Text.Json.JsonElement line, string name) => line.GetProperty("properties").GetProperty(name).GetString();

    static Exception Fail(string message)
    {
        try
        {
            throw new InvalidOperationException(message);
        }
        catch (InvalidOperationException exception)
        {
            return exception;
        }
    }

    static void DoElsewhere(ThreadStart work)
    {
        Thread thread = new(work);
        thread.Start();
        thread.Join();
    }

    [Fact]
    public void A_crash_that_can_be_told_leaves_nothing_behind()
    {
        Prepare();
        Begin();
        DoElsewhere(() => Session.TellCrash(Fail("the roof")));
        Assert.Equal(["App Started", "App Crashed"], KeptNames);
        Assert.Equal(("InvalidOperationException", "the roof"), (Property(Kept[1], "Exception Type"), Property(Kept[1], "Exception Message")));
        Assert.Contains(nameof(Fail), Property(Kept[1], "Exception StackTrace"));
        Assert.False(File.Exists(CrashPath));
    }

    [Fact]
    public void A_crash_that_cannot_be_told_is_the_next_session_s_first_event()
    {
        Prepare();
        Begin();
        File.Delete(EventPath);
        Directory.CreateDirectory(EventPath);
        Session.TellCrash(new InvalidOperationException("the cellar"));
        Session.TellCrash(new InvalidOperationException("the roof"));
        Assert.Equal("""{"type":"InvalidOperationException","message":"the roof","stackTrace":null}""", File.ReadAllText(CrashPath));

        // It can't be told yet.
        BeginAgain();
        Prepare();
        Assert.ThrowsAny<SystemException>(Begin);
        Assert.NotEmpty(TakeLog());
        Assert.True(File.Exists(CrashPath));

        Directory.Delete(EventPath);
        BeginAgain();
        Prepare();
        Begin();
        Assert.Equal(["App Crashed", "App Started"], KeptNames);
        Assert.Equal(("InvalidOperationException", "the roof", null), (Property(Kept[0], "Exception Type"), Property(Kept[0], "Exception Message"), Property(Kept[0], "Exception StackTrace")));
        Assert.Equal(DeviceProfile.Current.Identifier, Property(Kept[0], "distinct_id"));
        Assert.False(File.Exists(CrashPath));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"type\": ")]
    [InlineData("{\"type\":\"A\",\"message\":\"b\"}")]
    [InlineData("[1]")]
    public void What_nobody_can_read_is_thrown_away(string text)
    {
        File.WriteAllText(CrashPath, text);
        Prepare();
        Begin();
        Assert.Equal(["App Started"], KeptNames);
        Assert.Single(TakeLog());
        Assert.False(File.Exists(CrashPath));
    }

    [Fact]
    public void An_exception_in_the_log_is_an_event_and_its_own_failure_is_none()
    {
        Prepare();
        Begin();
        Log.Warning("rain");
        Log.Error("storm");
        Log.Exception(Fail("flood"));
        Assert.Equal(3, TakeLog().Length);
        Assert.Equal(["App Started", "App Unhandled Exception"], KeptNames);
        Assert.Equal(("InvalidOperationException: flood", "Exception"), (Property(Kept[1], "Exception Type"), Property(Kept[1], "Exception Message")));

        DoElsewhere(static () => Log.Exception(Fail("far away")));
        Tick();
        Assert.Equal(3, Kept.Length);
        File.Delete(EventPath);
        Directory.CreateDirectory(EventPath);
        Log.Exception(Fail("drought"));
        Tick(10);
        Assert.Equal(["InvalidOperationException: far away", "InvalidOperationException: drought"], TakeLog());
    }
}
