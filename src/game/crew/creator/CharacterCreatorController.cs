using DezoCore.Depth;
using DezoCrew.Content;
using DezoCrew.Creator.Outfits;
using DezoCrew.Creator.Views;
using DezoCrew.Rigs;
using DezoCrew.Utils;
using static DezoCrew.CrewCharacterDefinition;

namespace DezoCrew.Creator;

/// <summary>Holds the character that a child is making, and a preview that follows each change of it.</summary>
public sealed partial class CharacterCreatorController : Component, ICharacterCreator
{
    CrewCharacterDefinition? m_CharacterDefinition;
    CrewCharacter? m_CharacterPreview;
    HashSet<string>? m_RigParts;
    Action<CrewCharacterDefinition>? m_ReadyToEdit;
    string? m_ActiveAssemblyHandle;
    bool m_IsBuildingAnew;
    bool m_IsSessionInitialized;

    public event Action<CrewCharacterDefinition>? DidStartNewCharacter;
    public event Action<CrewCharacter>? CharacterPreviewGenerated;

    [SceneData] public partial ICharacterCreatorView? View { get; set; }
    [SceneData] public partial CrewCharacterFactory? CharacterFactory { get; set; }
    [SceneData] public partial IOutfitFilter? OutfitFilter { get; set; }

    /// <summary>The filter whose date counts as that of this visit.</summary>
    [SceneData] public partial ReleaseAfterOutfitFilter? ReleaseAfterFilter { get; set; }

    /// <summary>The layer that the preview hangs below.</summary>
    [SceneData] public partial Layer? CharacterPreviewLayer { get; set; }

    /// <summary>The creator's steps, in the order of the hub.</summary>
    [SceneData] public ICharacterCreatorStep?[] Steps { get; internal set; } = [];
    [SceneData] public ResourceEquivalenceInfo ResourceEquivalenceInfo { get; internal set; }
    [SceneData] public partial RandomCharacter? RandomCharacter { get; set; }

    public CreatorSessionDetail SessionDetail { get; private set; }
    public CrewCharacter? CharacterPreview => m_CharacterPreview.OrNull();
    public CrewCharacterDefinition CharacterDefinition => m_CharacterDefinition ??= MakeDefaultDefinition();

    HashSet<string> RigParts => m_RigParts ??= [.. ResourceEquivalenceInfo.RigPartIdentifiers.OfType<string>().Where(static rig => rig.Length > 0)];

    public void CreateNewCharacter(Action<CrewCharacterDefinition>? readyToEdit) => EditCharacter(null, readyToEdit);

    public void EditCharacter(CrewCharacterDefinition? definition, Action<CrewCharacterDefinition>? readyToEdit)
    {
        CharacterPreview?.SceneObject.Destroy();
        m_CharacterPreview = null;
        if (!m_IsSessionInitialized)
            InitializeSession();
        definition ??= MakeDefaultDefinition();
        if (definition != m_CharacterDefinition)
        {
            m_CharacterDefinition = definition;
            Log.GuardEach(DidStartNewCharacter, handler => handler(definition));
        }
        m_ReadyToEdit = readyToEdit;
        AssemblePreview();
        View?.ShowCharacterHub();
    }

    public CrewPartDefinition? GetCharacterPart(CrewCharacterDefinition? definition) => FindCharacterPart(definition?.Parts);

    public CrewPart? GetCharacterPart(CrewCharacter? character) =>
        character.GetComponentsInChildrenUntilAnother<CrewPart, CrewCharacter>(includeInactive: true).Find(part => IsCharacterRigPart(part.Identifier));

    public bool IsCharacterRigPart(string? partId) => partId is not null && RigParts.Contains(partId);

    public int GetStepIndex(ICharacterCreatorStep step) => Array.IndexOf(Steps, step);

    protected override void Wake() => CrewAssetCatalog.IsResourceCacheEnabled = true;

    CrewPartDefinition? FindCharacterPart(IEnumerable<CrewPartDefinition?>? parts)
    {
        foreach (CrewPartDefinition? part in parts ?? [])
        {
            if (IsCharacterRigPart(part?.Identifier))
                return part;
            if (FindCharacterPart(part?.Slots?.Select(static slot => slot.Part)) is { } found)
                return found;
        }
        return null;
    }

    CrewCharacterDefinition MakeDefaultDefinition()
    {
        if (RandomCharacter is { } random)
            return random.Generate();
        Log.Warning("Unable to make a proper default character", this);
        return new();
    }

    /// <summary>
    /// Begins the visit: notes its date, and tells the view in which steps something is new. It happens once in the life of the scene:
    /// whoever is edited next doesn't make it another visit.
    /// </summary>
    void InitializeSession()
    {
        m_IsSessionInitialized = true;
        SessionDetail = new(CharacterCreatorUtil.GetLastSessionDateTime(), ReleaseAfterFilter?.CurrentDateTime ?? Clock.LocalNow);
        Log.Info(SessionDetail.ToString(), this);
        foreach (ICharacterCreatorStep? step in Steps)
        {
            if (step.Exists())
                View?.SetStepViewDetail(step.View, new(IsUpdated: step.HasNewContent, IsIconHidden: !step.HasContent));
        }
        CharacterCreatorUtil.SetLastSessionDateTime(SessionDetail.SessionDateTime);
    }

    void AssemblePreview()
    {
        CrewCharacterFactory.Options options = TakeOverFromLastJob();
        m_IsBuildingAnew = true;
        CharacterFactory?.Assemble(options);
    }

    void RetrofitPreview()
    {
        if (CharacterPreview is not { } preview)
        {
            AssemblePreview();
            return;
        }
        CrewCharacterFactory.Options options = TakeOverFromLastJob();
        m_IsBuildingAnew = false;
        CharacterFactory?.Retrofit(preview, options);
    }

    /// <summary>Makes the options for a new job of the factory, which gives up the job before. What that has half built goes; a preview that it was changing stays until there is another.</summary>
    CrewCharacterFactory.Options TakeOverFromLastJob()
    {
        string? previous = m_ActiveAssemblyHandle;
        m_ActiveAssemblyHandle = null;
        return new()
        {
            Definition = CharacterDefinition,
            PreviousHandle = previous,
            ShouldDestroyPreviousHandle = m_IsBuildingAnew,
            HandleAssigned = handle => m_ActiveAssemblyHandle = handle,
            Assembled = OnPreviewAssembled,
        };
    }

    void OnPreviewAssembled(CrewCharacterDefinition? definition, CrewCharacter character)
    {
        if (CharacterPreview is { } old && old != character)
            old.SceneObject.Destroy();
        m_ActiveAssemblyHandle = null;
        m_CharacterPreview = character;
        PutOnPreviewLayer(character);
        Log.GuardEach(CharacterPreviewGenerated, handler => handler(character));

        // Forgotten first: whoever hears of it may begin with somebody else.
        Action<CrewCharacterDefinition>? readyToEdit = m_ReadyToEdit;
        m_ReadyToEdit = null;
        readyToEdit?.Invoke(CharacterDefinition);
    }

    /// <summary>Hangs the character below the preview's layer. It is on for a moment, since layers find their places only then.</summary>
    void PutOnPreviewLayer(CrewCharacter character)
    {
        Layer layer = character.GetOrAddComponent<Layer>()!;
        Layer.RefreshTree(layer);
        character.SceneObject.IsActive = true;
        CharacterPreviewLayer?.Add(layer);
        character.Transform.LocalPosition = Vector3.Zero;
        character.SceneObject.IsActive = false;
    }
}
