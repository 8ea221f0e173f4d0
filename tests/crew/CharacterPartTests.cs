/*
 * Checks the rules by which parts act on each other: hiding, watching, finding faces, bending
 * legs, mirroring, aligning and speaking. A test first adds the rule to a template in the
 * wardrobe, usually to the body, and only then lets Show build a character, because the character
 * gets copies of what the template holds at that time. Change then swaps clothes on the living
 * character, so that the rule has to follow. Wherever a rule refers to other components, the one
 * on the character must end up with the character's own, not with the template's.
 */
using DezoCrew.Content;
using DezoCrew.Identifiers;
using DezoCrew.Rigs;
using DezoCrew.Rigs.PostProcessors;
using DezoCrew.Rigs.Watchers;
using DezoPlayset.Core;
using DezoPlayset.Rigs;
using DezoPlayset.Rigs.Behaviours;
using static DezoCrew.Rigs.CrewCharacterFactory;

namespace Tests.Crew;

/// <summary>What parts do to each other: hats hide hair, heads bring faces, seats bend legs.</summary>
public sealed class CharacterPartTests : TestSession
{
    readonly Wardrobe m_Wardrobe;
    readonly CrewCharacterFactory m_Factory;

    public CharacterPartTests()
    {
        m_Wardrobe = new();
        m_Factory = m_Wardrobe.AddFactory();
    }

    /// <summary>
    /// This is the template, not the body of a character that was made. A component added here
    /// reaches only characters built afterwards.
    /// </summary>
    SceneObject Body => (SceneObject)m_Wardrobe.Things["body"];

    CrewSlot SlotOf(SceneObject part, string name) => part.FindAllBelow<CrewSlot>().First(slot => slot.Identifier == name);

    /// <summary>
    /// Doesn't wait, so the definition may only name things that are ready at once; otherwise made
    /// is still null and waking it fails.
    /// </summary>
    CrewCharacter Show(DezoCrew.CrewCharacterDefinition definition)
    {
        CrewCharacter? made = null;
        m_Factory.Assemble(definition, (_, character) => made = character);
        made!.SceneObject.IsActive = true;
        return made;
    }

    /// <summary>
    /// Passes no callback and gives the change three frames to take effect instead.
    /// </summary>
    void Change(CrewCharacter character, string clothes)
    {
        m_Factory.Retrofit(character, Wardrobe.Dressed(clothes), null);
        Tick(3);
    }

    [Fact]
    public void Hair_is_hidden_as_long_as_there_is_a_hat()
    {
        // The hat slot rules over the hair slot. The empty entry beside it has to be passed over.
        CrewExclusiveSlotManager rule = Body.Add<CrewExclusiveSlotManager>();
        (rule.PrimarySlot, rule.SecondarySlots) = (SlotOf(Body, "hat"), [SlotOf(Body, "hair"), null]);
        CrewCharacter character = Show(Wardrobe.Dressed("hair:plait hat:cap"));
        bool IsHairShown() => GetPart(character, "plait")!.SceneObject.IsActive;
        Assert.False(IsHairShown());
        Change(character, "hair:plait hat:crown");
        Assert.False(IsHairShown());
        // A hat counts only while it is active, not merely because its slot is filled. The hair
        // has to answer at once, without a frame in between.
        GetPart(character, "crown")!.SceneObject.IsActive = false;
        Assert.True(IsHairShown());
        GetPart(character, "crown")!.SceneObject.IsActive = true;
        Assert.False(IsHairShown());
        Change(character, "hair:plait");
        Assert.True(IsHairShown());
    }

