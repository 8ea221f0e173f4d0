using DezoPlayset.Effects.Weather;
using DezoPlayset.Rigs;

namespace Content.Playset;

/// <summary>Lets trees, grass and flowers, which stand like cards on their feet, bend when a breath of wind goes over the playset.</summary>
static class Plants
{
    public static void AddWind(PlaysetStage stage) => Author.Add<BreathOfWind>(stage.Scenery);

    /// <param name="shape">Seen from the thing.</param>
    public static void LetBend(SceneObject plant, in Bounds shape)
    {
        // What is wider than high would rock like a boat: its joint lies so deep below it that it goes to the side.
        float height = shape.Size.Y, depth = Math.Max(0, shape.Size.X - height), length = height + depth;
        SceneObject root = Springs.AddJoint(plant, "root", new(shape.Center.X, shape.Min.Y - depth));
        float way = 0.045f + 0.025f * height, degrees = way / length * Angles.ToDegrees;
        // The higher, the slower; and once it swings past.
        Springs.Swing(root, new(0, length), 1 + 0.5f * height, degrees * 2).Damping = 0.04f;
        // A view that moves is no wind.
        root.Find<RotatingMotionReactor>()!.IsEnabled = false;
        Author.Add<BendsInWind>(root).Most = degrees;
    }
}
