/*
 * Checks how parents are led to an account: the pitch that may or may not be put off, the two
 * steps with address and password, and the page for parents already known. StartUpdate begins with
 * the pitch, while AccountUpdateCoordinator begins at the address. The parental lock stands
 * between some of the pages, and PassGate opens it. The actions of the flows add a word to m_Ends,
 * so a test can see which end was reached and that there was only one.
 */
using DezoStore;

namespace Tests.Accounts;

public sealed class UpdatingTests : AccountPages
{
    const string Carla = "carla@example.org";

    readonly List<string> m_Ends = [];

    /// <summary>
    /// The layer is made anew because it carries the settings, so this has to happen before the
    /// flow starts. The flag is what was decided earlier and counts only without settings.
    /// </summary>
    void StartUpdate(SettingsFlow? settings = null, bool wasForced = false)
    {
        Layer = new(settings: settings);
        Account.IsAccountCreationForced = wasForced;
        Start<AccountMigrationCoordinator>(flow =>
        {
            flow.ShowActivityIndicator = true;
            flow.SkipAction = () => m_Ends.Add("skip");
            flow.CloseAction = () => m_Ends.Add("close");
            flow.CompleteAction = () => m_Ends.Add("complete");
        });
    }

    /// <summary>
    /// Calls the action of the lock directly instead of solving it. The lock must be on the screen;
    /// Settle then brings up the page behind it.
    /// </summary>
    void PassGate()
    {
        Layer.Find<ParentalLockView>()!.PassAction!();
        Settle();
    }

    /// <summary>
    /// Types an address and goes on. It works only on the first step, when the page for the address
    /// is shown.
    /// </summary>
    void Continue(string email)
    {
        AccountMigrationUpdateEmailView form = Layer.Find<AccountMigrationUpdateEmailView>()!;
        form.EmailInput!.InputField!.Text = email;
        Press(form.ContinueButton);
    }

    /// <summary>
    /// In the first two rows the settings contradict the earlier flag, and the settings win. In the
    /// last two there are none, and the flag decides.
    /// </summary>
    public static TheoryData<SettingsFlow?, bool, string, string> Settings => new()
    {
        { SettingsFlow.Presets.ForceAccountCreation, false, nameof(AccountCreatePitchForcedView), "Force Account Creation" },
        { SettingsFlow.Presets.Default, true, nameof(AccountCreatePitchView), "Pitch Account Creation" },
        { null, true, nameof(AccountCreatePitchForcedView), "Force Account Creation" },
        { null, false, nameof(AccountCreatePitchView), "Pitch Account Creation" },
    };

    [Theory]
    [MemberData(nameof(Settings), DisableDiscoveryEnumeration = true)]
    public void The_maker_says_whether_it_can_be_put_off_and_without_an_answer_it_is_as_before(SettingsFlow? settings, bool wasForced, string page, string told)
    {
        StartUpdate(settings, wasForced);
        Assert.Equal((page, $"Account Onboarding: AccountStatus=Logged Out, Action={told}"), (Page, TakeEvents()));
    }

