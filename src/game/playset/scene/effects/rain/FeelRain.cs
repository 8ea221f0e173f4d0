using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Time;

namespace DezoPlayset.Effects.Rain;

/// <summary>Lets a piece feel each drop that falls on it. A character that was dry makes a face at the first one.</summary>
public sealed partial class FeelRain : Component
{
    /// <summary>How long after the last drop a piece is dry again, in seconds.</summary>
    const float TimeToDry = 8;

    float m_LastDrop = float.NegativeInfinity;

    /// <summary>What a drop pushes.</summary>
    [SceneData] public partial IForceable? Target { get; set; }
    [SceneData] public Vector2 Force { get; set; }

    [Find] partial RainShelter? Shelter { get; }
    [Find] partial Piece? Piece { get; }

    [ListensTo(nameof(Shelter))]
    void OnHit(Vector2 point)
    {
        Target?.ApplyForce(Force);
        bool wasDry = Clock.Now - m_LastDrop > TimeToDry;
        m_LastDrop = Clock.Now;
        // Nobody wakes from it.
        if (wasDry && TimeStateManager.Instance?.TimeState != TimeState.Night)
            TriggerRigReaction.FindInstance(Piece)?.TriggerFaceReaction();
    }
}
