using System.Collections;

namespace DezoEngine;

// Where an animator has its animation from.
partial class MeshAnimator
{
    IWaitable? m_Arrival;

    /// <summary>The animation in use.</summary>
    public MeshAnimationAsset? Animation { get => field.OrNull(); set; }

    /// <summary>The animation that comes with the scene.</summary>
    [SceneData] public partial MeshAnimationAsset? AnimationAsset { get; set; }

    /// <summary>The GUID of the animation that comes when it is asked for, with <see cref="IsAsync"/>.</summary>
    [SceneData] public string AnimationAssetGuid { get; set; } = "";

    [SceneData] public bool IsAsync { get; set; }

    /// <summary>Keeps the loaded animation in memory until <see cref="Unload"/>.</summary>
    public MeshLoadOperation? LoadOperation { get; private set; }

    public bool IsLoading { get; private set; }

    public IWaitable? Load() => Load(0);

    /// <summary>
    /// Asks for the animation and answers with a wait for it, or null when there is nothing to wait for. It shows nothing by
    /// itself: jump or play when the wait is over.
    /// </summary>
    public IWaitable? Load(int priority)
    {
        if (!IsAsync || IsLoaded || AnimationAssetGuid == "" || MeshLoader.Instance is not { } loader)
            return null;
        MeshLoadOperation operation = loader.Load(AnimationAssetGuid, priority);
        LoadOperation ??= operation;
        if (!IsLoading)
        {
            IsLoading = true;
            // Not for the operation alone: whoever waits may go on before the animator has taken over what was loaded.
            MeshLoadOperation awaited = LoadOperation;
            m_Arrival = Wait.While(() => this.Exists() && IsLoading && LoadOperation == awaited);
            // Not on this object: it may be switched off, now or before the animation is there.
            loader.StartRoutine(TakeLoaded(awaited));
        }
        return m_Arrival;
    }

    public void Unload()
    {
        if (!IsAsync)
            return;
        Animation = null;
        LoadOperation = null;
        IsLoading = false;
        ShowFrame();
    }

    IEnumerator TakeLoaded(MeshLoadOperation operation)
    {
        yield return operation;
        // Unloaded meanwhile, it may even wait for another one.
        if (!this.Exists() || LoadOperation != operation)
            yield break;
        (Animation, IsLoading) = (operation.Asset, false);
    }
}
