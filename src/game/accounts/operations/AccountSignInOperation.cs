namespace DezoStore;

public sealed class AccountSignInOperation : AccountCredentialsOperation, IAccountSignInOperation
{
    public AccountSignInOperation(string? emailAddress, string? password, IAccountWebServerConfig webServerConfig) : base(emailAddress, password, webServerConfig) =>
        RunOperation(SignIn("/auth/login"));

    public AccountSignInOperationError RequestError { get; private set; }

    private protected override bool IsRefusal(int status)
    {
        RequestError = status switch
        {
            403 => AccountSignInOperationError.WrongInformation,
            InvalidInput => AccountSignInOperationError.InputValidationError,
            _ => AccountSignInOperationError.None,
        };
        return RequestError != AccountSignInOperationError.None;
    }
}
