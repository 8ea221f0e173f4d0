using DezoStore;

namespace DezoMoments;

/// <summary>Has moments sent to an address if they are made while a parent is signed in; all others stay on this device.</summary>
public sealed class AccountMomentsAdaptor(string address, IAccountModel account) : LocalMomentsAdaptor
{
    /// <summary>Lets the game send moments to this address. Without one, all of them stay.</summary>
    public static void Init(string? address)
    {
        Init();
        if (!string.IsNullOrEmpty(address))
            MomentsAdaptor.CreateMomentsAdaptorImpl = () => new AccountMomentsAdaptor(address, new AccountModel());
    }

    /// <summary>
    /// The folder of all moments. A parent's account can have the very name that stands for families without one: then it is another
    /// folder, so that nothing is sent that is to stay here.
    /// </summary>
    public override string? MomentsFolder => base.MomentsFolder is { } folder && AccountName.Equals(account.AccountId, StringComparison.OrdinalIgnoreCase)
        ? Path.Combine(folder, "Accounts")
        : base.MomentsFolder;

    public override bool IsUserSignedIn => account.AccountId is { Length: > 0 };
    public override bool CanUseMomentsCache => true;
    public override bool ReadyToProcessMomentsCache => true;

    /// <summary>Whether the device is in a local network: pictures are large, and nobody should pay for them by the megabyte.</summary>
    public override bool IsConnectionOkForUpload => DeviceProfile.Current.Network == NetworkKind.LocalArea;

    public override string GetCurrentAccountId() => account.AccountId is { Length: > 0 } id ? id : base.GetCurrentAccountId();
    public override string GetCurrentAccountEmail() => IsUserSignedIn ? account.UserEmailAddress ?? "" : "";

    public override string GetUploadUrl() => $"{address}/moments";
    public override string GetUploadConfirmUrl(string momentId) => $"{address}/moments/{Uri.EscapeDataString(momentId)}/result";
    public override IAccountWebServerConfig? GetCurrentWebServerConfig() => account.WebServerConfig;
}
