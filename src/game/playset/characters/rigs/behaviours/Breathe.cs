using DezoPlayset.Core;

namespace DezoPlayset.Rigs.Behaviours;

/// <summary>
/// Lets a body rise and sink: its parts are pushed as if somebody moved it up and down a little, and each of them follows in
/// its own way.
/// </summary>
public sealed partial class Breathe : Component, IRigBehaviour
{
    Vector2 m_Phase;

    [SceneData] public partial Moveable? MotionTarget { get; set; }
    [SceneData] public Vector2 Amp { get; set; }
    [SceneData] public float AmpScale { get; set; }

    /// <summary>How often the body goes to the side and back, and up and down, in breaths a second.</summary>
    [SceneData] public Vector2 Freq { get; set; }
    [SceneData] public float FreqScale { get; set; }

    /// <summary>Where in a breath it begins, from 0 to 1.</summary>
    [SceneData] public float StartPhase { get; set; }

    /// <summary>By how much the way to the side is ahead of the way up, as a part of a breath.</summary>
    [SceneData] public float PhaseSeparation { get; set; }

    /// <summary>Whether the force is seen from the target, so that it moves as much, however large it is shown.</summary>
    [SceneData] public bool IsLocal { get; set; }

    public Vector2 Amplitude => Amp * AmpScale;
    public Vector2 Frequency => Freq * FreqScale;
    public Vector2 Force => Amplitude * new Vector2(MathF.Sin(m_Phase.X * MathF.Tau), MathF.Sin(m_Phase.Y * MathF.Tau));

    public void Activate() { }
    public void TakeOver(IRigBehaviour other) => m_Phase = ((Breathe)other).m_Phase;
    public void Deactivate() { }

    public void UpdateBehaviour()
    {
        if (MotionTarget is not { } body)
            return;
        m_Phase += Clock.FixedDelta * Frequency;
        m_Phase = new(m_Phase.X % 1, m_Phase.Y % 1);
        Moveable.TriggerAccelerationEvent(body, IsLocal ? body.Transform.ToSceneVector(Force.AsVector3()).AsVector2() : Force);
    }

    protected override void Enabled() => m_Phase = new((StartPhase % 1 + PhaseSeparation) % 1, StartPhase % 1);

    protected override void Reset()
    {
        Amp = Vector2.UnitY;
        AmpScale = 0.01f;
        Freq = Vector2.One;
        FreqScale = 0.5f;
    }
}
