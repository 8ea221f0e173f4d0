/*
 * Traces a capsule as a line there and back between two points, widened by a radius that stays
 * round under uneven scale.
 */
namespace Stagehand;

/// <summary>A bar with round ends, along the longer side of its size.</summary>
public sealed partial class CapsuleCollider2D : Collider2D
{
    [SceneData] public Vector2 Size { get; set => Set(ref field, value); } = new(1, 2);

    private protected override void Trace(Outline outline, in Matrix4x4 toScene)
    {
        // Scaled lengths decide which side is longer, so scaling can turn the bar.
        Vector2 size = Size * new Vector2(toScene.X.Length(), toScene.Y.Length());
        float radius = MathF.Min(size.X, size.Y) / 2;
        Vector2 along = Vector2.TransformNormal(size.X > size.Y ? Vector2.UnitX : Vector2.UnitY, toScene), middle = Vector2.Transform(Vector2.Zero, toScene);
        // Unscaled, size (1, 2) gives radius 0.5 and ends 0.5 from the middle; equal sides give a
        // circle.
        Vector2 end = along == Vector2.Zero ? along : Vector2.Normalize(along) * (MathF.Max(size.X, size.Y) / 2 - radius);
        outline.Begin(radius);
        // The ends are already in the scene, hence the identity.
        outline.Add([middle + end, middle - end], Matrix4x4.Identity);
    }
}
