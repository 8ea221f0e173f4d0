/*
 * Tests what the creator can offer to wear: filters by date, collections that are nested, imported
 * or made from a palette, the equivalent of a part for another body, and characters made by
 * chance. The Make helpers build small assets in memory, and Without stands in for a filter whose
 * calls can be counted. The tests don't build on each other, but
 * ReleaseAfterOutfitFilter.TestingCurrentDateTime is static, so whoever sets it has to clear it
 * again.
 */
using DezoCrew;
using DezoCrew.Content;
using DezoCrew.Creator;
using DezoCrew.Creator.Outfits;
using DezoCrew.Creator.Providers;

namespace Tests.Crew;

public sealed class OutfitTests : TestSession
{
    static readonly DateTime s_May = new(2026, 5, 1, 13, 0, 0);

    /// <summary>Accepts everything whose name isn't listed.</summary>
    sealed class Without(params string[] names) : IOutfitFilter
    {
        /// <summary>
        /// Shows whether a collection asks again or keeps what it has learnt; a question about null
        /// counts as well.
        /// </summary>
        public int Asked { get; private set; }

        public bool IsOutfitIncluded(IOutfit? outfit)
        {
            Asked++;
            return outfit is not null && !names.Contains(outfit.Name);
        }
    }

    static OutfitInfo MakeOutfit(string name, DateTime releaseAfter = default) => new() { Name = name, ReleaseAfter = releaseAfter };

    static OutfitCollectionInfo MakeCollection(params string[] names) => new() { Outfits = [.. names.Select(static name => MakeOutfit(name))] };

    /// <summary>
    /// A style has one outfit for each swatch, so without swatches it is an empty collection. Each
    /// puts the part in the slot "torso", which is why two styles can't be worn together.
    /// </summary>
    static ColoredPartOutfitCollectionInfo MakeStyle(string part, params string[] swatches) => new()
    {
        Name = part,
        PropertyIdentifier = new() { Identifier = "cloth" },
        Palette = new() { Swatches = [.. swatches.Select(static name => new ColorSwatchInfo { Identifier = name })] },
        PlainOutfitParts = [new(new() { Identifier = "torso" }, new() { Identifier = part })],
    };

    /// <summary>
    /// The minutes count from the last visit, and this visit is at 60. An outfit is shown when its
    /// release isn't later than now, and new when last visit ≤ release &lt; now. So 59 is shown and
    /// new, 60 is shown but no longer new, and 61 is still hidden.
    /// </summary>
    [Theory]
    [InlineData(-1, true, false)]
    [InlineData(0, true, true)]
    [InlineData(59, true, true)]
    [InlineData(60, true, false)]
    [InlineData(61, false, false)]
    public void An_outfit_is_new_from_the_last_visit_until_just_before_this_one(int minutes, bool isShown, bool isNew)
    {
        DateTime today = s_May.AddMinutes(60);
        OutfitInfo outfit = MakeOutfit("coat", s_May.AddMinutes(minutes));
        ReleaseAfterOutfitFilter filter = new SceneObject().Add<ReleaseAfterOutfitFilter>();
        filter.CurrentDateTime = today;

        Assert.Equal(isShown, filter.IsOutfitIncluded(outfit));
        Assert.Equal(isNew, OutfitUtil.IsNew(outfit, s_May, today));
    }

    [Fact]
    public void What_has_no_date_was_always_there()
    {
        ReleaseAfterOutfitFilter filter = new SceneObject().Add<ReleaseAfterOutfitFilter>();
        filter.CurrentDateTime = default;
        // A text that can't be read as a date must not break the filter.
        filter.CurrentDate = "some day";
        Assert.True(filter.IsOutfitIncluded(MakeOutfit("coat")));
        // By the range alone this would be new, as default ≤ default < MaxValue; an outfit without
        // a date has to be excepted.
        Assert.False(OutfitUtil.IsNew(MakeOutfit("coat"), default, DateTime.MaxValue));
        Assert.False(filter.IsOutfitIncluded(MakeOutfit("hat", s_May)));
    }

