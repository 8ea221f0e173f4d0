using DezoCrew;
using DezoCrew.Content;
using DezoCrew.Creator;
using DezoCrew.Creator.Outfits;
using DezoCrew.Creator.Processors;
using DezoCrew.Rigs;
using DezoPlayset.Rigs;
using static DezoCrew.CrewCharacterDefinition;

namespace Tests.Crew;

public sealed class CreatorTests : TestSession
{
    readonly Studio m_Studio;

    public CreatorTests() => m_Studio = new();

    CharacterCreatorController Creator => m_Studio.Creator;

    /// <summary>All there are: the one on the shelf, those in lists, and whoever was forgotten.</summary>
    static int People => Scene.FindAllAnywhere<CrewCharacter>(includeInactive: true).Length;

    static OutfitInfo Hat(string name, Wardrobe wardrobe) => new() { PlainOutfitParts = [new(wardrobe.Slot("hat"), Studio.Info(name))] };

    void UntilSettled() => Tick(60);

    [Fact]
    public void Of_two_edits_at_once_only_the_second_is_ever_seen()
    {
        m_Studio.Open("hat:cap hair:plait");
        Assert.Equal(["body plait cap"], m_Studio.Told);
        Creator.ApplyOutfit(Hat("crown", m_Studio.Wardrobe));
        Creator.ApplyProperties(new() { ["skin"] = "brown" });
        UntilSettled();
        Assert.Equal(["body plait cap", "body plait crown"], m_Studio.Told);

        // A new body, and changes while it is still being built.
        Creator.ApplyProperties(new() { ["skin"] = Wardrobe.LateRed });
        Creator.ApplyCharacterRig("giant");
        Creator.ApplyOutfit(Hat("cap", m_Studio.Wardrobe));
        UntilSettled();
        Assert.Equal("giant plait cap", m_Studio.Told[^1]);
        Assert.Equal(3, m_Studio.Told.Count);
        Assert.Equal(1, People);
        TakeLog();
    }

    [Fact]
    public void Another_body_brings_what_stands_for_the_clothes_and_keeps_what_fits_all()
    {
        m_Studio.Open("hat:cap hair:plait coat:cape");
        CrewPartDefinition body = Creator.GetCharacterPart(Creator.CharacterDefinition)!;
        body.Slots![1].Part!.Slots = [new() { Identifier = "bow", Part = new() { Identifier = "cape" } }];
        List<string> order = [];
        Creator.WillApplyRig += (_, rig) => order.Add($"will {body.Identifier} {rig}");
        Creator.DidApplyRig += (_, rig) => order.Add($"did {body.Identifier} {rig}");

        Creator.ApplyCharacterRig("cape");
        Creator.ApplyCharacterRig("giant");
        Assert.Equal(["will body giant", "did giant giant"], order);
        Assert.Equal(["crown", "plait", null], body.Slots.Select(static slot => slot.Part!.Identifier));
        Assert.Equal("cape", body.Slots[1].Part!.Slots![0].Part!.Identifier);
        Assert.Equal("No part found to replace cape in for rig giant", TakeLog()[0]);
    }

    [Fact]
    public void Who_is_no_known_body_is_left_alone()
    {
        m_Studio.Room.IsActive = true;
        Creator.EditCharacter(new(), null);
        Creator.ApplyOutfit(Hat("cap", m_Studio.Wardrobe));
        Creator.ApplyMount("chair", "seat", null);
        Assert.All(TakeLog(), static text => Assert.StartsWith("No character part found in definition\n{", text));
        Assert.Empty(Creator.CharacterDefinition.Parts!);
    }

    [Fact]
    public void Whoever_is_ready_may_begin_with_somebody_else()
    {
        m_Studio.Room.IsActive = true;
        string ready = "";
        Creator.EditCharacter(Wardrobe.Dressed("hat:cap"), _ => Creator.EditCharacter(Wardrobe.Dressed("hat:crown"), definition =>
            ready = definition.Parts![0].Slots![0].Part!.Identifier!));
        UntilSettled();
        Assert.Equal("crown", ready);
        Assert.Equal(1, People);
    }

