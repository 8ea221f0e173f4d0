namespace Branding.Welkby;

/// <summary>How a size follows its target: the part of the way it is pulled in a step, and the part of its speed that it loses.</summary>
public readonly record struct ScaleFeel(float Response, float Damping);

/// <summary>Something whose size can be set or, step by step, springs to a target.</summary>
public sealed partial class Scalable : Component
{
    const float Close = 1e-5f;

    [SceneData] internal float m_Response;
    [SceneData] internal float m_Damping;

    public event Action<Scalable, Vector2>? OnTargetScaleReached;

    public Vector2 Target { get; set; }
    public Vector2 Velocity { get; set; }
    public ScaleFeel DefaultFeel => new(m_Response, m_Damping);

    public Vector2 Current
    {
        get => Transform.LocalScale.AsVector2();
        set => Transform.LocalScale = new(value, 1);
    }

    public void SetScale(float scale) => Transform.LocalScale = Transform.LocalScale with { X = scale, Y = scale };

    public void AddImpulse(Vector2 impulse) => Velocity += impulse;

    public void UpdateScalable() => UpdateScalable(DefaultFeel);
    public void UpdateScalable(float response, float damping) => UpdateScalable(new ScaleFeel(response, damping));

    public void UpdateScalable(ScaleFeel feel)
    {
        Velocity += (Target - Current) * feel.Response;
        Current += Velocity;
        Velocity *= 1 - feel.Damping;
        if (OnTargetScaleReached is null || Vector2.Abs(Current - Target) is not { X: < Close, Y: < Close })
            return;
        Current = Target;
        OnTargetScaleReached(this, Current);
    }
}
