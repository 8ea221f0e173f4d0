namespace Stagehand;

/// <summary>Rays hit the triangles of the mesh, from both sides. Whatever enters it meets the hull of its corners.</summary>
public sealed partial class MeshCollider : Collider
{
    [SceneData]
    public Mesh? SharedMesh
    {
        get => field.OrNull();
        set => Set(ref field, value);
    }

    public override bool IsHitBy(in Ray ray, float reach, out float distance)
    {
        distance = 0;
        return SharedMesh is { } mesh && mesh.IsHitBy(ray, Transform.LocalToScene, reach, out distance);
    }

    private protected override int ShapeVersion => HashCode.Combine(base.ShapeVersion, SharedMesh?.Version);

    private protected override void Trace(ConvexBody body, in Matrix4x4 localToScene)
    {
        ReadOnlySpan<Vector3> vertices = SharedMesh is { } mesh ? mesh.Vertices : [];
        Span<Vector3> corners = body.Set(vertices.Length, radius: 0);
        for (int i = 0; i < corners.Length; i++)
            corners[i] = Vector3.Transform(vertices[i], localToScene);
    }
}
