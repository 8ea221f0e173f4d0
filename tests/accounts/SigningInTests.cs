/*
 * Plays the sign-in pages against a test service and checks the page shown, the event told and the
 * state of the account. Open starts the flow and counts its completions in m_Completed, SignIn
 * fills in the form and presses the button, and Switch decides beforehand how the service answers
 * a path. Form is the sign-in page and Message the page of an outcome. TakeEvents hands over the
 * events so far, so a test calls it where it wants to begin anew.
 */
using DezoStore;
using Server;

namespace Tests.Accounts;

public sealed class SigningInTests : AccountPages
{
    const string Told = "Account Sign In Result: Context=Test, Action=";
    /// <summary>
    /// A count rather than a flag, so that a flow that completes twice is noticed.
    /// </summary>
    int m_Completed;

    /// <summary>
    /// Looked up at each use, because the form goes away for other pages and comes back. It can be
    /// used only while it is shown.
    /// </summary>
    AccountSignInView Form => Layer.Find<AccountSignInView>()!;

    /// <summary>
    /// A test sets further actions and options through prepare, which runs after CompleteAction is
    /// set and could replace it.
    /// </summary>
    void Open(Action<AccountSignInCoordinator>? prepare = null) => Start<AccountSignInCoordinator>(flow =>
    {
        flow.CompleteAction = () => m_Completed++;
        prepare?.Invoke(flow);
    });

    void SignIn(string email, string password)
    {
        (Form.EmailInput!.InputField!.Text, Form.PasswordInput!.InputField!.Text) = (email, password);
        Press(Form.SignInButton);
    }

    /// <summary>
    /// The address is checked before the password: "anna@example" comes with an empty password and
    /// still gets the page for the address. Of the refusals, 403 means wrong credentials and 422
    /// shows the web error page, while 401, 500 and an unreadable answer all count as trouble
    /// connecting.
    /// </summary>
    [Theory]
    [InlineData("", "", "right", nameof(ErrorAccountMissingEmailView), "")]
    [InlineData("anna@example", "", "right", nameof(ErrorAccountInvalidEmailView), "")]
    [InlineData(Anna, "", "right", nameof(ErrorAccountSignInMissingPasswordView), "")]
    [InlineData(Anna, Password, "offline", nameof(ErrorNoInternetRetryView), "ErrorScreen, Error=No Internet")]
    [InlineData(Anna, Password, "right", nameof(ActivityIndicatorConnectingView), "Success")]
    [InlineData(Anna, "something else", "right", nameof(ErrorAccountWrongCredentialsView),
        "ErrorScreen, Error=RequestError, Request Error=WrongInformation, Request Error Url=/auth/login, Request Error Code=403, Request Result=")]
    [InlineData(Anna, Password, "422", nameof(WebErrorView),
        """ErrorScreen, Error=RequestError, Request Error=InputValidationError, Request Error Url=/auth/login, Request Error Code=422, Request Result={"message":"The service says no."}""")]
    [InlineData(Anna, Password, "401", nameof(ErrorTroubleConnectingView),
        """ErrorScreen, Error=Unknown, Request Error=None, Request Error Url=/auth/login, Request Error Code=401, Request Result={"message":"The service says no."}""")]
    [InlineData(Anna, Password, "500", nameof(ErrorTroubleConnectingView),
        """ErrorScreen, Error=Unknown, Request Error=None, Request Error Url=/auth/login, Request Error Code=500, Request Result={"message":"The service says no."}""")]
    [InlineData(Anna, Password, "rubbish", nameof(ErrorTroubleConnectingView),
        "ErrorScreen, Error=ResponseParsingFailed, Request Error=None, Request Error Url=/auth/login, Request Error Code=200, Request Result=")]
    public void Each_outcome_has_its_page_and_its_event(string email, string password, string answer, string page, string told)
    {
        Switch("/auth/login", answer);
        Open();
        SignIn(email, password);
        Assert.Equal(page, Page);
        Assert.StartsWith(told == "" ? "" : Told + told, TakeEvents());
        // Only the row told "Success" expects (1, true, Anna); the others expect (0, false, null),
        // so no error may leave a half signed-in account.
        bool isIn = told == "Success";
        Assert.Equal((isIn ? 1 : 0, isIn, isIn ? Anna : null), (m_Completed, Account.IsUserSignedIn, Account.UserEmailAddress));
    }

    [Fact]
    public void Nobody_waits_longer_than_half_a_minute()
    {
        Server.Switch("/auth/login", Answer.Never);
        Open();
        (Form.EmailInput!.InputField!.Text, Form.PasswordInput!.InputField!.Text) = (Anna, Password);
        Form.SignInButton!.Clicked!();
        // The clock may move only once the request is out, or the time would pass before the
        // waiting has begun. 31 seconds are just beyond the limit.
        Until("the service was asked", () => CountRequests("/auth/login") == 1);
        Time.Skip(TimeSpan.FromSeconds(31));
        Settle();
        Assert.Equal(nameof(ErrorTroubleConnectingView), Page);
        Assert.StartsWith($"{Told}ErrorScreen, Error=Cancelled", TakeEvents());
    }

