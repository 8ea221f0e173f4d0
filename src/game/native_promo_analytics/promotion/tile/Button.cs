/*
 * Takes touches for the tile while enabled, and raises OnTap when one ends as a tap on it.
 * OnTouchBegan claims a touch that lies within the aligned bounds; OnTouchEnded tests the position
 * anew, so a finger that has left the tile by then sets nothing off.
 */
using DezoApp;
using DezoLayout;
using DezoTouch;

namespace DezoBiz;

/// <summary>The part of the tile that is touched.</summary>
public sealed partial class Button : Component, ISingleTouchObserver
{
    public delegate void ButtonEvent(Button button);

    Cached<Camera> m_Camera;

    public event ButtonEvent? OnTap;

    [SceneData] public int Priority { get; set; }

    [Find] public partial Align? Align { get; }
    [FindBelow] public partial Renderer? Renderer { get; }

    /// <summary>The camera through which the tile is seen.</summary>
    public Camera? Camera => m_Camera.Get(this, static self => self.FindAbove<Content>()?.SceneObject.FindBelow<Camera>(includeInactive: true));

    public bool HitTest(Touch touch)
    {
        if (Camera is not { } camera || Renderer is null || Align is not { } align)
            return false;
        Bounds bounds = align.Bounds;
        // The point takes the depth of the bounds' centre, so only X and Y decide.
        return bounds.Contains(CameraUtils.TouchToWorldPoint(touch, Transform, camera) with { Z = bounds.Center.Z });
    }

    public bool OnTouchBegan(Touch touch)
    {
        if (!HitTest(touch))
            return false;
        Find<TouchAnswer>()?.Answer();
        return true;
    }

    public void OnTouchMoved(Touch touch) { }
    public void OnTouchCancelled(Touch touch) { }

    public void OnTouchEnded(Touch touch)
    {
        if (touch.IsTap && HitTest(touch))
            OnTap?.Invoke(this);
    }

    protected override void Reset() => Priority = 100;
    /// <summary>
    /// Priority is read only here, so a change to it counts from the next enabling.
    /// </summary>
    protected override void Enabled() => TouchDispatcher.Instance?.Add(this, Priority);
    protected override void Disabled() => TouchDispatcher.Instance?.Remove(this);
}
