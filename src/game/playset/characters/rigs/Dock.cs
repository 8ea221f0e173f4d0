namespace DezoPlayset.Rigs;

/// <summary>A part of a rig that others can follow: it tells whenever it is updated.</summary>
public interface IDock
{
    void UpdateDock();
    Transform Transform { get; }
    event Action<IDock>? OnDidUpdate;
}

/// <summary>The dock that a part's own driver updates.</summary>
public sealed class PartDock : Component, IDock
{
    public event Action<IDock>? OnDidUpdate;

    public Vector2 Position => Transform.Position.AsVector2();

    public void UpdateDock() => OnDidUpdate?.Invoke(this);

    public Vector2 TransformPoint(Vector2 point) => Transform.ToScenePoint(point.AsVector3()).AsVector2();
    public Vector2 InverseTransformPoint(Vector2 point) => Transform.ToLocalPoint(point.AsVector3()).AsVector2();
}
