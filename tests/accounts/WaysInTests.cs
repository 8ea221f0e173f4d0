/*
 * Opens the account pages through the store layer or their coordinators and checks how each one
 * closes, submits and passes the parental gate. Three tables pair a page with delegates that open
 * it or fill in its form, so a single theory body runs the same steps on each row. A test opens a
 * page, posts a key or calls a button's handler, advances with Tick or Settle, and then compares
 * what the callbacks and requests have counted.
 */
using DezoStore;
using Stagehand.UI;

namespace Tests.Accounts;

/// <summary>How the pages are opened and left, and by whom.</summary>
public sealed class WaysInTests : AccountPages
{
    public static TheoryData<string, Action<IStoreFacade, Action>> Entries => new()
    {
        { nameof(AccountSignInView), static (layer, left) => layer.OpenAndGoToAccountSignIn("game", left, null, null) },
        { nameof(AccountCreationView), static (layer, left) => layer.OpenAndGoToAccountCreation("game", left, null, null, null) },
        { nameof(AccountContactUsView), static (layer, left) => layer.OpenAndGoToContactUs("game", left) },
    };

    [Theory]
    [MemberData(nameof(Entries), DisableDiscoveryEnumeration = true)]
    public void The_game_goes_on_once_the_page_it_has_opened_is_closed(string page, Action<IStoreFacade, Action> open)
    {
        // Each entry records whether the runner was still open at the moment the callback ran. The
        // single false expected below therefore means that the callback came once, and only after
        // the runner had closed.
        List<bool> left = [];
        open(Layer, () => left.Add(Layer.CoordinatorRunner!.IsOpen));
        // This second opening is asked for before the first has settled. Its callback would add
        // true, so the expected list also shows that the second request was dropped together with
        // its callback.
        open(Layer, () => left.Add(true));
        Settle();
        Assert.Equal(page, Page);
        Input.Post(new KeyInput(KeyCode.Escape, true));
        Tick();
        Settle();
        Assert.Equal([false], left);
        Assert.True(Layer.IsReady);
    }

    public static TheoryData<string, Action<WaysInTests, Action>> PagesWithoutWayBack => new()
    {
        { nameof(AccountSignInView), static (test, close) => test.Start<AccountSignInCoordinator>(flow => flow.CloseAction = close) },
        { nameof(AccountCreationView), static (test, close) => test.Start<AccountCreationCoordinator>(flow => flow.CloseAction = close) },
        { nameof(AccountRequestDeletionView), static (test, close) => test.Start<AccountRequestDeletionCoordinator>(flow => flow.CloseAction = close) },
        { nameof(AccountContactUsView), static (test, close) => test.Start<AccountContactUsCoordinator>(flow => flow.CloseAction = close) },
    };

    [Theory]
    [MemberData(nameof(PagesWithoutWayBack), DisableDiscoveryEnumeration = true)]
    public void The_back_key_closes_a_page_that_leads_nowhere_back(string page, Action<WaysInTests, Action> open)
    {
        int closed = 0;
        // Closing is counted rather than flagged, so a close action that ran twice would fail the
        // test.
        open(this, () => closed++);
        Assert.Equal(page, Page);
        Input.Post(new KeyInput(KeyCode.Escape, true));
        // One frame and no Settle: the close action has to run in the very frame that sees the
        // key.
        Tick();
        Assert.Equal(1, closed);
    }

