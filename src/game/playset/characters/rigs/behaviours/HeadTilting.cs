using DezoCore.Assignables;
using DezoPlayset.Core;
using DezoPlayset.Looking;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;

namespace DezoPlayset.Rigs.Behaviours;

/// <summary>Has a say in how far a head tilts.</summary>
public interface IHeadTiltingModifier
{
    float GetModifiedHeadTilt(float headTilt);
}

/// <summary>Each thing that a socket carries halves the tilt.</summary>
public sealed partial class OccupiedSocketHeadTiltingModifier : Component, IHeadTiltingModifier
{
    [SceneData] public partial Socket? Socket { get; set; }

    public float GetModifiedHeadTilt(float headTilt) => Lessen(headTilt, Socket);

    internal static float Lessen(float headTilt, Socket? socket) => headTilt * MathF.Pow(0.5f, socket?.NestedChildCount ?? 0);
}

/// <summary>Looks at a target with the head alone.</summary>
public sealed partial class HeadTiltingLookBehaviour : Component, ILookBehaviour, IAssignable<Face>
{
    IHeadTiltingModifier[]? m_Modifiers;

    [SceneData] public partial ILookTarget? Target { get; set; }
    [SceneData] public float MaxLookDistance { get; set; }
    [SceneData] public partial Face? Face { get; set; }
    [SceneData] public partial RotationSpring? HeadSpring { get; set; }

    /// <summary>How far the head tilts at most, in degrees.</summary>
    [SceneData] public float HeadAngleLimit { get; set; }

    /// <summary>The part of the way to its new angle that the head turns in a step.</summary>
    [SceneData] public float HeadAngleResponse { get; set; }

    public void Assign(Face value) => Face = value;

    public void Activate() { }

    public void UpdateBehaviour()
    {
        if (Face is not { } face || HeadSpring is not { } spring)
            return;
        float tilt = Looking.HeadTilt(Looking.LookVector(face, Target, MaxLookDistance), HeadAngleLimit);
        foreach (IHeadTiltingModifier modifier in m_Modifiers ??= this.FindAllOwn<IHeadTiltingModifier>())
            tilt = modifier.GetModifiedHeadTilt(tilt);
        Looking.TurnHead(spring, tilt, HeadAngleResponse);
    }

    public void Deactivate() => HeadSpring?.RestAngle = 0;

    protected override void Reset()
    {
        Face = this.FindOwn<Face>();
        MaxLookDistance = 1;
        HeadAngleLimit = 10;
        HeadAngleResponse = 0.2f;
    }
}
