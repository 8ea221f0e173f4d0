/*
 * Drifts a cloud like the ordinary ones, and lets a touch swap its idle picture for a honking one.
 * OnTouchBegan hides the idle animator and plays the one on the child "Honk"; when that stops,
 * OnMeshAnimatorStop swaps them back. State keeps a second touch from starting the honk again, and
 * the drift goes on throughout.
 */
using DezoEngine;
using DezoTouch;
using Quillory.Audio;
using Quillory.Triggers;

namespace Quillory.Environment;

/// <summary>The grumpy cloud. Whoever touches it is honked at.</summary>
public sealed partial class CloudMonsterController : Component, ITouchTriggerDelegate, IMeshAnimatorDelegate
{
    public enum CloudMonsterState { Idle, Honking }

    Cached<MeshAnimator> m_HonkAnimator;
    float m_Speed;

    public CloudMonsterState State { get; set; }

    [Find] public partial Wrap? Wrap { get; }
    [FindAbove] public partial WrapController? WrapController { get; }
    [Find] public partial MeshAnimator? MeshAnimator { get; }
    [FindBelow] public partial MeshAudioPlayer? MeshAudioPlayer { get; }
    [Find] public partial BoxCollider? BoxCollider { get; }

    /// <summary>
    /// Null when there is no such child; touches then change nothing.
    /// </summary>
    MeshAnimator? HonkAnimator => m_HonkAnimator.Get(this, static self => self.SceneObject.FindChild("Honk")?.Find<MeshAnimator>());

    public bool OnTouchBegan(TouchTrigger trigger, Touch touch)
    {
        // Without anything to play it would never be quiet again.
        if (State == CloudMonsterState.Honking || HonkAnimator is not { LastIndex: > 0 } honk)
            return true;
        // Set before the clips change, since OnMeshAnimatorStop ignores a stop outside Honking.
        State = CloudMonsterState.Honking;
        MeshAnimator?.Stop();
        MeshAnimator?.MeshRenderer.IsEnabled = false;
        honk.MeshRenderer.IsEnabled = true;
        honk.Play();
        return true;
    }

    public void OnTouchMoved(TouchTrigger trigger, Touch touch) => trigger.GiveBackHeld(touch);
    public void OnTouchEnded(TouchTrigger trigger, Touch touch) { }
    public void OnTouchCancelled(TouchTrigger trigger, Touch touch) { }

    public void OnMeshAnimatorFrame(MeshAnimator animator)
    {
        // Passes on only the honk's frames, so the idle clip makes no sound through here.
        if (animator == HonkAnimator)
            MeshAudioPlayer?.OnMeshAnimatorFrame(animator);
    }

    public void OnMeshAnimatorPlay(MeshAnimator animator) { }

    public void OnMeshAnimatorStop(MeshAnimator animator)
    {
        // The idle animator's stop must not end the honk, so the sender is checked as well as the
        // state.
        if (State != CloudMonsterState.Honking || animator != HonkAnimator)
            return;
        State = CloudMonsterState.Idle;
        animator.MeshRenderer.IsEnabled = false;
        // The rain may have come meanwhile, and taken it out of the sky.
        MeshAnimator?.MeshRenderer.IsEnabled = BoxCollider?.IsEnabled ?? true;
        // Plays even if the renderer stays off.
        MeshAnimator?.Play();
    }

    protected override void Wake()
    {
        m_Speed = Drift.DrawSpeed();
        Find<TouchTrigger>()?.Delegate = this;
        HonkAnimator?.Delegate = this;
    }

    protected override void Update() => Drift.Step(Wrap, WrapController, m_Speed);
}
