using DezoCore.Assignables;
using DezoPlayset.Core;
using DezoPlayset.Rigs;
using DezoPlayset.Rigs.Behaviours;

namespace DezoCrew.Rigs;

/// <summary>Lets whoever chews do so with the mouth of the face that came with the head.</summary>
public sealed partial class JawOfFace : Component, IAssignable<Face>
{
    [Find] partial AnimatedStretchOffset? Chewing { get; }

    public void Assign(Face value) => Chewing?.Target = value.FindBelow<StretchSpring>(includeInactive: true);
}
