using System.Collections;

namespace DezoUtils;

/// <summary>Lets its object wobble for a moment, and leaves it as it was.</summary>
public partial class JiggleRotationBehaviour : Component
{
    /// <summary>How long the object wobbles, in seconds.</summary>
    [SceneData] public virtual float Duration { get; internal set; } = 0.75f;

    public virtual bool IsJiggling { get; protected set; }

    /// <summary>How often it swings out, to either side.</summary>
    [SceneData] public virtual int Oscillations { get; internal set; } = 6;

    /// <summary>How far the object is turned about z, in degrees.</summary>
    public virtual float Rotation
    {
        get => Transform.LocalAngles.Z;
        set => Transform.LocalAngles = Transform.LocalAngles with { Z = value };
    }

    /// <summary>How far it swings out, in degrees.</summary>
    [SceneData] public virtual float SwingAngle { get; internal set; } = 5;

    protected float JiggleStartRotation { get; private set; }

    public virtual void Trigger()
    {
        if (!IsJiggling)
            StartRoutine(Jiggle());
    }

    public virtual void Stop()
    {
        if (!IsJiggling)
            return;
        StopAllRoutines();
        Rotation = JiggleStartRotation;
        IsJiggling = false;
    }

    protected override void Disabled() => Stop();

    protected override void Copied(Component original)
    {
        if (original is JiggleRotationBehaviour { IsJiggling: true } busy)
            Rotation = busy.JiggleStartRotation;
    }

    IEnumerator Jiggle()
    {
        IsJiggling = true;
        JiggleStartRotation = Rotation;
        float start = Clock.Now, end = start + Duration;
        while (Clock.Now < end)
        {
            float swing = MathF.Sin((Clock.Now - start) / Duration * Oscillations * MathF.PI);
            Rotation = MathUtil.WrappedAngle(SwingAngle * swing + JiggleStartRotation);
            yield return null;
        }
        Rotation = JiggleStartRotation;
        IsJiggling = false;
    }
}
