using DezoPlayset.Core;
using DezoPlayset.Effects.Color;
using DezoUtils;

namespace DezoPlayset.Effects.Rain;

/// <summary>A drop, or a crumb: falls, points along its way and wobbles. It comes from a pool and goes back to it.</summary>
public sealed partial class Raindrop : Component, IComponentPoolElement, IMoveable, IStretchable
{
    /// <summary>The part of the drop that carries its size.</summary>
    [SceneData] public partial Transform? ScaleTransform { get; set; }

    /// <summary>The largest part by which a drop is smaller than others.</summary>
    [SceneData] public float SizeDeviation { get; set; }

    /// <summary>The speed with which each drop begins to wobble.</summary>
    [SceneData] public float StretchVelocity { get; set; }

    public IComponentPool? Pool { get => field.OrNull(); private set; }

    /// <summary>Steps since it left the pool.</summary>
    public int FrameCount { get; private set; }

    [Find] public partial MaterialColorer? Colorer { get; }
    [Find] public partial Moveable? Moveable { get; }
    [Find] public partial Stretchable? Stretchable { get; }
    [FindOnce] public partial StretchSpring? StretchSpring { get; }

    /// <summary>How the drop is turned in the scene.</summary>
    public Quaternion Rotation { get => Moveable?.Transform.Rotation ?? Quaternion.Identity; set => Moveable?.Transform.Rotation = value; }

    public float Scale { get => ScaleTransform?.LocalScale.Z ?? 1; set => ScaleTransform?.LocalScale = new(value); }

    public void OnDepool(IComponentPool pool)
    {
        (Pool, FrameCount) = (pool, 0);
        Scale = 1 - SizeDeviation * Chance.Value;
        Stretchable?.ScaleVelocity = StretchVelocity;
    }

    public void OnRepool(IComponentPool pool)
    {
        Moveable?.Velocity = Vector2.Zero;
        Stretchable?.DistanceVelocity = 0;
    }

    public void Repool() => Pool?.Repool(this);

    /// <summary>Lets the drop fall for one step.</summary>
    public void UpdateRaindrop(Vector2 acceleration)
    {
        FrameCount++;
        if (Moveable is { } moveable)
        {
            moveable.Velocity += acceleration;
            moveable.ApplyVelocity();
            Vector2 way = moveable.Velocity;
            // The lower end of the drop points ahead.
            if (way != Vector2.Zero)
                Rotation = Angles.ToRotation(0, 0, MathF.Atan2(way.X, -way.Y) * Angles.ToDegrees);
        }
        StretchSpring?.ApplySpring();
    }

    protected override void Destroyed() => Pool?.Cleanup(this);
}
