using System.Collections;

namespace DezoBiz;

/// <summary>The attribution service, as a device has it.</summary>
public interface IAppsFlyerPlatform
{
    void Initialize(string? apiKey, string? appId, AppsFlyerListener appsFlyerListener);

    /// <summary>From now on the service learns nothing that would tell one child from another.</summary>
    void EnableCoppaCompliance();

    void DisableCoppaCompliance();
}

/// <summary>Where there is no such service: a second later, it knows nothing.</summary>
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
