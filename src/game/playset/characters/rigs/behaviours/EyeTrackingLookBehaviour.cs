using DezoCore.Assignables;
using DezoPlayset.Looking;
using DezoPlayset.Pieces;

namespace DezoPlayset.Rigs.Behaviours;

/// <summary>Looks at a target with the eyes alone; without one, straight ahead.</summary>
public sealed partial class EyeTrackingLookBehaviour : Component, ILookBehaviour, IAssignable<Face>
{
    [SceneData] public partial ILookTarget? Target { get; set; }
    [SceneData] public float MaxLookDistance { get; set; }
    [SceneData] public partial Face? Face { get; set; }

    public void Assign(Face value) => Face = value;

    public void Activate() { }

    public void UpdateBehaviour()
    {
        if (Face is { } face)
            Looking.TurnEyes(face, Looking.LookVector(face, Target, MaxLookDistance));
    }

    public void Deactivate() { }

    protected override void Reset() => (Face, MaxLookDistance) = (this.FindOwn<Face>(), 1);
}