    [Fact]
    public void A_step_that_fails_keeps_nobody_from_changing()
    {
        m_Studio.Room.IsActive = true;
        Creator.DidStartNewCharacter += static _ => throw new InvalidOperationException("new");
        Creator.DidApplyRig += static (_, _) => throw new InvalidOperationException("rig");
        Creator.EditCharacter(Wardrobe.Dressed("hat:cap"), null);
        Creator.ApplyCharacterRig("giant");
        UntilSettled();
        Assert.Equal("giant crown", m_Studio.Told[^1]);
        Assert.Equal(["InvalidOperationException: new", "InvalidOperationException: rig"], TakeLog());
    }

    [Fact]
    public void What_is_new_comes_as_a_gift_once_and_is_marked_until_it_was_seen()
    {
        ItemView hats = m_Studio.AddOutfitStep<HatStepController>("hat", "cap", "crown"), none = m_Studio.AddOutfitStep<HeadShapeStepController>("hair");
        OutfitCollectionInfo outfits = (OutfitCollectionInfo)hats.FindAbove<OutfitStepSubcontroller>()!.RigOutfitOptionProvider!.RigOutfitCollections[0].OutfitCollection!;
        ((OutfitInfo)outfits.Outfits[1]!).ReleaseAfter = Clock.LocalNow.AddDays(-1);
        CharacterCreatorUtil.SetLastSessionDateTime(Clock.LocalNow.AddDays(-2));
        m_Studio.Open("hat:cap");
        Assert.Equal([(hats, new(true, false)), (none, new(false, true))], m_Studio.View.Details);
        Assert.Equal(Clock.LocalNow.ToString("s"), CharacterCreatorUtil.GetLastSessionDateTime().ToString("s"));

        hats.Show(false);
        Assert.Equal([false, true], hats.Details.Select(static detail => detail.IsNew));
        hats.Hide(false);
        hats.Show(false);
        Assert.Equal([false, false], hats.Details.Select(static detail => detail.IsNew));
        Creator.EditCharacter(Wardrobe.Dressed("hat:crown"), null);
        Assert.Equal(2, m_Studio.View.Details.Count);
    }

    [Theory]
    [InlineData("hat:crown", 1)]
    [InlineData("hat:", 2)]
    [InlineData("", 0)]
    [InlineData("hat:cape", 0)]
    public void A_list_opens_at_what_is_worn_or_the_first_that_is_nearest(string clothes, int expected)
    {
        ItemView hats = m_Studio.AddOutfitStep<HatStepController>("hat", "cap", "crown", "none");
        ((OutfitCollectionInfo)hats.FindAbove<OutfitStepSubcontroller>()!.RigOutfitOptionProvider!.RigOutfitCollections[0].OutfitCollection!).Outfits[2] =
            new OutfitInfo { PlainOutfitParts = [new(m_Studio.Wardrobe.Slot("hat"), null)] };
        m_Studio.Open(clothes);
        hats.Show(false);
        // An empty slot is as good as none.
        Assert.Equal(clothes == "" ? 2 : expected, hats.Selected);
    }

    [Fact]
    public void Options_wear_their_own_and_follow_the_rest_and_nobody_is_left_behind()
    {
        ItemView hats = m_Studio.AddOutfitStep<HatStepController>("hat", "cap", "crown");
        m_Studio.Open("hat:cap hair:plait");
        hats.Choose(1);
        hats.Show(false);
        hats.RequestAll();
        UntilSettled();
        Assert.Equal(["body plait cap", "body plait crown"], hats.Answers.Select(static answer => Studio.Worn(answer.Value!.Transform)));
        Assert.All(hats.Answers.Values, static thing => Assert.True(thing!.IsActiveInTree));

        for (int i = 0; i < 20; i++)
        {
            Creator.ApplyProperties(new() { ["skin"] = i % 2 == 0 ? "pink" : "brown" });
            Tick(3);
        }
        UntilSettled();
        Assert.All(hats.Answers.Values, static thing => Assert.Equal("brown", thing!.Find<CrewCharacter>()!.Properties!["skin"]));
        Assert.Equal(2 + 2, People);

        // Closed while everything is still on its way.
        hats.Show(false);
        hats.RequestAll();
        hats.Choose(1);
        Creator.ApplyCharacterRig("giant");
        Assert.Equal([null, null], hats.Answers.Values);
        hats.Hide(false);
        UntilSettled();
        Assert.Equal(1, People);
        Assert.Equal("giant plait", Studio.Worn(Creator.CharacterPreview!));
        Assert.Equal(["No part found to replace crown in for rig giant"], TakeLog());
    }

