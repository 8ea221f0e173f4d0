using DezoMesh;

namespace DezoPlayset.Toggles;

/// <summary>Lets the animation of its object begin anew whenever a toggle shows it.</summary>
public sealed partial class PlayWhenShown : Component
{
    [Find] partial MeshAnimator? Animator { get; }

    protected override void Enabled() => Animator?.Play(0);
}
