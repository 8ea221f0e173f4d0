/*
 * Gives the base class a box as eight scene-space corners without rounding.
 */
namespace Stagehand;

public sealed partial class BoxCollider : Collider
{
    [SceneData] public Vector3 Center { get; set => Set(ref field, value); }
    [SceneData] public Vector3 Size { get; set => Set(ref field, value); } = Vector3.One;

    private protected override void Trace(ConvexBody body, in Matrix4x4 localToScene)
    {
        // Bits 0, 1 and 2 of i pick the side on x, y and z: corner 5 is Center + Size * (0.5,
        // -0.5, 0.5).
        Span<Vector3> corners = body.Set(8, radius: 0);
        for (int i = 0; i < corners.Length; i++)
            corners[i] = Vector3.Transform(Center + Size * new Vector3((i & 1) - 0.5f, (i >> 1 & 1) - 0.5f, (i >> 2) - 0.5f), localToScene);
    }
}
