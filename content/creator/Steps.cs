using Content.Crew;
using DezoCore.Depth;
using DezoCrew.Content;
using DezoCrew.Creator;
using DezoCrew.Creator.Outfits;
using DezoCrew.Creator.Processors;
using DezoCrew.Creator.Providers;
using DezoCrew.Rigs;
using DezoPlayset.Rigs;
using Packer;

namespace Content.Creator;

/// <summary>
/// What a child can choose in the dressing room, step by step, out of all that the crew has. The steps know no views yet: whoever
/// builds the scene gives each its own.
/// </summary>
static class Steps
{
    /// <summary>The head and clothes that every body has in the list of bodies. With hair it would be somebody else.</summary>
    const string BaseHead = "head-round-round", BaseClothes = "hoodie";

    public static void AddAssets(Workbench bench)
    {
        foreach (string build in Bodies.Builds)
            bench.Data(BasePath(build), () => MakeBaseOutfit(bench, build));
    }

    /// <summary>Adds the creator of characters with its steps, in the order of the hub.</summary>
    public static CharacterCreatorController AddCreator(Workbench bench, SceneObject scene, Func<string, SceneObject?> voiceIcon)
    {
        SceneObject room = Author.Object("creator", scene);
        CharacterCreatorController creator = Author.Add<CharacterCreatorController>(room);
        creator.CharacterFactory = Author.Add<CrewCharacterFactory>(room);
        creator.CharacterFactory.BaseCharacterTemplate = Author.Asset<SceneObject>(Crew.Crew.Root);
        ReleaseAfterOutfitFilter today = Author.Add<ReleaseAfterOutfitFilter>(room);
        (creator.OutfitFilter, creator.ReleaseAfterFilter) = (today, today);
        creator.RandomCharacter = Strangers.AddTo(room);
        creator.ResourceEquivalenceInfo = Choices.Equivalents;
        creator.CharacterPreviewLayer = Author.Add<Layer>(Author.Object("previews", room));
        creator.Steps =
        [
            Author.Add<HubStepController>(Author.Object(nameof(HubStepController), room)),
            AddBodies(room),
            Colored(AddOutfits<SkinFeatureStepController>(room, Choices.SkinFeatures, Slots.Hat, Slots.HairBack), Palettes.Skin),
            AddOutfits<HeadShapeStepController>(room, Choices.HeadShapes, [Slots.Hat, .. Slots.Hair, Slots.CoverBack, Slots.CoverFront, Slots.Glasses]),
            Colored(AddOutfits<HairStepController>(room, Choices.Hair, Slots.Hat, Slots.CoverBack, Slots.CoverFront), Palettes.Hair),
            AddStyles<ClothingStepController, ColoredPartSubcontroller>(room, Choices.ClothesFor, [.. Slots.OnHead.Where(static slot => slot != Slots.Head)]),
            AddOutfits<HatStepController>(room, Choices.Hats, Slots.HairBack),
            AddStyles<EyewearStepController, ColoredPartSubcontroller>(room, static _ => Choices.Glasses, Slots.Hat, Slots.HairBack),
            AddStyles<HeadCoveringStepController, ColoredPartSubcontroller>(room, static _ => Choices.Covers, Slots.Hat, Slots.HairBack),
            AddStyles<WheelchairStepController, ColoredMountSubcontroller>(room, static _ => Choices.Chairs, Slots.Hat),
            AddVoices(bench, room, voiceIcon),
        ];
        return creator;
    }

    static ItemStepController AddBodies(SceneObject room)
    {
        BodyStepController step = AddStep<BodyStepController>(room);
        Author.Add<BodySubcontroller>(step.SceneObject).BodyOptions =
            [.. Bodies.Builds.Select(static build => new BodyOption(BodyOf(build), Author.Asset<OutfitInfo>(BasePath(build))))];
        return Colored(step, Palettes.Skin);
    }