    [Fact]
    public void Nobody_is_made_for_a_list_that_was_closed()
    {
        ItemView hats = m_Studio.AddOutfitStep<HatStepController>("hat", "cap", "crown");
        m_Studio.Open("hat:cap");
        hats.Show(false);
        hats.RequestAll();
        hats.Hide(false);
        UntilSettled();
        Assert.Equal(2, People);
        hats.Show(false);
        hats.RequestAll();
        UntilSettled();
        Assert.Equal(["body cap", "body crown"], hats.Answers.Values.Select(static thing => Studio.Worn(thing!.Transform)));
    }

    /// <summary>Chance dyes hats, and the list doesn't.</summary>
    [Fact]
    public void A_dyed_hat_is_shown_dyed_as_long_as_it_is_worn()
    {
        ItemView hats = m_Studio.AddOutfitStep<HatStepController>("hat", "cap", "crown");
        m_Studio.Open("hat:crown:pink");
        hats.Show(false);
        hats.RequestAll();
        UntilSettled();
        static string? DyeOf(Component character) => character.FindBelow<ColorSwatchCrewPartProperty>(includeInactive: true)!.PropertyValue;
        Assert.Equal([null, "pink"], hats.Answers.Values.Select(static thing => DyeOf(thing!.Transform)));
        hats.Choose(0);
        hats.Choose(1);
        UntilSettled();
        Assert.Null(DyeOf(Creator.CharacterPreview!));
        Assert.Equal([null, null], hats.Answers.Values.Select(static thing => DyeOf(thing!.Transform)));
    }

    [Fact]
    public void Another_style_keeps_the_colour_as_nearly_as_it_can()
    {
        (ItemView hats, ColoredPartSubcontroller styles) = m_Studio.AddStep<ClothingStepController, ColoredPartSubcontroller>();
        foreach (string equal in (string[])["navy", "night"])
            m_Studio.Wardrobe.Things[equal] = new ColorSwatchInfo { Identifier = equal, Entries = [new(new(0, 0, 0.4f))] };
        ColoredPartOutfitCollectionSetInfo set = m_Studio.MakeStyles("hat", ["cap"], "pink", "blue");
        set.ColoredPartOutfitCollections.AddRange(m_Studio.MakeStyles("hat", ["nothing"]).ColoredPartOutfitCollections);
        set.ColoredPartOutfitCollections.AddRange(m_Studio.MakeStyles("hat", ["crown"], "brown", "navy", "night").ColoredPartOutfitCollections);
        styles.RigOutfitCollections = [new(m_Studio.Body, set)];

        m_Studio.Open("hat:cap:blue");
        hats.Show(false);
        Assert.Equal((2, 0, 1, 2), (hats.Details.Length, hats.Selected, hats.SelectedColor, hats.Colors.Length));
        hats.Choose(1);
        UntilSettled();
        CrewPartDefinition hat = CrewCharacterDefinitionUtil.FindSlot(Creator.CharacterDefinition, "hat")!.Part!;
        Assert.Equal(("crown", "navy"), (hat.Identifier, hat.Properties!["cloth"]));
        Assert.Equal((1, 3), (hats.SelectedColor, hats.Colors.Length));
        hats.Turn(0);
        hats.Hide(false);
        hats.Turn(2);
        UntilSettled();
        Assert.Equal("brown", CrewCharacterDefinitionUtil.FindSlot(Creator.CharacterDefinition, "hat")!.Part!.Properties!["cloth"]);
    }

