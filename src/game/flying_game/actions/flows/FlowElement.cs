using System.Collections;
using DezoEngine;
using Quillory.Cameras;
using Quillory.Players;
using Quillory.Triggers;

namespace Quillory.Flows;

/// <summary>
/// A place of an action. Below it lie its animations "Hit", "Done" and "DoneToIdle", the triggers that notice the flyer and a finger, and
/// the markers of where flyer and camera are held.
/// </summary>
public sealed partial class FlowElement : Component
{
    /// <summary>
    /// How long the flyer has to be left there until the place takes it in again, in seconds. On something as large as a slide, taps beside the flyer
    /// are on the place: whoever taps on and on gets past meanwhile.
    /// </summary>
    [SceneData] public float LeastStay { get; set; }

    public MeshSet? MeshSet { get => field.OrNull(); private set; }
    public MeshAnimator? HitAnimator { get => field.OrNull(); private set; }
    public MeshAnimator? DoneAnimator { get => field.OrNull(); private set; }
    public MeshAnimator? DoneToIdleAnimator { get => field.OrNull(); private set; }

    /// <summary>The name by which the set knows the animation "Hit" of this place.</summary>
    public string HitKey { get; private set; } = "";
    public string DoneKey { get; private set; } = "";
    public string DoneToIdleKey { get; private set; } = "";

    public PlayerBlocking? PlayerBlocking { get => field.OrNull(); private set; }
    public CameraBlocking? CameraBlocking { get => field.OrNull(); private set; }
    public CameraTracking? CameraTracking { get => field.OrNull(); private set; }
    public PlayerTrigger? PlayerTrigger { get => field.OrNull(); private set; }
    public TouchTrigger? TouchTrigger { get => field.OrNull(); private set; }

    public bool IsLoading { get; private set; }

    /// <summary>Whether some of the animations couldn't be had when they were last loaded. Whoever waits in the action goes on without them.</summary>
    public bool HasFailed { get; private set; }

    /// <summary>Whether the flyer is in the place.</summary>
    public bool IsColliding => PlayerTrigger is { IsColliding: true };

    /// <summary>Whether a finger is on the place.</summary>
    public bool IsTouching => TouchTrigger is { IsTouching: true };

    public bool IsTriggered => IsColliding || IsTouching;

    /// <summary>The picture of "Hit" that lets the flyer out. -1 is the end, and also the answer of a place that doesn't hold the flyer.</summary>
    public int ExitFrame => PlayerBlocking?.ExitFrame ?? -1;
    public int EarlyExitFrame => PlayerBlocking?.EarlyExitFrame ?? -1;

    public bool IsLoaded => HitAnimator is null or { IsLoaded: true } && DoneAnimator is null or { IsLoaded: true } && DoneToIdleAnimator is null or { IsLoaded: true };

    /// <summary>Whether the animations are there, or couldn't be had.</summary>
    public bool IsSettled => IsLoaded || HasFailed;

    public IWaitable? Load() => Load(0);

    /// <summary>Loads the animations of the place. Returns a wait for them, or null when they are there.</summary>
    public IWaitable? Load(int priority)
    {
        if (IsLoaded)
            return null;
        if (!IsLoading)
            StartRoutine(LoadAnimations(priority));
        return Wait.While(() => this.Exists() && IsLoading);
    }

    public void Unload()
    {
        StopRoutines(nameof(LoadAnimations));
        (IsLoading, HasFailed) = (false, false);
        DoneAnimator?.Unload();
        DoneToIdleAnimator?.Unload();
        HitAnimator?.Unload();
    }

    protected override void Wake()
    {
        CameraBlocking = FindBelow<CameraBlocking>();
        CameraTracking = FindBelow<CameraTracking>();
        PlayerBlocking = FindBelow<PlayerBlocking>();
        PlayerTrigger = FindBelow<PlayerTrigger>();
        TouchTrigger = FindBelow<TouchTrigger>();
        MeshSet = FindAbove<MeshSet>();
        (DoneKey, DoneAnimator) = FindAnimation("Done");
        (DoneToIdleKey, DoneToIdleAnimator) = FindAnimation("DoneToIdle");
        (HitKey, HitAnimator) = FindAnimation("Hit");
    }

    /// <summary>Loading ends when the place is switched off.</summary>
    protected override void Disabled() => IsLoading = false;

    IEnumerator LoadAnimations(int priority)
    {
        (IsLoading, HasFailed) = (true, false);
        yield return HitAnimator?.Load(priority);
        yield return DoneAnimator?.Load(priority);
        yield return DoneToIdleAnimator?.Load(priority);
        (IsLoading, HasFailed) = (false, !IsLoaded);
    }

    (string Key, MeshAnimator? Animator) FindAnimation(string name)
    {
        string way = MeshSet?.GetKey(this) ?? "", key = way == "" ? name : $"{way}/{name}";
        return (key, MeshSet?.SceneObject.FindChild(key)?.Find<MeshAnimator>());
    }
}
