/*
 * Drives the pages for creating an account as a parent would, and checks the page shown, the event
 * told and the state of the account. Open starts the flow and counts completions in m_Completed;
 * Create fills in the form and presses its button. Form, Message and Page then look at whatever is
 * on the layer at that moment. TakeEvents empties what it returns, so a test calls it before a
 * step whose event it wants to see alone. Switch makes the service answer in another way before
 * the form is sent.
 */
using DezoStore;

namespace Tests.Accounts;

public sealed class CreatingTests : AccountPages
{
    /// <summary>
    /// Told is how the events of flows opened by Open begin, with Test as their context; a case
    /// adds what follows "Action=".
    /// </summary>
    const string Told = "Create Account Result: Context=Test, Action=", Trouble = nameof(ErrorTroubleConnectingView), Full = nameof(AccountTroubleConnectingFullscreenErrorView);
    int m_Completed;

    /// <summary>
    /// Looked up at each use, because the form may be another object after a message or a visit to
    /// signing in. With no form open it is null, and the test fails where it is used.
    /// </summary>
    AccountCreationView Form => Layer.Find<AccountCreationView>()!;

    /// <summary>
    /// The preparation runs after CompleteAction is set, so a test can add further actions or
    /// replace this one.
    /// </summary>
    void Open(Action<AccountCreationCoordinator>? prepare = null) => Start<AccountCreationCoordinator>(flow =>
    {
        flow.CompleteAction = () => m_Completed++;
        prepare?.Invoke(flow);
    });

    /// <summary>
    /// Writes both fields anew, whatever they held. A test that checks what the form has kept
    /// presses ContinueButton itself.
    /// </summary>
    void Create(string email, string password = Password)
    {
        (Form.EmailInput!.InputField!.Text, Form.PasswordInput!.InputField!.Text) = (email, password);
        Press(Form.ContinueButton);
    }

    /// <summary>
    /// The first three rows stop at the form's own checks, which go from address to password:
    /// "bert@example" without a password has two faults and shows the page for the address. Anna
    /// already has an account, hence her 409. The expected texts of failures break off where the
    /// body of the answer begins, since they are compared by their start.
    /// </summary>
    [Theory]
    [InlineData("", "", "right", nameof(ErrorAccountMissingEmailView), "")]
    [InlineData("bert@example", "", "right", nameof(ErrorAccountInvalidEmailView), "")]
    [InlineData(Bert, "", "right", nameof(ErrorAccountCreationMissingPasswordView), "")]
    [InlineData(Bert, Password, "offline", nameof(ErrorNoInternetRetryView), "ErrorScreen, Error=No Internet")]
    [InlineData(Bert, Password, "right", nameof(ActivityIndicatorConnectingView), "Success")]
    [InlineData(Anna, Password, "right", nameof(AccountAlreadyExistsView),
        "ErrorScreen, Error=RequestError, Request Error=EmailAlreadyExists, Request Error Url=, Request Error Code=409, Request Result=")]
    [InlineData(Bert, Password, "422", nameof(WebErrorView), "ErrorScreen, Error=RequestError, Request Error=InputValidationError, Request Error Url=, Request Error Code=422, Request Result={")]
    [InlineData(Bert, Password, "500", Trouble, "ErrorScreen, Error=Unknown, Request Error=None, Request Error Url=, Request Error Code=500, Request Result={")]
    [InlineData(Bert, Password, "rubbish", Trouble, "ErrorScreen, Error=ResponseParsingFailed, Request Error=None, Request Error Url=, Request Error Code=200, Request Result=")]
    public void Each_outcome_has_its_page_and_its_event(string email, string password, string answer, string page, string told)
    {
        // Set beforehand so that the last check can show that success clears it and a failure
        // leaves it.
        Account.IsAccountCreationInProgress = true;
        Switch("/account", answer);
        Open();
        Assert.True(Form.IsPolicyAndTermsChecked);
        Create(email, password);
        // CompleteAction does nothing but count here, so after a success the connecting page is
        // still the one on show.
        Assert.Equal(page, Page);
        Assert.StartsWith(told == "" ? "" : Told + told, TakeEvents());
        bool isIn = told == "Success";
        // For Bert's success this is (1, true, Bert, false); for Anna's 409 it is (0, false, null,
        // true).
        Assert.Equal((isIn ? 1 : 0, isIn, isIn ? Bert : null, !isIn), (m_Completed, Account.IsUserSignedIn, Account.UserEmailAddress, Account.IsAccountCreationInProgress));
    }

