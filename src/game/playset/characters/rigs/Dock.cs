namespace DezoPlayset.Rigs;

/// <summary>A part of a rig that others can follow: it tells whenever it is updated.</summary>
public interface IDock
{
    void UpdateDock();
    Transform Transform { get; }
    event Action<IDock>? OnDidUpdate;
}

public abstract class Dock : Component, IDock
{
    public event Action<IDock>? OnDidUpdate;

    public Vector2 Position => Transform.Position.AsVector2();

    public void UpdateDock() => OnDidUpdate?.Invoke(this);

    public Vector2 TransformPoint(Vector2 point) => Transform.ToScenePoint(point.AsVector3()).AsVector2();
    public Vector2 InverseTransformPoint(Vector2 point) => Transform.ToLocalPoint(point.AsVector3()).AsVector2();
}

/// <summary>The dock that a part's own driver updates.</summary>
public sealed class PartDock : Dock;

/// <summary>A dock with which others can also turn and grow.</summary>
public sealed class MoveableDock : Dock
{
    public Quaternion Rotation => Transform.Rotation;

    /// <summary>The size of the dock, seen from its parent.</summary>
    public Vector2 Scale => Transform.LocalScale.AsVector2();
}
