using DezoPlatform;
using DezoTouch;
using DezoUtils;

namespace DezoBiz;

public enum ControllerState { Unknown, Started, SceneWillAppear, SceneDidAppear, SceneWillDisappear, SceneDidDisappear }

/// <summary>
/// Speaks of the maker's other titles while the title scene is seen: a tile slides onto it, and a tap on the tile opens a page. All of
/// it comes from a template, and a build without that template does without.
/// </summary>
public sealed partial class Controller : Component
{
    public const string InstanceResourcePath = "DezoBiz";

    /// <summary>The key of the preference that says whether a family wants to hear of other titles: 0 is no.</summary>
    const string NewsKey = "dezoNews";

    /// <summary>How old a promotion may get before a new one is asked for, in seconds.</summary>
    const float Freshness = 120;

    static readonly PerSession<Controller?> s_Instance = new();

    bool m_TouchWasEnabled;

    /// <summary>Raised when a page of the maker's is about to cover the game.</summary>
    public event Action? OnWebViewWillAppear;

    public event Action? OnWebViewDidDisappear;

    /// <summary>The only controller, made on first use. There is none without its template, and none is made any more when the game quits.</summary>
    public static Controller? Instance
    {
        get
        {
            if (!s_Instance.Value.Exists() && !Session.Current.IsQuitting && NamedResources.Load<Controller>(InstanceResourcePath) is { } template)
            {
                // The controller is known before its parts wake, so that they can ask for it.
                Controller made = s_Instance.Value = template.CopyOffStage();
                made.Name = InstanceResourcePath;
                Scene.Kept.Add(made.SceneObject);
            }
            return s_Instance.Value.OrNull();
        }
    }

    [FindBelow] public partial Analytics? Analytics { get; }
    [FindBelow] public partial Native? Native { get; }
    [FindBelow] public partial Promo? Promo { get; }
    [FindBelow] public partial Service? Service { get; }

    /// <summary>The build's settings for the service; none when it says nothing about it.</summary>
    public ServiceOptions? ServiceOptions => PlatformUtil.GetSettings<ServiceOptions>();
    public AnalyticsOptions? AnalyticsOptions => PlatformUtil.GetSettings<AnalyticsOptions>();

    public ControllerState State { get; private set; }

    /// <summary>True from the tap on the tile until the page has gone; a second tap opens no second one.</summary>
    public bool IsWebViewLoading { get; private set; }

    /// <summary>Whether the app came back while the page was open. Then what the page covers is brought up to date when it closes.</summary>
    public bool ShouldReloadPromoAfterWebViewClose { get; private set; }

    public bool PromoEnabled => Preferences.GetInt(NewsKey, 1) > 0;
    public bool IsExpired => Clock.Real - (Service?.Timestamp ?? 0) > Freshness;

    bool IsSceneSeen => State is ControllerState.SceneWillAppear or ControllerState.SceneDidAppear;
    bool IsWebViewVisible => Native is { isWebViewVisible: true };

    public void OnApplicationStart()
    {
        if (State != ControllerState.Unknown)
            return;
        // Before anything can fail: what has begun isn't begun again.
        State = ControllerState.Started;
        Native?.InitializeWebView();
        if (Promo is { } promo)
        {
            promo.Clear();
            promo.OnComplete += OnPromoComplete;
            promo.OnError += OnPromoError;
            promo.Content?.Button?.OnTap += OnPromoTap;
        }
        if (Service is { } service)
        {
            service.Clear();
            service.OnComplete += OnServiceComplete;
            service.OnError += OnServiceError;
            service.Load();
        }
    }

    public void OnSceneWillAppear(bool animated)
    {
        OnApplicationStart();
        State = ControllerState.SceneWillAppear;
    }

    public void OnSceneDidAppear(bool animated)
    {
        OnApplicationStart();
        State = ControllerState.SceneDidAppear;
        ReloadPromoContent(false);
    }

    public void OnSceneWillDisappear(bool animated)
    {
        State = ControllerState.SceneWillDisappear;
        TurnPromoContentOff(false);
    }

