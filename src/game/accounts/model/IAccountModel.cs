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

    /// <summary>Null when nobody is signed in.</summary>
    string? AccountId { get; }

    /// <summary>The one that was used last, also when nobody is signed in.</summary>
    string? UserEmailAddress { get; set; }

    Action? OnAccountDataUpdated { get; set; }
    IAccountWebServerConfig? WebServerConfig { get; }

    void Init();

    /// <summary>Brings what is known of it up to date. Completes also when nobody is signed in.</summary>
    void FetchData(Action? onComplete);

    /// <summary>The same, for a routine that waits for it.</summary>
    System.Collections.IEnumerator FetchDataAsync(Action? onComplete);

    // Each is on its way as soon as it is asked for.
    IAccountCreationOperation AccountCreation(string emailAddress, string password);
    IAccountOperation AccountResetPassword(string emailAddress);
    IAccountOperation AccountContactUs(string senderEmail, string issueType, string name, string notes);
    IAccountSignInOperation AccountSignIn(string emailAddress, string password);

    /// <summary>Whatever the service answers, nobody is signed in afterwards.</summary>
    IAccountOperation AccountSignOut();

    IAccountFetchInfoOperation AccountFetchProfile();
    IAccountChangePasswordOperation AccountChangePassword();
    IAccountChangeEmailOperation AccountChangeEmail();

    /// <summary>Somebody is known from another title on this device.</summary>
    bool HasSharedToken(string? productLine);
}
