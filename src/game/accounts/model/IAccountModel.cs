namespace DezoStore;

/// <summary>The parent's account, as the pages know it.</summary>
public interface IAccountModel
{
    bool IsUserSignedIn { get; }

    // What the pages remember of the way to an account.
    bool ShouldDisplayGetStarted { get; set; }
    bool IsAccountCreationInProgress { get; set; }
    bool IsAccountCreationForced { get; set; }
    int AccountCreationSkippedCount { get; set; }

    /// <summary>The identifier of the account; null when nobody is signed in.</summary>
    string? AccountId { get; }

    /// <summary>The address that was used last, also when nobody is signed in.</summary>
    string? UserEmailAddress { get; set; }

    Action? OnAccountDataUpdated { get; set; }
    IAccountWebServerConfig? WebServerConfig { get; }

    void Init();

    /// <summary>Brings what is known of the account up to date. Completes also when nobody is signed in.</summary>
    void FetchData(Action? onComplete);

    /// <summary>Brings what is known of the account up to date, for a routine that waits for it.</summary>
    System.Collections.IEnumerator FetchDataAsync(Action? onComplete);

    // Each request is on its way as soon as it is asked for.
    IAccountCreationOperation AccountCreation(string emailAddress, string password);
    IAccountOperation AccountResetPassword(string emailAddress);
    IAccountOperation AccountContactUs(string senderEmail, string issueType, string name, string notes);
    IAccountSignInOperation AccountSignIn(string emailAddress, string password);

    /// <summary>Signs out. Whatever the service answers, nobody is signed in afterwards.</summary>
    IAccountOperation AccountSignOut();

    IAccountFetchInfoOperation AccountFetchProfile();
    IAccountChangePasswordOperation AccountChangePassword();
    IAccountChangeEmailOperation AccountChangeEmail();

    /// <summary>Whether any title on this device has left a token for the others, whatever the product line.</summary>
    bool HasSharedToken(string? productLine);
}