    [Theory]
    [InlineData(true, "cap")]
    [InlineData(false, "cape")]
    public void Whoever_wears_nothing_of_the_list_is_given_what_is_most_like_it(bool isForced, string expected)
    {
        (ItemView hats, ColoredPartSubcontroller styles) = m_Studio.AddStep<ClothingStepController, ColoredPartSubcontroller>();
        styles.ForceSelection = isForced;
        styles.RigOutfitCollections = [new(m_Studio.Body, m_Studio.MakeStyles("hat", ["cap", "crown"], "blue", "pink"))];
        m_Studio.Open("hat:cape");
        hats.Show(false);
        UntilSettled();
        CrewPartDefinition hat = CrewCharacterDefinitionUtil.FindSlot(Creator.CharacterDefinition, "hat")!.Part!;
        Assert.Equal((expected, isForced ? "pink" : "blue"), (hat.Identifier, hat.Properties!["cloth"]));
        Assert.Equal(isForced ? (0, 1) : (-1, 0), (hats.Selected, hats.SelectedColor));
        // Whoever begins with a colour has its style, too.
        hats.Turn(1);
        Assert.Equal(0, hats.Selected);
    }

    [Fact]
    public void A_colour_turned_to_while_nothing_is_worn_is_kept_for_the_next_style()
    {
        (ItemView hats, ColoredPartSubcontroller styles) = m_Studio.AddStep<ClothingStepController, ColoredPartSubcontroller>();
        ColoredPartOutfitCollectionSetInfo set = m_Studio.MakeStyles("hat", [""], "pink", "brown", "blue");
        set.ColoredPartOutfitCollections.AddRange(m_Studio.MakeStyles("hat", ["cap"], "pink", "brown", "blue").ColoredPartOutfitCollections);
        ((ColoredPartOutfitCollectionInfo)set.ColoredPartOutfitCollections[0]!).PlainOutfitParts = [new(m_Studio.Wardrobe.Slot("hat"), null)];
        styles.RigOutfitCollections = [new(m_Studio.Body, set)];
        m_Studio.Open("");
        hats.Show(false);
        Assert.Equal((0, 0), (hats.Selected, hats.SelectedColor));
        hats.Turn(2);
        UntilSettled();
        hats.Choose(1);
        UntilSettled();
        Assert.Equal("blue", CrewCharacterDefinitionUtil.FindSlot(Creator.CharacterDefinition, "hat")!.Part!.Properties!["cloth"]);
    }

    [Fact]
    public void Whoever_stands_up_and_sits_down_again_has_a_chair_of_the_same_colour()
    {
        (ItemView chairs, ColoredMountSubcontroller styles) = m_Studio.AddStep<WheelchairStepController, ColoredMountSubcontroller>();
        ColoredPartOutfitCollectionSetInfo set = m_Studio.MakeStyles("seat", [""], "pink");
        set.ColoredPartOutfitCollections.AddRange(m_Studio.MakeStyles("seat", ["chair"], "pink", "blue").ColoredPartOutfitCollections);
        styles.RigOutfitCollections = [new(m_Studio.Body, set)];
        m_Studio.Open("hat:cap");
        chairs.Show(false);
        Assert.Equal(0, chairs.Selected);

        List<string> seats = [];
        void Add()
        {
            UntilSettled();
            CrewPartDefinition root = Assert.Single(Creator.CharacterDefinition.Parts!);
            seats.Add($"{Studio.Worn(Creator.CharacterPreview!)} {root.Properties?.GetValueOrDefault("cloth")}");
        }
        chairs.Choose(1);
        Add();
        chairs.Turn(1);
        Add();
        chairs.Choose(0);
        Add();
        chairs.Choose(1);
        Add();
        Assert.Equal(["chair body cap pink", "chair body cap blue", "body cap ", "chair body cap blue"], seats);
    }

