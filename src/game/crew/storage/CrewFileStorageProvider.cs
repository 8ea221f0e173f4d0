namespace DezoCrew.Storage;

/// <summary>Keeps each character in a file, in a folder of the crew's own.</summary>
public abstract class CrewFileStorageProvider(string folderName) : ICrewStorageProvider
{
    public const string DefaultFolderName = "CharacterStorage";

    /// <summary>Writes files in the background. All stores have the same writer, since two of them can have the same files.</summary>
    static readonly PerSession<BackgroundWriter> s_Writer = new(static () => new());

    /// <summary>The numbers whose files were of no use when somebody asked for them. Another character is shown in their place, which must not replace them.</summary>
    readonly HashSet<int> m_Missed = [];

    /// <summary>What is to be saved in the background and hasn't begun yet, the oldest first. Whoever uses the list locks it.</summary>
    readonly List<Wish> m_Wishes = [];

    sealed class Wish(CrewStoredCharacter character, Action<CrewStorageResult>? completed)
    {
        public CrewStoredCharacter Character => character;
        public Action<CrewStorageResult>? Completed => completed;

        /// <summary>Whether the later of two wishes is enough, since both are for the same character. Nobody at all never takes somebody's place, since that can't be saved.</summary>
        public bool IsForSame(Wish other) => character.Index == other.Character.Index && (character.Definition is null) == (other.Character.Definition is null);
    }

    /// <summary>The folder of the files. Null while the game can keep nothing: then there are no characters, and none can be saved.</summary>
    public string? FolderPath { get; } = GetFolderPath(folderName);

    public static string? GetFolderPath(string folderName) => Session.Current.Settings.DataFolder is { } data ? Path.Combine(data, "DezoCrew", folderName) : null;

    public static string GetPath(string folder, int index) => Path.Combine(folder, $"{index}.json");

    public void Save(CrewStoredCharacter storedCharacter, Action<CrewStorageResult>? completed) => Answer(() => Save(storedCharacter), completed);

    public void SaveInBackground(CrewStoredCharacter storedCharacter, Action<CrewStorageResult>? completed)
    {
        Wish wish = new(storedCharacter, completed);
        lock (m_Wishes)
            m_Wishes.Add(wish);
        s_Writer.Value.Add(() => Fulfil(wish));
    }

    public void Load(int characterIndex, Action<CrewStorageResult>? completed) => Answer(() => Load(characterIndex), completed);

    public void Delete(int characterIndex, Action<CrewStorageResult>? completed) => Answer(() => Delete(characterIndex), completed);

    public void Preserve(int characterIndex)
    {
        s_Writer.Value.Finish();
        m_Missed.Add(characterIndex);
    }

    /// <summary>Does what was asked for, after all that was asked for before, and also when nobody wants the answer.</summary>
    protected static void Answer(Func<CrewStorageResult> use, Action<CrewStorageResult>? completed)
    {
        s_Writer.Value.Finish();
        CrewStorageResult result = use();
        completed?.Invoke(result);
    }

    /// <summary>Saves a character, unless it has changed again before its turn came: that spares a slow disk the work. Whoever wanted that hears what came of the last wish.</summary>
    void Fulfil(Wish wish)
    {
        Wish[] same;
        lock (m_Wishes)
        {
            same = [.. m_Wishes.Where(wish.IsForSame)];
            if (same[^1] != wish)
                return;
            m_Wishes.RemoveAll(wish.IsForSame);
        }
        CrewStorageResult result = Save(wish.Character);
        foreach (Wish done in same)
            MainThread.Post(() => done.Completed?.Invoke(result with { Character = done.Character }));
    }

    CrewStorageResult Save(CrewStoredCharacter character)
    {
        if (character.Definition is null)
            return new(character, false, $"Failed to save empty character {character.Index}");
        if (FolderPath is null)
            return new(character, false, "There is no folder for what is kept.");
        string path = GetPath(FolderPath, character.Index);
        try
        {
            string text = character.Definition.ToJson(isPrettyFormat: false);
            if (Exists(path) && (m_Missed.Contains(character.Index) || !IsReadable(path)))
            {
                Log.Warning($"What is in {path} couldn't be read and is set aside.");
                SetAside(path);
            }
            m_Missed.Remove(character.Index);
            return Write(path, text) ? new(character) : new(character, false, "Failed to write bytes");
        }
        catch (Exception exception)
        {
            return Fail(character, "save", path, exception);
        }
    }

    CrewStorageResult Load(int index)
    {
        if (FolderPath is null)
            return new(new(index, null));
        string path = GetPath(FolderPath, index);
        try
        {
            CrewCharacterDefinition? definition = null;
            if (Exists(path))
            {
                definition = Read(path);
                Log.Info($"Loaded character from {path}");
            }
            m_Missed.Remove(index);
            return new(new(index, definition));
        }
        catch (Exception exception)
        {
            m_Missed.Add(index);
            return Fail(new(index, null), "load", path, exception);
        }
    }

    CrewStorageResult Delete(int index)
    {
        CrewStoredCharacter nobody = new(index, null);
        try
        {
            return new(nobody, FolderPath is null || Remove(GetPath(FolderPath, index)));
        }
        catch (Exception exception)
        {
            return new(nobody, false, exception.Message);
        }
    }

    protected abstract bool Exists(string path);

    /// <summary>Reads a character: null where room is kept for one, but there is none. Throws for what is no character.</summary>
    protected abstract CrewCharacterDefinition? Read(string path);

    protected abstract bool Write(string path, string text);
    protected abstract void SetAside(string path);
    protected abstract bool Remove(string path);

    /// <summary>Whether this game understands all that is in a file. A newer game may have written what this one would drop, so that counts as unreadable, too.</summary>
    bool IsReadable(string path)
    {
        try
        {
            return Read(path) is null or { Version: CrewCharacterDefinition.CurrentVersion };
        }
        catch
        {
            return false;
        }
    }

    static CrewStorageResult Fail(CrewStoredCharacter character, string verb, string path, Exception exception)
    {
        Log.Error($"Failed to {verb} character JSON '{path}'");
        Log.Exception(exception);
        return new(character, false, exception.Message);
    }
}
