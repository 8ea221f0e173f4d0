using DezoCrew.Creator.Processors;
using DezoCrew.Rigs;

namespace DezoCrew.Creator.Providers;

/// <summary>
/// What the options of a step look like: copies of the character, each with one of the choices. Each is made when the view asks
/// for it, and follows the character from then on. Whoever has options steps them once a frame, and then one is made or changed:
/// a list asks for all that it shows at once, and a colour wheel changes all of them at every notch.
/// </summary>
/// <param name="home">The component that offers the options. Processors on its object prepare them, and those that sleep lie below it.</param>
/// <param name="dress">Puts the choice of that index on the definition.</param>
sealed class OptionPreviews(Component home, Action<int, CrewCharacterDefinition> dress)
{
    readonly Dictionary<int, Option> m_Options = [];
    readonly Queue<int> m_Outdated = [];
    Cached<ICharacterCreator> m_Creator;
    Cached<ICharacterCreatorStep> m_Step;
    ICreatorPreviewProcessor[]? m_PreviewProcessors;
    ICreatorOptionPostProcessor[]? m_OptionPostProcessors;

    sealed class Option(int index, Action<int, SceneObject?> completed)
    {
        public readonly int Index = index;
        public CrewCharacter? Character;
        public string? ActiveAssemblyHandle;

        /// <summary>Answers the view, which waits for the option. Once.</summary>
        public Action<int, SceneObject?>? Completed = completed;
    }

    /// <summary>Raised with the index of an option that looks different now.</summary>
    public event Action<int>? OptionWasUpdated;

    /// <summary>The copy that all options are made from; it sleeps.</summary>
    public CrewCharacter? ProcessedPreview { get => field.OrNull(); private set; }
    public CrewCharacterDefinition? ProcessedPreviewDefinition { get; private set; }

    CrewCharacterFactory? Factory => m_Creator.Get(home, static home => home.FindAbove<ICharacterCreator>())?.CharacterFactory;
    bool IsSeen => m_Step.Get(home, static home => home.Find<ICharacterCreatorStep>())?.IsActiveEditingStep != false;
    ICreatorPreviewProcessor[] PreviewProcessors => m_PreviewProcessors ??= home.FindAll<ICreatorPreviewProcessor>();
    ICreatorOptionPostProcessor[] OptionPostProcessors => m_OptionPostProcessors ??= home.FindAll<ICreatorOptionPostProcessor>();

    /// <summary>Begins anew with the options for a character. Without a preview, each is built from nothing.</summary>
    public void Initialize(CrewCharacter? previewCharacter, CrewCharacterDefinition previewDefinition)
    {
        Clear();
        Process(previewCharacter, previewDefinition);
    }

    /// <summary>Removes all options. Whoever still waits for one is told that there is none.</summary>
    public void Clear()
    {
        Option[] options = [.. m_Options.Values];
        m_Options.Clear();
        m_Outdated.Clear();
        foreach (Option option in options)
            Remove(option);
        ProcessedPreview?.SceneObject.Destroy();
        (ProcessedPreview, ProcessedPreviewDefinition) = (null, null);
    }

    /// <summary>Has the options follow a character that has changed.</summary>
    public void Update(CrewCharacter? previewCharacter, CrewCharacterDefinition previewDefinition)
    {
        Process(previewCharacter, previewDefinition);
        foreach (int index in m_Options.Keys)
            Enqueue(index);
    }

    public void GetOption(int index, Action<int, SceneObject?> completed)
    {
        if (ProcessedPreviewDefinition is null)
        {
            completed(index, null);
            return;
        }
        if (m_Options.Remove(index, out Option? earlier))
            Remove(earlier);
        m_Options[index] = new(index, completed);
        Enqueue(index);
    }

    /// <summary>Makes or changes one option, unless the child has closed the list: the next one needs the time.</summary>
    public void Step()
    {
        if (!IsSeen || !m_Outdated.TryDequeue(out int index) || !m_Options.TryGetValue(index, out Option? option))
            return;
        option.Character ??= ProcessedPreview?.Copy(home.SceneObject);
        if (option.Character is not { IsGone: true })
            Assemble(option);
    }

    void Enqueue(int index)
    {
        if (!m_Outdated.Contains(index))
            m_Outdated.Enqueue(index);
    }

    void Process(CrewCharacter? previewCharacter, CrewCharacterDefinition previewDefinition)
    {
        ProcessedPreview?.SceneObject.Destroy();
        ProcessedPreview = previewCharacter?.Copy(home.SceneObject);
        ProcessedPreviewDefinition = new(previewDefinition);
        if (ProcessedPreview is null)
            return;
        ProcessedPreview.SceneObject.IsActive = true;
        foreach (ICreatorPreviewProcessor processor in PreviewProcessors)
            processor.ProcessPreviewCharacter(ProcessedPreview, ProcessedPreviewDefinition);
        ProcessedPreview.SceneObject.IsActive = false;
    }

    CrewCharacterDefinition MakeDefinition(int index)
    {
        CrewCharacterDefinition definition = new(ProcessedPreviewDefinition);
        dress(index, definition);
        foreach (ICreatorPreviewProcessor processor in PreviewProcessors)
            processor.ProcessFinalPreviewDefinition(definition);
        return definition;
    }

    /// <summary>Builds or changes the character of an option. Of several changes of one option, only the last is carried out.</summary>
    void Assemble(Option option)
    {
        CrewCharacterFactory.Options job = new()
        {
            Definition = MakeDefinition(option.Index),
            PreviousHandle = option.ActiveAssemblyHandle,
            ShouldDestroyPreviousHandle = option.Character is null,
            HandleAssigned = handle => option.ActiveAssemblyHandle = handle,
            Assembled = (_, character) =>
            {
                option.ActiveAssemblyHandle = null;
                option.Character = character;
                foreach (ICreatorOptionPostProcessor processor in OptionPostProcessors)
                    processor.PostProcessCharacterOption(character);
                if (option.Completed is null)
                    OptionWasUpdated?.Invoke(option.Index);
                else
                    Deliver(option, character.SceneObject, option.Completed);
            },
        };
        if (option.Character is { } existing)
            Factory?.Retrofit(existing, job);
        else
            Factory?.Assemble(job);
    }

    void Deliver(Option option, SceneObject character, Action<int, SceneObject?> completed)
    {
        option.Completed = null;
        if (character.Parent is null)
            character.Transform.SetParent(home.Transform, keepScenePosition: false);
        character.Name = $"Option #{option.Index}";
        completed(option.Index, character);
        // Nobody may have taken it, and then it would wake up in the middle of the stage.
        if (character.Parent != home.SceneObject)
            character.IsActive = true;
    }

    void Remove(Option option)
    {
        Factory?.Cancel(option.ActiveAssemblyHandle, destroy: true);
        option.Character.OrNull()?.SceneObject.Destroy();
        option.Completed?.Invoke(option.Index, null);
        option.Completed = null;
    }
}
