/*
 * Saves five friends, opens the packed game at its friends page and checks how they move, sit and
 * sound, first in their cabins and then before the mirror. The constructor does the part that the
 * tests share and leaves the cabins in m_Cabins, where the tests take cabin n for the friend saved
 * under n: 0 is round, 1 is tall in a wheelchair, 2 is tall, 3 is small, and 4 is an empty
 * definition. GoIn leads on from a cabin to the dressing room. There each change brings another
 * copy of the friend, so a copy or its moods must be fetched anew after a change.
 */
using DezoAudio;
using DezoCrew;
using DezoCrew.Creator;
using DezoCrew.Creator.Outfits;
using DezoCrew.Creator.Views.Controls;
using DezoCrew.Home;
using DezoCrew.Rigs;
using DezoCrew.Storage;
using DezoPlayset.Rigs.Behaviours;
using PaperTheatre;
using Tests.AppShell;

namespace Tests.Crew;

/// <summary>Friends at home and before the mirror: each body, and one in a wheelchair. Nobody knows who moves into the last cabin.</summary>
public sealed class LivelyFriendsTests : PackedGame
{
    /// <summary>What is worn by whoever sits in a wheelchair, by the slots.</summary>
    static readonly Dictionary<string, string> s_Clothes = new()
    {
        ["sleeve-left"] = "outfit-raincoat-tall-sleeve-left", ["cuff-right"] = "outfit-raincoat-tall-cuff", ["shin-left"] = "outfit-raincoat-tall-shin", ["shin-right"] = "outfit-raincoat-tall-shin",
    };

    readonly Cabin[] m_Cabins;

    /// <summary>
    /// Everything is saved before the title is opened, so that home finds the friends when it is
    /// built.
    /// </summary>
    public LivelyFriendsTests()
    {
        CrewCharacterDefinition[] friends = [GuestTests.Make("round"), GuestTests.Make("tall", wheelchair: "wheelchair-sun"), GuestTests.Make("tall"), GuestTests.Make("small"), new()];
        // The clothes go on the part "body-tall" of the wheelchair friend, which must exist and
        // have a list of slots already.
        CrewCharacterDefinitionUtil.FindPart(friends[1], "body-tall")!.Slots!
            .AddRange(s_Clothes.Select(static worn => new CrewCharacterDefinition.CrewSlotDefinition { Identifier = worn.Key, Part = new() { Identifier = worn.Value } }));
        foreach ((int index, CrewCharacterDefinition friend) in friends.Index())
            CrewCharacterStorage.Save(new(index, friend), null);
        UntilTitle(limit: 5);
        Beginning.OpenTitle("friends");
        Until("home is there", static () => Current is CrewHomeSceneController && Navigator.IsReady);
        m_Cabins = Current!.FindAllBelow<Cabin>();
    }

    [Fact]
    public void Whoever_looks_out_waves_and_is_alive()
    {
        // The fifth cabin is left out because nobody lives there who could look out.
        foreach (Cabin cabin in m_Cabins[..4])
        {
            cabin.LookOut();
            Until("it waves", () => cabin.Friend!.FindAllBelow<RaisedArm>().Any(static arm => arm.IsRaised), limit: 2);
        }
        Tick(180);
        foreach (Cabin cabin in m_Cabins[..4])
            Joints.AssertAlive(cabin.Friend!, () => Tick());
    }

    [Fact]
    public void Whoever_sits_has_the_sleeves_on_the_arms_and_the_shoes_on_the_feet()
    {
        m_Cabins[1].LookOut();
        Tick(60);
        // The body has other slots too; only those named in s_Clothes are measured.
        CrewSlot[] worn = [.. m_Cabins[1].Friend!.FindAllBelow<CrewSlot>().Where(static slot => s_Clothes.ContainsKey(slot.Identifier!))];
        // The count comes first, because Assert.All would also pass for an empty array.
        Assert.Equal(s_Clothes.Count, worn.Length);
        // Depth is set to zero on both sides, so a part may lie before or behind its dock but not
        // more than 0.01 beside it.
        Assert.All(worn, static slot => Assert.InRange(Vector3.Distance(slot.ChildPart!.Transform.Position with { Z = 0 }, slot.Dock!.Transform.Position with { Z = 0 }), 0, 0.01f));
    }

    [Fact]
    public void They_hum_to_the_end_whatever_else_is_heard()
    {
        foreach (Cabin cabin in m_Cabins[..4])
            cabin.LookOut();
        Tick(120);
        using SoundsCutShort cut = new(Session);
        foreach (Cabin cabin in m_Cabins[..4])
            cabin.Hum();
        // Tick(4) stands in the loop's step, so the six curtain sounds begin four ticks apart
        // while the humming goes on.
        for (int i = 0; i < 6; i++, Tick(4))
            AudioManager.Instance!.Play(m_Cabins[0].CurtainSound);
        Tick(300);
        // Other sounds may be cut short here; only a clip with "-hum" in its name fails the test.
        Assert.DoesNotContain(cut.All, static sound => sound.Contains("-hum"));
    }

