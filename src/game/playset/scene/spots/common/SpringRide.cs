using DezoPlayset.Core;
using DezoTouch;

namespace DezoPlayset.Spots.Common;

/// <summary>Bends and stretches something on a spring towards the finger that pulls it. The springs of the ride bring it back.</summary>
public sealed partial class SpringRideDragger : Component
{
    [SceneData] public partial Rotatable? Rotatable { get; set; }
    [SceneData] public partial Stretchable? Stretchable { get; set; }
    [SceneData] public partial Grabbable? Grabbable { get; set; }

    /// <summary>The force for each unit of the pull.</summary>
    [SceneData] public float Strength { get; set; } = 0.2f;

    /// <summary>The part of the speed that is lost in each step while the ride is held.</summary>
    [SceneData] public float Damping { get; set; } = 0.2f;

    /// <summary>How far a finger goes until it pulls no harder.</summary>
    [SceneData] public float Limit { get; set; } = 0.5f;

    public bool IsGrabbed => Grabbable is { IsGrabbed: true };

    /// <summary>Where the finger took hold, in the scene.</summary>
    public Vector2 GrabOrigin { get; set; }

    /// <summary>Pulls the ride towards the finger for one step.</summary>
    public void UpdateDragger()
    {
        if (Grabbable is not { IsGrabbed: true } grabbable)
            return;
        Vector2 pull = grabbable.TouchPosition - GrabOrigin;
        if (pull.Length() > Limit)
            pull *= Limit / pull.Length();
        Vector2 force = Strength * (GrabOrigin + pull - grabbable.Position - grabbable.GrabOffset);
        if (Stretchable is { } stretchable)
        {
            stretchable.ApplyForce(force);
            stretchable.DistanceVelocity *= 1 - Damping;
        }
        if (Rotatable is { } rotatable)
        {
            rotatable.ApplyForce(force);
            rotatable.AngularVelocity *= 1 - Damping;
        }
    }

    [ListensTo(nameof(Grabbable))]
    void OnGrab(Grabbable grabbable, Touch touch) => GrabOrigin = grabbable.TouchPosition;
}

/// <summary>Lets a <see cref="SpringRideDragger"/> pull in every frame of the scene.</summary>
public sealed partial class SpringRideDriver : SpotDriver
{
    [SceneData, FindBelow] public partial SpringRideDragger? RideDragger { get; set; }

    public override void UpdateDriver() => RideDragger?.UpdateDragger();
}
