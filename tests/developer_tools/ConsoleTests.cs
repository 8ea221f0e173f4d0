/*
 * Checks the panel's console: which messages it keeps, how it formats and shortens them, which it
 * shows over the game, and how they reach a file. A test logs something or presses a control, lets
 * a frame pass with Tick, and then reads the outcome from Panel, from the texts that Reader caught
 * in the latest frame, or from TakeLog. The tests share a data folder per instance, which the
 * constructor makes and Dispose deletes.
 */
using DezoDebug;
using static DezoDebug.DevUI;

namespace Tests.DeveloperTools;

public sealed class ConsoleTests : PanelSession
{
    // There before the panel is.
    readonly LogModule m_Kitchen = LogModules.Create("PanelKitchen", 3);

    public ConsoleTests() : base(dataFolder: Directory.CreateTempSubdirectory("panel").FullName) { }

    string Folder => Session.Settings.DataFolder!;

    public override void Dispose()
    {
        // The session ends before its folder is deleted. Folder is read from the settings after
        // that, so they must stay readable once the session is disposed.
        base.Dispose();
        Directory.Delete(Folder, recursive: true);
    }

    [Fact]
    public void Messages_come_from_every_thread_and_the_newest_stay()
    {
        Panel.ConsoleMessages.Clear();
        Parallel.For(0, 100, static i => Log.Info($"early {i}"));
        for (int i = 0; i < 500; i++)
            Log.Info($"{i}");
        Tick();
        // Of 600 messages exactly the last 500 are left, in order: the early ones have made room.
        Assert.Equal(Enumerable.Range(0, 500).Select(static i => $"{i}"), Panel.ConsoleMessagesCopy.Select(static message => message.Message));
        // A lower limit takes hold with the next frame. Of 0 to 499 the ten newest stay, and Peek
        // gives the oldest of them, 490.
        Panel.MaxConsoleMessages = 10;
        Tick();
        Assert.Equal("490", Panel.ConsoleMessages.Peek().Message);
    }

    [Fact]
    public void Braces_in_a_message_fail_nobody()
    {
        // A format with a stray brace or a missing argument is logged as it stands. One that works
        // is trimmed, and braces within an argument are not read again, so "{2}" comes out as
        // "{2}".
        Panel.LogFormat(LogType.Log, null, "{ \"a\": {0} }", 1);
        Panel.LogFormat(LogType.Log, null, "{0} and {1}", 1);
        Panel.LogFormat(LogType.Log, null, " {0} of {1} ", 1, "{2}");
        Panel.LogJson(LogType.Log, null, "sent {0}", "{}");
        Tick();
        Assert.Equal(["{ \"a\": {0} }", "{0} and {1}", "1 of {2}", "sent {}"], Panel.ConsoleMessages.TakeLast(4).Select(static message => message.Message));
    }

    [Fact]
    public void Groups_decide_what_is_shown_over_the_game()
    {
        SceneObject own = Panel.AddConsoleMessageGroup("Garden", 0), stranger = new("stranger");
        Assert.Equal("AutoGroupContext-Garden", own.Name);
        // The first call with a name wins: the order stays 0 and doesn't become 9.
        Panel.AddConsoleMessageGroup("Garden", 9);
        Assert.Equal(0, Panel.ConsoleMessageGroups.Single(static group => group.Name == "Garden").Order);
        Assert.Equal(["Ungrouped", "DevUI"], Panel.ConsoleMessageGroups.Take(2).Select(static group => group.Name));

        Panel.ToastGroupPopups["Ungrouped"].SelectedIndex = (int)ConsoleMessageLevel.Messages;
        Panel.ToastGroupPopups["Garden"].SelectedIndex = (int)ConsoleMessageLevel.Errors;
        Panel.ToastGroupPopups["PanelKitchen"].SelectedIndex = (int)ConsoleMessageLevel.Warnings;
        Log.Info("quiet", own);
        Log.Warning("still quiet", own);
        Log.Error("a mole", own);
        Log.Info("somebody", stranger);
        Log.Info("nobody");
        // The module's group decides here, not the context: "boiling" would pass as Ungrouped, but
        // PanelKitchen starts at warnings.
        m_Kitchen.Info("boiling", stranger);
        m_Kitchen.Warning("boiling over", stranger);
        Tick();
        Assert.Equal(["a mole", "somebody", "nobody", "[PanelKitchen] boiling over"], Panel.ToastMessages.Select(static message => message.Message));
        Assert.Equal(["still quiet", "a mole", "[PanelKitchen] boiling over"], TakeLog());

        // They are seen though the panel is closed, and lead to the console.
        Assert.Contains("a mole", Reader.Texts);
        for (int i = 0; i < 9; i++)
            Log.Info($"more {i}");
        Tick();
        Assert.DoesNotContain("a mole", Reader.Texts);
        Press("more 8");
        Assert.Equal((DevUIState.Visible, "Console"), (Panel.State, Panel.Pages[Panel.CurrentPageIndex].Name));
        Tick(10 * 60);
        Assert.Empty(Panel.ToastMessages);
    }

