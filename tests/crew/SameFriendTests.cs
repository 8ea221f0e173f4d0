/*
 * Follows one friend through the whole packed game and checks in each place that its skin and
 * voice are the chosen ones: at home, before the mirror, at home again after a change, and in the
 * meadow. AssertAtHome and AssertSame do the comparing, and both let the friend speak through
 * AssertHeard. That one reads m_Voices, which the test fills with the names of the voice clips
 * from the moment the title is there.
 */
using DezoCrew;
using DezoCrew.Content;
using DezoCrew.Creator;
using DezoCrew.Creator.Views.Controls;
using DezoCrew.Home;
using DezoCrew.Rigs;
using DezoCrew.Storage;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs.Behaviours;
using PaperTheatre;
using Tests.AppShell;

namespace Tests.Crew;

/// <summary>A friend is the same wherever a child meets it.</summary>
public sealed class SameFriendTests : PackedGame
{
    readonly List<string> m_Voices = [];

    [Fact]
    public void It_looks_and_speaks_as_it_was_made_at_home_before_the_mirror_and_in_a_playset()
    {
        CrewCharacterDefinition made = GuestTests.Make("round");
        made.Properties = new() { ["skin"] = "skin-night", ["voice"] = "voice-deep" };
        CrewCharacterStorage.Save(new(0, made), null);
        UntilTitle(limit: 5);
        Session.Sound.Began += sound => m_Voices.AddRange(sound.Clip!.Name.StartsWith("voice-", StringComparison.Ordinal) ? [sound.Clip.Name] : []);
        Beginning.OpenTitle("friends");
        AssertAtHome("skin-night", "voice-deep");

        Tap("cabin-sun");
        Until("the dressing room is there", static () => Current is CharacterCreatorSceneController && Navigator.IsReady);
        CharacterPreview preview = Current!.FindBelow<CharacterPreview>()!;
        Until("the friend is there", () => preview.PreviewCharacter is not null);
        AssertSame(preview.PreviewCharacter!, "skin-night", "voice-deep");
        // Both properties change to values that differ from the saved ones, so the later checks
        // can't pass with what was there before.
        Current!.FindBelow<CharacterCreatorController>()!.ApplyProperties(new() { ["skin"] = "skin-pale", ["voice"] = "voice-squeaky" });
        Tick(60);
        AssertSame(preview.PreviewCharacter!, "skin-pale", "voice-squeaky");
        // Nothing is saved here by hand: leaving the creator has to be enough for home and the
        // meadow to show the change.
        CrewProjectConfig.ExitCreator!();
        AssertAtHome("skin-pale", "voice-squeaky");

        Navigator.NavigateToProject();
        UntilTitle(limit: 5);
        Beginning.OpenTitle("meadow");
        Until("the meadow is there", static () => Current is { Name: "meadow" } && Navigator.IsReady);
        // In the playset the friend is looked up as a piece; its number 00 goes with place 0,
        // where it was saved.
        AssertSame(Scene.FindAllAnywhere<Piece>().Single(static piece => piece.SKU == "DezoCrew.Pieces.CrewMember00"), "skin-pale", "voice-squeaky");
    }

    void AssertAtHome(string skin, string voice)
    {
        Until("home is there", static () => Current is CrewHomeSceneController && Navigator.IsReady);
        Cabin cabin = Current!.FindBelow<Cabin>()!;
        // Through the curtain, and then without words.
        AssertHeard(voice, cabin.Answer);
        cabin.LookOut();
        Until("it has looked out", () => cabin.Friend!.SceneObject.IsActiveInTree);
        AssertHeard(voice, cabin.Hum);
        AssertSame(cabin.Friend!, skin, voice);
    }

    /// <summary>
    /// Takes any component, since the friend is a character at home and a piece in the meadow.
    /// </summary>
    void AssertSame(Component friend, string skin, string voice)
    {
        ColorSwatchApplier dye = friend.FindAllBelow<ColorSwatchApplier>().First(static dye => dye.ColorSwatchPropertyIdentifier!.Identifier == "skin");
        PropertyBlock look = new();
        dye.Renderers[0]!.GetProperties(look);
        // The colour is read from what the renderer really gets, not from the definition. The
        // swatch's first colour lies at index 1 of "_Colors".
        Assert.Equal(CrewAssetCatalog.LoadSync<ColorSwatchInfo>(skin)!.Colors[0], (Color)look.GetVectors(ShaderProperty.Id("_Colors"))[1]);
        // Until it has said hello.
        Tick(150);
        AssertHeard(voice, () => friend.FindBelow<RigBehaviourDriver>()!.DispatchMessage(new TriggerFaceReactionMessage()));
    }

    void AssertHeard(string voice, Action speak)
    {
        // Forgets earlier voices, so only those count that begin within 30 ticks of the call.
        m_Voices.Clear();
        speak();
        Tick(30);
        // Assert.All is content with an empty list, so silence has to be ruled out first.
        Assert.NotEmpty(m_Voices);
        Assert.All(m_Voices, heard => Assert.StartsWith(voice, heard));
    }
}
