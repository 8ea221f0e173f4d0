namespace DezoStore;

/// <summary>A header that leaves its room to the form while somebody fills that in.</summary>
public sealed partial class CollapsibleHeader : Component
{
    [SceneData] internal FormInputNavigation? m_FormNavigation;
    [SceneData] internal float m_AnimationDurationSeconds = 0.5f;
    Vector2 m_InitialPosition;
    Routine? m_AnimationRoutine;

    /// <summary>Moves the header up, by its own height.</summary>
    public void CollapseHeader() => SlideTo(new(m_InitialPosition.X, Transform.SizeDelta.Y));

    public void ExpandHeader() => SlideTo(m_InitialPosition);

    public void StopAnimation() => m_AnimationRoutine?.Stop();

    protected override void Start()
    {
        m_InitialPosition = Transform.AnchoredPosition;
        if (m_FormNavigation.OrNull() is not { } form)
            return;
        form.FormFocusGainedAction += CollapseHeader;
        form.FormFocusLostAction += ExpandHeader;
    }

    protected override void Destroyed()
    {
        StopAnimation();
        if (m_FormNavigation.OrNull() is not { } form)
            return;
        form.FormFocusGainedAction -= CollapseHeader;
        form.FormFocusLostAction -= ExpandHeader;
    }

    void SlideTo(Vector2 place)
    {
        StopAnimation();
        // A form that is closed while somebody writes opens again as it was.
        if (!SceneObject.IsActiveInTree)
            Transform.AnchoredPosition = place;
        else
            m_AnimationRoutine = StartRoutine(StoreEaseUtils.LinearAnchorTransitionRoutine(Transform, place, m_AnimationDurationSeconds));
    }
}
