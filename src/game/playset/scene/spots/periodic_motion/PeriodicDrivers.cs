using DezoPlayset.Core;
using DezoPlayset.Spots.PeriodicMotion.Utils;

namespace DezoPlayset.Spots.PeriodicMotion;

/// <summary>Moves a body to and fro for ever, by the number of its steps. It can be switched on and off, and run backwards.</summary>
public abstract partial class PeriodicDriver : SpotDriver
{
    /// <summary>How many steps each unit of the wave takes: two seconds.</summary>
    public const int FRAME_COUNT_PERIOD = 120;

    /// <summary>Whether it begins by itself whenever the component is switched on.</summary>
    [SceneData] public bool StartEnabled { get; set; } = true;

    public int FrameCount { get; set; }

    [SceneData] protected SineWave Wave { get; set; }
    protected bool IsMoving { get; set; }
    protected bool IsReversed { get; set; }

    public void SetAmplitude(float amplitude) => Wave = Wave with { Amplitude = amplitude };
    public void SetFrequency(float frequency) => Wave = Wave with { Frequency = frequency };

    public override void UpdateDriver()
    {
        if (!IsMoving)
            return;
        Apply(Wave.Evaluate((float)FrameCount / FRAME_COUNT_PERIOD));
        FrameCount += IsReversed ? -1 : 1;
    }

    protected abstract void Apply(float offset);
    protected abstract void Begin();

    protected override void Enabled()
    {
        base.Enabled();
        if (StartEnabled)
            Begin();
    }
}

/// <summary>Bobs a body up and down. Whatever else moves it sideways goes on.</summary>
public sealed partial class PeriodicBobDriver : PeriodicDriver
{
    [FindAbove] public partial Moveable? Moveable { get; }
    public SineWave BobWave { get => Wave; set => Wave = value; }

    /// <summary>The place about which the body bobs, seen from the parent.</summary>
    public Vector2 BasePosition { get; set; }

    public void EnableBob(bool flipDirection)
    {
        FrameCount = 0;
        IsMoving = true;
        IsReversed = flipDirection;
    }

    public void DisableBob() => IsMoving = false;

    public void Reset(bool resetBasePosition)
    {
        FrameCount = 0;
        if (resetBasePosition)
            BasePosition = Moveable?.LocalPosition ?? default;
    }

    protected override void Apply(float offset)
    {
        if (Moveable is not { } moveable)
            return;
        moveable.LocalVelocity = new(0, BasePosition.Y + offset - moveable.LocalPosition.Y);
        moveable.ApplyVelocity();
    }

    protected override void Begin() => EnableBob(false);

    protected override void Enabled()
    {
        BasePosition = Moveable?.LocalPosition ?? default;
        base.Enabled();
    }
}

/// <summary>Rocks a body about the angle 0. Switched off and on again, it goes on where it was.</summary>
public sealed partial class PeriodicRotationDriver : PeriodicDriver
{
    [FindAbove] public partial Rotatable? Rotatable { get; }
    public SineWave RotationWave { get => Wave; set => Wave = value; }
    public bool IsRotationEnabled { get => IsMoving; set => IsMoving = value; }

    public void EnableRotation(bool flipDirection) => (IsMoving, IsReversed) = (true, flipDirection);
    public void DisableRotation() => IsMoving = false;
    public new void Reset() => FrameCount = 0;

    protected override void Apply(float offset) => Rotatable?.Degrees = offset;
    protected override void Begin() => EnableRotation(false);
}

/// <summary>Makes a body longer and shorter about the length that it has when the motion begins.</summary>
public sealed partial class PeriodicStretchDriver : PeriodicDriver
{
    [FindAbove] public partial Stretchable? Stretchable { get; }
    public SineWave StretchWave { get => Wave; set => Wave = value; }
    public float BaseStretchScale { get; set; }

    public void EnableStretch(bool flipDirection)
    {
        BaseStretchScale = Stretchable?.StretchScale ?? 1;
        FrameCount = 0;
        IsMoving = true;
        IsReversed = flipDirection;
    }

    public void DisableStretch() => IsMoving = false;

    public new void Reset()
    {
        FrameCount = 0;
        Stretchable?.StretchScale = BaseStretchScale;
    }

    protected override void Apply(float offset) => Stretchable?.StretchScale = BaseStretchScale + offset;
    protected override void Begin() => EnableStretch(false);

    protected override void Enabled()
    {
        BaseStretchScale = Stretchable?.StretchScale ?? 1;
        base.Enabled();
    }
}