    [Fact]
    public void Nothing_is_sent_before_the_parent_has_agreed_and_then_it_is_at_once()
    {
        Open();
        // The form opens with the box ticked, so it has to be cleared first.
        Form.IsPolicyAndTermsChecked = false;
        Create(Bert);
        Assert.Equal((nameof(ErrorAccountPolicyAndTermsView), 0), (Page, CountRequests("/account")));
        Press(Message.CloseButton);
        // Closing the message is no consent. Nothing was sent, so the password is kept too, unlike
        // after a failed request.
        Assert.Equal((false, Bert, Password), (Form.IsPolicyAndTermsChecked, Form.EmailAddress, Form.Password));
        Press(Form.ContinueButton);
        // This button agrees and sends in one step, so Continue isn't pressed again and there is
        // exactly one request.
        Press(Message.PrimaryButton);
        Assert.Equal((1, 1), (CountRequests("/account"), m_Completed));
    }

    /// <summary>
    /// Without a way back the second failure in a row brings the fullscreen page, and the third the
    /// usual one again, so the count starts over. With a way back it is the usual page each time.
    /// </summary>
    [Theory]
    [InlineData(false, Trouble, Full, Trouble)]
    [InlineData(true, Trouble, Trouble, Trouble)]
    public void Who_cant_go_back_may_go_on_without_an_account_after_two_failures(bool canGoBack, params string[] pages)
    {
        Switch("/account", "500");
        // A null BackAction is how the flow knows that there is no way back.
        Open(flow => flow.BackAction = canGoBack ? static () => { } : null);
        List<string> seen = [];
        foreach (string _ in pages)
        {
            Create(Bert);
            seen.Add(Page);
            Press(Page == Full ? Message.PrimaryButton : Message.CloseButton);
            // After a failure the address stays and the password is cleared, whichever page was
            // shown; Create therefore types it again.
            Assert.Equal((Bert, ""), (Form.EmailAddress, Form.Password));
        }
        Assert.Equal(pages, seen);
        // One request for each page: leaving the fullscreen page by its main button doesn't send
        // the form again.
        Assert.Equal(pages.Length, CountRequests("/account"));
    }

    [Fact]
    public void Who_skips_it_twice_isnt_asked_to_complete_it()
    {
        Switch("/account", "500");
        Account.IsAccountCreationInProgress = true;
        int skipped = 0;
        // Two flows one after the other: the skips are counted in the account and not in the flow,
        // so the second one ends the asking.
        foreach (bool isStillInProgress in (bool[])[true, false])
        {
            Open(flow => flow.SkipAction = () => skipped++);
            Create(Bert);
            // Tries again and fails a second time. With no BackAction, that brings the page whose
            // second button skips.
            Press(Message.PrimaryButton);
            // Drops the events of both failures, so that the skip stands alone below.
            TakeEvents();
            Press(Message.SecondaryButton);
            Assert.Equal((isStillInProgress, $"{Told}Skip"), (Account.IsAccountCreationInProgress, TakeEvents()));
        }
        Assert.Equal((2, 2), (skipped, Account.AccountCreationSkippedCount));
    }

    [Fact]
    public void What_was_typed_goes_along_to_signing_in_and_back()
    {
        Open();
        Form.EmailInput!.InputField!.Text = Bert;
        Press(Form.SignInAccountButton);
        AccountSignInView signIn = Layer.Find<AccountSignInView>()!;
        Assert.Equal(Bert, signIn.EmailAddress);
        signIn.EmailInput!.InputField!.Text = Anna;
        Press(signIn.BackButton);
        Assert.Equal(Anna, Form.EmailAddress);
        Press(Form.SignInAccountButton);
        // Found again, since this is a second visit to the page.
        signIn = Layer.Find<AccountSignInView>()!;
        signIn.PasswordInput!.InputField!.Text = Password;
        Press(signIn.SignInButton);
        // Signing in from here completes the creation flow as well, so its caller needs no
        // separate case.
        Assert.Equal((1, true), (m_Completed, Account.IsUserSignedIn));
    }

