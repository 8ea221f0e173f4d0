using DezoCrew.Content;
using DezoCrew.Creator.Outfits;
using DezoCrew.Creator.Providers;
using DezoCrew.Rigs;

namespace DezoCrew.Creator;

/// <summary>A body, and what it wears in the list.</summary>
[SceneData]
public readonly partial record struct BodyOption(PartInfo RigPartInfo, IOutfit? BaseOutfit);

/// <summary>Offers the bodies there are, in the character's colours.</summary>
public sealed partial class BodySubcontroller : StepSubcontroller
{
    readonly OptionPreviews m_Previews;

    public BodySubcontroller() => m_Previews = new(this, Dress);

    [SceneData] public BodyOption[] BodyOptions { get; internal set; } = [];

    public override bool HasContent => true;

    /// <summary>Does nothing: the list stays the same for every body, so it waits for the new preview.</summary>
    public override void OnNewRig(CrewCharacterDefinition definition) { }

    public override void GetOption(int index, Action<int, SceneObject?> completed) => m_Previews.GetOption(index, completed);

    public override void ChooseOption(int index)
    {
        if ((uint)index < (uint)BodyOptions.Length)
            CharacterCreator?.ApplyCharacterRig(BodyOptions[index].RigPartInfo.Identifier);
    }

    protected override void Begin(CrewCharacter preview, CrewCharacterDefinition definition)
    {
        base.Begin(preview, definition);
        m_Previews.Initialize(null, definition);
        InitializeOptions(new CreatorOptionDetail[BodyOptions.Length], IndexOfBody(definition));
    }

    /// <summary>Has the bodies in the list follow the character. They change where they stand: a wheel that is turned changes them many times a second, and a finger may lie on them.</summary>
    protected override void Follow(CrewCharacter preview, CrewCharacterDefinition definition)
    {
        m_Previews.Update(null, definition);
        View?.SelectItemOption(IndexOfBody(definition), animated: false);
    }

    protected override void ClearOptions() => m_Previews.Clear();

    protected override void Update() => m_Previews.Step();

    int IndexOfBody(CrewCharacterDefinition definition)
    {
        string? worn = CharacterCreator?.GetCharacterPart(definition)?.Identifier;
        return worn is null ? 0 : Array.FindIndex(BodyOptions, option => option.RigPartInfo.Identifier == worn);
    }

    void Dress(int index, CrewCharacterDefinition definition)
    {
        BodyOption option = BodyOptions[index];
        definition.Parts = CrewCharacterDefinitionUtil.CreateEmptyRigDefinition(option.RigPartInfo.Identifier, option.RigPartInfo.Name).Parts;
        CrewCharacterDefinitionUtil.UpdateDefinition(definition.Parts![0], OutfitUtil.GetDefinitions(option.BaseOutfit));
    }
}
