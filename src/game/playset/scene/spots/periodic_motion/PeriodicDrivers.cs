using DezoPlayset.Core;
using DezoPlayset.Spots.Common;
using DezoPlayset.Spots.PeriodicMotion.Utils;

namespace DezoPlayset.Spots.PeriodicMotion;

/// <summary>Moves a body to and fro for ever, by the number of its steps. It can be switched on and off, and run backwards.</summary>
public abstract partial class PeriodicDriver : SpotDriver
{
    /// <summary>How many steps it takes until the x of the wave has grown by 1: two seconds.</summary>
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
    float m_BaseX;
    RestingValue<float> m_BaseY;

    [FindAbove] public partial Moveable? Moveable { get; }
    public SineWave BobWave { get => Wave; set => Wave = value; }

    /// <summary>The place about which the body bobs, seen from the parent.</summary>
    public Vector2 BasePosition { get => new(m_BaseX, m_BaseY.Value); set => (m_BaseX, m_BaseY.Value) = (value.X, value.Y); }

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
        m_BaseY.Leave(moveable.LocalPosition.Y);
    }

    protected override void Begin() => EnableBob(false);

    protected override void Enabled()
    {
        Vector2 present = Moveable?.LocalPosition ?? default;
        m_BaseX = present.X;
        m_BaseY.Find(present.Y);
        base.Enabled();
    }

    protected override void Copied(Component original) => m_BaseY = ((PeriodicBobDriver)original).m_BaseY;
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
    RestingValue<float> m_Base;

    [FindAbove] public partial Stretchable? Stretchable { get; }
    public SineWave StretchWave { get => Wave; set => Wave = value; }
    public float BaseStretchScale { get => m_Base.Value; set => m_Base.Value = value; }

    public void EnableStretch(bool flipDirection)
    {
        m_Base.Find(Stretchable?.StretchScale ?? 1);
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

    protected override void Apply(float offset)
    {
        if (Stretchable is not { } stretchable)
            return;
        stretchable.StretchScale = BaseStretchScale + offset;
        m_Base.Leave(stretchable.StretchScale);
    }

    protected override void Begin() => EnableStretch(false);

    protected override void Enabled()
    {
        m_Base.Find(Stretchable?.StretchScale ?? 1);
        base.Enabled();
    }

    protected override void Copied(Component original) => m_Base = ((PeriodicStretchDriver)original).m_Base;
}
