using DezoPlayset.Core;
using DezoPlayset.Parallax;
using DezoPlayset.Utils;

namespace DezoPlayset.Panning;

/// <summary>Keeps pieces where the view can reach them.</summary>
public sealed partial class Confiner : Component
{
    [SceneData] public partial PanBounds? Bounds { get; set; }

    /// <summary>The main camera unless another is set. What it sees is centred on the middle of the scene.</summary>
    [SceneData, FindMain] public partial Camera? Camera { get; set; }
    [SceneData] public partial ParallaxProjector? Projector { get; set; }

    /// <summary>How far inside the sides of the screen a piece stops, in scene units.</summary>
    [SceneData] public float BoundaryInset { get; set; }

    /// <summary>Half the width and height of what the camera sees now.</summary>
    public Vector2 ScreenExtents => Camera?.BoundsAtZ(0).Extents.AsVector2() ?? Vector2.Zero;

    /// <summary>The x at which pieces at that depth stop to the left and to the right, as they are seen now: just inside what the view can still show.</summary>
    public Vector2 CalculateBoundary(float parallaxDepth)
    {
        float left = 0, right = 0;
        if (Bounds.Exists() && Projector.Exists())
        {
            float view = Projector.ParallaxPosition.X, ratio = Projector.CalculateParallaxRatio(parallaxDepth);
            left = Math.Min(Bounds.ViewMarginLeft - view, 0) * ratio;
            right = Math.Max(Bounds.ViewMarginRight - view, 0) * ratio;
        }
        float extent = ScreenExtents.X - BoundaryInset;
        return new(left - extent, right + extent);
    }

    /// <summary>Puts back a piece that the next step would carry across the boundary, and turns it around.</summary>
    public void ApplyConfiner(IMoveable item, Vector2 boundary, float bounciness)
    {
        if (MoveableUtil.GetMoveable(item) is not { } moveable)
            return;
        Vector2 position = moveable.Position, velocity = moveable.Velocity;
        float next = position.X + velocity.X;
        if (next < boundary.X)
            Turn(boundary.X, velocity.X < 0);
        else if (next > boundary.Y)
            Turn(boundary.Y, velocity.X > 0);

        void Turn(float x, bool isHeadingOut)
        {
            moveable.Position = position with { X = x };
            if (isHeadingOut)
                moveable.Velocity = velocity with { X = -velocity.X * bounciness };
        }
    }
}
