using System.Collections;
using DezoEasing;
using DezoEngine;
using DezoTouch;
using DezoUtils;
using Quillory.Triggers;

namespace Quillory.Actions.Sensors;

public enum MushroomBounceState { Idle, Bouncing }

public enum MushroomSwayDirection { Left, Right }

/// <summary>A mushroom that bounces and sways when somebody meets it. One with a light in it goes on and off.</summary>
public sealed partial class MushroomBounceController : Component, ITouchTriggerDelegate
{
    const int Frames = 50;
    const float Overshoot = 100;

    /// <summary>The pictures of a mushroom whose light is on, and whose light is off.</summary>
    const int Lit = 0, Dark = 2;

    Vector3 m_StartRotation;
    MushroomBounceState m_State;

    [SceneData] internal MushroomSwayDirection m_Direction;

    /// <summary>How far the mushroom sways, in degrees. It overshoots that by far.</summary>
    [SceneData] internal float m_RotationAmount = 0.5f;

    [FindOnce] internal partial SoundSource? AudioSource { get; }
    [FindOnce] internal partial BounceScaleBehaviour? Bounce { get; }

    SceneObject? FireGlow => SceneObject.FindChild("FireGlow");
    MeshAnimator? MeshAnimator => SceneObject.FindChild("Mesh")?.Find<MeshAnimator>();

    /// <summary>Lets the mushroom bounce. The finger stays free for whoever else wants it.</summary>
    public bool OnTouchBegan(TouchTrigger trigger, Touch touch)
    {
        Trigger();
        return false;
    }

    public void OnTouchMoved(TouchTrigger trigger, Touch touch) { }
    public void OnTouchEnded(TouchTrigger trigger, Touch touch) { }
    public void OnTouchCancelled(TouchTrigger trigger, Touch touch) { }

    protected override void Start()
    {
        m_StartRotation = Transform.LocalAngles;
        Find<TouchTrigger>()?.Delegate = this;
    }

    protected override void TriggerEntered(Collider other) => Trigger();

    /// <summary>Puts the mushroom back to how it stood, if it is switched off while it sways.</summary>
    protected override void Disabled()
    {
        StopAllRoutines();
        if (m_State == MushroomBounceState.Bouncing)
            Transform.LocalAngles = m_StartRotation;
        m_State = MushroomBounceState.Idle;
    }

    protected override void Copied(Component original)
    {
        if (original is MushroomBounceController { m_State: MushroomBounceState.Bouncing } swaying)
            Transform.LocalAngles = swaying.m_StartRotation;
    }

    void Trigger()
    {
        if (m_State == MushroomBounceState.Bouncing || !IsOn)
            return;
        Bounce?.Trigger();
        StartRoutine(Sway());
        AudioSource?.Play();
        if (FireGlow is not { } glow)
            return;
        glow.IsActive = !glow.IsActive;
        MeshAnimator?.Jump(glow.IsActive ? Lit : Dark);
    }

    IEnumerator Sway()
    {
        m_State = MushroomBounceState.Bouncing;
        Vector3 goal = new(0, 0, m_StartRotation.Z + (m_Direction == MushroomSwayDirection.Right ? -m_RotationAmount : m_RotationAmount));
        for (int frame = 0; frame < Frames; frame++)
        {
            Transform.LocalAngles = Back.EaseInOut(m_StartRotation, goal, (float)frame / Frames, Overshoot);
            yield return null;
        }
        Transform.LocalAngles = m_StartRotation;
        m_State = MushroomBounceState.Idle;
    }
}
