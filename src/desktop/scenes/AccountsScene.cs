/*
 * Turns the buttons of a loaded scene into switches for the store's account pages, going by the
 * name of each button. Open puts the component on an inactive object and activates it last; Wake
 * starts the local server, writes the store's settings, makes the Host and hands out the handlers.
 * A name from the table of flows opens a page over the scene; any other name goes to Answer, which
 * changes the server or the network. Update shows the address, the last answer and the state of
 * the account in a label.
 */
using DezoCore.EventSystems;
using DezoLocalization;
using DezoStore;
using Stagehand.UI;

namespace Desktop.Scenes;

/// <summary>
/// Everything that parents can do with an account, each by a button of its own, with a real service that listens on this machine.
/// Further buttons say how it answers.
/// </summary>
public sealed class AccountsScene : Component
{
    /// <summary>
    /// These names go to the server as they stand. "gone" and "offline" are left out because Answer
    /// deals with them itself, and neither may start a server again.
    /// </summary>
    static readonly string[] s_Answers = ["right", "slow", "never", "rubbish", "401", "403", "409", "422", "500"];

    Label m_Notice = null!;
    LocalServer? m_Server;
    /// <summary>
    /// The address outlives the server: after "gone" it still holds the port for the next start. It
    /// is empty when no server came up in Wake.
    /// </summary>
    string m_Address = "", m_Answer = "right";
    bool m_HasService;

    public Host Layer { get; private set; } = null!;

    /// <param name="hasService">Whether there is a real service. Otherwise stand-ins answer, as the developers' panel says on its page "Accounts".</param>
    public static AccountsScene Open(bool hasService = true)
    {
        DeveloperScenes.OpenScene("workshop", "Accounts");
        EventSystemProvider.InitializeOnLoad();
        SceneObject home = new("accounts");
        home.KeepAcrossLoads();
        // Wake reads m_HasService, which can be set only once the component exists. So the object
        // stays inactive until both are done.
        home.IsActive = false;
        if (!hasService)
        {
            // Over the buttons that only a service needs.
            DezoDebug.DevUI.Instance.WindowDockLocation = DezoDebug.DevUI.WindowLocation.Bottom;
            home.Add<DezoDebug.AccountPresets>();
        }
        AccountsScene scene = home.Add<AccountsScene>();
        scene.m_HasService = hasService;
        home.IsActive = true;
        return scene;
    }

    protected override void Wake()
    {
        LocalizationUtil.AddLocalizedStringReference(NamedResources.Load<LocalizedStringReference>("StandaloneStore/Localization/DezoStoreStrings"));
        // A server that doesn't come up is no error: the address then stays empty, Answer starts
        // none, and the label says so.
        m_Server = m_HasService ? LocalServer.Start() : null;
        m_Address = m_Server?.Address ?? "";
        // As delivered, the game knows no addresses.
        StorePrefs settings = StorePrefs.Instance;
        settings.WebService.ServerUrl = m_Address;
        // Two runs with --data folders side by side are two titles of one maker: who signs in here is known there.
        settings.WebService.ProductLine = Path.GetFileName(Session.Current.Settings.DataFolder) ?? "workshop";
        settings.SharedKeychain.PassPhrase = "for developers";
        settings.SharedKeychain.Salt = "workshop";
        settings.SharedKeychain.Prefix = "org.example.workshop";
        settings.Account.AccountPrivacyPolicyUrl = settings.Account.AccountTermsOfUseUrl = "https://example.org/terms";
        Layer = new(m_HasService);

        m_Notice = Scene.FindAllAnywhere<Label>().First(static label => label.Name == "service");
        // The keys are the names of buttons in the scene. A button whose name isn't found here is
        // taken for an answer of the service, so a key and its button have to be renamed together.
        Dictionary<string, Action> flows = new()
        {
            ["sign in"] = () => Run<AccountSignInCoordinator>(flow => flow.BackAction = flow.CompleteAction = Close),
            ["sign out"] = () => Run<AccountSignOutCoordinator>(flow => flow.CompleteAction = Close),
            ["sign out?"] = AskWhetherToSignOut,
            ["is it you?"] = () => Run<AccountSingleSignOnConfirmationCoordinator>(flow =>
            {
                flow.BackAction = flow.ContinueAction = flow.DifferentAccountAction = Close;
                flow.AccountEmailAddress = Account.UserEmailAddress ?? "anna@example.org";
            }),
            ["create"] = () => Run<AccountCreationCoordinator>(flow => flow.CloseAction = flow.CompleteAction = flow.SkipAction = Close),
            ["complete"] = () =>
            {
                // This button skips the creation that would come before, so the mark of one in
                // progress is set by hand before the page is made.
                Account.IsAccountCreationInProgress = true;
                Run<AccountCompleteCreationCoordinator>(flow => flow.BackAction = flow.ExitAction = flow.SkipAction = flow.CompleteAction = Close);
            },
            ["forgot"] = () => Run<AccountForgotPasswordCoordinator>(flow => flow.BackAction = Close),
            ["contact"] = () => Run<AccountContactUsCoordinator>(flow => flow.CloseAction = Close),
            ["get started"] = () => Run<AccountGetStartedCoordinator>(flow => flow.CompleteAction = Close),
            ["known"] = () => Run<AccountKnownUserGetStartedCoordinator>(flow => flow.CompleteAction = Close),
            ["update"] = () => Run<AccountMigrationCoordinator>(flow =>
            {
                flow.SkipAction = flow.CloseAction = flow.CompleteAction = Close;
                flow.ShowActivityIndicator = true;
            }),
            ["delete"] = () => Run<AccountRequestDeletionCoordinator>(flow => (flow.CloseAction, flow.PrefilledEmail) = (Close, Account.UserEmailAddress)),
        };
        foreach (Button button in Scene.FindAllAnywhere<Button>(includeInactive: true))
        {
            string name = button.Name;
            // Pages wait for a ready layer, answers don't: how the service replies can be changed
            // while a page is open.
            button.Clicked = flows.TryGetValue(name, out Action? open) ? () => OpenIfReady(open) : () => Answer(name);
        }
    }

