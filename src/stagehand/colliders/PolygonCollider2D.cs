namespace Stagehand;

/// <summary>Any shape, drawn with closed lines. One that lies inside another cuts a hole.</summary>
public sealed partial class PolygonCollider2D : Collider2D
{
    [SceneData] public Vector2[][] Paths { get; set => Set(ref field, value); } = [];

    private protected override void Trace(Outline outline, in Matrix4x4 toScene)
    {
        outline.Begin();
        foreach (Vector2[] path in Paths)
            outline.Add(path, toScene);
    }
}
