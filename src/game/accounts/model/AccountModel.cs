namespace DezoStore;

/// <summary>The account at the web service.</summary>
public sealed class AccountModel : AbstractAccountModel
{
    readonly AccountWebServerConfig m_Service = new();

    public AccountModel()
    {
        WebServerConfig = m_Service;
        // The address is that of whoever was here before.
        m_Service.WillSignIn += () => UserEmailAddress = null;
    }

    protected override IAccountCreationOperation CreateAccountCreationOperation(string emailAddress, string password) => new ValidatedAccountCreationOperation(emailAddress, password, m_Service);
    protected override IAccountOperation CreateAccountResetPasswordOperation(string emailAddress) => new AccountResetPasswordOperation(emailAddress, m_Service);
    protected override IAccountOperation CreateAccountContactUsOperation(string senderEmail, string issueType, string name, string notes) =>
        new AccountContactUsOperation(senderEmail, issueType, name, notes, m_Service);
    protected override IAccountSignInOperation CreateAccountSignInOperation(string emailAddress, string password) => new AccountSignInOperation(emailAddress, password, m_Service);
    protected override IAccountOperation CreateAccountSignOutOperation() => new AccountSignOutOperation(m_Service);
    protected override IAccountFetchInfoOperation CreateAccountFetchProfileOperation() => new AccountFetchInfoOperation(m_Service);
    protected override IAccountChangePasswordOperation CreateAccountChangePasswordOperation() => new AccountChangePasswordOperation(m_Service);
    protected override IAccountChangeEmailOperation CreateAccountChangeEmailOperation() => new AccountChangeEmailOperation(m_Service);
}
