using DezoNavigation;

namespace DezoStore;

/// <summary>
/// The host of the layer over the scenes: it makes the root, the runner, the factory and the models, once for the whole game, and holds the
/// scene still while a view asks for that. An edition derives from it and says what its models are.
/// </summary>
public abstract partial class StoreFacade<T> : IStoreFacade where T : class, IAppModel
{
    IPausableSceneController? m_PausedScene;

    protected StoreFacade()
    {
        PlayerPrefsUtil.SetPlayerPrefsPrefix(PlayerPrefsPrefix);
        RegisterServices();
        if (CreateStoreAnalyticsTracker() is { } tracker)
            StoreAnalytics.RegisterTracker(tracker);
    }

    public T? AppModel { get; private set; }
    public IStoreModel? StoreModel => AppModel?.Store;
    public bool IsReady => CoordinatorRunner is { IsBusyOrOpen: false };
    public IRootViewController? RootViewController { get; private set; }
    public ICoordinatorRunner? CoordinatorRunner { get; private set; }
    public IStoreFactory? StoreFactory { get; private set; }

    /// <summary>The word in all keys that keeps the edition's preferences apart from those of others.</summary>
    protected abstract string PlayerPrefsPrefix { get; }

    protected abstract T CreateAppModel();

    /// <summary>Makes the tracker that hears of events; none where nothing is tracked.</summary>
    protected abstract IStoreAnalyticsTracker? CreateStoreAnalyticsTracker();

    protected virtual void RegisterServices()
    {
        StoreServices.Register<IStoreFacade>(this);

        RootViewController root = DezoStore.RootViewController.CreateInstance();
        root.OnApplicationPauseAction += OnApplicationPause;
        root.OnBackButtonPressedAction += OnBackButtonPressed;
        RootViewController = root;

        CoordinatorRunner runner = new(root);
        runner.OnStartedRunning += OnCoordinatorRunnerStarted;
        runner.OnStoppedRunning += OnCoordinatorRunnerStopped;
        runner.OnViewWillAppearAction += OnViewWillAppear;
        runner.OnViewDidAppearAction += OnViewDidAppear;
        runner.OnViewWillDisappearAction += OnViewWillDisappear;
        runner.OnViewDidDisappearAction += OnViewDidDisappear;
        CoordinatorRunner = runner;
        StoreServices.Register(CoordinatorRunner);

        StoreFactory = new StoreFactory(root.CanvasRoot);
        StoreServices.Register(StoreFactory);

        AppModel = CreateAppModel();
        if (!AppModel.IsInitialized)
            AppModel.Init();
        StoreServices.Register(AppModel.Store);
        StoreServices.Register(AppModel);
    }

    protected virtual void OnApplicationPause(bool isPaused)
    {
        if (!isPaused)
            StoreModel?.Account?.FetchData(null);
    }

    // A pass of the gate lasts for one visit.
    void OnCoordinatorRunnerStarted() => ParentalLockCoordinator.HasPassedParentalLock = false;
    void OnCoordinatorRunnerStopped() => ParentalLockCoordinator.HasPassedParentalLock = false;

    protected virtual void OnBackButtonPressed() => CoordinatorRunner?.OnEscapeButtonPressed();

    protected virtual void OnViewWillAppear(View view)
    {
        if (!view.PauseBackgroundContent || SceneNavigator.Instance?.CurrentSceneController is not IPausableSceneController scene)
            return;
        m_PausedScene = scene;
        scene.IsPaused = true;
    }

    protected virtual void OnViewDidAppear(View view) { }

    protected virtual void OnViewWillDisappear(View view) { }

    /// <summary>Lets the scene go on after the last view, also when it was another one that had held it still.</summary>
    protected virtual void OnViewDidDisappear(View view)
    {
        if (CoordinatorRunner is not { IsOpen: false })
            return;
        m_PausedScene.OrNull()?.IsPaused = false;
        m_PausedScene = null;
    }
}
