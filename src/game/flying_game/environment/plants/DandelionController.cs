using DezoEngine;
using Quillory.Triggers;

namespace Quillory.Environment;

/// <summary>A dandelion whose seeds fly off when the flyer comes through.</summary>
public sealed partial class DandelionController : Component
{
    Cached<Transform> m_PlayerTransform;

    [FindBelow] public partial ParticleSystem? ParticleSystem { get; }
    [FindBelow] public partial MeshAnimator? MeshAnimator { get; }

    /// <summary>Lets the seeds fly off, but not again before the last one has come down.</summary>
    public void Play()
    {
        if (ParticleSystem is not { IsStopped: true } seeds || MeshAnimator is { IsPlaying: true })
            return;
        RotateRelativeToPlayer(seeds.Transform);
        seeds.Play();
        MeshAnimator?.Play();
    }

    void RotateRelativeToPlayer(Transform seeds)
    {
        if (m_PlayerTransform.Get(this, FlyerSide.Find) is { } player)
            seeds.Angles = new(0, 0, FlyerSide.AngleTo(Transform.ToLocalPoint(player.Position), Transform.ToLocalPoint(seeds.Position).Y));
    }
}

/// <summary>What the flyer has to touch for a dandelion's seeds to fly off.</summary>
public sealed partial class DandelionTrigger : Component
{
    [FindAbove] public partial DandelionController? DandelionController { get; }

    protected override void TriggerEntered(Collider other)
    {
        if (PlayerTrigger.IsPlayer(other))
            DandelionController?.Play();
    }
}
