using System.Collections;
using DezoCore.Scenes;

namespace DezoNavigation;

// Scenes come in one at a time, in the background, and leave without their engine scene: only what a controller holds goes.
partial class SceneNavigator
{
    readonly List<SceneReference> m_LoadQueue = [];
    Routine? m_Loading;

    /// <summary>The one load that runs now.</summary>
    public SceneLoad? LoadOperation { get; private set; }

    /// <summary>The scene that is being loaded; without GUID while none is.</summary>
    public SceneReference LoadOperationScene { get; private set; }

    public bool SceneIsLoading(SceneReference sceneReference) => sceneReference == LoadOperationScene;

    /// <summary>The scenes that wait for their turn to be loaded, the next one first.</summary>
    public IReadOnlyList<SceneReference> QueuedScenes => m_LoadQueue;

    public bool SceneIsQueuedForLoading(SceneReference sceneReference) => m_LoadQueue.Contains(sceneReference);

    public float TargetSceneLoadProgress => SceneLoadProgress(TargetScene);

    public float SceneLoadProgress(SceneReference sceneReference)
    {
        if (SceneIsLoaded(sceneReference))
            return 1;
        return SceneIsLoading(sceneReference) ? LoadOperation?.Progress ?? 0 : 0;
    }

    /// <summary>Brings the scene in, asleep, so that a later navigation needn't wait.</summary>
    public void LoadScene(SceneReference sceneReference, bool jumpQueue = false)
    {
        if (SceneIsLoaded(sceneReference) || SceneIsLoading(sceneReference))
            return;
        if (jumpQueue)
        {
            m_LoadQueue.Remove(sceneReference);
            m_LoadQueue.Insert(0, sceneReference);
        }
        else if (!SceneIsQueuedForLoading(sceneReference))
        {
            m_LoadQueue.Add(sceneReference);
        }
    }

    /// <summary>Takes the scene out of the queue; a load that already runs goes on.</summary>
    public void CancelSceneLoad(SceneReference sceneReference) => m_LoadQueue.Remove(sceneReference);

    /// <summary>Discards the scene's content. A routine can wait for what is returned.</summary>
    public Routine? UnloadScene(SceneReference sceneReference, bool unloadUnusedAssets = true) =>
        StartRoutine(UnloadSceneAsync(sceneReference, unloadUnusedAssets));

    protected override void Start() => m_Loading = StartRoutine(RunLoadQueue());

    IEnumerator RunLoadQueue()
    {
        while (IsEnabled)
        {
            if (m_LoadQueue.Count == 0)
            {
                yield return null;
                continue;
            }
            SceneReference next = m_LoadQueue[0];
            m_LoadQueue.RemoveAt(0);
            // A routine of its own: if it fails, the queue goes on.
            yield return StartRoutine(RunLoadScene(next));
        }
    }

    IEnumerator RunLoadScene(SceneReference sceneReference)
    {
        LoadOperationScene = sceneReference;
        try
        {
            // A scene that the map lacks has no path; the log then tells its GUID.
            LoadOperation = Scene.Load(sceneReference.ScenePath ?? sceneReference.Guid!);
            yield return LoadOperation;
        }
        finally
        {
            LoadOperation = null;
            LoadOperationScene = default;
        }
    }

    /// <summary>Whether the scene is on its way. False for one that nothing will bring in any more, however long one waits.</summary>
    public bool SceneIsComing(SceneReference sceneReference) =>
        Names(sceneReference) && (SceneIsLoading(sceneReference) || SceneIsQueuedForLoading(sceneReference) && m_Loading is not { HasEnded: true });

    IEnumerator UnloadSceneAsync(SceneReference sceneReference, bool unloadUnusedAssets)
    {
        if (SceneIsLoaded(sceneReference))
            Destroy(sceneReference);
        if (unloadUnusedAssets)
            yield return Assets.ReleaseUnused();
    }

    // A method of its own, so that the routine doesn't hold the controller while it waits for the release.
    void Destroy(SceneReference sceneReference)
    {
        SceneController? controller = FindController(sceneReference).OrNull();
        if (controller is not null)
            Log.Guard(controller.OnWillBeDestroyed, controller);
        m_SceneControllers.Remove(sceneReference);
        controller?.Content.Destroy();
        if (sceneReference == CurrentScene)
            CurrentScene = default;
    }
}
