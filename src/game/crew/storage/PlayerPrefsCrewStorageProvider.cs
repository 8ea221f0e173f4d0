namespace DezoCrew.Storage;

/// <summary>Keeps characters among the preferences, which last as long as the game where it can write no files.</summary>
public sealed class PlayerPrefsCrewStorageProvider : ICrewStorageProvider
{
    /// <summary>The numbers of stored characters that the game can't use. The next save under such a number keeps a copy of the old one.</summary>
    readonly HashSet<int> m_Missed = [];

    public static string GetKey(int index) => $"DezoCrew/CharacterStorage/{index}";

    public void Save(CrewStoredCharacter storedCharacter, Action<CrewStorageResult>? completed)
    {
        if (storedCharacter.Definition is null)
        {
            completed?.Invoke(new(storedCharacter, false, $"Failed to save empty character {storedCharacter.Index}"));
            return;
        }
        string key = GetKey(storedCharacter.Index), before = Preferences.GetText(key);
        if (m_Missed.Remove(storedCharacter.Index) || !CrewStorageResult.FromText(storedCharacter.Index, before).IsSuccessful)
            Preferences.SetText($"{key}.unreadable", before);
        Preferences.SetText(key, storedCharacter.Definition.ToJson(isPrettyFormat: false));
        Preferences.Save();
        completed?.Invoke(new(storedCharacter));
    }

    public void Load(int characterIndex, Action<CrewStorageResult>? completed) =>
        completed?.Invoke(CrewStorageResult.FromText(characterIndex, Preferences.GetText(GetKey(characterIndex))));

    public void Preserve(int characterIndex) => m_Missed.Add(characterIndex);

    public void Delete(int characterIndex, Action<CrewStorageResult>? completed)
    {
        Preferences.Delete(GetKey(characterIndex));
        Preferences.Save();
        completed?.Invoke(new(new(characterIndex, null)));
    }
}