    [Fact]
    public void It_can_be_put_off()
    {
        StartUpdate();
        TakeEvents();
        Press(Message.CloseButton);
        // Putting off the pitch ends the flow with "close", not with "skip".
        Assert.Equal(("New Account Pitch Result: Context=Not Forced, Status=No", "close"), (TakeEvents(), Assert.Single(m_Ends)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Two_steps_lead_to_an_account_and_each_keeps_what_was_typed(bool isForced)
    {
        StartUpdate(new SettingsFlow(isForced));
        // Which pitch is shown depends on isForced, so its name is kept to recognise it after the
        // way back.
        string pitch = Page, context = isForced ? "Force Account Creation" : "Pitch Account Creation";
        TakeEvents();
        Press(Message.PrimaryButton);
        PassGate();
        Assert.Equal($"New Account Pitch Result: Context={(isForced ? "Forced Migration" : "Not Forced")}, Status=Yes\nStore Parental Lock Result: Action={context}, Status=Yes", TakeEvents());
        Press(Layer.Find<AccountMigrationUpdateEmailView>()!.BackButton);
        Assert.Equal(pitch, Page);
        // The gate asks once.
        Press(Message.PrimaryButton);

        // Each refused address leads to its error, and closing that leads back to the same step,
        // ready for the next address.
        foreach ((string email, string page) in ((string, string)[])[("", nameof(ErrorAccountMissingEmailView)), ("carla", nameof(ErrorAccountInvalidEmailView))])
        {
            Continue(email);
            Assert.Equal(page, Page);
            Press(Message.CloseButton);
        }
        Continue(Carla);
        // Looks the page up anew at each use, since going back and forth replaces it.
        AccountMigrationSetPasswordView Form() => Layer.Find<AccountMigrationSetPasswordView>()!;
        Press(Form().ContinueButton);
        Assert.Equal(nameof(ErrorAccountCreationMissingPasswordView), Page);
        Press(Message.CloseButton);
        Press(Form().BackButton);
        // Going back from the password keeps the address that was typed in the first step.
        Assert.Equal(Carla, Layer.Find<AccountMigrationUpdateEmailView>()!.Email);
        Continue(Carla);
        Form().PasswordInput!.InputField!.Text = Password;
        // Drops the events up to here, so the check below sees only those of the creation.
        TakeEvents();
        Press(Form().ContinueButton);
        Assert.Equal((nameof(AccountMigrationCompletedView), $"Create Account Result: Context={context}, Action=Success"), (Page, TakeEvents()));
        // The account exists by now, but the flow completes only when the parent presses the
        // button on the last page.
        Assert.Empty(m_Ends);
        Press(Layer.Find<AccountMigrationCompletedView>()!.PlayNowButton);
        Assert.Equal(("complete", Carla, true), (Assert.Single(m_Ends), Account.UserEmailAddress, Account.IsUserSignedIn));
    }

    [Theory]
    [InlineData(false, "privacy.example.org would open")]
    [InlineData(true, "terms.example.org would open")]
    public void Whoever_reads_what_to_agree_to_comes_back_to_the_password(bool isTerms, string address)
    {
        StoreAccountPrefs settings = StorePrefs.Instance.Account;
        (settings.AccountPrivacyPolicyUrl, settings.AccountTermsOfUseUrl) = ("https://privacy.example.org", "https://terms.example.org");
        Start<AccountUpdateCoordinator>(static _ => { });
        // The links stand on the page for the password, so the address has to be given first.
        Continue(Carla);
        AccountMigrationSetPasswordView form = Layer.Find<AccountMigrationSetPasswordView>()!;
        Press(isTerms ? form.TermsOfUseButton : form.PrivacyPolicyButton);
        PassGate();
        // The address must be opened exactly once, and the page for the password must still be
        // there behind it.
        Assert.Equal((nameof(AccountMigrationSetPasswordView), 1), (Page, Heard.Count(text => text.Contains(address))));
    }

    [Fact]
    public void Whoever_has_another_account_signs_in_and_is_done_as_well()
    {
        Start<AccountUpdateCoordinator>(flow => flow.CompleteAction = () => m_Ends.Add("complete"));
        Press(Layer.Find<AccountMigrationUpdateEmailView>()!.UseDifferentAccountButton);
        AccountSignInView form = Layer.Find<AccountSignInView>()!;
        (form.EmailInput!.InputField!.Text, form.PasswordInput!.InputField!.Text) = (Anna, Password);
        Press(form.SignInButton);
        // Signing in with an existing account ends on the same page as creating one.
        Assert.Equal(nameof(AccountMigrationCompletedView), Page);
    }

    [Fact]
    public void A_known_parent_signs_in_or_leaves_it_for_now()
    {
        Account.ShouldDisplayGetStarted = true;
        Start<AccountKnownUserGetStartedCoordinator>(flow => flow.CompleteAction = () => m_Ends.Add("complete"));
        AccountKnownUserGettingStartedView Choice() => Layer.Find<AccountKnownUserGettingStartedView>()!;
        Press(Choice().GetStartedButton);
        // A cancelled lock leads back to the choice and doesn't count as passed, so the next press
        // asks again.
        Layer.Find<ParentalLockView>()!.CancelAction!();
        Settle();
        Press(Choice().GetStartedButton);
        PassGate();
        AccountSignInView form = Layer.Find<AccountSignInView>()!;
        Assert.Equal((true, false), (form.BackButton!.SceneObject.IsActive, form.CloseButton!.SceneObject.IsActive));
        Press(form.BackButton);
        // Looking at the sign-in form and going back decides nothing, so the page may be shown
        // again.
        Assert.True(Account.ShouldDisplayGetStarted);
        Press(Choice().AlreadyHaveAnAccountButton);
        // This button is told as a skip: it completes the flow without a request to the service
        // and turns off ShouldDisplayGetStarted.
        Assert.Equal((false, "complete", 0), (Account.ShouldDisplayGetStarted, Assert.Single(m_Ends), Server.Requests.Count));
        // The whole record in order: the choice is told before the lock, and each answer of the
        // lock, "No" as well as "Yes", has its own line.
        Assert.Equal(
            """
            Account Get Started Result: AccountStatus=Logged Out, Action=Sign In - Known User
            Store Parental Lock Result: Action=Sign In - Known User, Status=No
            Account Get Started Result: AccountStatus=Logged Out, Action=Sign In - Known User
            Store Parental Lock Result: Action=Sign In - Known User, Status=Yes
            Account Get Started Result: AccountStatus=Logged Out, Action=Skip - Known User
            """, TakeEvents());
    }
}
