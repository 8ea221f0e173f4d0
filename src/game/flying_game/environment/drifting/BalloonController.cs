/*
 * Runs a balloon through three states. While idle, each Update lets it drift and rock, until the
 * flyer touches it in its Move state. Then Hit swaps the idle parts for the popping ones, and the
 * end of the BalloonHit clip, reported through OnMeshAnimatorStop, leads to Resetting. That moves
 * the balloon half a lap away, and a later frame's Update calls ComeBack, which shows it again in
 * a new colour and direction. The work on entering a state is done by the State setter, so a state
 * must be changed through it.
 */
using DezoEngine;
using DezoUtils;
using Quillory.Audio;
using Quillory.Players;
using Quillory.Triggers;

namespace Quillory.Environment;

/// <summary>A balloon that drifts and rocks. The flyer pops it, and it comes back somewhere else in another colour.</summary>
public sealed partial class BalloonController : Component, IMeshAnimatorDelegate
{
    public enum BalloonState { Idle, Hit, Resetting }
    public enum BalloonOrientation { Normal, Flipped }

    /// <summary>In metres a second.</summary>
    const float Speed = 0.25f;

    /// <summary>How far the balloon rises or sinks in one frame at most, in metres. It rocks in step with that.</summary>
    const float Amplitude = 0.005f;

    /// <summary>
    /// An upper limit: with seven materials only the first five are drawn from, with three all
    /// three.
    /// </summary>
    const int ColourCount = 5;

    Cached<PlayerController> m_PlayerController;
    Cached<Transform> m_ContainerTransform;
    /// <summary>
    /// m_StartY is the height at Start, to which each reset returns the balloon; m_IdleTime is the
    /// phase of the bobbing.
    /// </summary>
    float m_IdleTime, m_StartY;
    int m_FrameOfReset;
    /// <summary>
    /// Stays set for as long as the flyer is inside the trigger, so Update can pop the balloon
    /// later than the moment of contact.
    /// </summary>
    bool m_IsTouched;
    RandomArrayIndex? m_Colour;

    /// <summary>The balloon's materials, one for each colour.</summary>
    [SceneData] public Material[] Materials { get; set; } = [];

    [Find] public partial Wrap? Wrap { get; }
    [FindBelow] public partial MeshAudioPlayer? MeshAudioPlayer { get; }

    public BalloonOrientation Orientation { get; set; }

    /// <summary>
    /// Assigning the same value again still runs UpdateState. The assignment can also nest: Hit may
    /// set Resetting before the setter has returned, so read State again afterwards.
    /// </summary>
    public BalloonState State
    {
        get;
        set
        {
            field = value;
            UpdateState();
        }
    }

    BalloonElement BalloonIdle => field.OrNull() ?? (field = Part("BalloonIdle"));
    BalloonElement BalloonHit => field.OrNull() ?? (field = Part("BalloonHit"));
    BalloonElement StringIdle => field.OrNull() ?? (field = Part("StringIdle"));
    BalloonElement StringHit => field.OrNull() ?? (field = Part("StringHit"));

    Transform Container => m_ContainerTransform.Get(this, static self => (self.SceneObject.FindChild("Container") ?? self.SceneObject).Transform)!;
    /// <summary>
    /// Without a player the pattern in Update fails, and the balloon just floats.
    /// </summary>
    PlayerController? Player => m_PlayerController.Get(this, static self => self.Transform.Root.SceneObject.FindBelow<PlayerController>());

    public void OnMeshAnimatorFrame(MeshAnimator animator) => MeshAudioPlayer?.OnMeshAnimatorFrame(animator);
    public void OnMeshAnimatorPlay(MeshAnimator animator) { }

    public void OnMeshAnimatorStop(MeshAnimator animator)
    {
        // Only a stop during the pop counts; in another state it must not move the balloon.
        if (State == BalloonState.Hit)
            State = BalloonState.Resetting;
    }

    /// <summary>
    /// RandomlyFlip asks for all four parts, so a missing one throws here and not in the middle of
    /// a pop. State is already Idle by default, but assigning it sets the phase for Float.
    /// </summary>
    protected override void Start()
    {
        m_StartY = Transform.Position.Y;
        SetRandomColour();
        RandomlyFlip();
        BalloonHit.MeshAnimator?.Delegate = this;
        ShowHit(false);
        State = BalloonState.Idle;
    }

    protected override void Update()
    {
        // Also one that has drifted to the flyer while that hovered: the flyer would else fly through it.
        if (State == BalloonState.Idle && m_IsTouched && Player is { State: PlayerState.Move })
            State = BalloonState.Hit;
        else if (State == BalloonState.Idle)
            Float();
        else if (State == BalloonState.Resetting && Clock.Frame > m_FrameOfReset)
            ComeBack();
    }

