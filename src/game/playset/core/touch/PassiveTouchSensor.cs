using System.Collections;
using DezoCore.Depth;
using DezoTouch;

namespace DezoPlayset.Core;

/// <summary>Notices touches on its colliders and never takes them: whatever else wants them gets them all the same.</summary>
public sealed partial class PassiveTouchSensor : Component, ISingleTouchObserver
{
    Collider2D[]? m_Colliders;

    /// <summary>A touch has begun on it.</summary>
    public event Action? OnTrigger;

    /// <summary>A touch that began on it has ended as a tap.</summary>
    public event Action? OnTap;

    /// <summary>The main camera unless another is set.</summary>
    [SceneData, FindMain] public partial Camera? Camera { get; set; }
    [SceneData] public bool IsTapEnabled { get; set; }

    [FindAbove] public partial Layer? Layer { get; }
    public int Priority => Layer?.Rank ?? 0;

    /// <summary>On its object and below it, as they were at the first look.</summary>
    public IReadOnlyList<Collider2D> Colliders => m_Colliders ??= FindAllBelow<Collider2D>();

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
        if (!HitTest(touch))
            return false;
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
        Register(Layer);
    }

    protected override void Disabled() => TouchDispatcher.Instance?.Remove(this);

    [ListensTo(nameof(Layer), nameof(Layer.OnDepthDidChange))]
    void Register(Layer? layer)
    {
        if (IsOn)
            TouchDispatcher.Instance?.Add(this, Priority, swallowsTouches: false);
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
