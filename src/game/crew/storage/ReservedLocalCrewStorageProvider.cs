using System.Text;
using DezoCrew.Storage.ReserveFiles;

namespace DezoCrew.Storage;

/// <summary>Keeps characters in files whose room on the disk is taken beforehand: one that fits into it can be saved even when the disk is full.</summary>
public sealed class ReservedLocalCrewStorageProvider(string folderName) : CrewFileStorageProvider(folderName), ICrewReservedStorageProvider
{
    public const int RecommendedReserveSizeInBytes = 0x6000;

    public ReservedLocalCrewStorageProvider() : this(DefaultFolderName) { }

    public Encoding Encoding { get; set; } = new UTF8Encoding(encoderShouldEmitUTF8Identifier: false);

    public void Reserve(int characterIndex, int byteCount, Action<CrewStorageResult>? completed) =>
        Answer(() => new(new(characterIndex, null), FolderPath is not null && ReserveFile.Reserve(GetPath(FolderPath, characterIndex), byteCount)), completed);

    protected override bool Exists(string path) => ReserveFile.Exists(path);

    protected override CrewCharacterDefinition? Read(string path) =>
        ReserveFile.ReadAllBytes(path) is { Length: > 0 } bytes ? CrewCharacterDefinition.FromJson(Encoding.GetString(bytes)) : null;

    protected override bool Write(string path, string text)
    {
        byte[] bytes = Encoding.GetBytes(text);
        if (!ReserveFile.Exists(path))
            ReserveFile.Reserve(path, bytes.Length);
        if (!ReserveFile.WriteAllBytes(path, bytes))
            return false;
        Log.Info($"Wrote character to reserve file at {path}");
        return true;
    }

    protected override void SetAside(string path) => SafeFile.SetAside(ReserveFile.GetReservePath(path));

    /// <summary>Takes the character out of its file, whose room stays taken.</summary>
    protected override bool Remove(string path) => ReserveFile.Exists(path) && ReserveFile.WriteAllBytes(path, []);
}