    public void OnSceneDidDisappear(bool animated)
    {
        State = ControllerState.SceneDidDisappear;
        TurnPromoContentOff(false);
    }

    /// <summary>Shows the promotion that there is, or asks for a new one when it is old.</summary>
    public void ReloadPromoContent(bool forceReload)
    {
        if (!IsSceneSeen)
        {
            TurnPromoContentOff(false);
        }
        else if (!IsExpired && !forceReload)
        {
            TurnPromoContentOn(true);
        }
        else
        {
            Promo?.Clear();
            Service?.Clear();
            Service?.Load();
        }
    }

    public void TurnPromoContentOn(bool animated)
    {
        if (!PromoEnabled)
        {
            Promo?.TurnContentOff(false);
        }
        else if (State == ControllerState.SceneDidAppear && Promo is { State: PromoState.Complete } promo)
        {
            Log.Guard(() => Analytics?.TrackEvent(MixpanelConstants.EventXPromoImpressionIconOnHomeScreen, Describe(Service?.PromoData)), this);
            promo.TurnContentOn(animated);
        }
    }

    public void TurnPromoContentOff(bool animated) => Promo?.TurnContentOff(animated && PromoEnabled);

    /// <summary>
    /// Opens the page of the promotion. No touch reaches the scenes while it is open; whatever goes wrong with it, touches come back.
    /// </summary>
    public void OpenPromoView()
    {
        if (IsWebViewLoading)
            return;
        IsWebViewLoading = true;
        m_TouchWasEnabled = TouchDispatcher.Instance is { IsEnabled: true };
        TouchDispatcher.Instance?.IsEnabled = false;
        Log.Guard(() => Analytics?.TrackEvent(MixpanelConstants.EventXPromoClicksHomeScreenIcon), this);
        try
        {
            if (Native is { } native && Service?.PromoData?.PageUrl is { } page)
                native.OpenWebView(page);
            else
                LetTouchesIn();
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
            LetTouchesIn();
        }
    }

    /// <summary>Called by the platform, with a text, when a page is about to cover the game.</summary>
    public void InvokeOnWebViewWillAppear(string data)
    {
        Native?.isWebViewVisible = true;
        Log.Guard(() => OnWebViewWillAppear?.Invoke(), this);
    }

    /// <param name="data">"error" when the page could not be shown.</param>
    public void InvokeOnWebViewDidDisappear(string data)
    {
        if (ShouldReloadPromoAfterWebViewClose || data == "error")
        {
            ShouldReloadPromoAfterWebViewClose = false;
            Log.Guard(() => ReloadPromoContent(true), this);
        }
        Native?.isWebViewVisible = false;
        Log.Guard(() => OnWebViewDidDisappear?.Invoke(), this);
        LetTouchesIn();
    }

    protected override void Paused(bool isPaused)
    {
        if (!IsSceneSeen)
            return;
        if (!IsWebViewVisible && isPaused)
            TurnPromoContentOff(false);
        else if (!IsWebViewVisible)
            ReloadPromoContent(false);
        else if (!isPaused)
            ShouldReloadPromoAfterWebViewClose = true;
    }

    void LetTouchesIn()
    {
        if (!IsWebViewLoading)
            return;
        IsWebViewLoading = false;
        TouchDispatcher.Instance?.IsEnabled = m_TouchWasEnabled;
    }

    void OnPromoTap(Button button) => OpenPromoView();

    void OnPromoComplete(Promo promo)
    {
        if (State is not (ControllerState.SceneWillDisappear or ControllerState.SceneDidDisappear))
            TurnPromoContentOn(true);
    }

    void OnPromoError(Promo promo) => TurnPromoContentOff(false);

    void OnServiceComplete(Service service) => Promo?.Load();

    /// <summary>Does nothing: the tile stays away until the next load.</summary>
    void OnServiceError(Service service) { }

    /// <summary>What an event says about a promotion, under the names that the server uses.</summary>
    static Dictionary<string, object?>? Describe(ServicePromoData? promo) =>
        JsonConvert.DeserializeObject<Dictionary<string, object?>>(JsonConvert.SerializeObject(promo, settings: JsonConvert.Settings.CSharpToJson));
}
