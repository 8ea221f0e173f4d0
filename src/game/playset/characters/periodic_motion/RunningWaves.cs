namespace DezoPlayset.PeriodicMotion;

/// <summary>A value that goes up and down for ever, a little with each step.</summary>
public interface IRunningWave
{
    void Advance();
    float Evaluate();
}

/// <summary>Knows how far a round of its wave has come.</summary>
public abstract partial class RunningWave : Component, IRunningWave
{
    /// <summary>How far the round has come, from 0 to 1.</summary>
    [SceneData] public float Phase { get; set; }

    /// <summary>The part of a round in a step.</summary>
    [SceneData] public float PhaseStep { get; set; }

    public void Advance()
    {
        float next = Phase + PhaseStep;
        Phase = next - MathF.Floor(next);
    }

    public abstract float Evaluate();
}

public sealed partial class RunningSine : RunningWave
{
    [SceneData] public float Amplitude { get; set; }

    public override float Evaluate() => Amplitude * MathF.Sin(MathF.Tau * Phase);
}

/// <summary>Goes along a curve from its first to its last key, and begins again.</summary>
public sealed partial class RunningAnimationCurve : RunningWave
{
    [SceneData] public Curve Curve { get; set; } = new();

    public float CurveStartTime => Curve.StartTime;
    public float CurveEndTime => Curve.EndTime;

    public override float Evaluate() => Curve.Evaluate(float.Lerp(CurveStartTime, CurveEndTime, Phase));
}

/// <summary>The waves on the objects right below it, as one.</summary>
public sealed partial class CompoundRunningWave : Component, IRunningWave
{
    public enum Operation { Add = 0, Multiply = 1 }

    readonly List<IRunningWave> m_RunningWaves = [];

    [SceneData] public Operation OperationType { get; set; }

    /// <summary>The waves, collected when they are first asked for. As long as there are none, each call looks again.</summary>
    public List<IRunningWave> RunningWaves
    {
        get
        {
            if (m_RunningWaves.Count == 0)
            {
                foreach (Transform child in Transform.Children)
                    m_RunningWaves.AddRange(child.FindAll<IRunningWave>());
            }
            return m_RunningWaves;
        }
    }

    public void Advance()
    {
        foreach (IRunningWave wave in RunningWaves)
            wave.Advance();
    }

    public float Evaluate()
    {
        List<IRunningWave> waves = RunningWaves;
        if (waves.Count == 0)
            return 0;
        float value = OperationType == Operation.Multiply ? 1 : 0;
        foreach (IRunningWave wave in waves)
            value = OperationType == Operation.Multiply ? value * wave.Evaluate() : value + wave.Evaluate();
        return value;
    }
}
