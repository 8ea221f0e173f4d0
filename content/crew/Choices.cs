using DezoCrew.Content;
using DezoCrew.Creator;
using DezoCrew.Creator.Outfits;
using Packer;

namespace Content.Crew;

/// <summary>
/// What a child can choose from, and chance as well. Each choice says what becomes of all the slots of its own list, and of no others:
/// a scarf stays below a hat, and hair below a scarf. What can be taken off has a choice with nothing in its slot.
/// </summary>
sealed class Choices(Workbench bench)
{
    public const string HeadShapes = "heads", Hair = "hair", Hats = "hats", HatsOnHair = "hats-on-hair",
        SkinFeatures = "skin-features", Glasses = "glasses", Covers = "covers", Chairs = "wheelchairs";

    /// <summary>A choice of nothing.</summary>
    const string None = "none";

    /// <summary>The choices that came later than all others, with the day of each. Whoever hasn't been in the dressing room since then finds them in a gift.</summary>
    static readonly Dictionary<string, DateTime> s_Released = new() { ["hat-crown"] = new(2026, 12, 1), ["skin-dimples"] = new(2026, 12, 1) };

    const string Folder = "content/crew/choices", EquivalentsPath = $"{Folder}/equivalents.asset";

    /// <summary>The bodies, and what on one of them stands for what on another.</summary>
    public static ResourceEquivalenceInfo Equivalents => Author.Asset<ResourceEquivalenceInfo>(EquivalentsPath);

    public static string ClothesFor(string build) => $"clothes-{build}";

    /// <summary>The choices of that name without a colour of their own to choose: heads, hair, hats, features of the skin.</summary>
    public static OutfitCollectionInfo Plain(string name) => Author.Asset<OutfitCollectionInfo>(PathOf(name));

    /// <summary>The choices of that name of which each is a collection of its colours: glasses, coverings, wheelchairs and clothes.</summary>
    public static ColoredPartOutfitCollectionSetInfo Colored(string name) => Author.Asset<ColoredPartOutfitCollectionSetInfo>(PathOf(name));

    /// <summary>The choices of that name with all their colours, in one row.</summary>
    public static CompoundOutfitCollectionInfo AllOf(string name) => Author.Asset<CompoundOutfitCollectionInfo>(PathOf($"all-{name}"));

    public void Add(PartShelf shelf)
    {
        AddPlain(HeadShapes, [.. Heads.Shapes.SelectMany(static shape => Heads.Eyes.Select(eyes => Heads.IdentifierOf(shape, eyes))).Select(static head => (head, Wear((Slots.Head, head))))]);
        AddPlain(Hair, [.. Headwear.Hair.Select(style => ($"hair-{style}", Wear([.. Slots.Hair.Select(slot => (slot, HairIn(style, slot)))])))]);
        AddPlain(Hats, [($"{None}-hat", Wear((Slots.Hat, null))),
            .. Headwear.Hats.Select(static hat => ($"hat-{hat}", Wear((Slots.Hat, $"hat-{hat}"))))]);
        // Chance puts no hat on a covering.
        AddPlain(HatsOnHair, [.. Headwear.Hats.Select(static hat => ($"hat-{hat}-on-hair", Wear((Slots.Hat, $"hat-{hat}"), (Slots.CoverBack, null), (Slots.CoverFront, null))))]);
        AddPlain(SkinFeatures, [($"{None}-skin", Wear((Slots.SkinFeature, null))),
            .. Headwear.SkinFeatures.Select(static feature => ($"skin-{feature}", Wear((Slots.SkinFeature, $"skin-{feature}"))))]);
        AddColored(Glasses, [($"{None}-glasses", Wear((Slots.Glasses, null))), .. Headwear.Glasses.Select(static glasses => ($"glasses-{glasses}", Wear((Slots.Glasses, $"glasses-{glasses}"))))]);
        AddColored(Covers, [($"{None}-cover", Wear((Slots.CoverBack, null), (Slots.CoverFront, null))),
            .. Headwear.Covers.Select(static cover => ($"cover-{cover}", Wear((Slots.CoverBack, Headwear.BackOf(cover)), (Slots.CoverFront, $"cover-{cover}"))))]);
        // Their slot holds the body.
        AddColored(Chairs, [($"{None}-wheelchair", Wear((Slots.Seat, null))), .. Wheelchairs.Names.Select(static chair => ($"wheelchair-{chair}", Wear((Slots.Seat, $"wheelchair-{chair}"))))]);
        foreach (string build in Bodies.Builds)
            AddColored(ClothesFor(build),
                [.. Clothes.Names.Select(outfit => ($"outfit-{outfit}-{build}", Wear([.. Slots.Clothes.Select(place => (place.Slot, Clothes.PartIn(bench, outfit, build, place.Slot)))])))]);
        bench.Data(EquivalentsPath, () => Compare([.. shelf.All.Select(static part => part.Identifier)]));
    }

