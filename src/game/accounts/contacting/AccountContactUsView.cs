/*
 * Holds the texts, buttons and settings of the contact view, and passes a filled-in form to
 * whoever listens to SendEmailEvent. Repaint writes all texts and connects the buttons: a subject
 * opens the form, back pops a page, send raises the event. The settings must be in place before
 * Start, which picks the first page from them. Whether address and notes will do is decided by the
 * listener, not here. The stack of pages that these handlers move through is kept in the other
 * part of the class.
 */
using System.Collections.Frozen;
using Stagehand.UI;
using static DezoLocalization.LocalizationUtil;
using static DezoStore.AccountContactUsForm;

namespace DezoStore;

/// <summary>A message to the support: first its subject, then the form, and thanks when it has been sent. Each is a page on the same card.</summary>
[ReferenceableView]
public sealed partial class AccountContactUsView : AbstractAccountFormView
{
    /// <summary>
    /// Name comes before address. Both are strings, so the compiler won't notice if a handler swaps
    /// them.
    /// </summary>
    public delegate void SendContactUsEmail(IssueType issueType, string senderName, string senderEmail, string notes);

    /// <summary>What the empty field for notes asks for. The numbers are stored.</summary>
    public enum NotesPlaceholderText { DescriptionOfProblem = 0, QuestionOrComment = 1 }

    /// <summary>A subject that parents can choose for their message, and its button.</summary>
    [SceneData]
    public readonly partial record struct SubjectButtonData(
        Label? IssueText, Button? IssueButton, IssueType IssueType,
        NotesPlaceholderText NotesPlaceholderText = NotesPlaceholderText.DescriptionOfProblem, bool iOSOnly = false, bool AndroidOnly = false);

    // Texts are asked for anew each time: the player may have chosen another language since.
    static readonly FrozenDictionary<IssueType, Func<string>> s_IssueTypeTranslations = new Dictionary<IssueType, Func<string>>
    {
        [IssueType.AccountOrSubscription] = static () => GetString("AccountContactUsView.Subject.Subscription.Text", "My account"),
        [IssueType.DownloadingGames] = static () => GetString("AccountContactUsView.Subject.Downloading.Text", "Downloading games"),
        [IssueType.MultipleDevices] = static () => GetString("AccountContactUsView.Subject.MultipleDevices.Text", "Playing on multiple devices"),
        [IssueType.ReportBug] = static () => GetString("AccountContactUsView.Subject.ReportBug.Text", "Report a bug"),
        [IssueType.GeneralQuestion] = static () => GetString("AccountContactUsView.Subject.Question.Text", "General question or comment"),
        [IssueType.ParentApp] = static () => GetString("AccountContactUsView.Subject.ParentApp.Text", "The app for parents"),
    }.ToFrozenDictionary();

    /// <summary>
    /// Keyed by the placeholder kind of the chosen subject and read each time a form opens. A new
    /// kind needs an entry here, or the form keeps its old placeholder and logs an error.
    /// </summary>
    static readonly FrozenDictionary<NotesPlaceholderText, Func<string>> s_FormNotesPlaceholderTranslations = new Dictionary<NotesPlaceholderText, Func<string>>
    {
        [NotesPlaceholderText.DescriptionOfProblem] = static () => GetString("AccountContactUsView.Placeholder.Problem.Text", "description of problem"),
        [NotesPlaceholderText.QuestionOrComment] = static () => GetString("AccountContactUsView.Placeholder.Comment.Text", "question or comment"),
    }.ToFrozenDictionary();

    [SceneData] internal partial Label? TitleText { get; set; }
    [SceneData] internal partial Button? BackButton { get; set; }
    [SceneData] internal partial Button? CloseButton { get; set; }

    [SceneData] internal partial SceneObject? SubjectRoot { get; set; }
    /// <summary>Scrolls the page of subjects where it is longer than the card.</summary>
    [SceneData] internal partial ScrollView? SubjectScrollRect { get; set; }
    [SceneData] internal partial Label? SubjectTitle { get; set; }

    /// <summary>In the order in which they are shown.</summary>
    [SceneData] internal SubjectButtonData[] Subjects { get; set; } = [];

    [SceneData] internal partial SceneObject? FormRoot { get; set; }
    [SceneData] internal partial ScrollView? FormScrollRect { get; set; }
    [SceneData] internal partial Label? FormTitleText { get; set; }
    [SceneData] internal partial FormInputNavigation? FormInputNavigation { get; set; }
    [SceneData] internal partial FormInput? NameInput { get; set; }
    [SceneData] internal partial FormEmailInput? EmailInput { get; set; }
    [SceneData] internal partial FormTextAreaInput? NotesInput { get; set; }
    [SceneData] internal partial Label? SendButtonText { get; set; }
    [SceneData] internal partial Button? SendButton { get; set; }

    [SceneData] internal partial SceneObject? FormSubmittedProblemRoot { get; set; }
    [SceneData] internal partial Label? FormSubmittedProblemText { get; set; }
    [SceneData] internal partial SceneObject? FormSubmittedQuestionRoot { get; set; }
    [SceneData] internal partial Label? FormSubmittedQuestionText { get; set; }

    /// <summary>The colour of the words between bold marks.</summary>
    [SceneData] internal Color HighlightColor { get; set; }

    public Action? CloseAction { get; set; }

