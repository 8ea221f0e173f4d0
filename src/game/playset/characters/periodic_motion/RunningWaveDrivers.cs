using DezoPlayset.Core;
using DezoPlayset.Rigs;

namespace DezoPlayset.PeriodicMotion;

/// <summary>Moves something as a wave goes. Who shares a wave with others makes it run faster.</summary>
public abstract partial class RunningWaveDriver : RigPart
{
    [SceneData] public partial IRunningWave? Source { get; set; }
    [SceneData] public float Amplitude { get; set; }

    protected abstract bool HasTarget { get; }

    public override void UpdateDriver()
    {
        if (Source is not { } source || !HasTarget)
            return;
        Apply(source.Evaluate() * Amplitude);
        source.Advance();
    }

    protected abstract void Apply(float value);
}

/// <summary>Bobs a body about the place of this object, along its own up.</summary>
public sealed partial class RunningWaveBobDriver : RunningWaveDriver
{
    [SceneData] public partial Moveable? Target { get; set; }

    protected override bool HasTarget => Target is not null;

    protected override void Apply(float value) =>
        Target!.Position = (Transform.Position + Transform.ToSceneVector(new(0, value, 0))).AsVector2();
}

/// <summary>Turns a body to and fro about the angle of this object.</summary>
public sealed partial class RunningWaveRotationDriver : RunningWaveDriver
{
    [SceneData] public partial Rotatable? Target { get; set; }

    protected override bool HasTarget => Target is not null;

    protected override void Apply(float value) => Target!.Degrees = value + Transform.LocalAngles.Z;
}