    string? HairIn(string style, string slot)
    {
        string part = $"hair-{style}-{slot["hair-".Length..]}";
        return bench.Drawing("crew-parts").Contains(part) ? part : null;
    }

    static (string Slot, string? Part)[] Wear(params (string Slot, string? Part)[] parts) => parts;

    void AddPlain(string name, (string Name, (string Slot, string? Part)[] Parts)[] choices)
    {
        foreach ((string choice, (string, string?)[] parts) in choices)
        {
            bench.Data(PathOf(choice), () =>
            {
                OutfitInfo outfit = Author.Data<OutfitInfo>(choice);
                (outfit.PlainOutfitParts, outfit.ReleaseAfter) = (Put(parts), s_Released.GetValueOrDefault(choice));
                return outfit;
            });
        }
        bench.Data(PathOf(name), () =>
        {
            OutfitCollectionInfo all = Author.Data<OutfitCollectionInfo>(name);
            all.Outfits = [.. choices.Select(static choice => Author.Asset<OutfitInfo>(PathOf(choice.Name)))];
            return all;
        });
    }

    void AddColored(string name, (string Name, (string Slot, string? Part)[] Parts)[] choices)
    {
        foreach ((string choice, (string, string?)[] parts) in choices)
        {
            bench.Data(PathOf(choice), () =>
            {
                ColoredPartOutfitCollectionInfo outfit = Author.Data<ColoredPartOutfitCollectionInfo>(choice);
                outfit.PlainOutfitParts = Put(parts);
                outfit.Palette = Palettes.Of(Palettes.Cloth);
                outfit.PropertyIdentifier = Palettes.ClothProperty;
                return outfit;
            });
        }
        bench.Data(PathOf(name), () =>
        {
            ColoredPartOutfitCollectionSetInfo all = Author.Data<ColoredPartOutfitCollectionSetInfo>(name);
            all.ColoredPartOutfitCollections = [.. choices.Select(static choice => Author.Asset<ColoredPartOutfitCollectionInfo>(PathOf(choice.Name)))];
            return all;
        });
        bench.Data(PathOf($"all-{name}"), () =>
        {
            CompoundOutfitCollectionInfo all = Author.Data<CompoundOutfitCollectionInfo>(name);
            all.Members = [.. choices.Select(static choice => Author.Asset<ColoredPartOutfitCollectionInfo>(PathOf(choice.Name)))];
            return all;
        });
    }

    public static PlainOutfitPart[] Put((string Slot, string? Part)[] parts) =>
        [.. parts.Select(static part => new PlainOutfitPart(Slots.Of(part.Slot), part.Part is null ? null : PartShelf.Of(part.Part)))];

    /// <summary>Lists for each part what stands for it on the other bodies. Clothes are cut for each body; everything else fits all of them.</summary>
    static ResourceEquivalenceInfo Compare(string[] parts)
    {
        PartInfo[] bodies = [.. Bodies.Builds.Select(static build => PartShelf.Of(Bodies.IdentifierOf(build)))];
        ResourceEquivalenceInfo info = Author.Data<ResourceEquivalenceInfo>("equivalents");
        info.Rigs = [.. bodies.Select(static body => new RigConfig(body))];
        info.Equivalences = [.. parts.Select(part => new ResourceEquivalence(PartShelf.Of(part),
            [.. Bodies.Builds.Index().Select(build => new ResourceEquivalenceItem(bodies[build.Index], PartShelf.Of(Clothes.CutFor(build.Item, part))))]))];
        return info;
    }

    static string PathOf(string name) => $"{Folder}/{name}.asset";
}
