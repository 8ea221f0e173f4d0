namespace Quillory.Environment;

static class FlyerSide
{
    /// <summary>The flyer, below the top object of the component's tree.</summary>
    public static Transform? Find(Component component) => component.Transform.Root.SceneObject.FindChild("Contents/Player")?.Transform;

    /// <summary>The turn about z, in degrees, that makes something point to the side where the flyer is; but up when the flyer is below, and down when it is above.</summary>
    /// <param name="flyer">Where the flyer is, seen from what is turned or from what that belongs to.</param>
    /// <param name="height">The height of what is turned, in the same space.</param>
    public static float AngleTo(Vector3 flyer, float height = 0)
    {
        // Straight on it, any side will do.
        float length = MathF.Sqrt(flyer.X * flyer.X + flyer.Y * flyer.Y);
        float angle = length > 0 ? MathF.Acos(Math.Clamp(flyer.X / length, -1, 1)) * Angles.ToDegrees : 0;
        return flyer.Y < height ? angle : 360 - angle;
    }
}
