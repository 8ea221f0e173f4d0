namespace DezoCrew.Utils;

/// <summary>Moves an object along a curve, once or again and again.</summary>
public interface ICurveAnimator
{
    /// <summary>The curve of a run, which goes from 0 to 1.</summary>
    Curve Curve { get; set; }

    /// <summary>Whether the owner says where on the curve the object is, instead of the clock.</summary>
    bool UseManualUpdate { get; set; }
    bool IsLooping { get; set; }

    /// <summary>How long one run takes, in seconds.</summary>
    float AnimationTime { get; set; }

    /// <summary>Lets the object move on from where it is.</summary>
    void Play();

    /// <summary>Puts the object back to the beginning of the curve, where it stays.</summary>
    void Stop();

    /// <summary>Moves the object on by one frame.</summary>
    void UpdateAnimation();

    /// <summary>Shows a moment of the run, from 0 to 1.</summary>
    void UpdateAnimation(float value);

    /// <summary>Shows the beginning of the run.</summary>
    void ResetAnimation();
}

public abstract partial class CurveAnimator : Component, ICurveAnimator
{
    float m_Timer;

    [SceneData] public Curve Curve { get; set; } = new();
    [SceneData] public bool IsLooping { get; set; }
    [SceneData] public bool UseManualUpdate { get; set; }
    [SceneData] public float AnimationTime { get; set; }

    public bool IsPlaying { get; private set; }

    public void Play() => IsPlaying = true;

    public void Stop()
    {
        (m_Timer, IsPlaying) = (0, false);
        ResetAnimation();
    }

    public void ResetAnimation() => UpdateAnimation(0);

    public void UpdateAnimation(float value) => Show(Curve.Evaluate(Math.Clamp(value, 0, 1)));

    public void UpdateAnimation()
    {
        if (UseManualUpdate || !IsPlaying)
            return;
        m_Timer += Clock.Delta;
        // A run without length is over at once.
        UpdateAnimation(AnimationTime > 0 ? m_Timer / AnimationTime : 1);
        if (m_Timer < AnimationTime)
            return;
        m_Timer = 0;
        if (!IsLooping)
            Stop();
    }

    protected abstract void Show(float value);

    protected override void Update() => UpdateAnimation();
}

public sealed partial class RotationAnimator : CurveAnimator
{
    /// <summary>The angles where the curve is 0 and where it is 1, in degrees; the object never turns beyond them.</summary>
    [SceneData] public Vector2 RotationLimits { get; set; }

    protected override void Show(float value) =>
        Transform.LocalRotation = Angles.ToRotation(0, 0, float.Lerp(RotationLimits.X, RotationLimits.Y, Math.Clamp(value, 0, 1)));
}

public sealed partial class UniformScaleAnimator : CurveAnimator
{
    /// <summary>The sizes where the curve is 0 and where it is 1. A curve that goes beyond overshoots.</summary>
    [SceneData] public Vector2 ScaleLimits { get; set; } = Vector2.One;

    protected override void Show(float value)
    {
        float scale = float.Lerp(ScaleLimits.X, ScaleLimits.Y, value);
        Transform.LocalScale = new(scale, scale, 1);
    }
}
