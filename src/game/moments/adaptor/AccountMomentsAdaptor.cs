using DezoStore;

namespace DezoMoments;

/// <summary>
/// For builds that know where moments go. Those that are made while a parent is signed in are sent there; all others stay on this
/// device.
/// </summary>
public sealed class AccountMomentsAdaptor(string address, IAccountModel account) : LocalMomentsAdaptor
{
    /// <summary>Without an address, all of them stay.</summary>
    public static void Init(string? address)
    {
        Init();
        if (!string.IsNullOrEmpty(address))
            MomentsAdaptor.CreateMomentsAdaptorImpl = () => new AccountMomentsAdaptor(address, new AccountModel());
    }

    /// <summary>A service can call its accounts anything. Whoever it called like those without one would get what is to stay here.</summary>
    string? AccountId => account.AccountId is { Length: > 0 } id && id != AccountName ? id : null;

    public override bool IsUserSignedIn => AccountId is not null;
    public override bool CanUseMomentsCache => true;
    public override bool ReadyToProcessMomentsCache => true;

    /// <summary>Pictures are large, and nobody should pay for them by the megabyte.</summary>
    public override bool IsConnectionOkForUpload => DeviceProfile.Current.Network == NetworkKind.LocalArea;

    public override string GetCurrentAccountId() => AccountId ?? base.GetCurrentAccountId();
    public override string GetCurrentAccountEmail() => IsUserSignedIn ? account.UserEmailAddress ?? "" : "";

    public override string GetUploadUrl() => $"{address}/moments";
    public override string GetUploadConfirmUrl(string momentId) => $"{address}/moments/{Uri.EscapeDataString(momentId)}/result";
    public override IAccountWebServerConfig? GetCurrentWebServerConfig() => account.WebServerConfig;
}
