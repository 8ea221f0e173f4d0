using System.Collections;

namespace DezoStore;

/// <summary>Tells parents once of each newer version, and leads to the store.</summary>
public class AppUpdateCoordinator : Coordinator
{
    bool m_HasClickedUpdate;
    bool m_IsTelling;

    /// <summary>Called when the parent is about to be told of a newer version.</summary>
    public Action? ImpressionAction { get; set; }

    /// <summary>Called when there is nothing to tell.</summary>
    public Action? ExitAction { get; set; }

    public Action? CloseAction { get; set; }

    /// <summary>Whether the flow shows that it asks for the newest version.</summary>
    public bool ShowActivityIndicator { get; set; }

    /// <summary>The store's page of this app. Empty in a build without one.</summary>
    public static string AppUpdateUrl => StorePrefs.Find()?.AppUpdatePrefs.StoreUrl is { Length: > 0 } page ? $"{page}?id={Uri.EscapeDataString(AppInfoUtil.Identifier)}" : "";

    protected override IEnumerator RunImpl()
    {
        yield return CoordinatorRunner?.RunAsCoroutine(Update());
        // Also when something has failed on the way: nobody is left before a page that only waits.
        if (!m_IsTelling)
            OnExit();
    }

    protected virtual void OnExit() => ExitAction?.Invoke();
    protected virtual void OnImpression() => ImpressionAction?.Invoke();
    protected virtual void OnClose() => CloseAction?.Invoke();
    protected virtual void OnUpdateApp() => WebPages.OpenOrTell(AppUpdateUrl);

    protected virtual IViewLoader? CreateActivityIndicator() => StoreFactory?.CreateViewLoader<ActivityIndicatorView>();

    protected virtual IViewLoader? CreateAppUpdate(Action closeAction, Action updateAppAction)
    {
        ViewLoader<AppUpdateView>? loader = StoreFactory?.CreateViewLoader<AppUpdateView>();
        loader?.OnViewDidLoadAction = view => (view.CloseAction, view.PrimaryAction) = (closeAction, updateAppAction);
        return loader;
    }

    /// <summary>Asks for the newest version, and opens the page that tells of it. Ends early where there is nothing to tell.</summary>
    IEnumerator Update()
    {
        if (StoreModel?.Config is not { } config || CoordinatorRunner is not { } runner)
            yield break;
        if (ShowActivityIndicator && CreateActivityIndicator() is { } indicator)
            yield return runner.OpenViewAsCoroutine(indicator, animated: true, keepPrevious: false);
        IDefineFlowOperation answer = config.DefineFlow();
        yield return answer;
        if (answer.State != DefineFlowOperationState.Complete)
        {
            config.ClearData();
            yield break;
        }
        if (answer.UpdateVersionFlow?.UpdateVersion is not { } newest || newest <= AppInfoUtil.Version)
        {
            config.LastUpdateVersionDisplayed = "";
            yield break;
        }
        if (ReadLastTold(config) is { } told && newest <= told)
            yield break;
        OnImpression();
        config.LastUpdateVersionDisplayed = newest.ToString(3);
        if (CreateAppUpdate(Close, UpdateApp) is not { } dialog)
            yield break;
        yield return runner.OpenViewAsCoroutine(dialog, animated: true, keepPrevious: false);
        m_IsTelling = dialog.View is not null;
    }

    /// <summary>The newest version that parents have been told of; null when there is none. What can't be read is forgotten.</summary>
    static Version? ReadLastTold(IConfigModel config)
    {
        if (config.LastUpdateVersionDisplayed is not { Length: > 0 } text)
            return null;
        try
        {
            return Version.Parse(text);
        }
        catch (Exception exception) when (exception is FormatException or ArgumentException or OverflowException)
        {
            StoreContext.Store.Exception(exception);
            config.LastUpdateVersionDisplayed = "";
            return null;
        }
    }

    void UpdateApp()
    {
        m_HasClickedUpdate = true;
        OnUpdateApp();
    }

    void Close()
    {
        StoreAnalytics.TrackEvent(StoreAnalytics.Event_AppUpdateResult, new Dictionary<string, object?> { ["Context"] = Context, ["Status"] = m_HasClickedUpdate ? "Yes" : "No" });
        OnClose();
    }
}
