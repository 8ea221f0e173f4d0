using Content.Playset;

namespace Content.Meadow;

/// <summary>The flowers of the meadow, open by day and closed at night.</summary>
static class Flowers
{
    static readonly (string Color, float X, float Y)[] s_Places =
    [
        ("yellow", 22, 690), ("white", 1334, 668), ("rose", 1176, 640), ("white", 1204, 650), ("red", 1500, 652), ("yellow", 1530, 664),
        ("white", 2214, 668), ("rose", 2240, 658), ("yellow", 2846, 668), ("red", 2874, 660), ("white", 3186, 672), ("rose", 3790, 676), ("yellow", 3816, 664),
    ];

    /// <summary>Adds the flowers that grow in the grass.</summary>
    public static void AddTo(MeadowKit kit)
    {
        Site meadow = new(kit, "flowers");
        foreach ((string color, float x, float y) in s_Places)
            Add(kit, meadow.AddLayer($"flower-{color}", x, y), $"flower-{color}");
    }

    /// <param name="frames">In the drawing "meadow-life", from open to closed.</param>
    public static void Add(MeadowKit kit, SceneObject place, string frames)
    {
        SceneObject flower = Author.Object("bloom", place);
        Mesh open = Daylight.AddBook(kit.Bench, flower, frames, 0.4f);
        kit.Answers.Add(open.Bounds, flower, Springs.Squash(flower, open.Bounds.Max.Y), "leaf-rustle");
    }
}