    [Fact]
    public void A_developer_moves_every_filter_through_time_and_lets_it_go_again()
    {
        ReleaseAfterOutfitFilter filter = new SceneObject().Add<ReleaseAfterOutfitFilter>();
        // The static time goes before the filter's own, both for one that exists already and for
        // one that is added later.
        ReleaseAfterOutfitFilter.TestingCurrentDateTime = s_May;
        Assert.Equal(s_May, filter.CurrentDateTime);
        Assert.Equal(s_May, new SceneObject().Add<ReleaseAfterOutfitFilter>().CurrentDateTime);
        // The default value means that no time is set, and the filters follow the clock again.
        ReleaseAfterOutfitFilter.TestingCurrentDateTime = default;
        Assert.Equal(Clock.LocalNow, ReleaseAfterOutfitFilter.Instance!.CurrentDateTime);
    }

    [Fact]
    public void A_collection_asks_a_filter_once_and_counts_only_what_it_includes()
    {
        OutfitCollectionInfo collection = MakeCollection("a", "b", "c");
        Without filter = new("a");
        Assert.Equal(["b", "c"], collection.GetOutfits(filter).Select(static outfit => outfit!.Name));
        // Indices count only what the filter lets through: b is 0 and c is 1, so there is nothing
        // at 2.
        Assert.Null(collection.GetOutfit(2, filter));
        // Three questions for three outfits, although the collection was read twice: the answers
        // are kept for this filter.
        Assert.Equal(3, filter.Asked);
        // What is kept belongs to one filter; another one gets its own answers.
        Assert.Equal(["a", "b"], collection.GetOutfits(new Without("c")).Select(static outfit => outfit!.Name));
        // Without a filter everything is included.
        Assert.Equal(3, collection.GetOutfitCount(null));

        OutfitCollection inMemory = new() { Outfits = [MakeOutfit("a"), MakeOutfit("b"), MakeOutfit("c")] };
        Assert.Equal(["b", "c"], inMemory.GetOutfits(filter).Select(static outfit => outfit!.Name));
        Assert.Null(inMemory.GetOutfit(-1, null));
    }

    [Fact]
    public void Collections_end_to_end_pass_over_themselves_and_the_empty()
    {
        CompoundOutfitCollectionInfo compound = new();
        // The compound contains itself, an empty collection and null. Following itself would never
        // end, and the other two must not shift the indices of what comes after them.
        compound.Members = [MakeCollection("a", "b"), compound, MakeCollection(), null, MakeCollection("c", "d", "e")];
        Assert.Equal(["a", "b", "c", "d", "e"], compound.GetOutfits(null).Select(static outfit => outfit!.Name));
        Assert.Null(compound.GetOutfit(5, null));
        Assert.Null(compound.GetOutfit(-1, null));

        ColoredPartOutfitCollectionSetInfo set = new() { ColoredPartOutfitCollections = [MakeStyle("nothing"), MakeStyle("coat", "red"), MakeStyle("skirt", "red", "blue")] };
        // A single style can stand where a set is expected, and a set can lie beside it.
        CompoundColoredPartOutfitCollectionSetInfo sets = new() { ColoredPartOutfitCollectionSets = [MakeStyle("cape", "red"), set] };
        // "nothing" has no swatches and isn't counted, which leaves cape at 0, coat at 1 and skirt
        // at 2.
        Assert.Equal(3, sets.GetColoredPartOutfitCollectionCount(null));
        Assert.Equal("skirt", ((DataAsset)sets.GetColoredPartOutfitCollection(2, null)!).Name);
        Assert.Null(sets.GetColoredPartOutfitCollection(3, null));
    }

    [Fact]
    public void A_style_has_an_outfit_for_each_swatch_and_writes_it_on_the_part()
    {
        ColoredPartOutfitCollectionInfo style = MakeStyle("coat", "red", "blue");
        ColoredPartOutfit blue = style.GetColoredPartOutfit(1, null);
        Assert.Equal((1, "cloth"), (blue.SwatchIndex, blue.PartPropertyIdentifier));
        // The chosen swatch is written as a property of the part, under the identifier that the
        // style names: "cloth" becomes "blue".
        CrewCharacterDefinition.CrewSlotDefinition slot = Assert.Single(OutfitUtil.GetDefinitions(blue.Outfit));
        Assert.Equal(("torso", "coat", "blue"), (slot.Identifier, slot.Part!.Identifier, slot.Part.Properties!["cloth"]));
        Assert.Empty(OutfitUtil.GetDefinitions(null));
    }

