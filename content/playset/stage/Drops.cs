using DezoPlayset.Core;
using DezoPlayset.Effects.Color;
using DezoPlayset.Effects.Rain;
using Packer;
using Packer.Art;

namespace Content.Playset;

/// <summary>Small things that fall, burst and come back: rain, crumbs.</summary>
static class Drops
{
    /// <param name="size">How large the largest drop is, as a part of how it is drawn.</param>
    /// <param name="deviation">The largest part by which others are smaller.</param>
    public static RaindropPool AddPool(Workbench bench, SceneObject below, string name, ArtPart drawn, float size, float deviation)
    {
        SceneObject pool = Author.Object(name, below), drop = Author.Object("drop", pool), sized = Author.Object("size", drop);
        sized.Transform.LocalScale = new(size, size, 1);
        Author.Add<Moveable>(drop);
        Author.Add<Stretchable>(drop).UnstretchedSize = 0.2f;
        StretchSpring spring = Author.Add<StretchSpring>(drop);
        (spring.Stiffness, spring.Damping) = (0.1f, 0.1f);
        SceneObject look = bench.PlaceWhole(drawn, sized);
        look.Transform.LocalPosition = default;
        Author.Add<MaterialColorer>(drop).Renderer = look.Find<Renderer>();
        Raindrop raindrop = Author.Add<Raindrop>(drop);
        raindrop.ScaleTransform = look.Transform;
        raindrop.SizeDeviation = deviation;
        raindrop.StretchVelocity = 0.12f;
        // They wait asleep, and nobody who looks for what is seen finds them.
        pool.IsActive = false;
        return Author.Add<RaindropPool>(pool);
    }
}