    /// <summary>
    /// Inverting asks for an empty hat slot instead of a filled one, but the demand for a coat
    /// stays as it is. With both set, only "coat" fits: no hat, and a coat.
    /// </summary>
    [Theory]
    [InlineData(false, false, "hat coat+hat")]
    [InlineData(true, false, "- coat")]
    [InlineData(false, true, "coat+hat")]
    [InlineData(true, true, "coat")]
    public void A_watcher_shows_things_by_what_its_slots_hold(bool isInverted, bool needsCoat, string shownWith)
    {
        // The ribbon lies below the body, so each character gets its own, and the watcher there
        // has to switch that one.
        SceneObject ribbon = new("ribbon", Body);
        CrewSlotWatcher watcher = Body.Add<CrewSlotWatcher>();
        watcher.Slot = SlotOf(Body, "hat");
        watcher.TargetObjects = [ribbon];
        watcher.IsInverted = isInverted;
        watcher.RequiredFilledSlot = needsCoat ? SlotOf(Body, "coat") : null;
        CrewCharacter character = Show(Wardrobe.Dressed(""));
        // It hears of them even while it is off itself.
        character.FindBelow<CrewSlotWatcher>()!.IsEnabled = false;
        List<string> shown = [];
        // Goes through all four fillings of the two slots on one character, so the watcher must
        // follow parts that come as well as parts that go.
        foreach ((string name, string clothes) in (ReadOnlySpan<(string, string)>)[("-", ""), ("hat", "hat:cap"), ("coat+hat", "hat:cap coat:cape"), ("coat", "coat:cape")])
        {
            Change(character, clothes);
            if (character.SceneObject.FindChild("body/ribbon")!.IsActive)
                shown.Add(name);
        }
        Assert.Equal(shownWith.Split(' ').Order(), shown.Order());
    }

    [Fact]
    public void A_body_works_with_the_face_of_the_head_that_it_has_now()
    {
        // Each hat brings a face of its own, so the parent of a face tells which head it belongs
        // to.
        foreach (string head in (string[])["cap", "crown"])
            new SceneObject("face", (SceneObject)m_Wardrobe.Things[head]).Add<Face>();
        FaceBehaviour smile = Body.Add<FaceBehaviour>();
        FaceFactoryPostProcessor faces = Body.Add<FaceFactoryPostProcessor>();
        (faces.FaceBehaviours, faces.FaceSlot) = ([smile], SlotOf(Body, "hat"));
        CrewCharacter character = Show(Wardrobe.Dressed("hat:cap"));
        FaceBehaviour own = character.FindBelow<FaceBehaviour>()!;
        Assert.Equal("cap", own.Face!.SceneObject.Parent!.Name);
        // The body stays, and with it the same behaviour. Only its face must be exchanged, as the
        // old one goes with the cap.
        Change(character, "hat:crown");
        Assert.Equal("crown", own.Face!.SceneObject.Parent!.Name);
    }

    [Fact]
    public void Who_sits_in_a_part_stretches_the_legs()
    {
        SceneObject legs = new("Legs", Body);
        // One leg to the left, one in the middle and one to the right. The rule isn't told about
        // them and has to find them below the body.
        foreach (float x in (float[])[-0.5f, 0, 0.5f])
        {
            SceneObject leg = new("leg", legs);
            leg.Transform.LocalPosition = new(x, 0, 0);
            leg.Add<Rotatable>();
            leg.Add<RotationSpring>();
        }
        Body.Add<MountedRigPostProcessor>().LegTiltAngle = 30;
        DezoCrew.CrewCharacterDefinition seated = Wardrobe.Dressed("");
        DezoCrew.CrewCharacterDefinitionUtil.MountPart(seated, "body", "chair", "seat", null);
        static float[] Rests(CrewCharacter character) => [.. character.FindAllBelow<RotationSpring>().Select(static spring => spring.RestAngle)];
        // The rule is on the standing body as well, but bends nothing as long as that sits in no
        // other part.
        Assert.Equal([0, 0, 0], Rests(Show(Wardrobe.Dressed(""))));
        CrewCharacter sitting = Show(seated);
        // The sign follows the side: x = -0.5 turns to -30, while 0 and 0.5 turn to 30.
        Assert.Equal([-30, 30, 30], Rests(sitting));
        // A rest angle is only where the spring pulls to. Applied instantly, the legs themselves
        // have to be there without a single frame.
        sitting.FindBelow<MountedRigPostProcessor>()!.Apply(instant: true);
        Assert.Equal([-30, 30, 30], sitting.FindAllBelow<Rotatable>().Select(static leg => MathF.Round(leg.Degrees, 3)));
    }

    [Fact]
    public void One_sleeve_serves_for_both_sides()
    {
        SceneObject sleeve = m_Wardrobe.AddPart("sleeve"), cloth = new("cloth", sleeve);
        // Only slots on this list mirror the part, and only the named transforms are turned over.
        // Here the hat slot plays the right side.
        RightPartFlipper flipper = sleeve.Add<RightPartFlipper>();
        (flipper.RightSlots, flipper.Transforms) = (new SlotListInfo { Slots = [m_Wardrobe.Slot("hat")] }, [cloth.Transform]);
        CrewCharacter character = Show(Wardrobe.Dressed("coat:sleeve hat:sleeve"));
        // Measures where the cloth's own x axis points in the scene: 1 as it was made, -1 when
        // mirrored.
        float Button(string slot) => GetSlot(character, slot)!.ChildPart!.SceneObject.FindChild("cloth")!.Transform.ToSceneVector(Vector3.UnitX).X;
        Assert.Equal((1, -1), (Button("coat"), Button("hat")));
    }

