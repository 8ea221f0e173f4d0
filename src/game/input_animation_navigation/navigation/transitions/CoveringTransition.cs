using DezoTouch;

namespace DezoNavigation;

/// <summary>
/// A transition behind which nothing is seen: as soon as the old scene is covered it is gone, and only then does the new one come. What
/// waits there gets no touches yet: nobody can mean it.
/// </summary>
public abstract partial class CoveringTransition : SceneTransition, ISingleTouchObserver
{
    /// <summary>The most that a frame counts for a transition, in seconds. One that takes long, as while a scene comes in, must not swallow it.</summary>
    internal const float LongestStep = 0.1f;

    /// <summary>Before all that a scene has, but not before what developers open.</summary>
    const int TouchPriority = 9000;

    bool m_IsUncovering;

    /// <summary>Whether the next scene is behind the cover.</summary>
    protected virtual bool IsHiding => Direction == Directions.In && !m_IsUncovering;

    public bool OnTouchBegan(Touch touch) => IsHiding;
    public void OnTouchMoved(Touch touch) { }
    public void OnTouchEnded(Touch touch) { }
    public void OnTouchCancelled(Touch touch) { }

    public override void OnSceneDidTransitionOut(SceneController? sceneController, SceneTransition? transition)
    {
        if (Direction == Directions.In)
            SceneObject.IsActive = true;
        sceneController.OrNull()?.Content.IsActive = false;
    }

    public override void OnSceneWillTransitionIn(SceneController? sceneController, SceneTransition? transition)
    {
        m_IsUncovering = true;
        if (Direction == Directions.Out)
            SceneObject.IsActive = false;
        sceneController.OrNull()?.Content.IsActive = true;
    }

    protected override void Enabled() => TouchDispatcher.Instance?.Add(this, TouchPriority);
    protected override void Disabled() => TouchDispatcher.Instance?.Remove(this);
}
