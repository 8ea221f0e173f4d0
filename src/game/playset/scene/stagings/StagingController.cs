using System.Collections;
using DezoPlayset.Panning;
using DezoPlayset.Parallax;

namespace DezoPlayset.Stagings;

/// <summary>
/// Opens a playset: puts the pieces of all stagings in place, and lets the view glide to one of them from the left. Each happens
/// once in the life of the scene.
/// </summary>
public sealed partial class StagingController : Component
{
    Staging[]? m_Stagings;
    Routine? m_PanCoroutine;

    public event Action<Staging>? DidPresentStaging;
    public event Action<StagingController>? DidAttachStagedPieces;

    [SceneData] public partial PanController? PanController { get; set; }

    /// <summary>How far to the left of a staging the view begins.</summary>
    [SceneData] public float PanDistance { get; set; }

    /// <summary>What a step adds to the speed of the view until it is fast enough to glide to the staging.</summary>
    [SceneData] public float PanForce { get; set; }

    /// <summary>The stagings of the playset: those on its object and below it, unless others are set.</summary>
    public Staging[] Stagings
    {
        get => m_Stagings ??= FindAllBelow<Staging>();
        set => m_Stagings = value;
    }

    public bool DidAttachPieces { get; private set; }
    public bool DidStartPan { get; private set; }
    public ParallaxProjector? ParallaxProjector => PanController?.ParallaxTransform?.Projector;

    public void AttachStagedPieces()
    {
        if (DidAttachPieces)
            return;
        DidAttachPieces = true;
        foreach (Staging staging in Stagings)
            staging.AttachPieces();
        DidAttachStagedPieces?.Invoke(this);
    }

    public void StartPan()
    {
        if (DidStartPan)
            return;
        DidStartPan = true;
        if (Stagings.Length > 0)
            PresentStaging(Chance.Pick(Stagings));
    }

    /// <summary>Leaves the pieces to others, who have put them in place already.</summary>
    public void DisablePieceAttaching() => DidAttachPieces = true;

    /// <summary>Leaves the view where it is.</summary>
    public void DisablePanning() => DidStartPan = true;

    public void CancelPan()
    {
        if (m_PanCoroutine is null)
            return;
        m_PanCoroutine.Stop();
        m_PanCoroutine = null;
        PanController?.Moveable?.Velocity = Vector2.Zero;
    }

    public void PresentStaging(Staging staging)
    {
        if (PanController is { } pan && ParallaxProjector is { } projector)
        {
            // Neither the way nor its end shows what is beyond the scenery.
            Vector2 target = pan.ClampView(staging.ProjectorPosition);
            Vector2 start = pan.CanGlide ? pan.ClampView(target - new Vector2(PanDistance, 0)) : target;
            projector.ParallaxPosition = start;
            m_PanCoroutine?.Stop();
            m_PanCoroutine = StartRoutine(Pan(pan, target));
        }
        staging.StartReactors();
        DidPresentStaging?.Invoke(staging);
    }

    /// <summary>The velocity from which the scenery comes to rest with the view at the target.</summary>
    public Vector2 CalculatePanVelocity(Vector2 target) => PanController is { } pan ? new(pan.CalculateGlide(target).X, 0) : Vector2.Zero;

    IEnumerator Pan(PanController pan, Vector2 target)
    {
        while (pan.Dragger is { IsGrabbed: false } && pan.Moveable is { } moveable)
        {
            Vector2 velocity = moveable.Velocity, glide = CalculatePanVelocity(target);
            if (Math.Abs(velocity.X) >= Math.Abs(glide.X))
            {
                // The view can be tilting at the same time.
                moveable.Velocity = velocity with { X = glide.X };
                yield break;
            }
            moveable.Velocity = velocity - new Vector2(PanForce, 0);
            yield return null;
        }
    }
}
