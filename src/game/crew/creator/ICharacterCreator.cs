using DezoCrew.Creator.Outfits;
using DezoCrew.Creator.Views;
using DezoCrew.Rigs;
using DezoUtils;
using static DezoCrew.CrewCharacterDefinition;

namespace DezoCrew.Creator;

/// <summary>
/// The character that a child is making. Each edit is told before and after the definition changes, within the call; the
/// preview follows some frames later, and only for the latest of several edits.
/// </summary>
public interface ICharacterCreator
{
    event Action<CrewCharacterDefinition>? DidStartNewCharacter;

    /// <summary>The preview looks like the definition now. It may still be the same object.</summary>
    event Action<CrewCharacter>? CharacterPreviewGenerated;

    /// <summary>Raised with the identifier of the new body, before the character gets it.</summary>
    event Action<CrewCharacterDefinition, string>? WillApplyRig;
    event Action<CrewCharacterDefinition, string>? DidApplyRig;
    event Action<CrewCharacterDefinition, IOutfit>? WillApplyOutfit;
    event Action<CrewCharacterDefinition, IOutfit>? DidApplyOutfit;
    event Action<CrewCharacterDefinition, Dictionary<string, string?>>? WillApplyProperties;
    event Action<CrewCharacterDefinition, Dictionary<string, string?>>? DidApplyProperties;

    /// <summary>Raised with the identifier of what the character is about to sit in, if anything.</summary>
    event Action<CrewCharacterDefinition, string?>? WillApplyMount;
    event Action<CrewCharacterDefinition, string?>? DidApplyMount;

    CrewCharacterFactory? CharacterFactory { get; }

    /// <summary>The character that is being edited; somebody new when there is none yet.</summary>
    CrewCharacterDefinition CharacterDefinition { get; }

    ICharacterCreatorView? View { get; }

    /// <summary>What the character looks like, once it has first been assembled. It is asleep for good: whoever shows it shows a copy.</summary>
    CrewCharacter? CharacterPreview { get; }

    /// <summary>The filter that decides which outfits the steps offer.</summary>
    IOutfitFilter? OutfitFilter { get; }

    CreatorSessionDetail SessionDetail { get; }

    void CreateNewCharacter(Action<CrewCharacterDefinition>? readyToEdit);

    /// <summary>Begins anew with that character, or with somebody new. The answer comes once, with the first preview.</summary>
    void EditCharacter(CrewCharacterDefinition? definition, Action<CrewCharacterDefinition>? readyToEdit);

    void ApplyOutfit(IOutfit? outfit);
    void ApplyProperties(Dictionary<string, string?>? properties);

    /// <summary>Gives the character another body, and of everything it wears what fits that one.</summary>
    void ApplyCharacterRig(string? rigId);

    /// <summary>Seats the character in something such as a wheelchair or, without a part, in nothing.</summary>
    void ApplyMount(string? partId, string? slotId, Dictionary<string, string?>? properties);

    /// <summary>Finds the body in a definition: a root, or what sits in a wheelchair.</summary>
    CrewPartDefinition? GetCharacterPart(CrewCharacterDefinition? definition);

    bool IsCharacterRigPart(string? partId);
}

/// <summary>When the current visit to the creator and the one before it began; what was released in between is new.</summary>
public readonly record struct CreatorSessionDetail(DateTime PreviousSessionDateTime, DateTime SessionDateTime)
{
    public bool IsNew(IOutfit? outfit) => OutfitUtil.IsNew(outfit, PreviousSessionDateTime, SessionDateTime);

    public override string ToString() => $"[CreatorSession] {DateTimeUtil.ToString(SessionDateTime)} (Previous: {DateTimeUtil.ToString(PreviousSessionDateTime)})";
}

/// <summary>What a view is told of an option.</summary>
public record struct CreatorOptionDetail(bool IsNew);

public static class CreatorOptionDetailUtil
{
    public static void ClearIsNew(CreatorOptionDetail[]? optionDetails)
    {
        foreach (ref CreatorOptionDetail detail in optionDetails.AsSpan())
            detail.IsNew = false;
    }
}
