namespace Stagehand;

/// <summary>A rod with round ends, standing along the object's y.</summary>
public sealed partial class CapsuleCollider : Collider
{
    [SceneData] public Vector3 Center { get; set => Set(ref field, value); }
    [SceneData] public float Radius { get; set => Set(ref field, value); } = 0.5f;

    /// <summary>The capsule's length from end to end; it is never less than the width.</summary>
    [SceneData] public float Height { get; set => Set(ref field, value); } = 2;

    private protected override void Trace(ConvexBody body, in Matrix4x4 localToScene)
    {
        float radius = Radius * MathF.Max(localToScene.X.Length(), localToScene.Z.Length()), height = Height * localToScene.Y.Length();
        Vector3 center = Vector3.Transform(Center, localToScene), up = Vector3.TransformNormal(Vector3.UnitY, localToScene);
        Vector3 end = up == Vector3.Zero ? default : Vector3.Normalize(up) * MathF.Max(0, height / 2 - radius);
        Span<Vector3> ends = body.Set(2, radius);
        (ends[0], ends[1]) = (center + end, center - end);
    }
}
