using System.Collections;
using DezoEngine;
using DezoTouch;
using Quillory.Players;
using Quillory.Triggers;

namespace Quillory.Environment;

/// <summary>Something that hangs until the flyer or a finger touches it, and hangs there again when nobody has looked for a while.</summary>
public sealed partial class FallingObjectController : Component, ITouchTriggerDelegate
{
    /// <summary>In metres a second.</summary>
    const float Speed = 2.5f;

    /// <summary>How much nearer to the camera it falls, so that nothing hides it.</summary>
    const float StepForward = 0.25f;

    static readonly Wait s_BetweenLooks = Wait.Seconds(0.25f);

    public enum States { Idle, Falling }

    Transform m_IdleTransform = null!, m_DoneTransform = null!;
    MeshRenderer? m_IdleRenderer, m_DoneRenderer;
    MeshAnimator? m_ScreenTest, m_DoneAnimator;
    Transform? m_Target;
    float m_StartZ;
    Cached<PlayerController> m_PlayerController;

    [SceneData] public partial SoundClip? Drop { get; set; }

    /// <summary>The game's camera.</summary>
    [SceneData] public partial Camera? Camera { get; set; }

    [Find] public partial SoundSource? AudioSource { get; }

    public States State { get; private set; }

    PlayerController? Player => m_PlayerController.Get(this, static self => self.Transform.Root.SceneObject.FindBelow<PlayerController>());

    /// <summary>Lets the thing fall. Others may want the finger, too, so it isn't taken.</summary>
    public bool OnTouchBegan(TouchTrigger trigger, Touch touch)
    {
        StartToFall();
        return false;
    }

    public void OnTouchMoved(TouchTrigger trigger, Touch touch) { }
    public void OnTouchEnded(TouchTrigger trigger, Touch touch) { }
    public void OnTouchCancelled(TouchTrigger trigger, Touch touch) { }

    protected override void Start()
    {
        m_IdleTransform = Child("Idle");
        m_DoneTransform = Child("Done");
        m_Target = Child("Target");
        (m_IdleRenderer, m_DoneRenderer) = (m_IdleTransform.Find<MeshRenderer>(), m_DoneTransform.Find<MeshRenderer>());
        (m_ScreenTest, m_DoneAnimator) = (Child("ScreenTest").Find<MeshAnimator>(), m_DoneTransform.Find<MeshAnimator>());
        m_StartZ = Transform.Position.Z;
        Find<TouchTrigger>()?.Delegate = this;
        m_DoneRenderer?.IsEnabled = false;
    }

    protected override void TriggerEntered(Collider other)
    {
        if (PlayerTrigger.IsPlayer(other) && Player is { State: PlayerState.Move })
            StartToFall();
    }

    /// <summary>Hangs a fallen thing up again when it is switched off: later nobody would.</summary>
    protected override void Disabled()
    {
        StopAllRoutines();
        if (State == States.Falling)
            ResetObject();
    }

    Transform Child(string name) => (SceneObject.FindChild(name) ?? throw new EngineException($"'{Name}' can't fall without a child called '{name}'.")).Transform;

    void StartToFall()
    {
        if (State == States.Idle)
            StartRoutine(Fall());
    }

    IEnumerator Fall()
    {
        State = States.Falling;
        float ground = m_Target!.Position.Y;
        Transform.LocalPosition -= new Vector3(0, 0, StepForward);
        // What it hung on may sway; the thing doesn't any more.
        Transform? outside = Transform.Parent?.Parent;
        m_IdleTransform.SetParent(outside);
        m_DoneTransform.SetParent(outside);
        AudioSource?.Clip = Drop;
        AudioSource?.Play();
        while (m_IdleTransform.Position.Y > ground)
        {
            m_IdleTransform.Position -= m_IdleTransform.Up * (Speed * Clock.Delta);
            yield return null;
        }
        m_DoneTransform.Position = m_IdleTransform.Position;
        m_IdleRenderer?.IsEnabled = false;
        m_DoneRenderer?.IsEnabled = true;
        m_DoneAnimator?.Play();
        yield return Wait.Seconds(2);
        while (m_DoneAnimator is { IsComplete: false, LastIndex: > 0 } || Game.ScreenTest(Camera, m_ScreenTest))
            yield return s_BetweenLooks;
        ResetObject();
    }

    void ResetObject()
    {
        m_IdleTransform.SetParent(Transform);
        m_DoneTransform.SetParent(Transform);
        m_IdleRenderer?.IsEnabled = true;
        m_DoneRenderer?.IsEnabled = false;
        m_DoneAnimator?.Jump(0);
        m_IdleTransform.LocalPosition = Vector3.Zero;
        Transform.Position = Transform.Position with { Z = m_StartZ };
        State = States.Idle;
    }
}
