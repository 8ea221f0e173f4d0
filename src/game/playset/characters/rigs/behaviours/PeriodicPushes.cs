using DezoPlayset.Core;
using DezoPlayset.Pieces;

namespace DezoPlayset.Rigs.Behaviours;

/// <summary>
/// Pushes to and fro: each half of a period begins with a push that way, and the rest of it is left to the springs. It goes on
/// where it stopped.
/// </summary>
public abstract partial class PeriodicBehaviour : Component, IRigBehaviour
{
    [SceneData] public float Amp { get; set; }

    /// <summary>How often it pushes to and fro, in periods a second.</summary>
    [SceneData] public float Freq { get; set; }

    /// <summary>How long a push lasts, in periods; from 0.5 on there is no rest.</summary>
    [SceneData] public float DutyCycle { get; set; }

    /// <summary>Where in the period it begins, from 0 to 1; with <see cref="RandomizePhase"/>, somewhere before that.</summary>
    [SceneData] public float StartPhase { get; set; }
    [SceneData] public bool RandomizePhase { get; set; }

    public float Phase { get; private set; }

    public void Activate() { }
    public void Deactivate() { }

    public void UpdateBehaviour()
    {
        Phase += Clock.FixedDelta * Freq;
        Phase -= MathF.Floor(Phase);
        if (DutyCycle > Phase % 0.5f)
            Push(Phase <= 0.5f ? Amp : -Amp);
    }

    private protected abstract void Push(float strength);

    protected override void Enabled() => Phase = StartPhase * (RandomizePhase ? Chance.Value : 1);
}

/// <summary>Pushes to and fro along an axis, through all routings on its object and below it.</summary>
public sealed partial class PeriodicForce : PeriodicBehaviour
{
    [SceneData] Vector2 m_Axis;
    ForceRouting[]? m_Targets;

    /// <summary>The direction of the axis in degrees; asked only while no axis is set.</summary>
    [SceneData] public float AxisAngle { get; set; }

    public Vector2 Axis
    {
        get => m_Axis == Vector2.Zero ? m_Axis = PushBehaviour.ForceOf(AxisAngle, 1) : m_Axis;
        set => m_Axis = value;
    }

    private protected override void Push(float strength)
    {
        foreach (ForceRouting target in m_Targets ??= this.FindAllOwn<ForceRouting>())
            target.ApplyForce(strength * Axis);
    }
}

/// <summary>Twists one way and the other, through all routings on its object and below it.</summary>
public sealed partial class PeriodicTorque : PeriodicBehaviour
{
    TorqueRouting[]? m_Targets;

    private protected override void Push(float strength)
    {
        foreach (TorqueRouting target in m_Targets ??= this.FindAllOwn<TorqueRouting>())
            target.ApplyTorque(strength);
    }
}