    [Fact]
    public void What_is_imported_is_there_for_as_long_as_it_is_lent()
    {
        ImportedOutfitCollectionInfo imported = new() { Identifier = "guests" };
        ImportedOutfitCollectionSetup setup = new SceneObject().Add<ImportedOutfitCollectionSetup>();
        setup.RemappedOutfitCollections = [new(imported, MakeCollection("a"))];
        // The asset itself holds nothing; it has outfits only between AddAll and RemoveAll.
        Assert.Equal(0, imported.GetOutfitCount(null));
        setup.AddAll();
        Assert.Equal("a", imported.GetOutfit(0, null)!.Name);
        setup.RemoveAll();
        Assert.Null(imported.GetOutfit(0, null));
    }

    [Fact]
    public void The_equivalent_for_a_body_is_the_first_that_is_really_there()
    {
        PartInfo tall = new() { Identifier = "tall" }, wide = new() { Identifier = "wide" }, coat = new() { Identifier = "coat" };
        // For "coat" on "tall" the second entry answers, although the first one names "wide". In
        // it the null, the part for the other body and the part without an identifier are passed
        // over, until "coat-tall" is found. The rig without a part doesn't appear among the
        // identifiers either.
        ResourceEquivalenceInfo info = new()
        {
            Rigs = [new(tall), new(null), new(wide)],
            Equivalences =
            [
                new(coat, [new(tall, wide)]),
                new(coat, [new(tall, null), new(wide, coat), new(tall, new PartInfo()), new(tall, new PartInfo { Identifier = "coat-tall" })]),
            ],
        };
        Assert.Equal(["tall", "wide"], info.RigPartIdentifiers);
        Assert.True(info.TryGetResourceForRig("coat", "tall", out string? found));
        Assert.Equal("coat-tall", found);
        Assert.False(info.TryGetResourceForRig("coat", "round", out found));
        // When there is no equivalent the result is false, but the identifier that was asked for
        // comes back, so a caller can go on with it.
        Assert.Equal("coat", found);
        Assert.False(info.TryGetResourceForRig(null, "tall", out _));
    }

    [Fact]
    public void Somebody_made_by_chance_has_a_body_colours_and_the_later_of_two_outfits()
    {
        RandomCharacter random = new SceneObject().Add<RandomCharacter>();
        PartInfo body = new() { Identifier = "tall", Name = "Tall" };
        // Only "rose" can be drawn, because the empty place in the palette is passed over. That
        // makes the result certain in spite of chance.
        ColorPaletteInfo skins = new() { Swatches = [null, new() { Identifier = "rose" }] };
        // Coat and skirt are both put on, and as both belong to "torso" the later one stays. The
        // cape with its 0 is never chosen, and the empty style and the missing one are skipped.
        random.RigConfigs =
        [
            new(body, [new(new() { Identifier = "skin" }, skins), new(new() { Identifier = "hair" }, new())], new(null, []),
                [new(1, MakeStyle("coat", "red")), new(1, MakeStyle("skirt", "blue")), new(0, MakeStyle("cape", "red")), new(1, MakeCollection()), new(1, null)]),
        ];

        CrewCharacterDefinition somebody = random.Generate();
        CrewCharacterDefinition.CrewPartDefinition part = Assert.Single(somebody.Parts!);
        Assert.Equal(("tall", "Tall"), (part.Identifier, part.Note));
        Assert.Equal("skirt", Assert.Single(part.Slots!).Part!.Identifier);
        // The palette for the hair has no swatches, so no property is written for it.
        Assert.Equal([new("skin", "rose")], somebody.Properties!);
    }

    /// <summary>
    /// Among equals the earlier index wins, as 3 does before 4 in the first row. A distance of
    /// int.MaxValue is still a match, so only the index -1 tells that the list was empty, not the
    /// distance.
    /// </summary>
    [Theory]
    [InlineData(new[] { 20, 1, 1, 0, 0 }, 3, 0)]
    [InlineData(new[] { 20, 1, 1 }, 1, 1)]
    [InlineData(new[] { int.MaxValue }, 0, int.MaxValue)]
    [InlineData(new int[0], -1, int.MaxValue)]
    public void The_first_of_the_nearest_wins(int[] distances, int expected, int distance)
    {
        Assert.Equal(expected, BestMatch.Find(distances, static own => own, out int nearest));
        Assert.Equal(distance, nearest);
    }
}
