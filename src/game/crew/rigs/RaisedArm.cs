using DezoCore.Depth;
using DezoPlayset.Core;

namespace DezoCrew.Rigs;

/// <summary>Brings an arm in front of head and hair while it is raised, and opens its hand. Below a scarf it stays where it hangs, or the sleeve would lie on the chin.</summary>
public sealed partial class RaisedArm : Component
{
    /// <summary>
    /// The angles above which an arm counts as raised, and below which it hangs again, in degrees from where it hangs. It comes down later
    /// than it went up, or it would flicker between the two.
    /// </summary>
    const float Up = 45, Down = 35;

    [SceneData] public partial Rotatable? Arm { get; set; }

    /// <summary>The arm with all that it wears. It belongs on <see cref="Hanging"/> or, while it is up, on <see cref="Raised"/>.</summary>
    [SceneData] public partial Layer? Whole { get; set; }
    [SceneData] public partial Layer? Hanging { get; set; }
    [SceneData] public partial Layer? Raised { get; set; }

    /// <summary>The slot for head coverings, and the identifier of the one below which the arm stays.</summary>
    [SceneData] public partial CrewSlot? Covering { get; set; }
    [SceneData] public string? Scarf { get; set; }

    [SceneData] public partial SceneObject? Hand { get; set; }
    [SceneData] public partial SceneObject? OpenHand { get; set; }

    public bool IsRaised => OpenHand is { IsActive: true };

    bool IsBelowScarf => Scarf is not null && Covering?.ChildPart is { SceneObject.IsActive: true } worn && worn.Identifier == Scarf;

    [ListensTo(nameof(Arm))]
    void OnDidRotate(Rotatable arm)
    {
        bool isRaised = IsRaised;
        if (Math.Abs(arm.Degrees) > (isRaised ? Down : Up) == isRaised || Whole is not { } whole)
            return;
        (isRaised || IsBelowScarf ? Hanging : Raised)?.Add(whole);
        Hand?.IsActive = isRaised;
        OpenHand?.IsActive = !isRaised;
    }
}
