/*
 * Keeps the pages of the contact view on a stack and shows the one on top. Start builds the first
 * stack from ForceOpenTo, and choosing a subject pushes the form onto it. Each change runs in the
 * same order: Hide, change the stack, ShowTop. The thanks replace the whole stack, so no way leads
 * back to a form already sent. ShowPage and the dummy values open the same pages by number.
 */
using System.Collections;
using static DezoStore.AccountContactUsForm;

namespace DezoStore;

// The pages of the view. The one that was opened last is seen, and the back button leads to the one before.
partial class AccountContactUsView
{
    /// <summary>
    /// A page missing from the scene is pushed as null and still counts, so the depth stays right
    /// for the back button.
    /// </summary>
    readonly Stack<SceneObject?> m_ViewStack = [];
    /// <summary>
    /// Null until a form is opened. The send button does nothing without it, and its IssueType goes
    /// out with the message.
    /// </summary>
    SubjectButtonData? m_ActiveSubject;
    /// <summary>
    /// Null until InitializeDummyValues has run. NumberOfPages is 0 until then, so ShowPage turns
    /// down every index.
    /// </summary>
    List<Action>? m_AutomationPages;

    public override int NumberOfPages => m_AutomationPages?.Count ?? 0;

    public override void InitializeDummyValues()
    {
        CloseAction = static () => Log.Info("");
        SendEmailEvent = static (_, _, _, _) => Log.Info("");
        PrefilledSenderEmail = "";
        m_AutomationPages =
        [
            () => Begin(SubjectRoot),
            () => OpenForm(Subjects.FirstOrDefault()),
            () => OpenForm(Subjects.LastOrDefault()),
            () => Begin(FormSubmittedProblemRoot),
            () => Begin(FormSubmittedQuestionRoot),
        ];

        void Begin(SceneObject? page)
        {
            Repaint();
            PopAllViews();
            PushView(page);
        }

        void OpenForm(SubjectButtonData subject)
        {
            // Puts the subjects underneath, so that the form has two pages on the stack and shows
            // its back button.
            Begin(SubjectRoot);
            GotoContactUsForm(subject);
        }
    }

    public override IEnumerator ShowPage(int pageIndex)
    {
        if (pageIndex >= 0 && pageIndex < NumberOfPages)
            m_AutomationPages![pageIndex]();
        else
            StoreContext.Store.Error($"The page index is out of bounds {pageIndex}", this);
        yield return null;
    }

    /// <summary>Opens the form for a subject. Without one nothing opens, and the log says so.</summary>
    public void GotoContactUsForm(SubjectButtonData? subject)
    {
        if (subject is not { } chosen)
        {
            StoreContext.Store.Error("The requested subject to spawn the contact form from is null.", this);
            return;
        }
        m_ActiveSubject = subject;
        PushView(FormRoot);
        // Where no text is found, the error is logged and the form opens with the placeholder it
        // had.
        if (s_FormNotesPlaceholderTranslations.TryGetValue(chosen.NotesPlaceholderText, out Func<string>? text))
            NotesInput?.PlaceholderText?.Text = text();
        else
            StoreContext.Store.Error($"The notes placeholder type {chosen.NotesPlaceholderText} does not have a corresponding translation set in "
                + "the m_FormNotesPlaceholderTranslations dictionary.", this);
        Fill(NameInput, PrefilledSenderName);
        Fill(EmailInput, PrefilledSenderEmail);
        Fill(NotesInput, PrefilledNotes);
        NotesInput?.ResizeLayoutBasedOnText();
        // Cleared after use, so choosing another subject later opens the form with empty name and
        // notes. The address stays.
        PrefilledSenderName = PrefilledNotes = "";

        static void Fill(AbstractFormInput? input, string? text)
        {
            // Null is written as empty text, which also removes what was typed on an earlier
            // visit. The highlight is reset after that, so an untouched form doesn't look faulty.
            input?.InputField?.Text = text ?? "";
            input?.ResetValidationHighlightState();
        }
    }

    public void ShowEmailSentState(IssueType issueType)
    {
        if (issueType == IssueType.GeneralQuestion)
            GotoQuestionMessageSentSuccess();
        else
            GotoProblemMessageSentSuccess();
    }

    public void GotoQuestionMessageSentSuccess() => ShowAlone(FormSubmittedQuestionRoot);
    public void GotoProblemMessageSentSuccess() => ShowAlone(FormSubmittedProblemRoot);

    protected override void Start()
    {
        base.Start();
        // Hide reaches only pages on the stack, which is still empty here, so pages left active in
        // the scene have to be switched off one by one.
        foreach (SceneObject? page in (ReadOnlySpan<SceneObject?>)[BackButton?.SceneObject, SubjectRoot, FormRoot, FormSubmittedProblemRoot, FormSubmittedQuestionRoot])
            page?.IsActive = false;
        m_ViewStack.Clear();
        // The subjects go underneath a form only where it may lead back to them. That gives a
        // depth of 2 and a back button. Without them the form stands alone at depth 1.
        if (ForceOpenTo == ForceOpenView.None || ForceOpenTo == ForceOpenView.Form && HasSubjectsBehindForm)
            PushView(SubjectRoot);
        if (ForceOpenTo == ForceOpenView.Result)
            ShowEmailSentState(ForceOpenToIssueType);
        else if (ForceOpenTo == ForceOpenView.Form)
            GotoContactUsForm(Subjects.Cast<SubjectButtonData?>().FirstOrDefault(subject => subject!.Value.IssueType == ForceOpenToIssueType));
        // Destroyed takes both handlers off again. Keep the two places in step.
        FormInputNavigation?.FormFocusGainedAction += ResetScrollRectVelocities;
        FormInputNavigation?.FormFocusLostAction += ResetFormScrollRect;
    }

    void ShowAlone(SceneObject? page)
    {
        PopAllViews();
        PushView(page);
    }

    void PushView(SceneObject? page)
    {
        Hide();
        m_ViewStack.Push(page);
        ShowTop();
    }

    void PopView()
    {
        // Must run before the pop. Once off the stack, the page would no longer be reached by Hide
        // and would stay visible.
        Hide();
        m_ViewStack.TryPop(out _);
        ShowTop();
    }

    void PopAllViews()
    {
        Hide();
        m_ViewStack.Clear();
        ShowTop();
    }

    /// <summary>Hides all pages. Whichever is shown next begins at its top.</summary>
    void Hide()
    {
        // Undoes the shift and stops any scrolling before the positions are set, so that leftover
        // speed doesn't carry the next page away from its top.
        FormInputNavigation?.ForceContentShiftDown();
        ResetScrollRectVelocities();
        SubjectScrollRect?.NormalizedPosition = new(0, 1);
        FormScrollRect?.NormalizedPosition = new(0, 1);
        foreach (SceneObject? page in m_ViewStack)
            page?.IsActive = false;
    }

    void ShowTop()
    {
        if (m_ViewStack.TryPeek(out SceneObject? page))
            page?.IsActive = true;
        // Shown from the second page on: hidden at depth 0 or 1, visible at depth 2.
        BackButton?.SceneObject.IsActive = m_ViewStack.Count > 1;
    }

    void ResetScrollRectVelocities()
    {
        SubjectScrollRect?.Velocity = default;
        FormScrollRect?.Velocity = default;
    }

    /// <summary>Scrolls the form down to the button that sends it.</summary>
    void ResetFormScrollRect() => FormScrollRect?.NormalizedPosition = default;
}