    [Fact]
    public void Where_nobody_is_to_be_seen_somebody_could_live()
    {
        Cabin cabin = m_Cabins[4];
        // An empty definition counts as nobody, yet the cabin is open and shows its invitation.
        Assert.Equal((false, true, true), (cabin.IsInhabited, cabin.IsOpen, cabin.Invitation!.IsActiveInTree));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Before_the_mirror_it_is_alive_and_a_new_hat_makes_it_wobble(int index)
    {
        CharacterPreview preview = GoIn(m_Cabins[index]);
        Joints.AssertAlive(preview.PreviewCharacter!, () => Tick());
        Tick(180);

        CharacterCreatorController creator = Current!.FindBelow<CharacterCreatorController>()!;
        CrewSlot hat = preview.PreviewCharacter!.FindAllBelow<CrewSlot>(includeInactive: true).First(static slot => slot.Identifier == "hat");
        // Makes a change, waits for the copy that it brings and measures how far that one turns
        // within 30 ticks.
        float Change(Action change)
        {
            // Has to be remembered before the change, or the wait would be content with the old
            // copy.
            CrewCharacter before = preview.PreviewCharacter!;
            change();
            Until("another copy is there", () => preview.PreviewCharacter is { } now && now != before);
            return Joints.TurnsOf(preview.PreviewCharacter!, 30, () => Tick());
        }
        // It greets once, and when it has laughed, not for a while.
        Change(() => creator.ApplyProperties(new() { ["skin"] = "skin-rosy" }));
        Tick(100);
        float colour = Change(() => creator.ApplyProperties(new() { ["skin"] = "skin-gold" }));
        float worn = Change(() => creator.ApplyOutfit(new OutfitInfo { Name = "hat", PlainOutfitParts = [new(hat.SlotIdentifierInfo, Studio.Info("hat-sun"))] }));
        // The hat must turn it more than three times as far as the colour: with 2° for the colour,
        // 6° would fail and 7° pass.
        Assert.True(colour * 3 < worn, $"It turns by {colour}° after a new colour and by {worn}° after a new hat.");

        // After a rest it has forgotten neither.
        CrewBehaviourCatalog moods = preview.PreviewCharacter!.FindBelow<CrewBehaviourCatalog>()!;
        Assert.DoesNotContain(moods.BodyReaction, moods.Idle!.Behaviours);
        // Single fails without a FaceBehaviour and also with a second one.
        Assert.Single(moods.Idle.Behaviours, static behaviour => behaviour is FaceBehaviour);
    }

    /// <summary>A wheel that is turned brings another copy at every notch.</summary>
    [Fact]
    public void It_laughs_to_the_end_whatever_is_changed_meanwhile()
    {
        CharacterPreview preview = GoIn(m_Cabins[0]);
        CharacterCreatorController creator = Current!.FindBelow<CharacterCreatorController>()!;
        List<SoundSource> voices = [];
        // Listens only after GoIn has let the greeting pass. Clips without "voice-" in their name
        // add an empty list, which is nothing.
        Session.Sound.Began += sound => voices.AddRange(sound.Clip!.Name.Contains("voice-") ? [sound] : []);
        preview.React();
        foreach (string skin in (string[])["skin-rosy", "skin-gold", "skin-honey"])
        {
            CrewCharacter before = preview.PreviewCharacter!;
            creator.ApplyProperties(new() { ["skin"] = skin });
            // The short limit keeps the changes close together, so that they fall into one laugh.
            Until("another copy is there", () => preview.PreviewCharacter is { } now && now != before, limit: 0.2f);
            CrewBehaviourCatalog moods = Moods();
            // Single throws as soon as a second voice has begun, so the new copy has to go on with
            // the laugh of the last one instead of starting its own.
            Assert.Equal((moods.FaceReaction, true), (moods.RigBehaviourDriver!.Behaviour, voices.Single().IsPlaying));
        }
        Until("it rests again", () => Moods() is { } moods && moods.RigBehaviourDriver!.Behaviour == moods.Idle, limit: 2);
        Assert.Single(voices);

        // Looks at whichever copy is there at the moment of the call; moods kept from before a
        // change would belong to the old one.
        CrewBehaviourCatalog Moods() => preview.PreviewCharacter!.FindBelow<CrewBehaviourCatalog>()!;
    }

    /// <summary>
    /// Returns only when the friend has stood before the mirror for 240 ticks, so the tests start
    /// from one that has settled.
    /// </summary>
    CharacterPreview GoIn(Cabin cabin)
    {
        cabin.LookOut();
        Tick(30);
        Tap(cabin.Name);
        Until("the dressing room is there", static () => Current is CharacterCreatorSceneController && Navigator.IsReady);
        CharacterPreview preview = Current!.FindBelow<CharacterPreview>()!;
        Until("the friend is there", () => preview.PreviewCharacter is not null);
        Tick(240);
        return preview;
    }
}
