namespace DezoPlayset.Core;

/// <summary>Rolls as far as the body above it moves, unless a finger carries that. The end point lies on the rim.</summary>
public sealed partial class Rolling : Component
{
    [SceneData, Find] public partial Rotatable? Rotatable { get; set; }

    [FindAbove] partial Moveable? Moveable { get; }

    [ListensTo(nameof(Moveable))]
    void OnDidMove(Moveable moved, Vector2 delta)
    {
        if (Rotatable is { LocalLength: > 0 and float radius } wheel && moved.Find<Grabbable>() is not { IsGrabbed: true })
            wheel.Radians -= delta.X / radius;
    }
}
