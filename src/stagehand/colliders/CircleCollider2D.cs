namespace Stagehand;

/// <summary>A circle that stays round on an unevenly scaled object, as large as the longer side asks for.</summary>
public sealed partial class CircleCollider2D : Collider2D
{
    [SceneData] public float Radius { get; set => Set(ref field, value); } = 0.5f;

    private protected override void Trace(Outline outline, in Matrix4x4 toScene)
    {
        outline.Begin(Radius * MathF.Max(toScene.X.Length(), toScene.Y.Length()));
        outline.Add([Vector2.Zero], toScene);
    }
}
