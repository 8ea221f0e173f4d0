/*
 * Takes the factory's jobs through their whole life: building, changing, being replaced, being
 * cancelled, and ending with their factory or their scene. Definitions come from short texts such
 * as "hair:plait:brown", which name a slot, a part and, if wanted, the colour of its cloth. A skin
 * that arrives late holds a job open over several frames, and ActiveAssemblyRoots shows which jobs
 * are open. The helpers Assemble and Change wait for the callback, while tests about what happens
 * within a call or a frame use the factory directly.
 */
using DezoCrew;
using DezoCrew.Rigs;
using DezoPlayset.Rigs;
using static DezoCrew.Rigs.CrewCharacterFactory;

namespace Tests.Crew;

public sealed class CharacterFactoryTests : TestSession
{
    readonly Wardrobe m_Wardrobe;
    readonly CrewCharacterFactory m_Factory;

    public CharacterFactoryTests()
    {
        m_Wardrobe = new();
        m_Factory = m_Wardrobe.AddFactory();
    }

    /// <summary>
    /// Waits until the factory hands the character over, then wakes it, as it arrives asleep.
    /// </summary>
    CrewCharacter Assemble(CrewCharacterDefinition definition, bool isAwake = true)
    {
        CrewCharacter? made = null;
        m_Factory.Assemble(definition, (_, character) => made = character);
        Until("the character is assembled", () => made is not null);
        made!.SceneObject.IsActive = isAwake;
        return made;
    }

    /// <summary>
    /// Returns only after the callback, so whatever follows sees the new parts. The character stays
    /// the same object.
    /// </summary>
    void Change(CrewCharacter character, CrewCharacterDefinition definition)
    {
        bool isChanged = false;
        m_Factory.Retrofit(character, definition, (_, _) => isChanged = true);
        Until("the character is changed", () => isChanged);
    }

    /// <summary>
    /// Sleeping parts are listed too. The order is that of the slots on the body, not of the text:
    /// "hat:cap hair:plait" gives "body plait cap".
    /// </summary>
    static string Worn(CrewCharacter character) => string.Join(' ', character.FindAllBelow<CrewPart>(includeInactive: true).Select(static part => part.Identifier));

    [Fact]
    public void A_character_whose_parts_are_there_is_complete_at_once_and_sleeps()
    {
        CrewCharacterDefinition definition = Wardrobe.Dressed("hat:cap hair:plait coat:");
        List<string> told = [];
        // No frame passes before the check, so the handle and then the character must both come
        // within the call. The handle joins the factory's instance number to the number of the
        // job.
        m_Factory.Assemble(definition, handle => told.Add(handle), (_, character) => told.Add($"{character.Name}: {Worn(character)}"));
        Assert.Equal([$"{m_Factory.InstanceNumber}_1", "CrewCharacter-v1: body plait cap"], told);
        Assert.Empty(m_Factory.ActiveAssemblyRoots);
        CrewCharacter made = Scene.FindAnywhere<CrewCharacter>(includeInactive: true)!;
        Assert.False(made.SceneObject.IsActive);
        Assert.Same(definition.Properties, made.Properties);
        made.SceneObject.IsActive = true;
        // Reading the definition back keeps the empty coat slot, and names blue for cloth that was
        // given no colour.
        CrewCharacterDefinition again = CrewCharacterSerializer.Serialize(made);
        Assert.Equal(["coat", "hair:plait:blue", "hat:cap:blue"], again.Parts![0].Slots!.Select(static slot =>
            slot.Part is { } part ? $"{slot.Identifier}:{part.Identifier}:{part.Properties!["cloth"]}" : slot.Identifier));
        Assert.Equal("pink", again.Properties!["skin"]);
    }

    [Fact]
    public void What_nobody_knows_is_left_out_and_told()
    {
        // An unknown slot drops its part as well, so the cape isn't mentioned. An unknown part is
        // told twice, and the cap after it is put on all the same.
        Assert.Equal("body cap", Worn(Assemble(Wardrobe.Dressed("tail:cape hair:wig hat:cap"))));
        Assert.Equal(["Slot not found.  Part:body, Slot:tail", "Part prefab not found.  Part:wig", "No part prefab found for partId:wig"], TakeLog());
    }

