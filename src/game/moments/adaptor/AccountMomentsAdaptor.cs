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

    /// <summary>
    /// A service can call its accounts anything, and whoever it calls like families without one would get what is to stay here. So what such
    /// a parent has lies elsewhere.
    /// </summary>
    public override string? MomentsFolder => base.MomentsFolder is { } folder && AccountName.Equals(account.AccountId, StringComparison.OrdinalIgnoreCase)
        ? Path.Combine(folder, "Accounts")
        : base.MomentsFolder;

    public override bool IsUserSignedIn => account.AccountId is { Length: > 0 };
    public override bool CanUseMomentsCache => true;
    public override bool ReadyToProcessMomentsCache => true;

    /// <summary>Pictures are large, and nobody should pay for them by the megabyte.</summary>
    public override bool IsConnectionOkForUpload => DeviceProfile.Current.Network == NetworkKind.LocalArea;

    public override string GetCurrentAccountId() => account.AccountId is { Length: > 0 } id ? id : base.GetCurrentAccountId();
    public override string GetCurrentAccountEmail() => IsUserSignedIn ? account.UserEmailAddress ?? "" : "";

    public override string GetUploadUrl() => $"{address}/moments";
    public override string GetUploadConfirmUrl(string momentId) => $"{address}/moments/{Uri.EscapeDataString(momentId)}/result";
    public override IAccountWebServerConfig? GetCurrentWebServerConfig() => account.WebServerConfig;
}
