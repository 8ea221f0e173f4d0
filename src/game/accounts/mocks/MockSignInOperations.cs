namespace DezoStore;

// The presets stand in the order in which developers choose from them.
public sealed class MockAccountSignInOperation : MockAccountOperation, IAccountSignInOperation
{
    public AccountSignInOperationError RequestError { get; private set; }
    public string ErrorResponseText => "";

    public static class Presets
    {
        [DefaultValue("Time Out")]
        public static MockAccountSignInOperation TimeOut => NeverEnds(new MockAccountSignInOperation());

        [DefaultValue("Wrong Information")]
        public static MockAccountSignInOperation WrongInformation => Fails(new MockAccountSignInOperation(), AccountOperationError.RequestError, static signIn =>
        {
            signIn.RequestError = AccountSignInOperationError.WrongInformation;
            signIn.SetTokens(null, null);
        });

        [DefaultValue("Unknown Error")]
        public static MockAccountSignInOperation UnknownError => Fails(new MockAccountSignInOperation(), then: static signIn => signIn.SetTokens(null, null));

        [DefaultValue("Complete", isPreselected: true)]
        public static MockAccountSignInOperation Complete =>
            Completes(new MockAccountSignInOperation(), static signIn => signIn.SetTokens(MockAccountWebServerConfig.Placeholder, MockAccountWebServerConfig.Placeholder));
    }
}

public sealed class MockAccountCreationOperation : MockAccountOperation, IAccountCreationOperation
{
    public AccountCreationOperationError RequestError { get; private set; }
    public string ErrorResponseText => "";

    public static class Presets
    {
        [DefaultValue("Time Out")]
        public static MockAccountCreationOperation TimeOut => NeverEnds(new MockAccountCreationOperation());

        [DefaultValue("Email Already Exists")]
        public static MockAccountCreationOperation EmailAlreadyExists => Fails(new MockAccountCreationOperation(), AccountOperationError.RequestError, static creation =>
        {
            creation.RequestError = AccountCreationOperationError.EmailAlreadyExists;
            creation.WebServerConfig!.AccessToken = null;
        });

        [DefaultValue("Error")]
        public static MockAccountCreationOperation UnknownError => Fails(new MockAccountCreationOperation(), then: static creation => creation.WebServerConfig!.AccessToken = null);

        [DefaultValue("Complete", isPreselected: true)]
        public static MockAccountCreationOperation Complete =>
            Completes(new MockAccountCreationOperation(), static creation => creation.WebServerConfig!.AccessToken = MockAccountWebServerConfig.Placeholder);
    }
}

public sealed class MockAccountSignOutOperation : MockAccountOperation, IAccountOperation
{
    public static class Presets
    {
        [DefaultValue("Time Out")]
        public static MockAccountSignOutOperation TimeOut => NeverEnds(new MockAccountSignOutOperation());

        [DefaultValue("Complete", isPreselected: true)]
        public static MockAccountSignOutOperation Complete => Completes(new MockAccountSignOutOperation(), static signOut => signOut.WebServerConfig!.AccessToken = null);

        [DefaultValue("Unknown Error")]
        public static MockAccountSignOutOperation UnknownError => Fails(new MockAccountSignOutOperation());
    }
}