    [Fact]
    public void Bodies_show_themselves_in_the_colours_of_the_character()
    {
        (ItemView bodies, BodySubcontroller subcontroller) = m_Studio.AddStep<BodyStepController, BodySubcontroller>();
        subcontroller.BodyOptions = [new(m_Studio.Giant, Hat("crown", m_Studio.Wardrobe)), new(m_Studio.Body, null)];
        m_Studio.Open("hat:cap");
        bodies.Show(false);
        Assert.Equal(1, bodies.Selected);
        bodies.RequestAll();
        UntilSettled();
        SceneObject?[] before = [.. bodies.Answers.Values];
        Creator.ApplyProperties(new() { ["skin"] = "brown" });
        UntilSettled();
        // Nothing in the list goes away, not even for a moment.
        Assert.Equal(before, bodies.Answers.Values);
        Assert.Equal(["giant crown", "body"], bodies.Answers.Values.Select(static thing => Studio.Worn(thing!.Transform)));
        Assert.All(bodies.Answers.Values, static thing => Assert.Equal("brown", thing!.Find<CrewCharacter>()!.Properties!["skin"]));
        bodies.Choose(0);
        UntilSettled();
        Assert.Equal("giant crown", Studio.Worn(Creator.CharacterPreview!));
        Assert.Equal(1 + bodies.Answers.Count, People);
    }

    [Fact]
    public void Processors_take_off_what_hides_an_option_and_the_wheelchair_too()
    {
        ItemView hairs = m_Studio.AddOutfitStep<HairStepController>("hair", "plait");
        SceneObject home = hairs.SceneObject.Parent!;
        SlotFilterPreviewProcessor filter = home.Add<SlotFilterPreviewProcessor>();
        (filter.SlotsToKeep, filter.SlotsToEmpty) = ([m_Studio.Wardrobe.Slot("hair"), m_Studio.Wardrobe.Slot("coat")], [m_Studio.Wardrobe.Slot("coat")]);
        home.Add<UnmountPreviewProcessor>();
        FixedPartPreviewProcessor fixedPart = home.Add<FixedPartPreviewProcessor>();
        fixedPart.SlotInfo = m_Studio.Wardrobe.Slot("coat");
        fixedPart.PartInfo = Studio.Info("cape");
        fixedPart.AddSlotIfMissing = true;
        CharacterPropertyPreviewProcessor skin = home.Add<CharacterPropertyPreviewProcessor>();
        (skin.CharacterProperty, skin.NewCrewResource) = (m_Studio.Wardrobe.Skin, Studio.Info("brown"));
        m_Studio.Open("hat:cap");
        Creator.ApplyMount("chair", "seat", null);
        UntilSettled();
        hairs.Show(false);
        hairs.RequestAll();
        UntilSettled();
        SceneObject option = hairs.Answers[0]!;
        Assert.Equal("body cape plait", Studio.Worn(option.Transform));
        Assert.Equal("brown", option.Find<CrewCharacter>()!.Properties!["skin"]);
        Assert.Equal("chair body cap", Studio.Worn(Creator.CharacterPreview!));
    }

    [Fact]
    public void A_voice_is_listed_for_its_body_and_can_be_tried()
    {
        (ItemView voices, VoiceSubcontroller subcontroller) = m_Studio.AddStep<VoiceStepController, VoiceSubcontroller>();
        FaceExpression yum = new(), yawn = new();
        SoundClip munch = SoundClip.FromSamples("munch", new float[441]);
        VoiceInfo low = new() { Identifier = "low", VoiceReplacements = [new(yum, [new(munch, 0.5f)])] }, high = new() { Identifier = "high" };
        SceneObject icon = SceneObject.OffStage("icon");
        subcontroller.VoiceProperty = new() { Identifier = "voice" };
        subcontroller.RigVoiceOptionConfigs = [new(m_Studio.Giant, [new(high, icon)], [yawn]), new(m_Studio.Body, [new(high, icon), new(low, icon)], [yum])];
        m_Studio.Open("hat:cap");
        Creator.ApplyProperties(new() { ["voice"] = "low" });
        voices.Show(false);
        voices.RequestAll();
        Assert.Equal((1, 2), (voices.Selected, voices.Answers.Count));
        Assert.Equal(new(munch, 0.5f), voices.GetVoiceSample!(1));
        Assert.All((int[])[0, 2, -1], index => Assert.Null(voices.GetVoiceSample!(index).AudioClip));
        voices.Choose(0);
        Assert.Equal("high", Creator.CharacterDefinition.Properties!["voice"]);
        Creator.ApplyCharacterRig("giant");
        UntilSettled();
        Assert.Single(voices.Details);
        TakeLog();
    }
}