    [Theory]
    [InlineData(false, ConsoleMessageLevel.Errors)]
    [InlineData(true, ConsoleMessageLevel.None)]
    public void Levels_are_kept_and_damaged_ones_count_as_none(bool isDamaged, ConsoleMessageLevel expected)
    {
        // Nobody waits at the start of the game for what a developer has never chosen.
        Assert.False(Preferences.Has(PrefKeyConsoleMessageGroups));
        Panel.ToastGroupPopups["PanelKitchen"].SelectedIndex = (int)ConsoleMessageLevel.Errors;
        string saved = Preferences.GetText(PrefKeyConsoleMessageGroups);
        Assert.Contains("""{"m_Name":"PanelKitchen","m_ToastLevel":2,"m_Order":3}""", saved);
        // Broken JSON, JSON of another kind, null entries or names, and a level out of range must
        // all be survived by a panel that loads them.
        foreach (string damage in (string[])(isDamaged ? ["{", "7", "{\"Groups\":[null,{\"m_Name\":null},{\"m_Name\":\"PanelKitchen\",\"m_ToastLevel\":99}]}"] : [saved]))
        {
            Preferences.SetText(PrefKeyConsoleMessageGroups, damage);
            DevUI next = new SceneObject("next").Add<DevUI>();
            Assert.Equal(expected, next.ConsoleMessageGroups.Single(static group => group.Name == "PanelKitchen").ToastLevel);
            next.SceneObject.DestroyNow();
        }
    }

    [Fact]
    public void The_console_can_be_read_and_written()
    {
        Log.Info("first\nsecond line");
        OpenPage("Console");
        Assert.Contains("first\nsecond line", Reader.Texts);
        Press("Write to file");
        Press("Write to file");
        Tick();
        string path = Path.Combine(Folder, "exportedConsole.txt");
        // The file is appended to: had the second press replaced it, "first" would be there once.
        Assert.Equal(2, File.ReadAllLines(path).Count(static line => line == "first"));
        Assert.Contains($"Wrote console log to file {path}", Reader.Texts);
        Press("System Info");
        Tick();
        Assert.Contains(Reader.Texts, static text => text.StartsWith("System Info:\ndeviceType:", StringComparison.Ordinal));
    }

    /// <summary>
    /// Each character measures 10, so a width of 100 holds seven characters and three dots. A line
    /// break cuts the text even where there is room, and at width 0 one character still remains.
    /// </summary>
    [Theory]
    [InlineData("short", 100, "short")]
    [InlineData("first\nsecond", 100, "first...")]
    [InlineData("0123456789abcdef", 100, "0123456...")]
    [InlineData("0123456789abcdef", 0, "0...")]
    public void A_long_message_is_cut_to_a_line(string message, float width, string line) =>
        Assert.Equal(line, ShortenToLine(message, width, static text => text.Length * 10));
}
