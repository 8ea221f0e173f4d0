using System.Collections;

namespace DezoApp.ContentDownloader;

/// <summary>Work on the two bundles of a content, in a routine of its own. It runs from when it is made, and always ends. Whoever made it disposes it.</summary>
public abstract class AbstractDownloaderYieldInstruction : IWaitable, IDisposable
{
    Component? m_Host;
    Routine? m_Coroutine;

    public ContentDownloadState DownloadState { get; protected set; }
    public ContentDownloadError DownloadError { get; protected set; }
    public string DownloadErrorMessage { get; protected set; } = "";

    /// <summary>Where the bundle that has failed comes from.</summary>
    public string DownloadErrorAdaptorType { get; protected set; } = "";

    public bool IsDone { get; private set; }
    public bool IsDisposed { get; private set; }
    public virtual bool KeepWaiting => !IsDone;

    // Each is held once.
    public DownloadAssetBundleReference? ResourceAssetBundle { get; protected set; }
    public DownloadAssetBundleReference? SceneAssetBundle { get; protected set; }

    public ProgressReport ProgressReport { get; } = new();

    /// <summary>Abandons what still runs, and lets go of the bundles.</summary>
    public virtual void Dispose()
    {
        if (m_Host is not null)
        {
            Routine? routine = m_Coroutine;
            (DownloadState, DownloadError) = (ContentDownloadState.Unknown, ContentDownloadError.None);
            Complete();
            routine?.Stop();
        }
        ReleaseAssetBundles();
        IsDisposed = true;
        GC.SuppressFinalize(this);
    }

    public virtual void Complete()
    {
        ProgressReport.Reset();
        IsDone = true;
        (m_Host, m_Coroutine) = (null, null);
    }

    public void ReleaseAssetBundles()
    {
        ResourceAssetBundle?.Release();
        SceneAssetBundle?.Release();
        (ResourceAssetBundle, SceneAssetBundle) = (null, null);
    }

    /// <summary>Begins the work. The first step has run when the call returns.</summary>
    protected void Begin(Component? host, IEnumerator steps)
    {
        if (!host.Exists())
        {
            DebugContext.DezoApp.Error($"{GetType().Name}-> The host reference passed is null.");
            Fail();
            return;
        }
        m_Host = host;
        Routine? routine = host!.StartRoutine(Run(steps), GetType().Name);
        if (!IsDone)
            m_Coroutine = routine;
    }

    /// <summary>Runs the steps, and ends the work however they end, so that nobody waits for ever.</summary>
    IEnumerator Run(IEnumerator steps)
    {
        try
        {
            yield return steps;
        }
        finally
        {
            if (!IsDone)
                Fail();
        }
    }

    void Fail()
    {
        DownloadError = ContentDownloadError.UnknownError;
        Complete();
    }
}