    [Fact]
    public void The_fifth_failed_connection_offers_help()
    {
        Open();
        Form.EmailInput!.InputField!.Text = Anna;
        Form.PasswordInput!.InputField!.Text = Password;
        List<string> pages = [];
        // What is no trouble with the connection neither counts nor begins anew.
        foreach (string answer in (string[])["500", "500", "403", "500", "422", "500", "500", "500"])
        {
            Switch("/auth/login", answer);
            // After a closed message the form is back and needs the password again. The trouble
            // page is left open instead, and its primary button tries again.
            if (Page == nameof(AccountSignInView))
                SignIn(Anna, Password);
            else
                Press(Message.PrimaryButton);
            pages.Add(Page);
            if (Page != nameof(ErrorTroubleConnectingView))
                Press(Message.CloseButton);
        }
        const string Trouble = nameof(ErrorTroubleConnectingView);
        Assert.Equal([Trouble, Trouble, nameof(ErrorAccountWrongCredentialsView), Trouble, nameof(WebErrorView), Trouble, nameof(ErrorContactUsView), Trouble], pages);
    }

    [Fact]
    public void The_help_that_is_offered_is_about_the_account_and_leads_back_to_the_form()
    {
        // With a limit of one, the first failure already leads to the offer of help.
        StorePrefs.Instance.Account.MaxSignInTroubleConnectingErrorsCount = 1;
        Switch("/auth/login", "500");
        Open();
        SignIn(Anna, Password);
        Press(Message.PrimaryButton);
        AccountContactUsView help = Layer.Find<AccountContactUsView>()!;
        // The form is open at once, without a choice of subject; the request below shows that the
        // subject was set to AccountOrSubscription.
        Assert.True(help.FormRoot!.IsActive);
        (help.EmailInput!.InputField!.Text, help.NotesInput!.InputField!.Text) = (Anna, "I can't get in");
        Press(help.SendButton);
        Assert.Contains("\r\n\r\nAccountOrSubscription\r\n", Server.Requests.Last().Text);
        Press(Layer.Find<AccountContactUsView>()!.CloseButton);
        Assert.Equal(Anna, Form.EmailAddress);
    }

    [Fact]
    public void Whoever_has_forgotten_the_password_types_the_address_once()
    {
        Open();
        Form.EmailInput!.InputField!.Text = Anna;
        Press(Form.ForgotPasswordButton);
        Assert.Equal((nameof(AccountCheckEmailView), $"{Told}Forgot Password\nAccount Reset Password Result: Action=Success"), (Page, TakeEvents()));
        // Exactly one request, with the address from the sign-in form: the reset went out without
        // a page that asks for it again.
        Assert.Contains(Anna, Assert.Single(Server.Requests).Text);
        Press(Message.PrimaryButton);
        Assert.Equal(Anna, Form.EmailAddress);
    }

    [Fact]
    public void Another_try_sends_what_was_typed_although_the_form_has_gone()
    {
        Switch("/auth/login", "500");
        Open();
        SignIn(Anna, Password);
        // The error page covers the form now, so the second request can only use what the flow has
        // kept of the address and password.
        Switch("/auth/login", "right");
        Press(Message.PrimaryButton);
        Assert.Equal(1, m_Completed);
    }

    [Fact]
    public void Closing_an_error_leads_back_to_the_form_with_the_address_and_without_the_password()
    {
        Open();
        SignIn(Anna, "");
        Press(Message.CloseButton);
        Assert.Equal(Anna, Form.EmailAddress);
        // The service refuses this password, and closing the error must empty the field but keep
        // the address.
        SignIn(Anna, "something else");
        Press(Message.CloseButton);
        Assert.Equal((Anna, ""), (Form.EmailAddress, Form.Password));
    }

    [Fact]
    public void An_address_goes_along_to_a_new_account_and_back()
    {
        Open();
        Form.EmailInput!.InputField!.Text = Anna;
        Press(Form.CreateAccountButton);
        AccountCreationView creation = Layer.Find<AccountCreationView>()!;
        Assert.Equal(Anna, creation.EmailAddress);
        // The address is changed on the way, so the form must take the one from the creation page
        // and not the one it had before.
        creation.EmailInput!.InputField!.Text = Bert;
        Press(creation.SignInAccountButton);
        Assert.Equal(Bert, Form.EmailAddress);
    }

    [Fact]
    public void A_second_tap_sends_nothing()
    {
        Open();
        (Form.EmailInput!.InputField!.Text, Form.PasswordInput!.InputField!.Text) = (Anna, Password);
        // The action is held on to so that it can be called even when the form no longer takes a
        // press: twice in the same frame and once a frame later.
        Action signIn = Form.SignInButton!.Clicked!;
        signIn();
        signIn();
        Tick();
        signIn();
        Settle();
        Assert.Equal((1, 1), (CountRequests("/auth/login"), m_Completed));
    }

    /// <summary>
    /// A button appears only when its action is set. Creating an account is offered unless
    /// HideCreateAccount says otherwise.
    /// </summary>
    [Theory]
    [InlineData(false, false, false)]
    [InlineData(true, false, true)]
    [InlineData(false, true, false)]
    public void The_form_offers_only_what_leads_somewhere(bool hasBack, bool hasClose, bool hidesCreateAccount)
    {
        Open(flow =>
        {
            (flow.BackAction, flow.CloseAction) = (hasBack ? Nothing : null, hasClose ? Nothing : null);
            flow.HideCreateAccount = hidesCreateAccount;
        });
        Assert.Equal((hasBack, hasClose, !hidesCreateAccount), (Form.BackButton!.SceneObject.IsActive, Form.CloseButton!.SceneObject.IsActive, Form.CreateAccountRoot!.IsActive));

        // Does nothing; it only has to be an action that isn't null.
        static void Nothing() { }
    }
}
