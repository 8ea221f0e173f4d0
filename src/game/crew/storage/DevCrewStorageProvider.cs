namespace DezoCrew.Storage;

/// <summary>
/// Gives a scene characters of its own, which are written into its content, so that it can be seen with the same crew each time.
/// While it is there, the child's characters are neither shown nor changed.
/// </summary>
public sealed partial class DevCrewStorageProvider : Component, ICrewStorageProvider
{
    [SceneData] internal bool m_RegisterOnAwake;

    [SceneData] public int CharacterCapacity { get; internal set; }

    /// <summary>The text of each character; none where nobody lives.</summary>
    [SceneData] public List<string?> CharacterDefinitions { get; internal set; } = [];

    public void Save(CrewStoredCharacter storedCharacter, Action<CrewStorageResult>? completed)
    {
        bool isThere = HasPlace(storedCharacter.Index);
        if (isThere)
            CharacterDefinitions[storedCharacter.Index] = storedCharacter.Definition?.ToJson(isPrettyFormat: true);
        completed?.Invoke(isThere ? new(storedCharacter) : Refuse(storedCharacter));
    }

    public void Load(int characterIndex, Action<CrewStorageResult>? completed) =>
        completed?.Invoke(HasPlace(characterIndex) ? CrewStorageResult.FromText(characterIndex, CharacterDefinitions[characterIndex]) : Refuse(new(characterIndex, null)));

    public void Delete(int characterIndex, Action<CrewStorageResult>? completed) => Save(new(characterIndex, null), completed);

    public void Register() => CrewCharacterStorage.StorageProvider = this;

    /// <summary>Lets the game keep characters where it always does, and no longer in the scene.</summary>
    public void Deregister()
    {
        if (CrewCharacterStorage.StorageProvider == this)
            CrewCharacterStorage.StorageProvider = null;
    }

    /// <summary>Takes over what the child has made. What can't be loaded stays as it was here.</summary>
    public void GetAllFromCreator()
    {
        ValidateCharacterDefinitionsList();
        Deregister();
        int left = CharacterCapacity;
        for (int i = 0; i < CharacterCapacity; i++)
        {
            CrewCharacterStorage.Load(i, result =>
            {
                if (result.IsSuccessful)
                    CharacterDefinitions[result.Character.Index] = result.Character.Definition?.ToJson(isPrettyFormat: true);
                if (--left == 0)
                    Register();
            });
        }
    }

    public void ValidateCharacterDefinitionsList()
    {
        while (CharacterDefinitions.Count < CharacterCapacity)
            CharacterDefinitions.Add(null);
        if (CharacterDefinitions.Count > CharacterCapacity)
            CharacterDefinitions.RemoveRange(CharacterCapacity, CharacterDefinitions.Count - CharacterCapacity);
    }

    protected override void Wake()
    {
        if (m_RegisterOnAwake)
            Register();
    }

    protected override void Destroyed() => Deregister();

    protected override void Reset()
    {
        m_RegisterOnAwake = true;
        CharacterCapacity = 5;
        CharacterDefinitions = [null, null, null, null, null];
    }

    bool HasPlace(int index)
    {
        ValidateCharacterDefinitionsList();
        return index >= 0 && index < CharacterDefinitions.Count;
    }

    static CrewStorageResult Refuse(CrewStoredCharacter character) => new(character, false, "Invalid index");
}
