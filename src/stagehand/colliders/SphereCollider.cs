namespace Stagehand;

/// <summary>A sphere that stays round on an unevenly scaled object, as large as the longest side asks for.</summary>
public sealed partial class SphereCollider : Collider
{
    [SceneData] public Vector3 Center { get; set => Set(ref field, value); }
    [SceneData] public float Radius { get; set => Set(ref field, value); } = 0.5f;

    private protected override void Trace(ConvexBody body, in Matrix4x4 localToScene)
    {
        float scale = MathF.Max(localToScene.X.Length(), MathF.Max(localToScene.Y.Length(), localToScene.Z.Length()));
        body.Set(1, Radius * scale)[0] = Vector3.Transform(Center, localToScene);
    }
}
