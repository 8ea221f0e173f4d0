using DezoPlayset.Core;
using DezoPlayset.Looking;
using DezoPlayset.Sockets;

namespace DezoPlayset.Rigs.Behaviours;

/// <summary>Looks at a target with eyes and head. The face behaviour beside it makes a hungry face at food, and another one at everything else.</summary>
public sealed partial class LookBehaviour : Component, ILookBehaviour
{
    [SceneData] public partial FaceExpression? HungryExpression { get; set; }
    [SceneData] public partial FaceExpression? LookingExpression { get; set; }
    [SceneData] public partial RotationSpring? HeadSpring { get; set; }

    /// <summary>The socket on the head. The more it carries, the stiller is the head.</summary>
    [SceneData] public partial Socket? HeadSocket { get; set; }

    /// <summary>How far the head tilts at most, in degrees.</summary>
    [SceneData] public float HeadAngleLimit { get; set; }

    /// <summary>The part of the way to its new angle that the head turns in a step.</summary>
    [SceneData] public float HeadAngleResponse { get; set; }

    /// <summary>The distance from which on it looks as far to the side as it can.</summary>
    [SceneData] public float MaxLookDistance { get; set; }

    public ILookTarget? Target
    {
        get => field.OrNull();
        set
        {
            field = value;
            MakeFace();
        }
    }

    [Find] partial FaceBehaviour? FaceBehaviour { get; }

    public void Activate() => MakeFace();

    public void UpdateBehaviour()
    {
        if (FaceBehaviour?.Face is not { } face)
            return;
        Vector2 look = Looking.LookVector(face, Target, MaxLookDistance);
        if (HeadSpring is { } spring)
            Looking.TurnHead(spring, OccupiedSocketHeadTiltingModifier.Lessen(Looking.HeadTilt(look, HeadAngleLimit), HeadSocket), HeadAngleResponse);
        Looking.TurnEyes(face, look);
    }

    public void Deactivate() => HeadSpring?.RestAngle = 0;

    void MakeFace()
    {
        if (FaceBehaviour is { } face)
            face.Expression = (LookTargetFocusMessage.IsTargetEdible(Target) ? HungryExpression : LookingExpression) ?? face.Expression;
    }
}
