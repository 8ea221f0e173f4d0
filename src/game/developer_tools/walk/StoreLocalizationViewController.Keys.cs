/*
 * Reads the keys in Update and turns them into steps between views, pages and languages. Left and
 * right start routines that change the view, while TurnPage and ChangeLanguage move an index
 * around in a circle and repaint the view. Escape goes to Leave, which undoes one thing at a time:
 * the walk first, then the window.
 */
namespace DezoStore.Dev;

// What the keys do.
partial class StoreLocalizationViewController
{
    /// <summary>Whether keys lead through the pages. False where somebody else has use for them.</summary>
    public bool UsesKeys { get; set; } = true;

    protected override void Update()
    {
        if (!UsesKeys)
            return;
        if (Input.WentDown(KeyCode.Escape))
            Leave();
        // Escape is handled above this, so it can still stop a walk that takes pictures, while the
        // other keys are ignored.
        if (IsCycling && IsCapturingScreens)
            return;
        if (Input.WentDown(KeyCode.Left))
            StartRoutine(GoToPreviousView());
        else if (Input.WentDown(KeyCode.Right))
            StartRoutine(GoToNextView());
        if (Input.WentDown(KeyCode.Up))
            TurnPage(1);
        else if (Input.WentDown(KeyCode.Down))
            TurnPage(-1);
        if (Input.WentDown(KeyCode.Period))
            ChangeLanguage(1);
        else if (Input.WentDown(KeyCode.Comma))
            ChangeLanguage(-1);
        if (Input.WentDown(KeyCode.Space))
            IsGuiEnabled = !IsGuiEnabled;
    }

    /// <summary>Stops the walk and brings back the window; without a walk, closes the window.</summary>
    void Leave()
    {
        if (StopAutoPlay())
            IsGuiEnabled = true;
        else if (IsGuiEnabled)
            IsGuiEnabled = false;
        else
            return;
        Input.Take(KeyCode.Escape);
    }

    void TurnPage(int step)
    {
        if (View.View is not { } view)
            return;
        // Adding the number of pages keeps the remainder from being negative: from page 0 of 5, a
        // step of -1 gives 4.
        m_CurrentPage = (m_CurrentPage + step + view.NumberOfPages) % view.NumberOfPages;
        StartRoutine(view.ShowPage(m_CurrentPage));
        view.Repaint();
    }

    void ChangeLanguage(int step)
    {
        // With no languages the remainder below would divide by zero.
        if (m_Languages.Count == 0)
            return;
        m_CurrentLanguageIndex = (m_CurrentLanguageIndex + step + m_Languages.Count) % m_Languages.Count;
        SetLanguage(m_Languages[m_CurrentLanguageIndex]);
        View.View?.Repaint();
    }
}
