/*
 * Runs the title page as a loop. ShowTitle opens a TitleView, whose play button ends the loop
 * through CloseAction, while the two links lead to a ParentalLockCoordinator. Passing that gate
 * opens a web page and shows the title again; cancelling it shows the title too. CloseAction must
 * be set before the child can press play, or the press closes nothing.
 */
using System.Collections;
using DezoBiz;
using DezoPlatform;
using DezoStore;

namespace StandaloneStore;

/// <summary>The title page: a child plays at once, and what is meant for parents lies behind the gate.</summary>
public class OnboardingCoordinator : Coordinator
{
    const string Result = "Not First Title Screen Result";

    /// <summary>Called when the child wants to play.</summary>
    public Action? CloseAction { get; set; }

    /// <summary>The scene below the page.</summary>
    public SceneObject? Root { get; set; }

    public bool IsMenuClosing { get; private set; }

    /// <summary>The address of the maker's page for parents; null while there is none.</summary>
    public static string? ForParentsAppUrl
    {
        get
        {
            // Both the site and the app code must be non-empty, or there is no address at all.
            if (StandaloneStorePrefs.Instance is not { ParentsSite: { Length: > 0 } site } || PlatformUtil.GetSettings<ProductInfo>() is not { AppCode: { Length: > 0 } app })
                return null;
            string language = Controller.Instance?.Native?.Language ?? "";
            // Language and app code are escaped because they stand inside a query: an "&" in the
            // code would otherwise begin a new parameter. Without a controller the language is
            // sent empty, as "language=&platform=".
            string address = $"{site}/view?language={Uri.EscapeDataString(language)}&platform={PlatformUtil.ActivePlatform}&app={Uri.EscapeDataString(app)}&standalone_version=v2";
            Log.Info($"[OnboardingCoordinator] {address}");
            return address;
        }
    }

    /// <summary>The address of the maker's privacy policy; null while there is none.</summary>
    public static string? PrivacyPolicyUrl => StandaloneStorePrefs.Instance is { PrivacyPolicySite: { Length: > 0 } site } ? $"{site}/SAprivacy" : null;

    protected override IEnumerator RunImpl()
    {
        ShowTitle();
        yield break;
    }

    protected virtual void OpenForParents()
    {
        StoreAnalytics.TrackEvent(MixpanelConstants.EventForParentsClicksHomeScreenIcon);
        OpenPage(ForParentsAppUrl);
    }

    protected virtual void OpenPrivacyPolicy()
    {
        StoreAnalytics.TrackEvent("Title Open Privacy Policy Link");
        OpenPage(PrivacyPolicyUrl);
    }

    void ShowTitle()
    {
        // Clears the pass at each showing, so one earned for an earlier page doesn't carry over to
        // the next visit.
        ParentalLockCoordinator.HasPassedParentalLock = false;
        IsMenuClosing = false;
        StoreAnalytics.TrackEvent("Not First Title Screen Impression");
        if (StoreFactory?.CreateViewLoader<TitleView>() is not { } loader)
            return;
        // TitleView hooks up only buttons whose actions are set when it repaints, so all three are
        // given as soon as it has loaded.
        loader.OnViewDidLoadAction = view =>
        {
            view.ContinueAction = Play;
            view.ForParentsAction = AskForParents;
            view.PrivacyPolicyAction = AskForPrivacyPolicy;
        };
        CoordinatorRunner?.OpenView(loader, animated: true, keepPrevious: false);
    }

    void Play()
    {
        TrackResult("Play");
        CloseAction?.Invoke();
        // Turns true only after CloseAction has returned; code run by that action still reads
        // false.
        IsMenuClosing = true;
    }

    /// <summary>
    /// Sends no title result, unlike the other two choices; the click is tracked in OpenForParents,
    /// once the gate is passed.
    /// </summary>
    void AskForParents() => OpenGate(OpenForParents);

    void AskForPrivacyPolicy()
    {
        TrackResult("Privacy Policy");
        OpenGate(OpenPrivacyPolicy);
    }

    void OpenGate(Action pass)
    {
        if (StoreFactory?.CreateCoordinator<ParentalLockCoordinator>("Onboarding") is not { } gate)
            return;
        (gate.PassAction, gate.CancelAction) = (pass, ShowTitle);
        CoordinatorRunner?.RunNext(gate);
    }

    /// <summary>
    /// Takes null as well, and leaves that case to OpenOrTell. The title comes back either way.
    /// </summary>
    void OpenPage(string? address)
    {
        WebPages.OpenOrTell(address);
        ShowTitle();
    }

    static void TrackResult(string action) => StoreAnalytics.TrackEvent(Result, new Dictionary<string, object?> { ["Action"] = action });
}
