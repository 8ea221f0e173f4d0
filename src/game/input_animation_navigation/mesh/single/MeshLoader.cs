using System.Collections;

namespace DezoEngine;

/// <summary>
/// Loads animations in the background, one at a time: the most important first and, among equals, the one that was asked for
/// last. What nobody holds any more is let go.
/// </summary>
public sealed class MeshLoader : Component
{
    readonly Dictionary<string, WeakReference<MeshLoadOperation>> m_CachedOperations = [];
    volatile bool m_HasUnusedAssets;

    /// <summary>The only loader, made on first use. None once the game has begun to quit without one.</summary>
    public static MeshLoader? Instance => Persistent<MeshLoader>.Instance;

    /// <summary>The animations that wait, and the one that is being loaded.</summary>
    public List<MeshLoadOperation> ActiveOperations { get; } = [];

    /// <summary>Replaces the engine's release of unused assets; it returns what a routine can wait for.</summary>
    public Func<object?>? OnUnloadUnusedAssets { get; set; }

    /// <summary>Can be set from any thread.</summary>
    internal bool HasUnusedAssets { set => m_HasUnusedAssets = value; }

    /// <summary>Has unused assets released soon.</summary>
    public static void UnloadUnusedAssets() => Instance?.HasUnusedAssets = true;

    /// <summary>Asks for an animation. There is one operation for each; asking again makes it more important, never less.</summary>
    public MeshLoadOperation Load(string assetGuid, int priority = 0)
    {
        MeshLoadOperation? operation = Find(assetGuid);
        if (operation is null)
        {
            operation = new MeshLoadOperation(assetGuid, this) { Priority = priority };
            m_CachedOperations[assetGuid] = new(operation);
        }
        operation.Priority = Math.Max(operation.Priority, priority);
        operation.Timestamp = Clock.Real;
        if (operation.State == MeshLoadOperationState.Cancelled)
            operation.State = MeshLoadOperationState.Unknown;
        if (operation.State != MeshLoadOperationState.Done && !ActiveOperations.Contains(operation))
            ActiveOperations.Add(operation);
        return operation;
    }

    /// <summary>The operation of that animation, as long as somebody holds it.</summary>
    public MeshLoadOperation? Find(string assetGuid)
    {
        if (!m_CachedOperations.TryGetValue(assetGuid, out WeakReference<MeshLoadOperation>? cached))
            return null;
        if (cached.TryGetTarget(out MeshLoadOperation? operation))
            return operation;
        m_CachedOperations.Remove(assetGuid);
        return null;
    }

    public void CancelAllLoadOperations()
    {
        foreach (MeshLoadOperation operation in ActiveOperations)
            operation.Cancel();
    }

    protected override void Start() => StartRoutine(Run());

    IEnumerator Run()
    {
        while (true)
        {
            yield return RunFirst();
            RemoveFinished();
            if (!m_HasUnusedAssets)
                continue;
            // Before the wait: what is let go during it counts for the next time.
            m_HasUnusedAssets = false;
            foreach ((string assetGuid, WeakReference<MeshLoadOperation> cached) in m_CachedOperations)
            {
                if (!cached.TryGetTarget(out _))
                    m_CachedOperations.Remove(assetGuid);
            }
            // A routine of its own: if somebody else's way to do it fails, loading goes on.
            yield return StartRoutine(ReleaseUnused());
        }
    }

    IEnumerator ReleaseUnused()
    {
        yield return OnUnloadUnusedAssets is { } release ? release() : Assets.ReleaseUnused();
    }

    // A method of its own, so that the routine that never ends holds no operation.
    IWaitable? RunFirst()
    {
        RemoveFinished();
        ActiveOperations.Sort();
        return ActiveOperations.Count > 0 ? ActiveOperations[0].Run() : null;
    }

    void RemoveFinished() => ActiveOperations.RemoveAll(static operation => !operation.KeepWaiting);
}
