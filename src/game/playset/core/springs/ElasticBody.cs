namespace DezoPlayset.Core;

public interface IStretchable
{
    Stretchable? Stretchable { get; }
}

public interface IScaleable
{
    Scaleable? Scaleable { get; }
}

/// <summary>A body that changes its size. Its length turns sizes into distances, so that one spring does the same to long and short ones.</summary>
public abstract partial class ElasticBody : Component, IForceable, IMass
{
    const float MIN_MASS = 0.1f;

    [SceneData] float m_Mass = 1;

    public float Mass { get => m_Mass; set => m_Mass = Math.Max(MIN_MASS, value); }

    /// <summary>The change of size in a step.</summary>
    public float ScaleVelocity { get; set; }

    public Vector2 Position => Transform.Position.AsVector2();

    /// <summary>The length of the body at its own size, in scene units. With a length of 0, only setting the size changes it.</summary>
    internal abstract float FullLength { get; }

    /// <summary>How large the body is now: 1 is its own size. Setting it to 0 does nothing.</summary>
    internal abstract float Size { get; set; }

    internal abstract Vector2 Axis { get; }

    internal float Distance
    {
        get => FullLength * (Size - 1);
        set
        {
            if (FullLength != 0)
                Size = (FullLength + value) / FullLength;
        }
    }

    public float DistanceVelocity
    {
        get => FullLength * ScaleVelocity;
        set
        {
            if (FullLength != 0)
                ScaleVelocity = value / FullLength;
        }
    }

    /// <summary>Pushes the body for one step. Only what pushes along its own axis counts.</summary>
    public void ApplyForce(Vector2 force) => DistanceVelocity += Vector2.Dot(force, Axis) / m_Mass;

    /// <summary>Changes the size by one step.</summary>
    public void ApplyVelocity() => Size += ScaleVelocity;
}

/// <summary>Grows longer as it grows thinner, along its own up.</summary>
public sealed partial class Stretchable : ElasticBody
{
    public event Action<Stretchable>? OnDidStretch;

    [SceneData] public float UnstretchedSize { get; set; } = 1;

    /// <summary>Whether it stretches downwards.</summary>
    [SceneData] public bool IsInverted { get; set; }

    public float Sign => IsInverted ? -1 : 1;

    public float StretchScale
    {
        get => Transform.LocalScale.Y;
        set
        {
            if (value == 0)
                return;
            Transform.LocalScale = new(1 / value, value, Transform.LocalScale.Z);
            OnDidStretch?.Invoke(this);
        }
    }

    public float StretchDistance { get => Distance; set => Distance = value; }
    public Vector2 StretchAxis => Sign * Transform.Up.AsVector2();

    internal override float FullLength => UnstretchedSize;
    internal override float Size { get => StretchScale; set => StretchScale = value; }
    internal override Vector2 Axis => StretchAxis;
}

/// <summary>Grows to all sides alike.</summary>
public sealed partial class Scaleable : ElasticBody
{
    public event Action<Scaleable>? OnDidScale;

    [SceneData] public float UnscaledSize { get; set; } = 1;

    public float Scale
    {
        get => Transform.LocalScale.Y;
        set
        {
            if (value == 0)
                return;
            Transform.LocalScale = new(value, value, Transform.LocalScale.Z);
            OnDidScale?.Invoke(this);
        }
    }

    public float ScaleDistance { get => Distance; set => Distance = value; }
    public Vector2 ScaleAxis => Transform.Up.AsVector2();

    internal override float FullLength => UnscaledSize;
    internal override float Size { get => Scale; set => Scale = value; }
    internal override Vector2 Axis => ScaleAxis;
}

public static class StretchableUtil
{
    public static Stretchable? GetStretchable(object? item) => (item.OrNull() as IStretchable)?.Stretchable.OrNull();
}

public static class ScaleableUtil
{
    public static Scaleable? GetScaleable(object? item) => (item.OrNull() as IScaleable)?.Scaleable.OrNull();
}
