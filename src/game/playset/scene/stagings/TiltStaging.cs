using System.Collections;
using DezoPlayset.Panning;

namespace DezoPlayset.Stagings;

/// <summary>Gives its staging a view that is higher or lower than others.</summary>
public sealed partial class TiltStaging : Component
{
    /// <summary>The y of the view.</summary>
    [SceneData] public float ProjectorY { get; set; }

    public Vector2 ProjectorPosition => new(0, ProjectorY);
}

/// <summary>Lets the view glide up or down to a <see cref="TiltStaging"/>, while it glides there from the left.</summary>
public sealed partial class TiltStagingController : Component
{
    Routine? m_TiltCoroutine;

    [SceneData] public partial PanController? PanController { get; set; }

    /// <summary>How far before the end of its way the view begins.</summary>
    [SceneData] public float TiltDistance { get; set; }

    /// <summary>What a step adds to the speed of the view until it is fast enough to glide there.</summary>
    [SceneData] public float TiltForce { get; set; }

    /// <summary>1 for up, -1 for down.</summary>
    [SceneData] public int TiltDirection { get; set; }
    [SceneData, FindAbove] public partial StagingController? StagingController { get; set; }

    protected override void Reset()
    {
        TiltDistance = 2;
        TiltForce = 0.005f;
        TiltDirection = 1;
    }

    [ListensTo(nameof(StagingController))]
    void DidPresentStaging(Staging staging)
    {
        if (staging.FindBelow<TiltStaging>() is not { } tilt || PanController is not { } pan || pan.ParallaxTransform?.Projector is not { } projector)
            return;
        Vector2 target = projector.ParallaxPosition + tilt.ProjectorPosition;
        projector.ParallaxPosition = pan.CanGlide ? target - new Vector2(0, TiltDistance * TiltDirection) : target;
        m_TiltCoroutine?.Stop();
        m_TiltCoroutine = StartRoutine(Tilt(pan, target));
    }

    IEnumerator Tilt(PanController pan, Vector2 target)
    {
        while (pan.Dragger is { IsGrabbed: false } && pan.Moveable is { } moveable)
        {
            Vector2 velocity = moveable.Velocity, glide = pan.CalculateGlide(target);
            if (Math.Abs(velocity.Y) >= Math.Abs(glide.Y))
            {
                moveable.Velocity = velocity with { Y = glide.Y };
                yield break;
            }
            moveable.Velocity = velocity - new Vector2(0, TiltForce * TiltDirection);
            yield return null;
        }
    }
}
