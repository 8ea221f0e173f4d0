using System.Globalization;
using DezoLayout;

namespace DezoDebug;

// Where the panel lies on the screen, and its frame: the open window and the bar that is left of it.
public sealed partial class DevUI
{
    public enum WindowLocation { Top, Bottom, Left, Right }

    /// <summary>The scales that can be chosen for the panel. The first stands for the screen's own.</summary>
    public static readonly IReadOnlyList<float> ScalePresets = [1, 0.5f, 0.75f, 1, 1.5f, 2, 3, 4];

    /// <summary>The smallest scale that the panel takes over from the screen. On one with few pixels, letters would otherwise be no more than dots.</summary>
    const float SmallestScale = 0.75f;

    const float BarMessageSeconds = 15, BarMessageFadesAt = 13.5f;

    Popup? m_ScalePopup, m_WindowDockPopup;

    // In the panel's units, from the upper left corner.
    public Rect ButtonRect { get; private set; }
    public Rect WindowRect { get; private set; }
    public Rect WindowRectMinimized { get; private set; }

    // The same in pixels.
    public Rect ButtonRectScreenspace => ToScreen(ButtonRect);
    public Rect WindowRectScreenspace => ToScreen(WindowRect);
    public Rect WindowRectMinimizedScreenspace => ToScreen(WindowRectMinimized);

    /// <summary>Whether the open window covers everything.</summary>
    public bool IsFullScreen { get; set; }

    public Popup ScalePopup => m_ScalePopup ??= Popup.Create(new(0, 0, 100, ButtonStyle.FixedHeight), "",
        ["Default", .. ScalePresets.Skip(1).Select(static scale => string.Create(CultureInfo.InvariantCulture, $"{scale:F1}x"))], ButtonStyle);

    public Popup WindowDockPopup => m_WindowDockPopup ??= Popup.Create<WindowLocation>(new(0, 0, 100, ButtonStyle.FixedHeight), "Dock", ButtonStyle);

    public WindowLocation WindowDockLocation
    {
        get => (WindowLocation)WindowDockPopup.SelectedIndex;
        set => WindowDockPopup.SelectedIndex = (int)value;
    }

    /// <summary>Pixels for each of the panel's units.</summary>
    public float Scale => ScalePopup.SelectedIndex == 0 ? MathF.Max(GetScreenScale(), SmallestScale) : ScalePresets[ScalePopup.SelectedIndex];

    static Vector2 ScreenSize => ScreenUtility.Size;

    public static float GetScreenScale() => ScreenUtility.PointsToPixelsRatio;

    public static Rect GetBaseWindowRect(WindowLocation windowDockLocation, float scale, bool fullScreen)
    {
        Vector2 screen = ScreenSize / scale, half = screen / 2;
        return fullScreen ? new(Vector2.Zero, screen) : windowDockLocation switch
        {
            WindowLocation.Top => new(0, 0, screen.X, half.Y),
            WindowLocation.Bottom => new(0, half.Y, screen.X, half.Y),
            WindowLocation.Left => new(0, 0, half.X, screen.Y),
            _ => new(half.X, 0, half.X, screen.Y),
        };
    }

    void FitToScreen()
    {
        float scale = Scale, side = Math.Clamp(ScreenSize.Y / scale * 0.125f, 48, 200);
        ButtonRect = new(0, 0, side, side);
        WindowRect = GetBaseWindowRect(WindowDockLocation, scale, IsFullScreen);
        // Room for two messages below each other.
        float height = Math.Max(ButtonStyle.FixedHeight + 8, (ConsoleMessageStyles[0].FontSize * 1.4f + ConsoleMessageStyles[0].Padding * 2) * 2);
        WindowRectMinimized = new(WindowRect.X, 0, WindowRect.Width, height + 16);
    }

    Rect ToScreen(in Rect area) => new(area.Min * Scale, area.Size * Scale);

    void DrawWindow()
    {
        using (Gui.Area("panel", WindowRect, isBox: true))
        {
            using (Gui.Row())
            {
                PagesPopup.Draw();
                DrawPageButtons();
                Gui.FlexibleSpace();
                IsFullScreen = Gui.Toggle("Full", IsFullScreen, style: ButtonStyle);
                if (Gui.Button("Minimize", style: ButtonStyle))
                    State = DevUIState.Minimized;
                DrawCloseButton();
            }
            // The page may have been removed a moment ago, or by what it does itself.
            if (CurrentPageIndex >= Pages.Count || Pages[CurrentPageIndex] is not { IsInvalid: false } page)
                return;
            using (Gui.Scroll(ref page.Scroller, out Rect area))
            {
                page.LastRect = area;
                Gui.Guard(() => page.OnPageDraw?.Invoke(page), page.ContextObject);
            }
            if (page.OnPostPageDraw is { } drawLast)
                Gui.Guard(() => drawLast(page), page.ContextObject);
        }
    }

    void DrawPageButtons()
    {
        if (CurrentPageIndex < FirstRemovablePageIndex || CurrentPageIndex >= Pages.Count)
            return;
        DevUIPage page = Pages[CurrentPageIndex];
        if (page.ContextGroup is null)
        {
            Transform? about = GetObjectTransform(page.ContextObject);
            using (Gui.Enabled(about is not null))
            {
                if (Gui.Button("Look At", style: ButtonStyle))
                    DebugCameraTarget = about;
            }
        }
        if (Gui.Button("Remove", style: ButtonStyle))
            RemovePage(CurrentPageIndex);
    }

    void DrawMinimized()
    {
        using (Gui.Area("bar", WindowRectMinimized, isBox: true))
        using (Gui.Row())
        {
            using (Gui.Column())
            {
                IEnumerable<ConsoleMessage> latest = ConsoleMessages.Skip(ConsoleMessages.Count - 2);
                foreach (ConsoleMessage message in latest.Where(static message => message.Age < BarMessageSeconds))
                {
                    using (Gui.Tint(Color.White.WithAlpha(1 - PartOf(BarMessageFadesAt, BarMessageSeconds, message.Age))))
                        DrawToastConsoleMessage(message, WindowRect.Width - 180);
                }
            }
            Gui.FlexibleSpace();
            if (Gui.Button("Restore", style: ButtonStyle))
                Show();
            DrawCloseButton();
        }
    }

    void DrawCloseButton()
    {
        if (Gui.Button("Close", style: ButtonStyle))
            Hide();
    }
}
