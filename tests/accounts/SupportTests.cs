/*
 * Checks the two ways to write to the support, the contact form with its subjects and the request
 * to delete an account; both send to the same path. OpenContact starts the first, Choose picks a
 * subject, and Write fills in the form and sends it. Switch sets the answer of the service before
 * anything is sent, and m_Closed counts how often a flow has ended through its CloseAction. What
 * was sent is read from the raw text of the requests, where a value follows the name of its part
 * after an empty line.
 */
using DezoStore;
using static DezoStore.AccountContactUsForm;

namespace Tests.Accounts;

/// <summary>What parents send to the support: messages, and requests to delete their account.</summary>
public sealed class SupportTests : AccountPages
{
    /// <summary>
    /// Within this class, Path is the address at the service and hides System.IO.Path.
    /// </summary>
    const string Path = "/account/support/contactus", Told = "Account Contact Us Result: Action=";
    int m_Closed;

    AccountContactUsView Form => Layer.Find<AccountContactUsView>()!;

    /// <summary>
    /// Without arguments the page begins with the choice of subjects. With ForceOpenView.Form it
    /// goes straight to the form for the given subject.
    /// </summary>
    void OpenContact(ForceOpenView page = ForceOpenView.None, IssueType subject = IssueType.AccountOrSubscription) =>
        Start<AccountContactUsCoordinator>(flow =>
        {
            flow.ForceOpenView = page;
            flow.ForceOpenIssueType = subject;
            flow.CloseAction = () => m_Closed++;
        });

    /// <summary>
    /// Single throws when the subject isn't offered or is offered twice, so this also checks the
    /// list.
    /// </summary>
    void Choose(IssueType subject) => Press(Form.Subjects.Single(offered => offered.IssueType == subject).IssueButton);

    /// <summary>
    /// Sets all three fields, so a name left out empties that field; a letter can be sent without a
    /// name.
    /// </summary>
    void Write(string email, string notes, string name = "")
    {
        Form.NameInput!.InputField!.Text = name;
        Form.EmailInput!.InputField!.Text = email;
        Form.NotesInput!.InputField!.Text = notes;
        Press(Form.SendButton);
    }

    /// <summary>
    /// What a missing text is called depends on the subject: a description for ReportBug, a
    /// question for GeneralQuestion. Only the last row succeeds, and there the page stays
    /// AccountContactUsView.
    /// </summary>
    [Theory]
    [InlineData(IssueType.ReportBug, "", "It rains", "right", nameof(ErrorAccountMissingEmailView), "")]
    [InlineData(IssueType.ReportBug, "bert@", "It rains", "right", nameof(ErrorAccountInvalidEmailView), "")]
    [InlineData(IssueType.ReportBug, Bert, "", "right", nameof(ErrorContactUsMissingDescriptionView), "")]
    [InlineData(IssueType.GeneralQuestion, Bert, "", "right", nameof(ErrorContactUsMissingQuestionView), "")]
    [InlineData(IssueType.ReportBug, Bert, "It rains", "offline", nameof(ErrorNoInternetRetryView), "ErrorScreen, Type=ReportBug, Error=No Internet")]
    [InlineData(IssueType.ParentApp, Bert, "It rains", "500", nameof(ErrorTroubleConnectingView),
        $"ErrorScreen, Type=ParentApp, Error=Unknown, Request Error Url={Path}, Request Error Code=500, Request Result=")]
    [InlineData(IssueType.ReportBug, Bert, "It rains", "right", nameof(AccountContactUsView), "")]
    public void Each_outcome_has_its_page_and_the_letter_is_never_lost(IssueType subject, string email, string notes, string answer, string page, string told)
    {
        Switch(Path, answer);
        OpenContact();
        Choose(subject);
        Write(email, notes, "Bert");
        Assert.Equal(page, Page);
        Assert.StartsWith(told == "" ? "" : Told + told, TakeEvents());
        // After a success there is no message to close, so the checks below are only for the
        // errors.
        if (page == nameof(AccountContactUsView))
            return;
        Press(Message.CloseButton);
        // The fields come back as typed, even an address that was refused. The back button then
        // leads to the subjects instead of closing the flow.
        Assert.Equal((true, "Bert", email, notes), (Form.FormRoot!.IsActive, Form.NameInput!.InputText, Form.EmailInput!.InputText, Form.NotesInput!.InputText));
        Press(Form.BackButton);
        Assert.Equal((true, false), (Form.SubjectRoot!.IsActive, Form.FormRoot.IsActive));
    }

    [Theory]
    [InlineData(IssueType.ReportBug, true)]
    [InlineData(IssueType.GeneralQuestion, false)]
    public void A_message_carries_a_report_and_is_thanked_for(IssueType subject, bool isProblem)
    {
        OpenContact(ForceOpenView.Form, subject);
        Write(Bert, "It rains");
        // The thanks take the place of the form within the same view: a problem and a question
        // each have their own, and only one may show.
        Assert.Equal((isProblem, !isProblem, false), (Form.FormSubmittedProblemRoot!.IsActive, Form.FormSubmittedQuestionRoot!.IsActive, Form.FormRoot!.IsActive));
        string sent = Assert.Single(Server.Requests).Text;
        Assert.Contains($"\r\n\r\n{subject}\r\n", sent);
        Assert.Contains("filename=devicelog.json", sent);
        Press(Form.CloseButton);
        Assert.Equal((1, $"{Told}Submitted, Type={subject}"), (m_Closed, TakeEvents()));
    }

