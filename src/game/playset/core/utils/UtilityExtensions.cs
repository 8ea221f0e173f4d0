namespace DezoPlayset.Utils;

/// <summary>Measures what can be seen.</summary>
public static class UtilityExtensions
{
    /// <summary>What the camera sees at that depth of the scene.</summary>
    public static Bounds BoundsAtZ(this Camera camera, float z)
    {
        float distance = z - camera.Transform.Position.Z;
        return Bounds.FromMinMax(camera.ViewportToScene(new(0, 0, distance)), camera.ViewportToScene(new(1, 1, distance)));
    }
}
