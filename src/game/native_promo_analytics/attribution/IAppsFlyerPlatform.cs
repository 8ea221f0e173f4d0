using System.Collections;

namespace DezoBiz;

/// <summary>The attribution service, as a device has it.</summary>
public interface IAppsFlyerPlatform
{
    void Initialize(string? apiKey, string? appId, AppsFlyerListener appsFlyerListener);

    /// <summary>Sees to it that the service learns nothing from now on that would tell one child from another.</summary>
    void EnableCoppaCompliance();

    void DisableCoppaCompliance();

    /// <summary>Makes a link that knows who has sent it, and tells the listener. A service that makes none says so.</summary>
    void GenerateUserInviteLink(string? oneLinkId, Dictionary<string, string?> parameters, AppsFlyerListener listener) => listener.onInviteLinkGeneratedFailure("");
}

/// <summary>Stands in where there is no attribution service: a second later, it answers that it knows nothing.</summary>
public sealed class AppsFlyerMockPlatform : IAppsFlyerPlatform
{
    public void Initialize(string? apiKey, string? appId, AppsFlyerListener appsFlyerListener) => appsFlyerListener.StartRoutine(Answer());

    public void EnableCoppaCompliance() { }
    public void DisableCoppaCompliance() { }

    static IEnumerator Answer()
    {
        yield return Wait.Seconds(1);
        Scene.FindAnywhere<AppsFlyerListener>()?.onConversionDataSuccess(AppsFlyerWrapper.EmptyJson);
    }
}
