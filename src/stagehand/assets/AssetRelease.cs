namespace Stagehand;

/// <summary>
/// Finds out which assets nobody holds. The runtime knows best, for it sees every field, routine and event: all assets are
/// let go of, and those that it leaves alive are taken back.
/// </summary>
sealed class AssetRelease : IWaitable
{
    public AssetRelease() => MainThread.Post(Run);

    public bool KeepWaiting { get; private set; } = true;

    void Run()
    {
        KeepWaiting = false;
        List<(string Guid, WeakReference<EngineObject> Asset)> all = Assets.LetGoOfAll();
        GC.Collect();
        foreach ((string guid, WeakReference<EngineObject> asset) in all)
        {
            if (asset.TryGetTarget(out EngineObject? held))
                Assets.Keep(guid, held);
        }
    }
}
