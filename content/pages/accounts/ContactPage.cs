using DezoStore;
using Packer;
using Stagehand.UI;
using static DezoStore.AccountContactUsForm;
using static DezoStore.AccountContactUsView;

namespace Content.Pages.Accounts;

/// <summary>The message to the support. Its pages lie on one card, and only one of them is seen.</summary>
sealed class ContactPage : IContent
{
    /// <summary>The subjects that a message can have, two in each row, and what its field asks for then.</summary>
    static readonly (IssueType Type, NotesPlaceholderText Notes)[] s_Subjects =
    [
        (IssueType.AccountOrSubscription, NotesPlaceholderText.DescriptionOfProblem), (IssueType.DownloadingGames, NotesPlaceholderText.DescriptionOfProblem),
        (IssueType.MultipleDevices, NotesPlaceholderText.DescriptionOfProblem), (IssueType.ReportBug, NotesPlaceholderText.DescriptionOfProblem),
        (IssueType.ParentApp, NotesPlaceholderText.DescriptionOfProblem), (IssueType.GeneralQuestion, NotesPlaceholderText.QuestionOrComment),
    ];

    public void AddTo(Workbench bench) => PageLayer.AddView<AccountContactUsView>(bench, (page, view) =>
    {
        AccountFormPage card = new(bench, page);
        view.TitleText = card.Title;
        view.BackButton = card.Back;
        view.CloseButton = card.Close;
        view.HighlightColor = PageArt.Sea;
        AddSubjects(bench, card, view);
        AddForm(bench, card, view);
        (view.FormSubmittedProblemRoot, view.FormSubmittedProblemText) = AddThanks(bench, card);
        (view.FormSubmittedQuestionRoot, view.FormSubmittedQuestionText) = AddThanks(bench, card);
        view.FormInputNavigation = card.Finish();
    });

    /// <summary>Adds a note that says what else is sent along with a message.</summary>
    public static void AddReportNote(Workbench bench, SceneObject parent) =>
        PageTexts.AddSmall(parent).Align(TextAlignment.MiddleCenter).Says(bench, "AccountContactUsView.Form.Report.Text");

    static void AddSubjects(Workbench bench, AccountFormPage card, AccountContactUsView view)
    {
        SceneObject subjects = view.SubjectRoot = PageCards.AddColumn(card.Body, "subjects");
        view.SubjectTitle = PageTexts.AddText(subjects).Align(TextAlignment.MiddleCenter);
        view.Subjects = new SubjectButtonData[s_Subjects.Length];
        SceneObject row = subjects;
        for (int i = 0; i < s_Subjects.Length; i++)
        {
            if (i % 2 == 0)
                row = PageCards.AddRow(subjects);
            Button button = PageButtons.AddQuiet(bench, row);
            // Equally wide, whatever is written on them.
            LayoutElement share = Author.Add<LayoutElement>(button.SceneObject);
            share.MinWidth = 0;
            share.PreferredWidth = 0;
            share.LayoutPriority = 2;
            view.Subjects[i] = new(button.FindBelow<Label>(), button, s_Subjects[i].Type, s_Subjects[i].Notes);
        }
    }

    static void AddForm(Workbench bench, AccountFormPage card, AccountContactUsView view)
    {
        SceneObject form = view.FormRoot = PageCards.AddColumn(card.Body, "form");
        view.FormTitleText = PageTexts.AddText(form).Align(TextAlignment.MiddleCenter);
        (view.NameInput, view.EmailInput) = card.AddSender(form);
        view.NotesInput = card.AddTextArea(form);
        AddReportNote(bench, form);
        (view.SendButton, view.SendButtonText) = card.AddMain(form);
    }

    static (SceneObject Page, Label Text) AddThanks(Workbench bench, AccountFormPage card)
    {
        SceneObject thanks = PageCards.AddColumn(card.Body, "thanks");
        SceneObject sign = Author.Object("icon", thanks);
        Author.Add<LayoutElement>(sign).MinHeight = 116;
        PageArt.Add(bench, sign, "icon-letter", new(108, 108));
        return (thanks, PageTexts.AddText(thanks).Align(TextAlignment.MiddleCenter));
    }
}
