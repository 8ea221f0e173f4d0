using System.Collections;

namespace DezoStore;

public sealed class AccountCreationOperation : AccountCredentialsOperation, IAccountCreationOperation
{
    public AccountCreationOperation(string? emailAddress, string? password, IAccountWebServerConfig webServerConfig) : base(emailAddress, password, webServerConfig) =>
        RunOperation(SignIn("/account"));

    public AccountCreationOperationError RequestError { get; private set; }

    private protected override bool IsRefusal(int status)
    {
        RequestError = status switch
        {
            409 => AccountCreationOperationError.EmailAlreadyExists,
            InvalidInput => AccountCreationOperationError.InputValidationError,
            _ => AccountCreationOperationError.None,
        };
        return RequestError != AccountCreationOperationError.None;
    }
}

/// <summary>Creates an account, but only with both an address and a password.</summary>
public sealed class ValidatedAccountCreationOperation : AccountOperation, IAccountCreationOperation
{
    public ValidatedAccountCreationOperation(string? emailAddress, string? password, IAccountWebServerConfig webServerConfig) : base(webServerConfig)
    {
        if (string.IsNullOrEmpty(emailAddress) || string.IsNullOrEmpty(password))
            End(AccountOperationError.Unknown);
        else
            RunOperation(Create(emailAddress, password, webServerConfig));
    }

    public AccountCreationOperationError RequestError { get; private set; }
    public string ErrorResponseText { get; private set; } = "";

    IEnumerator Create(string emailAddress, string password, IAccountWebServerConfig webServerConfig)
    {
        AccountCreationOperation creation = new(emailAddress, password, webServerConfig);
        yield return creation;
        State = creation.State;
        Error = creation.Error;
        RequestError = creation.RequestError;
        RequestResponseCode = creation.RequestResponseCode;
        RequestResult = creation.RequestResult;
        ErrorResponseText = creation.ErrorResponseText;
    }
}
