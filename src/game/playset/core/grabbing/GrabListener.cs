using DezoTouch;

namespace DezoPlayset.Core;

/// <summary>Hears when a finger takes hold of its object and lets it go, for as long as it is on.</summary>
public abstract class GrabListener : Component
{
    Grabbable? m_Heard;

    /// <summary>Asked each time the listener comes on.</summary>
    protected virtual Grabbable? FindGrabbable() => Find<Grabbable>();

    protected virtual void OnGrab(Grabbable grabbable, Touch touch) { }
    protected virtual void OnRelease(Grabbable grabbable, Touch touch) { }

    protected override void Enabled()
    {
        m_Heard = FindGrabbable();
        m_Heard?.OnGrab += OnGrab;
        m_Heard?.OnRelease += OnRelease;
    }

    protected override void Disabled()
    {
        m_Heard.OrNull()?.OnGrab -= OnGrab;
        m_Heard.OrNull()?.OnRelease -= OnRelease;
    }
}
