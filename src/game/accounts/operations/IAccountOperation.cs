namespace DezoStore;

public enum AccountOperationState { Unknown = 0, Running = 1, Complete = 2, Error = 3 }

public enum AccountOperationError
{
    None = 0,
    Unknown = 1,
    AuthorizationFailed = 2,
    /// <summary>There was an answer, but nobody can read it.</summary>
    ResponseParsingFailed = 3,
    /// <summary>The service has refused, and the operation says why.</summary>
    RequestError = 4,
    Cancelled = 5,
}

/// <summary>
/// One request to the accounts' web service. It is on its way as soon as it is made; a routine waits for it and then looks at
/// <see cref="State"/>. A failure is an outcome like any other: nothing is thrown.
/// </summary>
public interface IAccountOperation : IWaitable
{
    AccountOperationError Error { get; }
    AccountOperationState State { get; }

    /// <summary>Until when an answer is waited for, and then how long it may be used. In UTC.</summary>
    DateTime ExpiresAt { get; }

    bool HasExpiredData { get; }
    string RequestUrl { get; }

    /// <summary>The status code of the service's answer; 0 without one.</summary>
    long RequestResponseCode { get; }

    /// <summary>The answer as it may be told to others: tokens, passwords and addresses are blotted out.</summary>
    string RequestResult { get; }

    /// <summary>Gives the request up: nobody waits for it any longer.</summary>
    void Cancel();
}

public enum AccountSignInOperationError { None = 0, WrongInformation = 1, InputValidationError = 2 }

public interface IAccountSignInOperation : IAccountOperation
{
    AccountSignInOperationError RequestError { get; }

    /// <summary>What the service says to the parent about what was typed.</summary>
    string ErrorResponseText { get; }
}

public enum AccountCreationOperationError { None = 0, EmailAlreadyExists = 1, InputValidationError = 2 }

public interface IAccountCreationOperation : IAccountOperation
{
    AccountCreationOperationError RequestError { get; }

    /// <summary>What the service says to the parent about what was typed.</summary>
    string ErrorResponseText { get; }
}

public interface IAccountFetchInfoOperation : IAccountOperation
{
    string? AccountId { get; }
    string? EmailAddress { get; }
}

public interface IAccountChangeEmailOperation : IAccountOperation
{
    /// <summary>The address of the page on which this parent changes the account's email address. It opens once.</summary>
    string? ChangeEmailUrl { get; }
}

public interface IAccountChangePasswordOperation : IAccountOperation
{
    /// <summary>The address of the page on which this parent changes the password. It opens once.</summary>
    string? ChangePasswordUrl { get; }
}

public enum ProductLineSignInStatus { Unknown = 0, HasSignedIn = 1, HasNeverSignedIn = 2 }

public interface IProductLineSignInStatusOperation : IAccountOperation
{
    ProductLineSignInStatus ProductLineSignInStatus { get; }
}
