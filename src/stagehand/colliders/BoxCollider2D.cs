/*
 * Traces a rectangle as one closed line around the shape's middle.
 */
namespace Stagehand;

public sealed partial class BoxCollider2D : Collider2D
{
    [SceneData] public Vector2 Size { get; set => Set(ref field, value); } = Vector2.One;

    private protected override void Trace(Outline outline, in Matrix4x4 toScene)
    {
        // Size (2, 4) gives (1, 2), (1, -2), (-1, -2), (-1, 2), in order around the edge.
        Vector2 half = Size / 2, across = half with { Y = -half.Y };
        outline.Begin();
        outline.Add([half, across, -half, -across], toScene);
    }
}
