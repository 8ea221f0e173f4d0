namespace DezoBiz;

/// <summary>What the attribution service answers arrives here.</summary>
public sealed class AppsFlyerListener : Component
{
    public Action<string>? OnConversionDataReceivedSuccess;
    public Action<string>? OnConversionDataReceivedFailed;

    /// <summary>Whether there is a link, and which.</summary>
    public Action<bool, string?>? OnInviteLinkGenerated;

    // Called by the service, under these names.
    public void onConversionDataSuccess(string conversionData) => OnConversionDataReceivedSuccess?.Invoke(conversionData);
    public void onConversionDataFail(string error) => OnConversionDataReceivedFailed?.Invoke(error);
    public void onInviteLinkGenerated(string link) => OnInviteLinkGenerated?.Invoke(true, link);
    public void onInviteLinkGeneratedFailure(string error) => OnInviteLinkGenerated?.Invoke(false, null);

    protected override void Destroyed() => (OnConversionDataReceivedSuccess, OnConversionDataReceivedFailed) = (null, null);
}
