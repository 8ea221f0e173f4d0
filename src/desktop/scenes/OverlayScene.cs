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
            ["messages"] = () => OpenInTurn(0),
            ["waiting"] = () => Layer.CoordinatorRunner!.RunNext(ShowWaiting()),
        };
        foreach (Button button in Scene.FindAllAnywhere<Button>(includeInactive: true))
            button.Clicked = pages.GetValueOrDefault(button.Name);
    }

    /// <summary>Each message leads to the next; the back key ends them.</summary>
    void OpenInTurn(int number)
    {
        Func<IViewLoader>[] messages =
        [
            Message<ErrorGenericView>, Message<ErrorNoInternetView>, Message<ErrorNoInternetRetryView>, Message<ErrorTroubleConnectingView>, Message<ErrorContactUsView>,
            Message<ErrorAccountMissingEmailView>, Message<ErrorAccountInvalidEmailView>, Message<ErrorAccountCreationMissingPasswordView>,
            Message<ErrorAccountSignInMissingPasswordView>, Message<ErrorAccountWrongCredentialsView>, Message<ErrorAccountPolicyAndTermsView>,
            Message<ErrorContactUsMissingDescriptionView>, Message<ErrorContactUsMissingQuestionView>,
        ];
        if (number < messages.Length)
            Layer.CoordinatorRunner!.OpenView(messages[number](), animated: true, keepPrevious: false);

        IViewLoader Message<T>() where T : ActionView
        {
            ViewLoader<T> loader = Layer.StoreFactory!.CreateViewLoader<T>();
            loader.OnViewDidLoadAction = view =>
            {
                view.BackAction = () => Layer.CloseIfNotBusy();
                view.CloseAction = view.PrimaryAction = () => Layer.CloseIfNotBusy(() => OpenInTurn(number + 1));
            };
            return loader;
        }
    }

    IEnumerator ShowWaiting()
    {
        yield return Layer.CoordinatorRunner!.OpenViewAsCoroutine(Layer.StoreFactory!.CreateViewLoader<ActivityIndicatorConnectingView>(), animated: true, keepPrevious: false);
        yield return Wait.Seconds(3);
        Layer.CloseIfNotBusy();
    }

    /// <summary>A layer of the scene's own: the theatre has none.</summary>
    public sealed class Host : StoreFacade<Model>
    {
        protected override string PlayerPrefsPrefix => "Workshop";
        protected override Model CreateAppModel() => new();
        protected override IStoreAnalyticsTracker? CreateStoreAnalyticsTracker() => null;
    }

    /// <summary>There is always a newer version.</summary>
    public sealed class Model : IAppModel
    {
        public bool IsInitialized { get; private set; }
        public IStoreModel Store { get; } = new StoreModel(new ConfigModel(UpdateVersionFlow.Presets.UpdateAvailable));

        public void Init() => IsInitialized = true;
    }
}
