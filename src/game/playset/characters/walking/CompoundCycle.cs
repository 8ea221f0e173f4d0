using DezoUtils;

namespace DezoPlayset.Walking;

/// <summary>How many times as fast as its compound the cycle on this object runs.</summary>
public sealed partial class CycleSpeedScale : Component
{
    [SceneData] public float SpeedScale { get; set; } = 1;
}

/// <summary>Takes the cycles on the objects right below it along, each by as much as it moves itself.</summary>
public sealed class CompoundCycle : Cycle
{
    (ICycle Cycle, CycleSpeedScale? Speed)[]? m_Cycles;

    /// <summary>The cycles and their speeds, as they were at the first look.</summary>
    public IReadOnlyList<(ICycle Cycle, CycleSpeedScale? Speed)> Cycles => Members;

    (ICycle Cycle, CycleSpeedScale? Speed)[] Members => m_Cycles ??= FindCycles();

    protected override void ApplyPhase(float step)
    {
        // The shorter way round.
        step = MathUtil.WrappedPeriodic(step, 1);
        foreach ((ICycle cycle, CycleSpeedScale? speed) in Members)
            cycle.Phase += step * (speed.OrNull()?.SpeedScale ?? 1);
    }

    protected override void ApplyBlend()
    {
        foreach ((ICycle cycle, _) in Members)
            (cycle as IBlend)?.Blend = Blend;
    }

    (ICycle, CycleSpeedScale?)[] FindCycles()
    {
        List<(ICycle, CycleSpeedScale?)> found = [];
        foreach (Transform child in Transform.Children)
        {
            foreach (ICycle cycle in child.FindAll<ICycle>())
                found.Add((cycle, child.Find<CycleSpeedScale>()));
        }
        return [.. found];
    }
}
