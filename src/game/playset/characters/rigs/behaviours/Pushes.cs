using DezoPlayset.Core;

namespace DezoPlayset.Rigs.Behaviours;

/// <summary>Pushes parts of a body, named by the routings on its object.</summary>
public abstract class PushBehaviour : Component, IRigBehaviour
{
    ForceRouting[]? m_Targets;

    public abstract void Activate();
    public abstract void UpdateBehaviour();
    public void Deactivate() { }

    /// <param name="angle">In degrees, 0 to the right and 90 up.</param>
    internal static Vector2 ForceOf(float angle, float magnitude)
    {
        (float sin, float cos) = MathF.SinCos(angle * Angles.ToRadians);
        return magnitude * new Vector2(cos, sin);
    }

    private protected void Push(Vector2 force)
    {
        foreach (ForceRouting target in m_Targets ??= FindAll<ForceRouting>())
            target.ApplyForce(force);
    }
}

/// <summary>Pushes once.</summary>
public sealed partial class Impulse : PushBehaviour
{
    float m_TimeActivated = float.NegativeInfinity;

    [SceneData] public float Angle { get; set; }
    [SceneData] public float Magnitude { get; set; }

    public Vector2 Force => ForceOf(Angle, Magnitude);

    /// <summary>The seconds since the last push; infinite before the first.</summary>
    public float TimeSinceActivated => Clock.FixedNow - m_TimeActivated;

    public override void Activate()
    {
        m_TimeActivated = Clock.FixedNow;
        Push(Force);
    }

    public override void UpdateBehaviour() { }
}

/// <summary>Pushes for a while, and changes from one force to another on the way.</summary>
public sealed partial class LerpingForce : PushBehaviour
{
    float m_ElapsedTime;

    /// <summary>How long it pushes, in seconds.</summary>
    [SceneData] public float Duration { get; set; }
    [SceneData] public float StartAngle { get; set; }
    [SceneData] public float StartMagnitude { get; set; }
    [SceneData] public float EndAngle { get; set; }
    [SceneData] public float EndMagnitude { get; set; }

    public Vector2 StartForce => ForceOf(StartAngle, StartMagnitude);
    public Vector2 EndForce => ForceOf(EndAngle, EndMagnitude);
    public Vector2 Force => Vector2.Lerp(StartForce, EndForce, Progress);
    public float Progress => Duration > 0 ? Math.Clamp(m_ElapsedTime / Duration, 0, 1) : 1;

    public override void Activate() => m_ElapsedTime = 0;

    public override void UpdateBehaviour()
    {
        if (Progress >= 1)
            return;
        m_ElapsedTime += Clock.FixedDelta;
        Push(Force);
    }

    protected override void Reset()
    {
        Duration = 0.15f;
        StartAngle = 90;
        StartMagnitude = 0.0045f;
        EndAngle = 90;
        EndMagnitude = 0.0045f;
    }
}