    /// <param name="hiding">What would cover the choice, and is taken off in the list.</param>
    static ItemStepController AddOutfits<TStep>(SceneObject room, string choices, params string[] hiding) where TStep : ItemStepController, new()
    {
        TStep step = AddStep<TStep>(room);
        Author.Add<OutfitStepSubcontroller>(step.SceneObject);
        Author.Add<OutfitOptionProvider>(step.SceneObject);
        Author.Add<RigOutfitOptionProvider>(step.SceneObject).RigOutfitCollections = [.. Bodies.Builds.Select(build => new RigOutfitCollection(BodyOf(build), Choices.Plain(choices)))];
        Author.Add<UnmountPreviewProcessor>(step.SceneObject);
        if (hiding.Length > 0)
            Author.Add<SlotFilterPreviewProcessor>(step.SceneObject).SlotsToEmpty = [.. hiding.Select(Slots.Of)];
        return step;
    }

    /// <param name="hiding">What would need room in the list, and is taken off there.</param>
    static ItemStepController AddStyles<TStep, TSubcontroller>(SceneObject room, Func<string, string> choicesFor, params string[] hiding)
        where TStep : ItemStepController, new() where TSubcontroller : ColoredSubcontroller, new()
    {
        TStep step = AddStep<TStep>(room);
        Author.Add<TSubcontroller>(step.SceneObject).RigOutfitCollections =
            [.. Bodies.Builds.Select(build => new RigColoredPartOutfitCollection(BodyOf(build), Choices.Colored(choicesFor(build))))];
        if (typeof(TSubcontroller) != typeof(ColoredMountSubcontroller))
            Author.Add<UnmountPreviewProcessor>(step.SceneObject);
        if (hiding.Length > 0)
            Author.Add<SlotFilterPreviewProcessor>(step.SceneObject).SlotsToEmpty = [.. hiding.Select(Slots.Of)];
        return step;
    }

    static VoiceStepController AddVoices(Workbench bench, SceneObject room, Func<string, SceneObject?> voiceIcon)
    {
        VoiceStepController step = AddStep<VoiceStepController>(room);
        VoiceSubcontroller voices = Author.Add<VoiceSubcontroller>(step.SceneObject);
        voices.VoiceProperty = Voices.PropertyName;
        VoiceOptionConfig[] options = [.. Voices.Names.Select(name => new VoiceOptionConfig(Voices.Of(name), voiceIcon(name)))];
        FaceExpression[] samples = [Heads.Feelings(bench)["hello"], Heads.Feelings(bench)["giggle"]];
        voices.RigVoiceOptionConfigs = [.. Bodies.Builds.Select(build => new RigVoiceOptionConfig(BodyOf(build), options, samples))];
        return step;
    }

    /// <summary>Adds a step. Characters in its list stand still.</summary>
    static TStep AddStep<TStep>(SceneObject room) where TStep : ItemStepController, new()
    {
        SceneObject home = Author.Object(typeof(TStep).Name, room);
        Author.Add<BehaviourPreviewProcessor>(home);
        Author.Add<BehaviourOptionPostProcessor>(home);
        return Author.Add<TStep>(home);
    }

    static ItemStepController Colored(ItemStepController step, string palette)
    {
        CharacterSwatchOptionProvider colors = Author.Add<CharacterSwatchOptionProvider>(step.SceneObject);
        (colors.CharacterProperty, colors.ColorPalette) = (Palettes.Property(palette), Palettes.Of(palette));
        return step;
    }

    static OutfitInfo MakeBaseOutfit(Workbench bench, string build)
    {
        (string Slot, string? Part)[] parts =
        [
            (Slots.Head, BaseHead),
            .. Slots.Clothes.Select(place => (place.Slot, Clothes.PartIn(bench, BaseClothes, build, place.Slot))),
        ];
        OutfitInfo outfit = Author.Data<OutfitInfo>(build);
        outfit.PlainOutfitParts = Choices.Put(parts);
        return outfit;
    }

    static PartInfo BodyOf(string build) => PartShelf.Of(Bodies.IdentifierOf(build));
    static string BasePath(string build) => $"content/creator/bodies/{build}.asset";
}
