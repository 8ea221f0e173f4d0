using System.Diagnostics.CodeAnalysis;
using System.Text.Json;

namespace DezoCrew.Storage;

/// <summary>The number under which a character is kept, and the character; null where nobody is.</summary>
public readonly record struct CrewStoredCharacter(int Index, CrewCharacterDefinition? Definition);

/// <summary>What came of keeping, loading or deleting a character.</summary>
public readonly record struct CrewStorageResult(CrewStoredCharacter Character, bool IsSuccessful = true, string? ErrorMessage = null)
{
    /// <summary>Reads a character from its text. Without a text there is nobody, and that isn't wrong.</summary>
    internal static CrewStorageResult FromText(int index, string? text)
    {
        try
        {
            return new(new(index, string.IsNullOrEmpty(text) ? null : CrewCharacterDefinition.FromJson(text)));
        }
        catch (JsonException exception)
        {
            Log.Error($"The text of character {index} can't be read: {exception.Message}");
            return new(new(index, null), false, exception.Message);
        }
    }
}

/// <summary>
/// Keeps a character for each number. Each call is answered once, whatever goes wrong; to load where nothing is kept isn't
/// wrong. What can't be read is never written over: it stays beside the new character.
/// </summary>
public interface ICrewStorageProvider
{
    void Save(CrewStoredCharacter storedCharacter, Action<CrewStorageResult>? completed);

    /// <summary>
    /// Saves a character while a child plays on: no frame waits for the disk, and the answer comes in a later one. Whatever is asked of the
    /// store after that, it counts as done.
    /// </summary>
    void SaveInBackground(CrewStoredCharacter storedCharacter, Action<CrewStorageResult>? completed) => Save(storedCharacter, completed);

    void Load(int characterIndex, Action<CrewStorageResult>? completed);
    void Delete(int characterIndex, Action<CrewStorageResult>? completed);

    /// <summary>
    /// Says that what was loaded is of no use to whoever asked for it. It counts as what can't be read, so nothing is written over it.
    /// </summary>
    void Preserve(int characterIndex) { }
}

/// <summary>A store that can make sure of the room for a character before there is one.</summary>
public interface ICrewReservedStorageProvider : ICrewStorageProvider
{
    void Reserve(int characterIndex, int byteCount, Action<CrewStorageResult>? completed);
}

/// <summary>The characters that the child has made, wherever they are kept.</summary>
public static class CrewCharacterStorage
{
    static readonly PerSession<ICrewStorageProvider?> s_StorageProvider = new();
    static readonly PerSession<Action<CrewStorageResult>?> s_DidCompleteSave = new(), s_DidCompleteLoad = new(), s_DidCompleteDelete = new();

    /// <summary>The store that keeps the characters. Unless another is set: files, or, where the game can keep none, its memory.</summary>
    [AllowNull]
    public static ICrewStorageProvider StorageProvider
    {
        get => s_StorageProvider.Value ??= Session.Current.Settings.DataFolder is null ? new PlayerPrefsCrewStorageProvider() : new LocalCrewStorageProvider();
        set => s_StorageProvider.Value = value;
    }

    /// <summary>Saving a character has ended, well or not. Whoever has asked for it is answered first.</summary>
    public static event Action<CrewStorageResult>? DidCompleteSave { add => s_DidCompleteSave.Value += value; remove => s_DidCompleteSave.Value -= value; }

    public static event Action<CrewStorageResult>? DidCompleteLoad { add => s_DidCompleteLoad.Value += value; remove => s_DidCompleteLoad.Value -= value; }

    public static event Action<CrewStorageResult>? DidCompleteDelete { add => s_DidCompleteDelete.Value += value; remove => s_DidCompleteDelete.Value -= value; }

    public static void Save(CrewStoredCharacter storedCharacter, Action<CrewStorageResult>? completed) =>
        StorageProvider.Save(storedCharacter, result => Complete(result, completed, s_DidCompleteSave));

    public static void SaveInBackground(CrewStoredCharacter storedCharacter, Action<CrewStorageResult>? completed) =>
        StorageProvider.SaveInBackground(storedCharacter, result => Complete(result, completed, s_DidCompleteSave));

    public static void Load(int characterIndex, Action<CrewStorageResult>? completed) =>
        StorageProvider.Load(characterIndex, result => Complete(result, completed, s_DidCompleteLoad));

    public static void Delete(int characterIndex, Action<CrewStorageResult>? completed) =>
        StorageProvider.Delete(characterIndex, result => Complete(result, completed, s_DidCompleteDelete));

    /// <summary>Has the next save under that number keep the character that is there now, beside the new one.</summary>
    public static void Preserve(int characterIndex) => StorageProvider.Preserve(characterIndex);

    /// <summary>Makes sure of the room for a character. A store that has nothing to reserve has always room.</summary>
    public static void Reserve(int characterIndex, int byteCount, Action<CrewStorageResult>? completed)
    {
        if (StorageProvider is ICrewReservedStorageProvider provider)
            provider.Reserve(characterIndex, byteCount, completed);
        else
            completed?.Invoke(new(new(characterIndex, null)));
    }

    static void Complete(CrewStorageResult result, Action<CrewStorageResult>? completed, PerSession<Action<CrewStorageResult>?> listeners)
    {
        completed?.Invoke(result);
        listeners.Value?.Invoke(result);
    }
}
