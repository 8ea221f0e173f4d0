using System.Collections;
using DezoCore.Resources;

namespace DezoEngine;

public enum MeshLoadOperationState
{
    /// <summary>The operation waits for its turn.</summary>
    Unknown,
    Running,
    Cancelled,
    Done,
}

public enum MeshLoadOperationSortOrder { Descending, Ascending }

/// <summary>
/// One animation on its way. Whoever wants to keep the animation in memory holds on to this; a routine can wait for it to
/// be done or cancelled.
/// </summary>
public sealed class MeshLoadOperation : IComparable<MeshLoadOperation>, IWaitable
{
    static readonly PerSession<MeshLoadOperationSortOrder> s_PrioritySortOrder = new(), s_TimestampSortOrder = new();
    readonly MeshLoader m_Loader;

    internal MeshLoadOperation(string assetGuid, MeshLoader loader) => (AssetGuid, m_Loader) = (assetGuid, loader);

    /// <summary>Tells the loader that nobody holds the animation any more, so that its meshes can go.</summary>
    ~MeshLoadOperation() => m_Loader.HasUnusedAssets = true;

    /// <summary>Which priorities are loaded first; the high ones, unless somebody turns it round.</summary>
    public static MeshLoadOperationSortOrder PrioritySortOrder { get => s_PrioritySortOrder.Value; set => s_PrioritySortOrder.Value = value; }

    /// <summary>Which of equal priorities are loaded first; the latest, unless somebody turns it round.</summary>
    public static MeshLoadOperationSortOrder TimestampSortOrder { get => s_TimestampSortOrder.Value; set => s_TimestampSortOrder.Value = value; }

    public string AssetGuid { get; }

    /// <summary>The animation; none until it is loaded, and when it can't be.</summary>
    public MeshAnimationAsset? Asset { get => field.OrNull(); private set; }

    public int Priority { get; internal set; }

    /// <summary>The real time of the latest request.</summary>
    public double Timestamp { get; internal set; }

    public MeshLoadOperationState State { get; internal set; }

    public bool KeepWaiting => State is not (MeshLoadOperationState.Cancelled or MeshLoadOperationState.Done);

    public void Cancel()
    {
        if (State != MeshLoadOperationState.Done)
            State = MeshLoadOperationState.Cancelled;
    }

    /// <summary>Puts operations in order: whichever is loaded first comes first.</summary>
    public int CompareTo(MeshLoadOperation? other) => other is null ? -1
        : Priority != other.Priority ? InOrder(PrioritySortOrder, Priority.CompareTo(other.Priority))
        : InOrder(TimestampSortOrder, Timestamp.CompareTo(other.Timestamp));

    /// <summary>Begins to load, if that is still to be done, and answers with a wait for it.</summary>
    internal IWaitable? Run()
    {
        if (State != MeshLoadOperationState.Unknown)
            return null;
        State = MeshLoadOperationState.Running;
        m_Loader.StartRoutine(LoadAsset());
        return this;
    }

    static int InOrder(MeshLoadOperationSortOrder order, int ascending) => order == MeshLoadOperationSortOrder.Ascending ? ascending : -ascending;

    IEnumerator LoadAsset()
    {
        try
        {
            ResourceReferenceLoaderRequest request = ResourceReferenceLoader.LoadAsync<MeshAnimationAsset>(new ResourceReference { Guid = AssetGuid });
            yield return request;
            if (State == MeshLoadOperationState.Running)
                Asset = request.asset as MeshAnimationAsset;
        }
        finally
        {
            // Also after a failure: the next ones wait behind this one.
            if (State == MeshLoadOperationState.Running)
                State = MeshLoadOperationState.Done;
        }
    }
}