    [Theory]
    [InlineData("Back", nameof(AccountCreationView))]
    [InlineData("Sign In", nameof(AccountSignInView))]
    [InlineData("Contact Us", nameof(AccountContactUsView))]
    public void Where_there_is_an_account_already_a_parent_has_three_ways(string choice, string page)
    {
        Open();
        Create(Anna);
        TakeEvents();
        Assert.Contains($"{Anna}", Message.BodyText!.Text);
        Press(choice == "Back" ? Message.BackButton : choice == "Sign In" ? Message.PrimaryButton : Message.SecondaryButton);
        Assert.Equal((page, $"Account Exists Result: Action={choice}"), (Page, TakeEvents()));
        // The contact page is closed first; then each of the three ways must end at a form that
        // still holds the address. If there is none, Page is compared, so the failure names the
        // page that is there.
        if (Layer.Find<AccountContactUsView>() is { } contact)
            Press(contact.CloseButton);
        Assert.Equal(Anna, Layer.Find<AbstractAccountFormView>() is IAccountFormResult form ? form.EmailAddress : Page);
    }

    [Theory]
    [InlineData("Privacy Policy", "privacy.example.org would open")]
    [InlineData("Terms Of Use", "terms.example.org would open")]
    public void Each_link_opens_its_page_behind_the_gate_only_and_the_form_comes_back(string link, string address)
    {
        StoreAccountPrefs settings = StorePrefs.Instance.Account;
        (settings.AccountPrivacyPolicyUrl, settings.AccountTermsOfUseUrl) = ("https://privacy.example.org", "https://terms.example.org");
        Open();
        Form.EmailInput!.InputField!.Text = Bert;
        // The refusal goes first, so that no earlier opening has been heard when the count has to
        // be 0.
        foreach (bool isPassed in (bool[])[false, true])
        {
            // Having passed the gate before doesn't spare a parent the gate in front of a link.
            ParentalLockCoordinator.HasPassedParentalLock = true;
            Press(link == "Terms Of Use" ? Form.FooterTermsButton : Form.FooterPrivacyButton);
            ParentalLockView gate = Layer.Find<ParentalLockView>()!;
            Assert.Equal($"Store Link To {link}: Context=Create Account", TakeEvents());
            (isPassed ? gate.PassAction : gate.CancelAction)!();
            Settle();
            Assert.Equal((isPassed ? 1 : 0, Bert), (Heard.Count(text => text.Contains(address)), Form.EmailAddress));
            Assert.Equal($"Store Parental Lock Result: Action=Outbound Link, Status={(isPassed ? "Yes" : "No")}", TakeEvents());
        }
    }

    [Fact]
    public void Whoever_is_asked_to_agree_can_read_what_to_or_hears_that_there_is_no_page_yet()
    {
        Open();
        Form.IsPolicyAndTermsChecked = false;
        Create(Bert);
        Press(Layer.Find<ErrorAccountPolicyAndTermsView>()!.TermsButton);
        Layer.Find<ParentalLockView>()!.PassAction!();
        Settle();
        // The flow returns to the form, not to the message that the link was pressed on.
        Assert.Equal((nameof(AccountCreationView), Bert), (Page, Form.EmailAddress));
        Assert.Single(Scene.FindAllAnywhere<Notice>());
    }

    [Theory]
    [InlineData(true, false, nameof(AccountCreationView))]
    [InlineData(true, true, "")]
    [InlineData(false, false, "")]
    public void Only_an_account_that_was_begun_is_completed(bool isBegun, bool isSignedIn, string page)
    {
        if (isSignedIn)
            Ended(Account.AccountSignIn(Anna, Password));
        // Set after signing in, so when the flag is found cleared for a signed-in parent, it was
        // the flow that cleared it.
        Account.IsAccountCreationInProgress = isBegun;
        List<string> told = [];
        // The page is noted at the moment of the call: "opens over ''" shows that ImpressionAction
        // runs before the form appears.
        Start<AccountCompleteCreationCoordinator>(flow => (flow.ImpressionAction, flow.ExitAction) = (() => told.Add($"opens over '{Page}'"), () => told.Add("nothing to do")));
        Assert.Equal((page, page != ""), (Page, Account.IsAccountCreationInProgress));
        Assert.Equal([page == "" ? "nothing to do" : "opens over ''"], told);
        if (page == "")
            return;
        Create(Bert);
        // The same form tells its events with another context here, so Told doesn't fit.
        Assert.Equal("Create Account Result: Context=Complete Creation, Action=Success", TakeEvents());
    }
}
