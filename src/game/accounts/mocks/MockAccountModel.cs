namespace DezoStore;

/// <summary>An account without a web service: each request ends as a developer has chosen, whatever was typed.</summary>
public sealed class MockAccountModel : AbstractAccountModel
{
    internal const string SomebodysAddress = "somebody@example.org";

    public MockAccountModel() => WebServerConfig = new MockAccountWebServerConfig();

    public override bool IsAccountCreationInProgress { get; set; }
    public override int AccountCreationSkippedCount { get; set; }
    public override string? UserEmailAddress { get; set; }

    /// <summary>Whether somebody is known from another title.</summary>
    public bool IsKnownUser { get; set; }

    public override bool HasSharedToken(string? productLine) => IsKnownUser;

    protected override IAccountCreationOperation CreateAccountCreationOperation(string emailAddress, string password) => Make<MockAccountCreationOperation>();
    protected override IAccountOperation CreateAccountResetPasswordOperation(string emailAddress) => Make<MockAccountResetPasswordOperation>();
    protected override IAccountOperation CreateAccountContactUsOperation(string senderEmail, string issueType, string name, string notes) => Make<MockAccountContactUsOperation>();
    protected override IAccountSignInOperation CreateAccountSignInOperation(string emailAddress, string password) => Make<MockAccountSignInOperation>();
    protected override IAccountOperation CreateAccountSignOutOperation() => Make<MockAccountSignOutOperation>();
    protected override IAccountFetchInfoOperation CreateAccountFetchProfileOperation() => Make<MockAccountFetchInfoOperastion>();
    protected override IAccountChangePasswordOperation CreateAccountChangePasswordOperation() => Make<MockAccountChangePasswordOperation>();
    protected override IAccountChangeEmailOperation CreateAccountChangeEmailOperation() => Make<MockAccountChangeEmailOperation>();

    static T Make<T>() where T : class => MockDefaultValueUtil.Create<T>() ?? throw new EngineException($"No preset of {typeof(T).Name} is chosen.");

    public static class Presets
    {
        [DefaultValue("No Account", isPreselected: true)] public static MockAccountModel NoAccount => new();

        [DefaultValue("Signed in")]
        public static MockAccountModel SignedIn
        {
            get
            {
                MockAccountModel account = new() { UserEmailAddress = SomebodysAddress };
                (account.WebServerConfig!.AccessToken, account.WebServerConfig.RefreshToken) = (MockAccountWebServerConfig.Placeholder, MockAccountWebServerConfig.Placeholder);
                return account;
            }
        }

        [DefaultValue("Account creation in progress")] public static MockAccountModel AccountCreationInProgress => new() { IsAccountCreationInProgress = true };
        [DefaultValue("Known User")] public static MockAccountModel KnownUser => new() { IsKnownUser = true };
    }
}