    protected override void Update()
    {
        if (Clock.Frame % 30 != 0)
            return;
        // m_HasService is asked first, as the address is empty without a service as well. After
        // "gone" the address is still there, and the label shows it with that word.
        string service = !m_HasService ? "Stand-ins answer as the panel says" : m_Address == "" ? "There is no service" : $"{m_Address}: {m_Answer}";
        string parent = Account.IsUserSignedIn ? $"{Account.UserEmailAddress} is signed in"
            : Account.HasSharedToken(null) ? "Somebody is known from another title"
            : "Nobody is signed in";
        m_Notice.Text = $"{service}. {parent}.";
    }

    protected override void Destroyed() => m_Server?.Dispose();

    IAccountModel Account => Layer.StoreModel!.Account;

    void Close() => Layer.CloseIfNotBusy();

    /// <summary>Opens a page unless there is one already: several fingers press several buttons at once.</summary>
    void OpenIfReady(Action open)
    {
        if (Layer.IsReady)
            open();
    }

    /// <summary>
    /// Makes a flow, lets the caller set its ways out, and starts it after that, so that it doesn't
    /// run without them. The question about signing out calls this from its own page, past the
    /// check in OpenIfReady.
    /// </summary>
    void Run<T>(Action<T> prepare) where T : Coordinator
    {
        T flow = Layer.StoreFactory!.CreateCoordinator<T>("workshop");
        prepare(flow);
        Layer.CoordinatorRunner!.RunNext(flow);
    }

    void AskWhetherToSignOut()
    {
        ViewLoader<AccountSignOutConfirmView> question = Layer.StoreFactory!.CreateViewLoader<AccountSignOutConfirmView>();
        // The view is there only when it has been loaded, so its buttons get their actions in this
        // callback.
        question.OnViewDidLoadAction = view =>
        {
            view.CloseAction = view.SecondaryAction = Close;
            view.PrimaryAction = () => Run<AccountSignOutCoordinator>(flow => flow.CompleteAction = Close);
        };
        Layer.CoordinatorRunner!.OpenView(question, animated: true, keepPrevious: false);
    }

    /// <summary>Changes how the service answers. After "gone" it comes back at the same address.</summary>
    void Answer(string how)
    {
        // The panel is on this object when there is no service. Then there is no server to change,
        // and a button without a page brings up the panel instead.
        if (Find<DezoDebug.AccountPresets>() is { } presets)
        {
            presets.Show();
            return;
        }
        m_Answer = how;
        // Any word but "offline" brings the network back, "gone" too: then there is a network, but
        // nobody answers in it.
        DeviceProfile.Current.Network = how == "offline" ? NetworkKind.None : NetworkKind.LocalArea;
        if (how == "gone")
        {
            m_Server?.Dispose();
            m_Server = null;
        }
        else if (s_Answers.Contains(how) && m_Address != "")
        {
            // An address with port 5080 gives 5080 again, so the one written to the settings in
            // Wake stays true. A server that still runs is kept and just told the new answer.
            m_Server ??= LocalServer.Start(new Uri(m_Address).Port);
            m_Server?.Answer("/", how);
        }
    }

    /// <summary>The host of the pages that lie over this scene; the theatre has none.</summary>
    public sealed class Host(bool hasService) : StoreFacade<Model>
    {
        protected override string PlayerPrefsPrefix => "Workshop";
        protected override Model CreateAppModel() => new(hasService);
        protected override IStoreAnalyticsTracker? CreateStoreAnalyticsTracker() => null;
    }

    public sealed class Model(bool hasService) : IAppModel
    {
        public bool IsInitialized { get; private set; }
        public IStoreModel Store { get; } = hasService ? new StoreModel(Config) : new MockStoreModel(Config);

        static ConfigModel Config => new(settings: SettingsFlow.Presets.Default);

        public void Init() => IsInitialized = true;
    }
}
