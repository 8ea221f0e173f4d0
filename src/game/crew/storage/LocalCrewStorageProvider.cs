namespace DezoCrew.Storage;

/// <summary>
/// Keeps characters in plain files. Each is replaced as a whole, so whenever the game ends, either the old character is there or the new
/// one.
/// </summary>
public sealed class LocalCrewStorageProvider(string folderName) : CrewFileStorageProvider(folderName)
{
    public LocalCrewStorageProvider() : this(DefaultFolderName) { }

    protected override bool Exists(string path) => File.Exists(path);

    protected override CrewCharacterDefinition Read(string path) => CrewCharacterDefinition.FromJson(File.ReadAllText(path));

    protected override bool Write(string path, string text)
    {
        // Whoever leaves is saved more often than changed, and waits for the disk each time.
        if (File.Exists(path) && File.ReadAllText(path) == text)
            return true;
        SafeFile.WriteText(path, text);
        Log.Info($"Wrote character to {path}");
        return true;
    }

    protected override void SetAside(string path) => SafeFile.SetAside(path);

    protected override bool Remove(string path)
    {
        if (File.Exists(path))
            File.Delete(path);
        return true;
    }
}
