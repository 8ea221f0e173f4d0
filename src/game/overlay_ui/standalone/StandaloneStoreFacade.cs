using DezoApp.Content;
using DezoAudio;
using DezoBiz;
using DezoStore;

namespace StandaloneStore;

/// <summary>The host of the layer over the scenes in a build with one title.</summary>
public class StandaloneStoreFacade : StoreFacade<StandaloneAppModel>, IStandaloneStoreFacade
{
    View? m_Shown;
    bool m_IsQuiet;

    public StandaloneStoreFacade() => SwitchNews();

    public bool IsBusy => CoordinatorRunner is { IsBusy: true };
    public bool IsShowing => m_Shown.Exists();

    protected override string PlayerPrefsPrefix => "StandaloneStore";

    public void OpenAndGoToOnboarding(string context, Action? closeAction, SceneObject root)
    {
        if (CoordinatorRunner is not { IsBusyOrOpen: false } runner || StoreFactory is not { } factory)
            return;
        OnboardingCoordinator title = factory.CreateCoordinator<OnboardingCoordinator>(context);
        title.Root = root;
        title.CloseAction = () => runner.CloseIfNotBusy(closeAction, animateLastView: true);
        runner.RunNext(title);
    }

    protected override StandaloneAppModel CreateAppModel() => new();

    protected override IStoreAnalyticsTracker? CreateStoreAnalyticsTracker() => new StandaloneStoreAnalyticsTracker();

    protected override void OnViewWillAppear(View view)
    {
        base.OnViewWillAppear(view);
        m_Shown = view;
        if (!view.PauseBackgroundContent)
            return;
        m_IsQuiet = true;
        AudioManager.Instance?.FadeOut();
    }

    /// <summary>Brings the sounds back when the last view has closed, also when it was another one that had silenced them.</summary>
    protected override void OnViewDidDisappear(View view)
    {
        base.OnViewDidDisappear(view);
        if (m_Shown == view)
            m_Shown = null;
        if (!m_IsQuiet || CoordinatorRunner is not { IsOpen: false })
            return;
        m_IsQuiet = false;
        AudioManager.Instance?.FadeIn();
    }

    /// <summary>Notes down whether there may be news of other titles. Once it is no, it stays no.</summary>
    static void SwitchNews()
    {
        bool isOn = StandaloneStorePrefs.Instance is { EnableCrossPromo: true } && Controller.Instance is { PromoEnabled: true };
        Preferences.SetInt(iOSSettingsGroupGeneral.dezoNewsKey, isOn ? 1 : 0);
        Log.Info($"[StandaloneStoreFacade] {(isOn ? "Enabling" : "Disabling")} DezoNews");
    }
}
