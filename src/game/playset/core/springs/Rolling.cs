namespace DezoPlayset.Core;

/// <summary>Rolls as far as the body above it moves, unless a finger carries that. The end point lies on the rim.</summary>
public sealed partial class Rolling : Component
{
    Moveable? m_Followed;

    [SceneData] public Rotatable? Rotatable { get => field = field.OrNull() ?? Find<Rotatable>(); set; }

    protected override void Enabled() => (m_Followed = FindAbove<Moveable>())?.OnDidMove += OnDidMove;
    protected override void Disabled() => m_Followed.OrNull()?.OnDidMove -= OnDidMove;

    void OnDidMove(Moveable moved, Vector2 delta)
    {
        if (Rotatable is { LocalLength: > 0 and float radius } wheel && moved.Find<Grabbable>() is not { IsGrabbed: true })
            wheel.Radians -= delta.X / radius;
    }
}
