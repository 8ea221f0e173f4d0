using System.Collections;
using DezoCore.Depth;
using DezoTouch;

namespace DezoPlayset.Core;

/// <summary>Notices touches on its colliders and never takes them: whatever else wants them gets them all the same.</summary>
public sealed partial class PassiveTouchSensor : Component, ISingleTouchObserver
{
    static readonly PerSession<List<PassiveTouchSensor>> s_On = new(static () => []);
    Collider2D[]? m_Colliders;

    /// <summary>Raised when a touch has begun on it.</summary>
    public event Action? OnTrigger;

    /// <summary>Raised when a touch that began on it has ended as a tap.</summary>
    public event Action? OnTap;

    /// <summary>The main camera unless another is set.</summary>
    [SceneData, FindMain] public partial Camera? Camera { get; set; }
    [SceneData] public bool IsTapEnabled { get; set; }

    /// <summary>Whether of all such sensors under a finger only the one in front notices it.</summary>
    [SceneData] public bool IsShielded { get; set; }

    [FindAbove] public partial Layer? Layer { get; }
    public int Priority => Layer?.Rank ?? 0;

    /// <summary>The colliders on its object and below it, as they were at the first look.</summary>
    public IReadOnlyList<Collider2D> Colliders => m_Colliders ??= FindAllBelow<Collider2D>();

    /// <summary>Where in the scene the last touch began.</summary>
    public Vector2 TouchedPlace { get; private set; }

    public bool HitTest(Touch touch)
    {
        if (Camera is not { } camera)
            return false;
        Vector2 point = camera.ScreenToScene(touch.Position.AsVector3()).AsVector2();
        foreach (Collider2D collider in Colliders)
        {
            if (collider.Exists() && collider.Contains(point))
                return true;
        }
        return false;
    }

    public bool OnTouchBegan(Touch touch)
    {
        if (!HitTest(touch) || IsShielded && IsCovered(touch))
            return false;
        TouchedPlace = Camera!.ScreenToScene(touch.Position.AsVector3()).AsVector2();
        OnTrigger?.Invoke();
        if (IsTapEnabled && IsOn)
            StartRoutine(WaitForTap(touch));
        return false;
    }

    public void OnTouchMoved(Touch touch) { }
    public void OnTouchEnded(Touch touch) { }
    public void OnTouchCancelled(Touch touch) { }

    protected override void Enabled()
    {
        // Searches through the scene aren't meant to find them.
        foreach (Collider2D collider in Colliders)
            collider.IsEnabled = false;
        s_On.Value.Add(this);
        Register(Layer);
    }

    protected override void Disabled()
    {
        s_On.Value.Remove(this);
        TouchDispatcher.Instance?.Remove(this);
    }

    [ListensTo(nameof(Layer), nameof(Layer.OnDepthDidChange))]
    void Register(Layer? layer)
    {
        if (IsOn)
            TouchDispatcher.Instance?.Add(this, Priority, swallowsTouches: false);
    }

    bool IsCovered(Touch touch)
    {
        foreach (PassiveTouchSensor other in s_On.Value)
        {
            if (other != this && other.IsShielded && other.LiesBefore(this) && other.HitTest(touch))
                return true;
        }
        return false;
    }

    /// <summary>Whether this sensor lies in front of the other one, as cameras see it: on one layer, what comes later in the tree lies over what comes before it.</summary>
    bool LiesBefore(PassiveTouchSensor other)
    {
        int own = Priority, its = other.Priority;
        if (own != its)
            return own > its;
        Transform branch = Transform, otherBranch = other.Transform;
        if (branch.IsPartOf(otherBranch) || otherBranch.IsPartOf(branch))
            return branch.IsPartOf(otherBranch);
        while (branch.Parent is { } parent && !otherBranch.IsPartOf(parent))
            branch = parent;
        while (otherBranch.Parent is { } parent && parent != branch.Parent)
            otherBranch = parent;
        return branch.SiblingIndex > otherBranch.SiblingIndex;
    }

    IEnumerator WaitForTap(Touch touch)
    {
        while (touch.IsTap)
        {
            if (touch.Phase == TouchPhase.Ended)
            {
                OnTap?.Invoke();
                yield break;
            }
            yield return null;
        }
    }
}
