using Content.Sky.Pictures;
using Packer;
using Packer.Art;
using Quillory;

namespace Content.Sky.Places;

/// <summary>What the places need again and again from the drawings.</summary>
static class Drawings
{
    public static ArtPart Find(Workbench bench, string part) =>
        bench.Drawing(part.StartsWith("winter-", StringComparison.Ordinal) ? "flight-winter" : "flight-spring")[part];

    /// <summary>The pose of a part, where it is drawn in the part around it.</summary>
    public static Pose InPlace(Workbench bench, string part)
    {
        ArtPart found = Find(bench, part);
        return Pose.Of(found).At(found.Position);
    }

    /// <summary>The flyer as large as it flies, around its middle.</summary>
    /// <param name="isCold">Whether the flyer wears its winter clothes.</param>
    public static Pose Flying(Workbench bench, string view, bool isCold = false) => Flyer.Fit(Views(bench, isCold)[view]);

    /// <summary>The flyer as large as it flies, on its seat or its hooves.</summary>
    public static Pose Sitting(Workbench bench, string view, bool isCold = false) => Views(bench, isCold)[view].At(default, Flyer.Size);

    static FlyerViews Views(Workbench bench, bool isCold) => new(Flyer.InMotion(bench), isCold ? MenuButtonType.Winter : MenuButtonType.Spring);

    /// <summary>The wanted parts of a drawing, each where it is drawn, as one drawing that can be placed.</summary>
    public static ArtPart Only(this ArtPart whole, string name, Func<string, bool> isWanted)
    {
        ArtPart some = new($"{whole.Name}-{name}") { File = whole.File, Position = whole.Position, Angle = whole.Angle, Scale = whole.Scale, Mesh = whole.Mesh };
        foreach (ArtPart part in whole.Parts.Where(part => isWanted(PartNames.Own(part.Name, whole.Name))))
            some.Add(part);
        return some;
    }

    /// <summary>Puts a drawing on stage in one piece, with its origin at that of the stand.</summary>
    public static void PlaceScenery(this Workbench bench, ArtPart drawing, SceneObject stand) => bench.PlaceWhole(drawing, stand).Transform.LocalPosition = default;
}