    /// <summary>
    /// A list that is null limits nothing. The second row names the hat in both lists and still
    /// gets the cap, so being allowed outweighs being ignored. The body is there in all three.
    /// </summary>
    [Theory]
    [InlineData(null, null, "body plait cap")]
    [InlineData("hat", "hat", "body cap")]
    [InlineData(null, "hat", "body plait")]
    public void Slots_can_be_allowed_or_ignored(string? allowed, string? ignored, string expected)
    {
        string worn = "";
        m_Factory.Assemble(new()
        {
            Definition = Wardrobe.Dressed("hat:cap hair:plait"),
            Assembled = (_, character) => worn = Worn(character),
            SlotsToAllow = allowed is null ? null : [allowed],
            SlotsToIgnore = ignored is null ? null : [ignored],
        });
        Assert.Equal(expected, worn);
    }

    [Fact]
    public void Whoever_changes_clothes_keeps_all_other_parts()
    {
        CrewCharacter character = Assemble(Wardrobe.Dressed("hat:cap hair:plait coat:cape"));
        CrewPart body = GetPart(character, "body")!, hair = GetPart(character, "plait")!, cap = GetPart(character, "cap")!;
        // Cap and crown differ, so the cap is replaced; the coat is no longer named, so the cape
        // goes. Body and plait are named again and have to remain the same objects, with only the
        // cloth of the plait turning brown.
        Change(character, Wardrobe.Dressed("hat:crown hair:plait:brown"));
        Assert.Equal("body plait crown", Worn(character));
        Assert.Same(body, GetPart(character, "body"));
        Assert.Same(hair, GetPart(character, "plait"));
        Assert.True(cap.IsGone);
        Assert.Equal(new(0.5f, 0.3f, 0.2f), Wardrobe.Shown(hair, Wardrobe.ClothKey));

        // Into a wheelchair: another root, and the body anew in its seat.
        CrewCharacterDefinition seated = Wardrobe.Dressed("hat:crown");
        // The chair takes the body into its seat and so becomes the root part.
        CrewCharacterDefinitionUtil.MountPart(seated, "body", "chair", "seat", null);
        Change(character, seated);
        Assert.Equal("chair body crown", Worn(character));
        Assert.Equal("chair", Assert.Single(GetRootParts(character)).Identifier);
        Assert.Equal(new(1, 1), GetPart(character, "body")!.Transform.Position.AsVector2());
    }

    [Fact]
    public void In_the_frame_of_the_change_nobody_finds_the_old_hat_any_more()
    {
        CrewCharacter character = Assemble(Wardrobe.Dressed("hat:cap"));
        CrewSlot slot = GetSlot(character, "hat")!;
        // No frame passes before the checks. An old hat that was only waiting to be destroyed
        // would still turn up in the slot, in the search or in the copy.
        m_Factory.Retrofit(character, Wardrobe.Dressed("hat:crown"), null);
        Assert.Equal("crown", slot.ChildPart!.Identifier);
        Assert.Null(GetPart(character, "cap"));
        Assert.Equal("body crown", Worn(character.Copy()));
    }

    [Fact]
    public void A_hat_put_on_a_nodding_head_sits_straight_once_the_head_is_still()
    {
        CrewCharacter character = Assemble(Wardrobe.Dressed("hat:cap"));
        character.Transform.LocalScale = new(0.5f, 0.5f, 1);
        MoveableDock head = character.FindBelow<MoveableDock>()!;
        // Updates the dock by hand, so that what sits on it follows at once and not in a later
        // frame.
        void Nod(float degrees)
        {
            head.Transform.LocalAngles = new(0, 0, degrees);
            head.UpdateDock();
        }
        // The crown is put on while the head is tilted by 20 degrees. If it were set upright in
        // the scene instead of in its slot, it would be tilted the other way once the head is back
        // at 0.
        Nod(20);
        Change(character, Wardrobe.Dressed("hat:crown"));
        Nod(0);
        Transform crown = GetPart(character, "crown")!.Transform;
        Assert.Equal(0, Vector2.Distance(new(0, 1.5f), crown.Position.AsVector2()), 0.0005f);
        Assert.Equal((0, 0.5f), (crown.Angles.Z, crown.Scale.X), (expected, actual) => MathF.Abs(expected.Item1 - actual.Item1) < 0.01f && MathF.Abs(expected.Item2 - actual.Item2) < 0.001f);
    }

