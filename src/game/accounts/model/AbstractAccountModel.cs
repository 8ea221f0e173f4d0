using System.Collections;
using DezoStore.Accounts.Utils;

namespace DezoStore;

/// <summary>The account, whoever makes its requests. What it remembers outlives the session; whether somebody is signed in is always what the tokens say.</summary>
public abstract class AbstractAccountModel : IAccountModel
{
    const string Prefix = "{0}.Store.IAccountModel.";

    IAccountFetchInfoOperation? m_AccountFetchProfileOperation;
    (int SignIns, bool IsUserSignedIn) m_ProfileOf;

    public virtual IAccountWebServerConfig? WebServerConfig { get; protected init; }
    public Action? OnAccountDataUpdated { get; set; }
    public bool IsInitialized { get; private set; }

    public virtual bool IsUserSignedIn => !string.IsNullOrEmpty(WebServerConfig?.AccessToken);
    public virtual string? AccountId => JsonWebTokenUtil.GetAccountId(WebServerConfig?.AccessToken);

    public virtual bool ShouldDisplayGetStarted { get => GetFlag(nameof(ShouldDisplayGetStarted)); set => SetFlag(nameof(ShouldDisplayGetStarted), value); }
    public virtual bool IsAccountCreationInProgress { get => GetFlag(nameof(IsAccountCreationInProgress)); set => SetFlag(nameof(IsAccountCreationInProgress), value); }
    public virtual bool IsAccountCreationForced { get => GetFlag(nameof(IsAccountCreationForced)); set => SetFlag(nameof(IsAccountCreationForced), value); }

    public virtual int AccountCreationSkippedCount
    {
        get => Preferences.GetInt(KeyOf(nameof(AccountCreationSkippedCount)));
        set => Preferences.SetInt(KeyOf(nameof(AccountCreationSkippedCount)), value);
    }

    public virtual string? UserEmailAddress { get => Secrets.Get(KeyOf("EmailAddress")); set => Secrets.Set(KeyOf("EmailAddress"), value); }

    /// <summary>The profile that was asked for last, while it is fresh and still that of whoever is signed in; else it is asked for anew.</summary>
    public IAccountFetchInfoOperation AccountFetchProfileOperation
    {
        get
        {
            if (m_AccountFetchProfileOperation is not { HasExpiredData: false } || m_ProfileOf != Parent)
                (m_AccountFetchProfileOperation, m_ProfileOf) = (CreateAccountFetchProfileOperation(), Parent);
            return m_AccountFetchProfileOperation;
        }
    }

    /// <summary>Tells apart who is signed in now and who was before: it changes with each sign-in, and when nobody is signed in any more.</summary>
    (int SignIns, bool IsUserSignedIn) Parent => (WebServerConfig?.SignIns ?? 0, IsUserSignedIn);

    public bool HasExpiredData => m_AccountFetchProfileOperation?.HasExpiredData ?? false;

    public void Init() => IsInitialized = true;

    public void FetchData(Action? onComplete) => CoroutineRunner.Instance?.StartRoutine(FetchDataAsync(onComplete), nameof(FetchData));

    public IEnumerator FetchDataAsync(Action? onComplete)
    {
        if (IsUserSignedIn)
        {
            StoreContext.Store.Info("[AbstractAccountModel] Fetching Profile...");
            IAccountFetchInfoOperation profile = AccountFetchProfileOperation;
            (int, bool) asked = Parent;
            yield return profile;
            StoreContext.Store.Info($"[AbstractAccountModel] Fetch Profile ended with state = {profile.State}");
            // Somebody else may have signed in while the profile was on its way.
            if (profile.State == AccountOperationState.Complete && !string.IsNullOrEmpty(profile.EmailAddress) && asked == Parent)
                UserEmailAddress = profile.EmailAddress;
        }
        Log.GuardEach(OnAccountDataUpdated, static handler => handler());
        onComplete?.Invoke();
    }

    public IAccountCreationOperation AccountCreation(string emailAddress, string password) => CreateAccountCreationOperation(emailAddress, password);
    public IAccountOperation AccountResetPassword(string emailAddress) => CreateAccountResetPasswordOperation(emailAddress);
    public IAccountOperation AccountContactUs(string senderEmail, string issueType, string name, string notes) => CreateAccountContactUsOperation(senderEmail, issueType, name, notes);
    public IAccountSignInOperation AccountSignIn(string emailAddress, string password) => CreateAccountSignInOperation(emailAddress, password);
    public IAccountOperation AccountSignOut() => CreateAccountSignOutOperation();
    public IAccountFetchInfoOperation AccountFetchProfile() => CreateAccountFetchProfileOperation();
    public IAccountChangePasswordOperation AccountChangePassword() => CreateAccountChangePasswordOperation();
    public IAccountChangeEmailOperation AccountChangeEmail() => CreateAccountChangeEmailOperation();

    public virtual bool HasSharedToken(string? productLine) => !string.IsNullOrEmpty(WebServerConfig?.SharedToken);

    protected abstract IAccountCreationOperation CreateAccountCreationOperation(string emailAddress, string password);
    protected abstract IAccountOperation CreateAccountResetPasswordOperation(string emailAddress);
    protected abstract IAccountOperation CreateAccountContactUsOperation(string senderEmail, string issueType, string name, string notes);
    protected abstract IAccountSignInOperation CreateAccountSignInOperation(string emailAddress, string password);
    protected abstract IAccountOperation CreateAccountSignOutOperation();
    protected abstract IAccountFetchInfoOperation CreateAccountFetchProfileOperation();
    protected abstract IAccountChangePasswordOperation CreateAccountChangePasswordOperation();
    protected abstract IAccountChangeEmailOperation CreateAccountChangeEmailOperation();

    static string KeyOf(string name) => PlayerPrefsUtil.AppendPlayerPrefsPrefix(Prefix + name);
    static bool GetFlag(string name) => Preferences.GetInt(KeyOf(name)) != 0;
    static void SetFlag(string name, bool value) => Preferences.SetInt(KeyOf(name), value ? 1 : 0);
}