    /// <summary>The sender's address, which stands in the form whenever it opens. Name and notes do so only once.</summary>
    public string? PrefilledSenderEmail { get; set; }
    /// <summary>
    /// Emptied once a form has been filled from it.
    /// </summary>
    public string? PrefilledSenderName { get; set; }
    /// <summary>
    /// Emptied together with the name. A view made after an error gets both again from its
    /// coordinator.
    /// </summary>
    public string? PrefilledNotes { get; set; }

    /// <summary>
    /// Read in Start, so a later change has no effect on the page shown.
    /// </summary>
    public ForceOpenView ForceOpenTo { get; set; }
    /// <summary>
    /// Chooses the form's subject or, when the view opens with the thanks, which of the two thanks
    /// is shown. It isn't used when the view opens with the subjects.
    /// </summary>
    public IssueType ForceOpenToIssueType { get; set; }

    /// <summary>Whether the form with which the view opens leads back to the list of subjects.</summary>
    public bool HasSubjectsBehindForm { get; set; }

    /// <summary>
    /// Raised with the subject and the three texts as typed, where a missing field counts as empty.
    /// Destroyed clears it.
    /// </summary>
    public event SendContactUsEmail? SendEmailEvent;

    /// <summary>
    /// May run many times, for example after a change of language. The click handlers are assigned
    /// and not added, so repeating it doesn't make a button act twice.
    /// </summary>
    public override void Repaint()
    {
        base.Repaint();
        TitleText?.Text = GetString("AccountContactUsView.Title.Text", "Contact Us");
        SubjectTitle?.Text = GetString("AccountContactUsView.Subject.Title.Text", "What can we help you with today?");
        foreach (SubjectButtonData subject in Subjects)
            Show(subject);
        FormTitleText?.Text = GetString("AccountContactUsView.Form.Title.Text", "Please fill out the details below");
        SendButtonText?.Text = GetString("AccountContactUsView.Form.SendButton.Text", "Send");
        FormSubmittedProblemText?.Text = Highlight(GetString("AccountContactUsView.Form.Submit.Problem.Text",
            "Thank you! Your message is on its way to our <b>support team</b>. We'll be in touch as soon as possible."));
        FormSubmittedQuestionText?.Text = Highlight(GetString("AccountContactUsView.Form.Submit.Comment.Text", "Thank you! Your message is on its way to our <b>support team</b>."));
        BackButton?.Clicked = PopView;
        CloseButton?.Clicked = DispatchCloseAction;
        SendButton?.Clicked = OnSendEmailClicked;
    }

    /// <summary>Leads from the form back to the subjects, and from there out of the view.</summary>
    public override void OnEscapeButtonPressed()
    {
        if (!EscapeButtonCallsBackAction)
            return;
        // With one page or none there is nothing to go back to, so the view itself is left. With
        // the form above the subjects the depth is 2, and only the form is popped.
        if (m_ViewStack.Count < 2)
            DispatchBackAction();
        else
            PopView();
    }

    /// <summary>
    /// Ignored while the view is busy, so it can't be closed in the middle of an operation.
    /// </summary>
    public void DispatchCloseAction() => InvokeIfNotBusy(CloseAction);

    /// <summary>
    /// Lets go of the owner's callbacks and takes off the two handlers added in Start, so that
    /// neither side calls into a view that is gone.
    /// </summary>
    protected override void Destroyed()
    {
        base.Destroyed();
        (CloseAction, SendEmailEvent) = (null, null);
        FormInputNavigation?.FormFocusGainedAction -= ResetScrollRectVelocities;
        FormInputNavigation?.FormFocusLostAction -= ResetFormScrollRect;
    }

    /// <summary>
    /// Writes the subject's label and connects its button. A type without an entry in the
    /// translations, such as AccountDeletion, keeps the label it has and logs an error, but its
    /// button still works.
    /// </summary>
    void Show(SubjectButtonData subject)
    {
        if (s_IssueTypeTranslations.TryGetValue(subject.IssueType, out Func<string>? text))
            subject.IssueText.OrNull()?.Text = text();
        else
            StoreContext.Store.Error($"The issue type {subject.IssueType} does not have a corresponding translation set in the m_IssueTypeTranslations dictionary.", this);
        if (subject.IssueButton.OrNull() is not { } button)
            return;
        // Holds on to this subject, so each button opens the form with its own type and
        // placeholder.
        button.Clicked = () => GotoContactUsForm(subject);
        // A button with neither flag keeps the state it has in the scene. With iOSOnly alone it is
        // hidden, and with AndroidOnly it is shown.
        if (subject.AndroidOnly || subject.iOSOnly)
            button.SceneObject.IsActive = subject.AndroidOnly;
    }

    /// <summary>
    /// Falls back to empty text where the replacement gives null.
    /// </summary>
    string Highlight(string text) => TextUtil.ReplaceBoldInString(text, HighlightColor, true) ?? "";

    void OnSendEmailClicked()
    {
        // Marks all three fields first, so parents see at once which need attention, even when
        // nothing is sent.
        foreach (AbstractFormInput? input in (ReadOnlySpan<AbstractFormInput?>)[NameInput, EmailInput, NotesInput])
            input?.ForceValidationHighlightState();
        // Needs a subject and an idle view, so a second press during an operation sends nothing
        // twice. The marks above don't hold the message back. The listener checks the values and
        // shows the error.
        if (m_ActiveSubject is { } subject && !IsBusy)
            SendEmailEvent?.Invoke(subject.IssueType, NameInput?.InputText ?? "", EmailInput?.InputText ?? "", NotesInput?.InputText ?? "");
    }
}