    [Fact]
    public void A_point_of_a_part_can_be_what_lies_on_the_slot()
    {
        // The anchor on the slot stands off stage and serves to tell which kind to look for. The
        // feet are added first, so taking just any anchor of the body would pick the wrong one.
        SlotOf((SceneObject)m_Wardrobe.Things["chair"], "seat").AlignableAnchor = SceneObject.OffStage().Add<ButtAnchor>();
        new SceneObject("feet", Body).Add<FootAnchor>();
        SceneObject seat = new("seat", Body);
        seat.Transform.LocalPosition = new(0.25f, 0.75f, 0);
        seat.Add<ButtAnchor>();
        DezoCrew.CrewCharacterDefinition seated = Wardrobe.Dressed("");
        DezoCrew.CrewCharacterDefinitionUtil.MountPart(seated, "body", "chair", "seat", null);
        // The anchor lands on the seat at (1, 1), not the body's origin, which for an unturned
        // body of normal size comes to lie at (0.75, 0.25).
        Assert.Equal(new(1, 1), Show(seated).FindBelow<ButtAnchor>()!.Position);
    }

    [Fact]
    public void A_copy_speaks_with_its_own_voice_after_the_original_has_gone()
    {
        FaceExpression happy = new() { Name = "happy" }, calm = new() { Name = "calm" };
        // Registers the voice under its name, so that a property can find it by that. The volume
        // is what tells the voices apart later.
        VoiceInfo VoiceOf(string name, float volume)
        {
            VoiceInfo voice = new() { Name = name, Identifier = name, VoiceReplacements = [new(happy, [new(null, volume)])] };
            m_Wardrobe.Things[name] = voice;
            return voice;
        }
        CharacterPropertyIdentifierInfo kind = new() { Identifier = "voice" };
        VoiceCrewCharacterProperty property = m_Factory.BaseCharacterTemplate!.Add<VoiceCrewCharacterProperty>();
        (property.PropertyIdentifier, property.Voice) = (kind, VoiceOf("low", 0.25f));
        VoiceOf("high", 0.75f);
        // "happy" is used in two places, second in the list and as the hungry look, and both have
        // to receive the same replacement.
        FaceBehaviour faces = Body.Add<FaceBehaviour>();
        LookBehaviour looks = Body.Add<LookBehaviour>();
        (faces.Expressions, looks.HungryExpression) = ([calm, happy], happy);
        VoiceApplier applier = Body.Add<VoiceApplier>();
        applier.VoicePropertyIdentifier = kind;
        applier.FaceBehaviours = [faces];
        applier.LookBehaviours = [looks];

        CrewCharacter original = Show(Wardrobe.Dressed(""));
        static FaceExpression HappyOf(CrewCharacter character) => character.FindBelow<FaceBehaviour>()!.Expressions[1]!;
        FaceExpression first = HappyOf(original);
        // Asleep until long after the original has gone.
        CrewCharacter copy = original.CopyOffStage();
        original.SceneObject.Destroy();
        Tick(2);
        Assert.True(first.IsGone);
        // The copy wakes only here, when the original's replacement is already gone. It has to
        // have one of its own, or it would hold on to something destroyed.
        Scene.Active.Add(copy.SceneObject);
        FaceExpression own = HappyOf(copy);
        Assert.Equal((false, 0.25f, "happy (Replacement)"), (own.IsGone, own.Voiceovers[0].Volume, own.Name));
        Assert.Same(own, copy.FindBelow<LookBehaviour>()!.HungryExpression);
        copy.Find<VoiceCrewCharacterProperty>()!.ApplyProperties(new() { ["voice"] = "high" }, null);
        // Another voice changes the voiceovers within the same replacement, so whoever refers to
        // it needn't be told.
        Assert.Equal((own, 0.75f), (HappyOf(copy), own.Voiceovers[0].Volume));
        Assert.Same(calm, copy.FindBelow<FaceBehaviour>()!.Expressions[0]);
        // The shared expression itself must stay untouched, since other characters start from it.
        Assert.Empty(happy.Voiceovers);
    }
}
