namespace DezoPlayset.Parallax;

/// <summary>
/// A piece of scenery with a place and a depth of its own, from which the projector finds where it is seen. Its values are
/// relative to the nearest one above it. Setting them moves nothing until <see cref="ApplyParallaxPosition"/>.
/// </summary>
public sealed partial class ParallaxTransform : Component
{
    const float SmallestSquared = 1e-10f;

    /// <summary>Raised when its object has been moved to where it is seen.</summary>
    public event Action<ParallaxTransform>? OnDidParallax;

    /// <summary>The depth relative to the nearest one above; larger is farther away.</summary>
    [SceneData] public float LocalParallaxDepth { get; set; }
    [SceneData] public Vector2 LocalParallaxPosition { get; set; }

    public float ParallaxDepth
    {
        get => ParallaxParent?.TransformParallaxDepth(LocalParallaxDepth) ?? LocalParallaxDepth;
        set => LocalParallaxDepth = ParallaxParent?.InverseTransformParallaxDepth(value) ?? value;
    }

    public Vector2 ParallaxPosition
    {
        get => ParallaxParent?.TransformParallaxPoint(LocalParallaxPosition) ?? LocalParallaxPosition;
        set => LocalParallaxPosition = ParallaxParent?.InverseTransformParallaxPoint(value) ?? value;
    }

    /// <summary>Where its object is in the scene.</summary>
    public Vector2 Position
    {
        get => Transform.Position.AsVector2();
        set => Transform.Translate((value - Position).AsVector3());
    }

    public float Depth
    {
        get => Transform.Position.Z;
        set => Transform.Position = Transform.Position with { Z = value };
    }

    public Vector2 LocalPosition
    {
        get => Transform.LocalPosition.AsVector2();
        set => Transform.LocalPosition = new(value, LocalDepth);
    }

    public float LocalDepth
    {
        get => Transform.LocalPosition.Z;
        set => Transform.LocalPosition = Transform.LocalPosition with { Z = value };
    }

    [FindAbove] public partial ParallaxProjector? Projector { get; }

    /// <summary>Whether the object isn't where it would be seen.</summary>
    public bool IsDirty => Vector2.DistanceSquared(Position, CalculatePosition(this)) >= SmallestSquared;

    public static Vector2 CalculatePosition(ParallaxTransform at) =>
        at.Projector?.ProjectPoint(at.ParallaxPosition, at.ParallaxDepth) ?? at.Position;

    public static Vector2 CalculateParallaxPosition(ParallaxTransform at) =>
        at.Projector?.InverseProjectPoint(at.Position, at.ParallaxDepth) ?? at.Position;

    /// <summary>Moves the object, and all below it, to where they are seen. One that is in place already stops the descent.</summary>
    public void ApplyParallaxPosition()
    {
        if (!IsDirty)
            return;
        Position = CalculatePosition(this);
        NotifyDidParallax();
        ApplyChildParallaxPositions();
    }

    /// <summary>Takes its place from where the object is, for objects that something else has moved.</summary>
    public void RefreshParallaxPosition()
    {
        if (!IsDirty)
            return;
        ParallaxPosition = CalculateParallaxPosition(this);
        RefreshChildParallaxPositions();
    }

    public void NotifyDidParallax() => OnDidParallax?.Invoke(this);

    // These turn points, vectors and depths that are relative to this one into those of the whole scenery, and back.

    public Vector2 TransformParallaxPoint(Vector2 point) => ParallaxPosition + TransformVector(point);
    public Vector2 InverseTransformParallaxPoint(Vector2 point) => InverseTransformVector(point - ParallaxPosition);
    public Vector2 TransformVector(Vector2 vector) => Transform.ToSceneVector(vector.AsVector3()).AsVector2();
    public Vector2 InverseTransformVector(Vector2 vector) => Transform.ToLocalVector(vector.AsVector3()).AsVector2();
    public float TransformParallaxDepth(float depth) => ParallaxDepth + Transform.ToSceneVector(new(0, 0, depth)).Z;
    public float InverseTransformParallaxDepth(float depth) => Transform.ToLocalVector(new(0, 0, depth - ParallaxDepth)).Z;
}