    /// <summary>
    /// Other colliders leave the flag as it is: entering ORs in false, leaving ANDs with true.
    /// </summary>
    protected override void TriggerEntered(Collider other) => m_IsTouched |= PlayerTrigger.IsPlayer(other);
    protected override void TriggerExited(Collider other) => m_IsTouched &= !PlayerTrigger.IsPlayer(other);

    BalloonElement Part(string name) => SceneObject.FindChild($"Container/{name}")?.Find<BalloonElement>()
        ?? throw new EngineException($"The balloon '{Name}' needs a {nameof(BalloonElement)} on 'Container/{name}'.");

    void UpdateState()
    {
        switch (State)
        {
            case BalloonState.Idle:
                // The first step after this is sin(2 * 0.5) * 0.005, about 0.0042 metres upwards.
                m_IdleTime = 0.5f;
                break;
            case BalloonState.Hit:
                Hit();
                break;
            case BalloonState.Resetting:
                // Half a lap away nobody sees how it comes. Bobbing never ends where it began, and would add up with every pop.
                if (Wrap is { } wrap)
                    wrap.Position = wrap.Position with { X = wrap.Position.X + Game.WidthInMeters / 2 * (Chance.Happens(0.5f) ? 1 : -1), Y = m_StartY };
                // Float adds its turns to the container, so what is left of them is cleared before
                // the next flight.
                Container.LocalRotation = Quaternion.Identity;
                m_FrameOfReset = Clock.Frame;
                break;
        }
    }

    void Float()
    {
        // This is the step for one frame, not a height. At its peak of 0.005 the container turns
        // by 0.005 * -60 = -0.3 degrees.
        float swing = MathF.Sin(2 * m_IdleTime) * Amplitude;
        Container.Rotate(new(0, 0, swing * -60));
        // A Normal balloon drifts towards negative X, a Flipped one towards positive X.
        Wrap?.Position += new Vector3(-Clock.Delta * (Orientation == BalloonOrientation.Normal ? Speed : -Speed), swing, 0);
        m_IdleTime += Clock.Delta;
    }

    /// <summary>
    /// Both hit clips start together, but only BalloonHit has this component as its delegate, so
    /// its end alone decides when the pop is over.
    /// </summary>
    void Hit()
    {
        ShowHit(true);
        BalloonIdle.MeshAnimator?.Stop();
        StringIdle.MeshAnimator?.Stop();
        StringHit.MeshAnimator?.Play();
        BalloonHit.MeshAnimator?.Play();
        // A pop that has nothing to show is over.
        if (BalloonHit.MeshAnimator is not { IsPlaying: true, LastIndex: > 0 })
            State = BalloonState.Resetting;
    }

    /// <summary>
    /// Rewinds the hit clips for the next pop and starts the idle ones before the renderers are
    /// swapped. Idle comes last, because from then on Update can float or pop the balloon.
    /// </summary>
    void ComeBack()
    {
        BalloonHit.MeshAnimator?.Jump(0);
        StringHit.MeshAnimator?.Jump(0);
        BalloonIdle.MeshAnimator?.Play();
        StringIdle.MeshAnimator?.Play();
        ShowHit(false);
        SetRandomColour();
        RandomlyFlip();
        State = BalloonState.Idle;
    }

    /// <summary>
    /// Switches renderers only; the callers start and stop the animators.
    /// </summary>
    void ShowHit(bool isHit)
    {
        BalloonIdle.MeshRenderer?.IsEnabled = !isHit;
        StringIdle.MeshRenderer?.IsEnabled = !isHit;
        BalloonHit.MeshRenderer?.IsEnabled = isHit;
        StringHit.MeshRenderer?.IsEnabled = isHit;
    }

    void SetRandomColour()
    {
        // Made at the first call, when Materials has been filled in. There must be at least one
        // material to index.
        m_Colour ??= new(Math.Min(ColourCount, Materials.Length));
        Material colour = Materials[m_Colour.Next()];
        // Both balloon parts get the same material, so that the pop has the colour of the balloon;
        // the strings keep theirs.
        BalloonIdle.MeshRenderer?.SharedMaterial = colour;
        BalloonHit.MeshRenderer?.SharedMaterial = colour;
    }

    void RandomlyFlip()
    {
        // Float reads this too, so the side the balloon faces and the way it drifts change
        // together.
        Orientation = Chance.Happens(0.5f) ? BalloonOrientation.Flipped : BalloonOrientation.Normal;
        Quaternion turn = Angles.ToRotation(0, Orientation == BalloonOrientation.Flipped ? 180 : 0, 0);
        BalloonIdle.Transform.Rotation = BalloonHit.Transform.Rotation = StringIdle.Transform.Rotation = StringHit.Transform.Rotation = turn;
    }
}

public sealed partial class BalloonElement : Component
{
    [Find] public partial MeshRenderer? MeshRenderer { get; }
    [Find] public partial MeshAnimator? MeshAnimator { get; }
}
