using System.Runtime.CompilerServices;

namespace DezoBiz;

/// <summary>Hears what the attribution service answers.</summary>
public sealed class AppsFlyerListener : Component
{
    public Action<string>? OnConversionDataReceivedSuccess;
    public Action<string>? OnConversionDataReceivedFailed;

    /// <summary>Called with whether there is an invitation link, and which.</summary>
    public Action<bool, string?>? OnInviteLinkGenerated;

    // Called by the service, under these names.
    public void onConversionDataSuccess(string conversionData)
    {
        Note();
        OnConversionDataReceivedSuccess?.Invoke(conversionData);
    }

    public void onConversionDataFail(string error)
    {
        Note();
        OnConversionDataReceivedFailed?.Invoke(error);
    }

    public void onAppOpenAttribution(string attributionData) => Note();
    public void onAppOpenAttributionFailure(string error) => Note();

    public void onInviteLinkGenerated(string link)
    {
        Note();
        OnInviteLinkGenerated?.Invoke(true, link);
    }

    public void onInviteLinkGeneratedFailure(string error)
    {
        Note();
        OnInviteLinkGenerated?.Invoke(false, null);
    }

    public void onOpenStoreLinkGenerated(string link) { }

    protected override void Destroyed() => (OnConversionDataReceivedSuccess, OnConversionDataReceivedFailed) = (null, null);

    /// <summary>Writes to the log that the service has called, and nothing else: what it says can tell one family from another, and the log is sent to the support.</summary>
    static void Note([CallerMemberName] string callback = "") => Log.Info($"[{nameof(AppsFlyerListener)}] {callback}");
}
