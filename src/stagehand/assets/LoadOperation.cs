namespace Stagehand;

/// <summary>
/// Something that is being loaded in the background. A routine can wait for it, anybody can ask how far it is. It always
/// ends: with a result or with an error, which is told in the log, too.
/// </summary>
public abstract class LoadOperation : IWaitable
{
    /// <summary>
    /// With stepped time the background has this many frames, and the game waits for it if it is late. So the same run
    /// happens again, on a slow machine as on a fast one.
    /// </summary>
    const int SteppedFrames = 2;

    readonly StoredAsset? m_Asset;
    readonly AssetReading m_Reading = Assets.ReadInBackground();
    readonly Task m_Task;
    readonly Action m_GoOn;
    readonly int m_StartFrame = Clock.Frame;
    readonly bool m_IsStepped = Session.Current.Settings.Time is SteppedTimeSource;

    private protected LoadOperation(StoredAsset? asset, string askedFor)
    {
        (m_Asset, Path) = (asset, asset?.Path ?? askedFor);
        m_Task = asset is null ? Task.CompletedTask : Task.Run(() => m_Reading.Read(asset));
        m_GoOn = GoOn;
        MainThread.Post(m_GoOn);
    }

    public string Path { get; }
    public bool IsDone { get; private set; }
    public bool KeepWaiting => !IsDone;

    /// <summary>Why there is no result; null while it is loading, and when all went well.</summary>
    public string? Error { get; private set; }

    /// <summary>From 0 to 1. After a failure it stays where it was.</summary>
    public float Progress => IsDone && Error is null ? 1 : 0.9f * (m_IsStepped ? Math.Min(1, (float)(Clock.Frame - m_StartFrame) / SteppedFrames) : m_Reading.Progress);

    /// <summary>Ends the load within this call, for those who can't go on without it.</summary>
    public void Finish()
    {
        if (IsDone)
            return;
        try
        {
            m_Task.GetAwaiter().GetResult();
            Build(m_Asset ?? throw new BadDataException("there is nothing of that name"), new AssetBuild(m_Reading));
        }
        catch (Exception exception)
        {
            Error = Assets.Explain(Path, exception);
            Log.Error(Error);
        }
        IsDone = true;
    }

    private protected abstract void Build(StoredAsset asset, AssetBuild build);

    void GoOn()
    {
        if (m_IsStepped ? Clock.Frame >= m_StartFrame + SteppedFrames : m_Task.IsCompleted)
            Finish();
        else if (!IsDone)
            MainThread.Post(m_GoOn);
    }
}

/// <summary>An asset on its way. Without an error there can still be none, when it is of another kind than was asked for.</summary>
public sealed class AssetLoad<T> : LoadOperation where T : class
{
    internal AssetLoad(StoredAsset? asset, string askedFor) : base(asset, askedFor) { }

    public T? Asset { get; private set; }

    private protected override void Build(StoredAsset asset, AssetBuild build) => Asset = Assets.As(build.Load(asset), typeof(T)) as T;
}
