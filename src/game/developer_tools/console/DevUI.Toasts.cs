/*
 * Shows messages in the lower half of the screen and lets them fade. DropOldToasts takes out of
 * ToastMessages what is too old, while DrawToastWindow draws the last of the list and removes
 * nothing. Each message is cut to one line, and pressing it opens the console page.
 */
namespace DezoDebug;

// Messages that are shown over the game for a while.
public sealed partial class DevUI
{
    /// <summary>
    /// A toast is solid up to 8.5 seconds, half faded at 9.25 and invisible at 10, so nobody sees
    /// it being dropped.
    /// </summary>
    const float ToastSeconds = 10, ToastFadesAt = 8.5f;
    const int MostToasts = 10;

    public List<ConsoleMessage> ToastMessages { get; } = [];

    void DropOldToasts() => ToastMessages.RemoveAll(static message => message.Age > ToastSeconds);

    void DrawToastWindow()
    {
        if (ToastMessages.Count == 0)
            return;
        Vector2 screen = ScreenSize / Scale;
        Rect area = new(screen.X * 0.25f, screen.Y * 0.625f, screen.X * 0.5f, screen.Y * 0.25f);
        using (Gui.Area("toasts", area))
        using (Gui.Box())
        {
            // Of 13 messages, those from index 3 on are drawn, the last of the list lowest.
            for (int i = Math.Max(ToastMessages.Count - MostToasts, 0); i < ToastMessages.Count; i++)
            {
                ConsoleMessage message = ToastMessages[i];
                using (Gui.Tint(Color.White.WithAlpha(1 - PartOf(ToastFadesAt, ToastSeconds, message.Age))))
                using (Gui.Row())
                {
                    Gui.FlexibleSpace();
                    DrawToastConsoleMessage(message, area.Width - 20);
                    Gui.FlexibleSpace();
                }
            }
        }
    }

    /// <summary>Draws the first line of a message, as far as there is room. Pressed, it leads to the console.</summary>
    void DrawToastConsoleMessage(in ConsoleMessage message, float maxWidth)
    {
        GuiStyle style = new(ConsoleMessageStyles[(int)message.LogType]) { WordWrap = false };
        if (!Gui.Button(ShortenToLine(message.Message, maxWidth, text => Gui.Measure(text, style).X), style: style))
            return;
        Show();
        CurrentPageIndex = Pages.FindIndex(static page => page.Name == ConsolePage);
        // Leads to the end of the console, not to the message that was pressed.
        ConsoleAutoScroll = true;
    }

    internal static string ShortenToLine(string message, float maxWidth, Func<string, float> widthOf)
    {
        int end = message.AsSpan().IndexOfAny('\r', '\n');
        string text = end < 0 ? message : message[..end];
        float width = widthOf(text);
        if (width > maxWidth)
        {
            // Reckons with letters of average width: 50 letters that are 200 wide take 4 each, so
            // 25 fit into 100, which makes 22 letters and three dots. The least, 4, leaves one
            // letter before the dots.
            int most = Math.Max(4, (int)MathF.Round(maxWidth / (width / text.Length)));
            if (most < text.Length)
                return text[..(most - 3)] + "...";
        }
        return end < 0 ? text : text + "...";
    }

    /// <summary>How far a value has come from one number to another, from 0 to 1.</summary>
    static float PartOf(float from, float to, float value) => Math.Clamp((value - from) / (to - from), 0, 1);
}
