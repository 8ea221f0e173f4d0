using System.Collections;

namespace Quillory.Actions;

/// <summary>
/// Has the animations of an action there while it can be seen, and lets go of them afterwards. The renderer on its object covers all
/// places of the action; without a material it shows nothing.
/// </summary>
public abstract partial class ActionLoader : Component
{
    [FindOnce] internal partial MeshRenderer? Renderer { get; }

    public bool IsVisible => Renderer is { IsVisible: true };

    /// <summary>Whether the action needs its animations, seen or not: the flyer is in it.</summary>
    private protected virtual bool IsInUse => false;

    public virtual IEnumerator Load()
    {
        yield break;
    }

    public virtual void Unload() { }

    protected override void BecameVisible()
    {
        StopRoutines(nameof(UnloadWhenFree));
        StopRoutines(nameof(Load));
        StartRoutine(Load());
    }

    protected override void BecameInvisible()
    {
        if (IsInUse)
        {
            // What loads goes on: the flyer may be waiting for it.
            StartRoutine(UnloadWhenFree());
            return;
        }
        StopRoutines(nameof(Load));
        Unload();
    }

    IEnumerator UnloadWhenFree()
    {
        while (IsInUse)
            yield return null;
        StopRoutines(nameof(Load));
        Unload();
    }
}
