/*
 * Draws the console page: a row of buttons over a scrolling list with a line for each kept
 * message. DrawDevUIConsolePage reads its input while it draws, so what a button does is done
 * within the same call. BuildConsoleStyles has to come first, since each line looks up its style
 * by its LogType. The buttons change these shared styles, so wrapping and font size hold for the
 * whole list, and the size for toasts too.
 */
using DezoDebug.Json;

namespace DezoDebug;

// The page with all messages.
public sealed partial class DevUI
{
    const string ConsolePage = "Console", ExportedFile = "exportedConsole.txt";
    const int SmallestFont = 6, LargestFont = 30;

    public bool ConsoleAutoScroll { get; set; } = true;

    /// <summary>The looks of messages, one for each <see cref="LogType"/>.</summary>
    public GuiStyle[] ConsoleMessageStyles { get; private set; } = [];

    Vector2 m_ConsoleScroller;

    public static string GetSystemInfoDump() => SystemInfo.Default.GetFields();

    /// <summary>
    /// Each style is a copy, so wrapping and font size can change without touching the skin. The
    /// names come in the order of their values, 0 to 4, so a LogType is also its index here.
    /// </summary>
    void BuildConsoleStyles() =>
        ConsoleMessageStyles = [.. Enum.GetNames<LogType>().Select(type => new GuiStyle(Skin!.Find($"Console{type}") ?? Skin.Label))];

    void DrawDevUIConsolePage(DevUIPage page)
    {
        // Whoever goes back to read something doesn't want to be carried off again.
        if (m_Pointer.IsDragging && page.LastRect.Contains(m_Pointer.Position))
            ConsoleAutoScroll = false;
        using (Gui.Row())
        {
            Gui.FlexibleSpace();
            if (Gui.Button("System Info", 130))
                Log.Info(GetSystemInfoDump());
            bool isSending = BugReporter.Instance?.IsSendingBugReport == true;
            using (Gui.Enabled(!isSending))
            {
                if (Gui.Button(isSending ? "Exporting..." : "Export", 130))
                    BugReporter.Instance?.SendBugReport();
                if (Gui.Button("Write to file", 130))
                    WriteConsoleToFile();
            }
            // The first style answers for all of them. If the skin's styles differ, one press
            // makes them alike.
            bool wraps = ConsoleMessageStyles[0].WordWrap;
            if (Gui.Toggle("Wrap", wraps, 50) != wraps)
                AdjustConsoleWordWrap(!wraps);
            Gui.Space(10);
            if (Gui.Button("f-", 50))
                AdjustConsoleFontSize(-1);
            if (Gui.Button("F+", 50))
                AdjustConsoleFontSize(1);
            Gui.Space(10);
            ConsoleAutoScroll = Gui.Toggle("\u02C7", ConsoleAutoScroll, 50);
        }
        // Far beyond any real end; the board cuts it down to the last line. Set again in each
        // frame, it follows messages as they arrive.
        if (ConsoleAutoScroll)
            m_ConsoleScroller = new(0, float.MaxValue);
        using (Gui.Box())
        using (Gui.Scroll(ref m_ConsoleScroller))
        {
            foreach (ConsoleMessage message in ConsoleMessages)
                DrawDevUIConsoleMessage(message);
        }
    }

    /// <summary>Draws a message as a line. While the line is switched on, the debug camera shows what the message is about.</summary>
    void DrawDevUIConsoleMessage(in ConsoleMessage message)
    {
        // Without a transform a line is never on, so pressing it sets null and clears the camera's
        // target.
        Transform? about = GetObjectTransform(message.Context);
        bool wasOn = about is not null && about == DebugCameraTarget;
        bool isOn = Gui.Line(message.Message, wasOn, style: ConsoleMessageStyles[(int)message.LogType]);
        if (isOn != wasOn)
            DebugCameraTarget = isOn ? about : null;
    }

    void AdjustConsoleWordWrap(bool wrap)
    {
        foreach (GuiStyle style in ConsoleMessageStyles)
            style.WordWrap = wrap;
    }

    void AdjustConsoleFontSize(int delta)
    {
        // Sizes stop at the limits: f- at 6 leaves 6.
        foreach (GuiStyle style in ConsoleMessageStyles)
            style.FontSize = Math.Clamp(style.FontSize + delta, SmallestFont, LargestFont);
    }

    /// <summary>
    /// Adds only the texts, after what the file already holds, so a second press writes the same
    /// messages again.
    /// </summary>
    void WriteConsoleToFile()
    {
        if (Session.Current.Settings.DataFolder is not { } folder)
        {
            Log.Warning("The console isn't written: this game keeps no files.", this);
            return;
        }
        string path = Path.Combine(folder, ExportedFile);
        try
        {
            Directory.CreateDirectory(folder);
            File.AppendAllLines(path, ConsoleMessages.Select(static message => message.Message));
            Log.Info($"Wrote console log to file {path}", this);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The console can't be written to {path}: {problem.Message}", this);
        }
    }

    /// <summary>
    /// An assertion counts as an error here, while ConvertLogType puts it with the exceptions.
    /// </summary>
    static LogLevel LevelOf(LogType type) => type switch
    {
        LogType.Log => LogLevel.Info,
        LogType.Warning => LogLevel.Warning,
        LogType.Exception => LogLevel.Exception,
        _ => LogLevel.Error,
    };
}
