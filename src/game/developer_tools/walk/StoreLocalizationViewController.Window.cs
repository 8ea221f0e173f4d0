/*
 * Draws the controls for a walk each time the panel draws. The toggles and the slider write
 * straight into the controller's settings, and AutoPlay() copies them when the start button is
 * pressed, so the new walk keeps the values of that moment. While it runs, IsCycling hides the
 * window.
 */
using DezoDebug;

namespace DezoStore.Dev;

// The window with which a developer sets the walk going.
partial class StoreLocalizationViewController
{
    const float MinHeight = 50, Width = 330, HalfWidth = (Width - 6) / 2;

    GuiStyle? m_ButtonStyle;
    Vector2 m_Scroll;

    public bool IsGuiEnabled { get; set; }
    public bool IsGuiVisible => IsGuiEnabled && !IsCycling;

    /// <summary>The seconds for which each page is seen on a walk that was started in the window.</summary>
    public float NonCaptureCycleTime { get; set; } = 3;

    protected override bool IsOpen => IsGuiVisible;

    void DrawGui()
    {
        if (!IsGuiVisible)
        {
            UncoverTouches();
            return;
        }
        // The missing style marks the first drawing. Place and size are set just then, so later
        // drawings leave the window where it is.
        if (m_ButtonStyle is null)
            (m_ButtonStyle, WindowRect) = (new GuiStyle(Gui.Skin.Button) { FixedHeight = MinHeight }, new(0, 0, 350, 315));
        DrawWindow("", DrawControls);
    }

    void DrawControls()
    {
        using (Gui.Scroll(ref m_Scroll))
        {
            RestartCycleFromBeginning = Gui.Toggle("Restart Cycle From First Screen", RestartCycleFromBeginning, Width, m_ButtonStyle);
            IncludeAllLanguages = Gui.Toggle("Include All languages", IncludeAllLanguages, Width, m_ButtonStyle);
            // With pictures on, AutoPlay() waits 0.1 seconds a page whatever the slider says, so
            // the row is switched off.
            using (Gui.Enabled(!IsCapturingScreens))
            using (Gui.Row())
            {
                Gui.Label(FormattableString.Invariant($"Cycle Time: {NonCaptureCycleTime:0.0}s"));
                NonCaptureCycleTime = Gui.Slider(NonCaptureCycleTime, 0.1f, 5);
            }
            if (Gui.Button("Start Cycling Through Screens", Width, m_ButtonStyle) && !IsCycling)
                Runner.StartCoroutine(AutoKey, AutoPlay());
            using (Gui.Row())
            {
                if (Gui.Button("<", HalfWidth, m_ButtonStyle))
                    StartRoutine(GoToPreviousView());
                if (Gui.Button(">", HalfWidth, m_ButtonStyle))
                    StartRoutine(GoToNextView());
            }
        }
    }
}
