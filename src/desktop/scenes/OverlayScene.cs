using System.Collections;
using DezoCore.EventSystems;
using DezoLocalization;
using DezoStore;
using Stagehand.UI;

namespace Desktop.Scenes;

/// <summary>
/// The pages over the scenes, each by a button of its own. The toys below stand still while one is open.
/// </summary>
public sealed class OverlayScene : Component
{
    static readonly string[] s_Texts = ["DezoApp/Strings", "StandaloneStore/Localization/StandaloneStoreStrings", "StandaloneStore/Localization/DezoStoreStrings"];

    public Host Layer { get; private set; } = null!;

    public static OverlayScene Open()
    {
        DeveloperScenes.OpenScene("workshop", "Overlay");
        EventSystemProvider.InitializeOnLoad();
        SceneObject home = new("pages");
        home.KeepAcrossLoads();
        return home.Add<OverlayScene>();
    }

    protected override void Wake()
    {
        foreach (string table in s_Texts)
            LocalizationUtil.AddLocalizedStringReference(NamedResources.Load<LocalizedStringReference>(table));
        // As delivered, the game knows no addresses.
        StorePrefs.Instance.SocialSharePrefs.DefaultShareInviteUrl = StorePrefs.Instance.AppUpdatePrefs.StoreUrl = "https://example.org/app";
        Layer = new();
        Dictionary<string, Action> pages = new()
        {
            ["update"] = () => Layer.OpenAndGoToAppUpdate("overlay", null, null, null, showActivityIndicator: true),
            ["share"] = () => Layer.OpenAndGoToSocialShare("overlay", null, null),
            ["gate"] = () => Layer.OpenAndGotoParentalLock("overlay", null, null, null),
            ["message"] = OpenMessage,
            ["waiting"] = () => Layer.CoordinatorRunner!.RunNext(ShowWaiting()),
        };
        foreach (Button button in Scene.FindAllAnywhere<Button>(includeInactive: true))
            button.Clicked = pages.TryGetValue(button.Name, out Action? open) ? () => OpenIfReady(open) : null;
    }

    /// <summary>Opens a page unless there is one already: several fingers press several buttons at once.</summary>
    void OpenIfReady(Action open)
    {
        if (Layer.IsReady)
            open();
    }

    void OpenMessage()
    {
        ViewLoader<ErrorGenericView> message = Layer.StoreFactory!.CreateViewLoader<ErrorGenericView>();
        message.OnViewDidLoadAction = view => view.BackAction = view.CloseAction = () => Layer.CloseIfNotBusy();
        Layer.CoordinatorRunner!.OpenView(message, animated: true, keepPrevious: false);
    }

    IEnumerator ShowWaiting()
    {
        yield return Layer.CoordinatorRunner!.OpenViewAsCoroutine(Layer.StoreFactory!.CreateViewLoader<ActivityIndicatorConnectingView>(), animated: true, keepPrevious: false);
        yield return Wait.Seconds(3);
        Layer.CloseIfNotBusy();
    }

    /// <summary>The host of the pages that lie over this scene; the theatre has none.</summary>
    public sealed class Host : StoreFacade<Model>
    {
        protected override string PlayerPrefsPrefix => "Workshop";
        protected override Model CreateAppModel() => new();
        protected override IStoreAnalyticsTracker? CreateStoreAnalyticsTracker() => null;
    }

    /// <summary>The model of an app of which there is always a newer version.</summary>
    public sealed class Model : IAppModel
    {
        public bool IsInitialized { get; private set; }
        public IStoreModel Store { get; } = new StoreModel(new ConfigModel(UpdateVersionFlow.Presets.UpdateAvailable));

        public void Init() => IsInitialized = true;
    }
}