    /// <summary>
    /// The columns are the words for the failure message, the request path to count, the opener,
    /// and a delegate that fills in what the form still lacks and returns its send button. Fields
    /// set through the coordinator, such as the prefilled address, aren't typed again.
    /// </summary>
    public static TheoryData<string, string, Action<WaysInTests>, Func<AbstractAccountFormView, Button?>> Forms => new()
    {
        { "a new account", "/account", static test => test.Start<AccountCreationCoordinator>(flow => flow.EmailAddress = Bert), static form =>
        {
            ((AccountCreationView)form).PasswordInput!.InputField!.Text = Password;
            return ((AccountCreationView)form).ContinueButton;
        } },
        { "a new password", "/account/forgotpassword", static test => test.Start<AccountForgotPasswordCoordinator>(static _ => { }), static form =>
        {
            ((AccountForgotPasswordView)form).EmailInput!.InputField!.Text = Bert;
            return ((AccountForgotPasswordView)form).ResetPasswordButton;
        } },
        { "the end of an account", "/account/support/contactus",
            static test => test.Start<AccountRequestDeletionCoordinator>(static flow => flow.PrefilledEmail = Bert), static form => ((AccountRequestDeletionView)form).SendButton },
        { "help", "/account/support/contactus", static test => test.Start<AccountContactUsCoordinator>(static flow => flow.ForceOpenView = AccountContactUsForm.ForceOpenView.Form), static form =>
        {
            AccountContactUsView contact = (AccountContactUsView)form;
            (contact.EmailInput!.InputField!.Text, contact.NotesInput!.InputField!.Text) = (Bert, "Help!");
            return contact.SendButton;
        } },
    };

    [Theory]
    [MemberData(nameof(Forms), DisableDiscoveryEnumeration = true)]
    public void A_second_tap_sends_nothing(string what, string path, Action<WaysInTests> open, Func<AbstractAccountFormView, Button?> fill)
    {
        open(this);
        // The handler is fetched once and called directly. The later calls thus still reach it,
        // whatever has become of the button or the page in the meantime.
        Action send = fill(Layer.Find<AbstractAccountFormView>()!)!.Clicked!;
        send();
        // Together with the call before it this makes two taps within one frame. The third follows
        // a frame later, before Settle, so a guard that lasted for just one frame would be
        // noticed.
        send();
        Tick();
        send();
        Settle();
        Assert.True(CountRequests(path) == 1, $"Who wants {what} sends {CountRequests(path)} requests.");
    }

    [Theory]
    [InlineData(true, "Get Started")]
    [InlineData(false, "Sign In")]
    public void The_game_begins_behind_the_gate_with_or_without_an_account(bool justStarts, string told)
    {
        Account.ShouldDisplayGetStarted = true;
        int completed = 0;
        Start<AccountGetStartedCoordinator>(flow => flow.CompleteAction = () => completed++);
        // The first round cancels the gate, which has to bring back the view that the second round
        // looks up here. The second round passes the gate.
        for (int i = 0; i < 2; i++)
        {
            AccountGettingStartedView view = Layer.Find<AccountGettingStartedView>()!;
            Press(justStarts ? view.GetStartedButton : view.AlreadyHaveAnAccountButton);
            Assert.Equal($"Account Get Started Result: AccountStatus=Logged Out, Action={told}", TakeEvents());
            ParentalLockView gate = Layer.Find<ParentalLockView>()!;
            // Whoever doesn't get through is back at the beginning.
            (i == 0 ? gate.CancelAction : gate.PassAction)!();
            Settle();
            // Drops whatever the gate has reported, so that the comparison in the next round sees
            // only the event of its own press.
            TakeEvents();
        }
        // For "Get Started" passing the gate already completes the flow. For "Sign In" it leads to
        // the form, and completion has to wait for the sign-in.
        if (!justStarts)
        {
            AccountSignInView form = Layer.Find<AccountSignInView>()!;
            (form.EmailInput!.InputField!.Text, form.PasswordInput!.InputField!.Text) = (Anna, Password);
            Press(form.SignInButton);
        }
        // Starting without an account must give (1, false, false), signing in (1, false, true).
        // The cancelled round must not have completed anything, and the flag set to true at the
        // beginning must have been cleared.
        Assert.Equal((1, false, !justStarts), (completed, Account.ShouldDisplayGetStarted, Account.IsUserSignedIn));
    }
}
