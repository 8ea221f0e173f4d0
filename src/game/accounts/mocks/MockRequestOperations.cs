namespace DezoStore;

public sealed class MockAccountResetPasswordOperation : MockAccountOperation, IAccountOperation
{
    public static class Presets
    {
        [DefaultValue("Time Out")]
        public static MockAccountResetPasswordOperation TimeOut => NeverEnds(new MockAccountResetPasswordOperation());

        [DefaultValue("Unknown Error")]
        public static MockAccountResetPasswordOperation UnknownError => Fails(new MockAccountResetPasswordOperation());

        [DefaultValue("Complete", isPreselected: true)]
        public static MockAccountResetPasswordOperation Complete => Completes(new MockAccountResetPasswordOperation());
    }
}

public sealed class MockAccountContactUsOperation : MockAccountOperation, IAccountOperation
{
    public static class Presets
    {
        [DefaultValue("Time Out")]
        public static MockAccountContactUsOperation TimeOut => NeverEnds(new MockAccountContactUsOperation());

        [DefaultValue("Unknown Error")]
        public static MockAccountContactUsOperation UnknownError => Fails(new MockAccountContactUsOperation());

        [DefaultValue("Complete", isPreselected: true)]
        public static MockAccountContactUsOperation Complete => Completes(new MockAccountContactUsOperation());
    }
}

public sealed class MockAccountChangeEmailOperation : MockAccountOperation, IAccountChangeEmailOperation
{
    public string? ChangeEmailUrl { get; private set; }

    public static class Presets
    {
        [DefaultValue("Time Out")]
        public static MockAccountChangeEmailOperation TimeOut => NeverEnds(new MockAccountChangeEmailOperation());

        [DefaultValue("Unknown Error")]
        public static MockAccountChangeEmailOperation UnknownError => Fails(new MockAccountChangeEmailOperation());

        [DefaultValue("Complete", isPreselected: true)]
        public static MockAccountChangeEmailOperation Complete => Completes(new MockAccountChangeEmailOperation(), static change => change.ChangeEmailUrl = "/account/changeemail/");
    }
}

public sealed class MockAccountChangePasswordOperation : MockAccountOperation, IAccountChangePasswordOperation
{
    public string? ChangePasswordUrl { get; private set; }

    public static class Presets
    {
        [DefaultValue("Time Out")]
        public static MockAccountChangePasswordOperation TimeOut => NeverEnds(new MockAccountChangePasswordOperation());

        [DefaultValue("Unknown Error")]
        public static MockAccountChangePasswordOperation UnknownError => Fails(new MockAccountChangePasswordOperation());

        [DefaultValue("Complete", isPreselected: true)]
        public static MockAccountChangePasswordOperation Complete => Completes(new MockAccountChangePasswordOperation(), static change => change.ChangePasswordUrl = "/account/changepassword/");
    }
}

public sealed class MockAccountFetchInfoOperastion : MockAccountOperation, IAccountFetchInfoOperation
{
    public string? AccountId { get; private set; }
    public string? EmailAddress { get; private set; }

    public static class Presets
    {
        [DefaultValue("Time Out")]
        public static MockAccountFetchInfoOperastion TimeOut => NeverEnds(new MockAccountFetchInfoOperastion());

        [DefaultValue("Error")]
        public static MockAccountFetchInfoOperastion UnknownError => Fails(new MockAccountFetchInfoOperastion());

        [DefaultValue("Complete", isPreselected: true)]
        public static MockAccountFetchInfoOperastion Complete =>
            Completes(new MockAccountFetchInfoOperastion(), static profile => (profile.EmailAddress, profile.AccountId) = (MockAccountModel.SomebodysAddress, "MOCKACCOUNTID"));
    }
}

public sealed class MockProductLineSignInStatusOperation : MockAccountOperation, IProductLineSignInStatusOperation
{
    public string ProductLine => "";
    public ProductLineSignInStatus ProductLineSignInStatus { get; private set; }

    public static class Presets
    {
        [DefaultValue("Unknown", isPreselected: true)]
        public static MockProductLineSignInStatusOperation UnknownPreset => Completes(new MockProductLineSignInStatusOperation());

        [DefaultValue("HasNeverSignedIn")]
        public static MockProductLineSignInStatusOperation HasNeverSignedInPreset =>
            Completes(new MockProductLineSignInStatusOperation(), static status => status.ProductLineSignInStatus = ProductLineSignInStatus.HasNeverSignedIn);

        [DefaultValue("HasSignedIn")]
        public static MockProductLineSignInStatusOperation HasSignedInPreset =>
            Completes(new MockProductLineSignInStatusOperation(), static status => status.ProductLineSignInStatus = ProductLineSignInStatus.HasSignedIn);
    }
}
