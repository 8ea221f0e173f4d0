namespace DezoPlayset.Core;

/// <summary>Answers a finger at once: the body is squashed in the very frame in which it is touched, and springs back.</summary>
public sealed partial class SquashOnGrab : Component
{
    Grabbable? m_Followed;

    [SceneData] public Stretchable? Stretchable { get => field = field.OrNull() ?? Find<Stretchable>(); set; }

    /// <summary>How much of its height it loses.</summary>
    [SceneData] public float Amount { get; set; }

    protected override void Enabled() => (m_Followed = FindAbove<Grabbable>())?.OnGrab += OnGrab;
    protected override void Disabled() => m_Followed.OrNull()?.OnGrab -= OnGrab;

    void OnGrab(Grabbable grabbable, DezoTouch.Touch touch)
    {
        if (Stretchable is not { } body)
            return;
        body.StretchScale = 1 - Amount;
        body.ScaleVelocity = 0;
    }
}
