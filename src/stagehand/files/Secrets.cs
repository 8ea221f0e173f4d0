using System.Security.Cryptography;
using System.Text.Json;

namespace Stagehand;

/// <summary>
/// Small texts that outlive the session and that nobody else may read, by key. They lie in a file of the user's own, enciphered with a
/// key that was made for this user. Reading them asks the user for nothing, so a game can do it as it starts. What has been among the
/// <see cref="Preferences"/>, for all to read, moves here when it is first asked for.
/// </summary>
public static class Secrets
{
    const int KeyLength = 32, NonceLength = 12, TagLength = 16;

    static readonly PerSession<Dictionary<string, string>> s_Values = new(Load);
    static readonly PerSession<BackgroundWriter> s_Writer = new(static () => new());

    /// <summary>Whether some of the values aren't on the disk yet.</summary>
    static readonly PerSession<bool> s_HasChanged = new();

    static string? FilePath => Session.IsRunning && Session.Current.Settings.DataFolder is { } folder ? Path.Combine(folder, "secrets.dat") : null;
    static string KeyPath => Path.Combine(Session.Current.Settings.KeyFolder ?? Session.Current.Settings.DataFolder!, "secrets.key");

    public static string? Get(string key)
    {
        if (Preferences.GetText(key) is { Length: > 0 } older)
            Set(key, s_Values.Value.GetValueOrDefault(key, older));
        return s_Values.Value.GetValueOrDefault(key);
    }

    /// <summary>
    /// Keeps a text under that key; null or an empty one deletes it. The file is written at once; when that fails, it is tried again with
    /// the next change and as the session ends.
    /// </summary>
    /// <returns>Whether it is on the disk. Until then, whoever has an older copy keeps it.</returns>
    public static bool Set(string key, string? value)
    {
        bool isDeleted = string.IsNullOrEmpty(value);
        if (isDeleted ? s_Values.Value.Remove(key) : s_Values.Value.GetValueOrDefault(key) != value)
        {
            if (!isDeleted)
                s_Values.Value[key] = value!;
            s_HasChanged.Value = true;
            BeginWrite();
            s_Writer.Value.Finish();
        }
        if (Preferences.Has(key) && (isDeleted || !s_HasChanged.Value))
        {
            Preferences.Delete(key);
            Preferences.Save();
        }
        return !s_HasChanged.Value;
    }

    /// <summary>Begins to write once more what couldn't be written. The session waits for it, for as long as it sees fit.</summary>
    internal static void SaveInBackground()
    {
        if (s_HasChanged.Value)
            BeginWrite();
    }

    static void BeginWrite()
    {
        if (FilePath is not { } path)
            return;
        string keyPath = KeyPath;
        byte[] text = JsonSerializer.SerializeToUtf8Bytes(s_Values.Value);
        s_Writer.Value.Add(() =>
        {
            try
            {
                byte[] bytes = Encipher(text, GetKey(keyPath, canMake: true)!);
                SafeFile.Write(path, stream => stream.Write(bytes), isPrivate: true);
                s_HasChanged.Value = false;
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                s_HasChanged.Value = true;
                Log.Error($"The secrets can't be saved: {exception.Message}");
            }
        });
    }

    static Dictionary<string, string> Load()
    {
        if (FilePath is not { } path || !File.Exists(path))
            return [];
        try
        {
            byte[] key = GetKey(KeyPath, canMake: false) ?? throw new CryptographicException("its key is gone.");
            return JsonSerializer.Deserialize<Dictionary<string, string>>(Decipher(File.ReadAllBytes(path), key)) ?? [];
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or CryptographicException or JsonException)
        {
            Log.Error($"The secrets in {path} can't be read and start empty: {exception.Message}");
            Log.Guard(() => SafeFile.SetAside(path));
            return [];
        }
    }

    /// <summary>The user's key, which is made where there is none, if that is allowed. One of the wrong length was never whole, so nothing can have been enciphered with it.</summary>
    static byte[]? GetKey(string path, bool canMake)
    {
        if (File.Exists(path) && File.ReadAllBytes(path) is { Length: KeyLength } kept)
            return kept;
        if (!canMake)
            return null;
        byte[] made = RandomNumberGenerator.GetBytes(KeyLength);
        SafeFile.Write(path, stream => stream.Write(made), isPrivate: true);
        return made;
    }

    /// <summary>Enciphers the text. The answer is a fresh number, the proof that nobody has changed anything, and then the text.</summary>
    static byte[] Encipher(byte[] text, byte[] key)
    {
        byte[] bytes = new byte[NonceLength + TagLength + text.Length];
        Span<byte> nonce = bytes.AsSpan(0, NonceLength);
        RandomNumberGenerator.Fill(nonce);
        using AesGcm cipher = new(key, TagLength);
        cipher.Encrypt(nonce, text, bytes.AsSpan(NonceLength + TagLength), bytes.AsSpan(NonceLength, TagLength));
        return bytes;
    }

    static byte[] Decipher(byte[] bytes, byte[] key)
    {
        if (bytes.Length < NonceLength + TagLength)
            throw new CryptographicException("it is too short.");
        byte[] text = new byte[bytes.Length - NonceLength - TagLength];
        using AesGcm cipher = new(key, TagLength);
        cipher.Decrypt(bytes.AsSpan(0, NonceLength), bytes.AsSpan(NonceLength + TagLength), bytes.AsSpan(NonceLength, TagLength), text);
        return text;
    }
}