    [Fact]
    public void A_later_request_takes_the_place_of_the_one_before()
    {
        string? running = null;
        List<string> arrived = [];
        // Hands over the handle of the request before, which is null the first time, and keeps the
        // new one as soon as it is assigned.
        void Request(string clothes, string skin) => m_Factory.Assemble(new()
        {
            Definition = Wardrobe.Dressed(clothes, skin),
            PreviousHandle = running,
            ShouldDestroyPreviousHandle = true,
            HandleAssigned = handle => running = handle,
            Assembled = (_, character) => arrived.Add(Worn(character)),
        });
        Request("hat:cap", Wardrobe.LateRed);
        Assert.Single(m_Factory.ActiveAssemblyRoots);
        // The late red still holds the first job open. The second request ends it within the call,
        // yet its own character arrives only in a later frame.
        Request("hat:crown", "pink");
        Assert.Empty(m_Factory.ActiveAssemblyRoots);
        Assert.Empty(arrived);
        Tick(30);
        Assert.Equal(["body crown"], arrived);
        Assert.Single(Scene.FindAllAnywhere<CrewCharacter>(includeInactive: true));

        // What is complete belongs to whoever asked for it.
        m_Factory.Cancel(running, destroy: true);
        Tick();
        Assert.Single(Scene.FindAllAnywhere<CrewCharacter>(includeInactive: true));
    }

    [Fact]
    public void Cancelled_as_soon_as_it_has_a_handle_nothing_is_built()
    {
        // The handle is given out before anything is built, so a cancel from within that callback
        // has to leave no character behind, not even a sleeping one.
        m_Factory.Assemble(Wardrobe.Dressed("hat:cap"), handle => m_Factory.Cancel(handle, destroy: true), (_, _) => Assert.Fail("It was cancelled."));
        Tick(3);
        Assert.Null(Scene.FindAnywhere<CrewCharacter>(includeInactive: true));
    }

    [Fact]
    public void A_factory_that_goes_off_stops_its_own_jobs_only()
    {
        CrewCharacterFactory other = m_Wardrobe.AddFactory();
        CrewCharacter living = Assemble(Wardrobe.Dressed("hat:cap"));
        int arrived = 0;
        // The late skin keeps all three jobs open until the factory goes off. The half-built
        // character of the first job is then destroyed, but the living one that was only being
        // changed stays.
        m_Factory.Assemble(Wardrobe.Dressed("", Wardrobe.LateRed), (_, _) => Assert.Fail("Its factory is off."));
        m_Factory.Retrofit(living, Wardrobe.Dressed("", Wardrobe.LateRed), (_, _) => Assert.Fail("Its factory is off."));
        other.Assemble(Wardrobe.Dressed("hat:crown", Wardrobe.LateRed), (_, _) => arrived++);
        m_Factory.IsEnabled = false;
        Tick(30);
        Assert.Equal(1, arrived);
        Assert.False(living.IsGone);
        // These are the living one and the one from the other factory.
        Assert.Equal(2, Scene.FindAllAnywhere<CrewCharacter>(includeInactive: true).Length);
    }

    [Fact]
    public void A_character_that_goes_with_its_scene_while_it_is_built_ends_the_job_quietly()
    {
        m_Factory.Assemble(Wardrobe.Dressed("hat:cap", Wardrobe.LateRed), (_, _) => Assert.Fail("It is gone."));
        // Destroys the unfinished character from outside. The factory has to notice, drop the job
        // from its list and call nobody.
        m_Factory.ActiveAssemblyRoots.Values.Single().Destroy();
        Tick(30);
        Assert.Empty(m_Factory.ActiveAssemblyRoots);
    }
}
