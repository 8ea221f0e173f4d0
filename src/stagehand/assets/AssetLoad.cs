namespace Stagehand;

/// <summary>The load of an asset or a scene, with all that it refers to. An asset that is there already costs no frame.</summary>
public abstract class StoredLoad : LoadOperation
{
    readonly StoredAsset? m_Asset;
    readonly AssetReading m_Content = Assets.ReadInBackground();

    private protected StoredLoad(StoredAsset? asset, string askedFor) : base(asset?.Path ?? askedFor)
    {
        m_Asset = asset;
        if (asset is not null && Assets.TryGet(asset.Guid, out _))
            Finish();
        else
            Begin(asset is null ? null : () => m_Content.Read(asset));
    }

    private protected override float ReadProgress => m_Content.Progress;

    private protected abstract void Build(StoredAsset asset, AssetBuild build);

    private protected override void Complete() => Build(m_Asset ?? throw new BadDataException("there is nothing of that name"), new AssetBuild(m_Content));
}

/// <summary>An asset on its way. <see cref="Asset"/> stays null after an error, and when the asset is of another kind than was asked for.</summary>
public sealed class AssetLoad<T> : StoredLoad where T : class
{
    internal AssetLoad(StoredAsset? asset, string askedFor) : base(asset, askedFor) { }

    public T? Asset { get; private set; }

    private protected override void Build(StoredAsset asset, AssetBuild build) => Asset = Assets.As(build.Load(asset), typeof(T)) as T;
}
