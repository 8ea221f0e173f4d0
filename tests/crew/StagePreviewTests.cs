/*
 * Tests the manners of the character in the preview with a small studio instead of the packed
 * game. The constructor equips the wardrobe's "body", from which the characters are made, so each
 * copy has its own Ears to count the reactions asked of it. The test then opens the room, asks
 * early and late, and changes the skin to get another copy.
 */
using DezoCore.Depth;
using DezoCrew.Creator.Views.Controls;
using DezoCrew.Rigs;
using DezoPlayset.Rigs.Behaviours;

namespace Tests.Crew;

/// <summary>Whoever stands before the mirror is another copy after each change.</summary>
public sealed class StagePreviewTests : TestSession
{
    readonly Studio m_Studio;
    readonly CharacterPreview m_Preview;
    readonly CharacterPreviewBehaviour m_Manners;

    public StagePreviewTests()
    {
        m_Studio = new();
        SceneObject body = (SceneObject)m_Studio.Wardrobe.Things["body"];
        body.Add<CrewBehaviourCatalog>().RigBehaviourDriver = body.Add<RigBehaviourDriver>();
        body.Add<Ears>();
        SceneObject stage = new("stage", m_Studio.Room);
        m_Preview = stage.Add<CharacterPreview>();
        m_Preview.Layer = new SceneObject("place", stage).Add<Layer>();
        m_Manners = m_Preview.Behaviours = stage.Add<CharacterPreviewBehaviour>();
        (m_Manners.GrabReactor, m_Manners.ReactionProbability) = (stage.Add<GrabReactor>(), 1);
    }

    /// <summary>
    /// Asks the copy that is there now. A new one starts from 0, so the number never includes what
    /// an earlier copy heard.
    /// </summary>
    int Heard => m_Preview.PreviewCharacter!.FindBelow<Ears>()!.Heard;

    [Fact]
    public void It_answers_however_early_it_was_asked_and_greets_after_a_change()
    {
        m_Studio.Room.IsActive = true;
        Tick();
        // Nobody is there yet: the call must do no harm, and it isn't made up for later, as the 0
        // below shows.
        m_Manners.React();
        m_Studio.Open("hat:cap");
        Until("somebody is there", () => m_Preview.PreviewCharacter is not null);
        Assert.Equal(0, Heard);
        m_Manners.React();
        Assert.Equal(1, Heard);

        CrewCharacter before = m_Preview.PreviewCharacter!;
        m_Studio.Creator.ApplyProperties(new() { ["skin"] = "brown" });
        Until("another copy is there", () => m_Preview.PreviewCharacter is { } now && now != before);
        // This 1 is the greeting of the new copy, which nobody asked for here.
        Assert.Equal(1, Heard);
        // The former copy must be gone, not just hidden, so inactive ones are counted too.
        Assert.Single(m_Preview.FindAllBelow<CrewCharacter>(includeInactive: true));
    }
}

/// <summary>Counts how often it was asked for a reaction.</summary>
public sealed class Ears : Component, IRigBehaviourMessageReceiver
{
    public int Heard { get; private set; }

    public void ReceiveMessage(RigBehaviourMessage message) => Heard += message is TriggerBodyReactionMessage ? 1 : 0;
}