    [Fact]
    public void Another_try_sends_the_same_letter_with_everything_in_its_place()
    {
        Switch(Path, "500");
        OpenContact(ForceOpenView.Form, IssueType.ReportBug);
        Write(Bert, "It rains", "Berta");
        Switch(Path, "right");
        Press(Message.PrimaryButton);
        Assert.True(Form.FormSubmittedProblemRoot!.IsActive);
        Assert.Equal(2, Server.Requests.Count);
        // Checks name and value together, as in "name=name", an empty line and "Berta", so two
        // values that changed places in the second letter would be noticed.
        foreach (string part in (string[])["issueType\r\n\r\nReportBug", "name\r\n\r\nBerta", $"senderEmail\r\n\r\n{Bert}", "notes\r\n\r\nIt rains"])
            Assert.All(Server.Requests, letter => Assert.Contains($"name={part}\r\n", letter.Text));
    }

    [Fact]
    public void The_back_key_leads_from_the_form_to_the_subjects_and_then_out()
    {
        Ended(Account.AccountSignIn(Anna, Password));
        // The address of the account has to be known before the form opens, which then fills it
        // in.
        Account.UserEmailAddress = Anna;
        OpenContact();
        Choose(IssueType.DownloadingGames);
        Assert.Equal(Anna, Form.EmailInput!.InputText);
        // The first press leaves the form and forgets the subject, so the event after the second
        // says Type=None. The flow closes only then.
        Form.OnEscapeButtonPressed();
        Assert.Equal((true, false, false, 0), (Form.SubjectRoot!.IsActive, Form.FormRoot!.IsActive, Form.BackButton!.SceneObject.IsActive, m_Closed));
        Form.OnEscapeButtonPressed();
        Assert.Equal((1, $"{Told}Incomplete, Type=None"), (m_Closed, TakeEvents()));
    }

    [Fact]
    public void A_subject_without_a_form_opens_none()
    {
        // AccountDeletion is a subject of its own flow and has no form here. The page opens
        // without one and logs a single message.
        OpenContact(ForceOpenView.Form, IssueType.AccountDeletion);
        Assert.False(Form.FormRoot!.IsActive);
        Assert.Contains("subject", Assert.Single(TakeLog()));
    }

    [Theory]
    [InlineData("", "right", nameof(ErrorAccountMissingEmailView), "")]
    [InlineData("anna@", "right", nameof(ErrorAccountInvalidEmailView), "")]
    [InlineData(Anna, "right", nameof(AccountRequestDeletionCompleteView), "")]
    [InlineData(Anna, "offline", nameof(ErrorNoInternetRetryView), "ErrorScreen, Type=AccountDeletion, Error=No Internet")]
    [InlineData(Anna, "500", nameof(ErrorTroubleConnectingView), $"ErrorScreen, Type=AccountDeletion, Error=Unknown, Request Error Url={Path}, Request Error Code=500, Request Result=")]
    public void An_account_is_deleted_by_a_message(string email, string answer, string page, string told)
    {
        Switch(Path, answer);
        // The address is filled in as given, even "anna@", and is checked only on sending. No
        // BackAction is set, so the back button stays hidden.
        Start<AccountRequestDeletionCoordinator>(flow => (flow.PrefilledEmail, flow.CloseAction) = (email, () => m_Closed++));
        AccountRequestDeletionView form = Layer.Find<AccountRequestDeletionView>()!;
        Assert.Equal((email, false), (form.EmailInput!.InputText, form.BackButton!.SceneObject.IsActive));
        Press(form.SendButton);
        Assert.Equal(page, Page);
        Assert.StartsWith(told == "" ? "" : Told + told, TakeEvents());
        // Only the rows whose sending failed have an event. They try again from the message page,
        // without typing anything.
        if (told != "")
        {
            // For the offline row the network has to come back first; for the 500 row the new
            // answer is what matters.
            DeviceProfile.Current.Network = NetworkKind.LocalArea;
            Switch(Path, "right");
            Press(Message.PrimaryButton);
            Assert.Equal(nameof(AccountRequestDeletionCompleteView), Page);
        }
        // This flow has no field for notes, so a fixed text goes out in their place.
        if (Page == nameof(AccountRequestDeletionCompleteView))
            Assert.Contains("\r\n\r\nNo notes provided.\r\n", Server.Requests.Last().Text);
        Press(Message.CloseButton);
        // Page is read after the close. A refused address leads back to the form and the flow goes
        // on, so 0; closing the final page ends it, so 1.
        Assert.Equal(Page == nameof(AccountRequestDeletionView) ? 0 : 1, m_Closed);
    }
}
