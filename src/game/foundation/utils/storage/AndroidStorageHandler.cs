using System.Collections;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace DezoUtils;

/// <summary>
/// Texts that the maker's titles on this device share, by key. They lie in an enciphered file that each of them reads and writes, so
/// what others have written since is kept. What this title has set it also keeps for itself, for the day when the file is gone.
/// </summary>
/// <param name="fileName">The name of the file in the folder that all titles can reach.</param>
public sealed class AndroidStorageHandler(byte[] encryptionKey, string fileName)
{
    const double CurrentSerializationVersion = 1;

    /// <summary>The largest file that is read, in bytes. A few tokens take some thousand, but any program on the device can write there.</summary>
    const int LongestFile = 4 << 20;

    readonly Dictionary<string, string> m_Storage = [];
    OwnCopy m_Own = new([], []);
    string? m_ExternalStorageFilePath;
    bool m_IsInitialized;
    bool m_IsFileDamaged;

    /// <summary>Whether there is a folder to share things in.</summary>
    public bool IsSupported
    {
        get
        {
            Initialize();
            return m_ExternalStorageFilePath is not null;
        }
    }

    public string? ReadStringFromStore(string key)
    {
        Initialize();
        // Earlier versions kept their copies among the preferences.
        if (!m_Storage.ContainsKey(key) && Preferences.GetText(key) is { Length: > 0 } older)
            SetStringInStore(key, DecryptOlder(older));
        return m_Storage.GetValueOrDefault(key);
    }

    public void SetStringInStore(string key, string value)
    {
        Initialize();
        string? before = m_Storage.GetValueOrDefault(key);
        m_Storage[key] = m_Own.Values[key] = value;
        Changed(key, before);
    }

    /// <summary>Deletes a text, and returns whether there was one.</summary>
    public bool DeleteStringFromStore(string key)
    {
        if (!StoreContainsKey(key))
            return false;
        m_Own.Values.Remove(key);
        if (m_Storage.Remove(key, out string? before))
            Changed(key, before);
        else
            DeleteOlder(key);
        return true;
    }

    public bool StoreContainsKey(string key)
    {
        Initialize();
        return m_Storage.ContainsKey(key) || Preferences.Has(key);
    }

    public double ReadDoubleFromStore(string key, double fallback) => double.TryParse(ReadStringFromStore(key), NumberStyles.Float, CultureInfo.InvariantCulture, out double value) ? value : fallback;
    public int ReadIntFromStore(string key, int fallback) => int.TryParse(ReadStringFromStore(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : fallback;
    public bool ReadBoolFromStore(string key, bool fallback) => bool.TryParse(ReadStringFromStore(key), out bool value) ? value : fallback;
    public DateTime ReadDateTimeFromStore(string key, DateTime fallback) => ReadStringFromStore(key) is { } text ? DateTimeUtil.ToDateTime(text) : fallback;

    public void WriteDoubleToStore(string key, double value) => SetStringInStore(key, value.ToString("G15", CultureInfo.InvariantCulture));
    public void WriteIntToStore(string key, int value) => SetStringInStore(key, value.ToString(CultureInfo.InvariantCulture));
    public void WriteBoolToStore(string key, bool value) => SetStringInStore(key, value.ToString());
    public void WriteDateTimeToStore(string key, DateTime value) => SetStringInStore(key, DateTimeUtil.ToString(value));

    void Initialize()
    {
        if (m_IsInitialized)
            return;
        m_IsInitialized = true;
        if (Secrets.Get(fileName) is { } own)
            m_Own = JsonConvert.DeserializeObject<OwnCopy>(own)!;
        foreach ((string key, string value) in m_Own.Values)
            m_Storage[key] = value;
        if (DeviceProfile.Current.SharedFolder is not { } folder)
            return;
        m_ExternalStorageFilePath = Path.Combine(folder, fileName);
        // A file that can't be read just now is read again before it is written.
        TryTo(TakeInFile);
        AndroidStorageSaveWatcher.Instance?.Saving += Save;
    }

    void Changed(string key, string? before)
    {
        m_Own.Unwritten.TryAdd(key, before);
        // The older copy of a value goes when the new one is safe; what is deleted goes everywhere.
        if (KeepOwn() || !m_Storage.ContainsKey(key))
            DeleteOlder(key);
        // There is no later any more.
        if (Session.Current.IsQuitting)
            Save();
    }

    /// <summary>Deletes the copy that an earlier version kept, at once: it would come back if the game broke off.</summary>
    static void DeleteOlder(string key)
    {
        if (!Preferences.Has(key))
            return;
        Preferences.Delete(key);
        Preferences.Save();
    }

    bool KeepOwn() => Secrets.Set(fileName, JsonConvert.SerializeObject(m_Own));

    string DecryptOlder(string copy)
    {
        Span<byte> bytes = new byte[copy.Length];
        return Convert.TryFromBase64String(copy, bytes, out int length) && length > 0 && length % encryptionKey.Length == 0 ? AESHasher.Decrypt(encryptionKey, copy).TrimEnd('\0') : copy;
    }

    /// <summary>Writes the shared file if something has changed. A failure costs nothing: the old file stays, and the next time it is tried again.</summary>
    void Save()
    {
        if (m_Own.Unwritten.Count > 0 && m_ExternalStorageFilePath is { } path)
            TryTo(() => Write(path));
    }

    void Write(string path)
    {
        TakeInFile();
        if (m_IsFileDamaged)
            SafeFile.SetAside(path);
        string json = JsonConvert.SerializeObject(new SerializedJson
        {
            createdAt = DateTimeUtil.ToString(Clock.LocalNow),
            version = CurrentSerializationVersion,
            data = JsonConvert.SerializeObject(m_Storage),
        });
        byte[] text = [.. Encoding.UTF8.Preamble, .. Encoding.ASCII.GetBytes(AESHasher.Encrypt(encryptionKey, json))];
        SafeFile.Write(path, stream => stream.Write(text), isPrivate: true);
        m_Own.Unwritten.Clear();
        KeepOwn();
    }

    static void TryTo(Action call)
    {
        try
        {
            call();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException) { }
    }

    /// <summary>Takes over what the shared file says, except for what has changed here since. Without a file, all that this title has set is to be written again.</summary>
    void TakeInFile()
    {
        if (Read() is not { } file)
        {
            foreach (string key in m_Own.Values.Keys)
                m_Own.Unwritten.TryAdd(key, null);
            return;
        }
        // What was deleted here may have been replaced there, and whoever did that wants to keep it.
        foreach ((string key, string? before) in m_Own.Unwritten)
        {
            if (!m_Storage.ContainsKey(key) && file.GetValueOrDefault(key) != before)
                m_Own.Unwritten.Remove(key);
        }
        foreach (string key in m_Storage.Keys.Union(file.Keys).Except(m_Own.Unwritten.Keys).ToArray())
        {
            // Another title has deleted or replaced it, and nobody brings the old one back.
            if (m_Own.Values.GetValueOrDefault(key) != file.GetValueOrDefault(key))
                m_Own.Values.Remove(key);
            if (file.TryGetValue(key, out string? value))
                m_Storage[key] = value;
            else
                m_Storage.Remove(key);
        }
        KeepOwn();
    }

    /// <summary>Reads the shared file. Null when there is none, or a damaged one.</summary>
    Dictionary<string, string>? Read()
    {
        m_IsFileDamaged = false;
        if (!Path.Exists(m_ExternalStorageFilePath))
            return null;
        try
        {
            string text = Encoding.UTF8.GetString(ForeignFile.Read(m_ExternalStorageFilePath, LongestFile)).TrimStart('\uFEFF');
            string json = AESHasher.Decrypt(encryptionKey, text).Replace('\0', ' ');
            return JsonConvert.DeserializeObject<Dictionary<string, string>>(JsonConvert.DeserializeObject<SerializedJson>(json)?.data ?? "");
        }
        catch (Exception exception) when (exception is BadDataException or FormatException or CryptographicException or JsonException)
        {
            m_IsFileDamaged = true;
            return null;
        }
    }

    /// <summary>What this title has set, and, for each key that it has set or deleted since the file was written, what is still in there.</summary>
    sealed record OwnCopy(Dictionary<string, string> Values, Dictionary<string, string?> Unwritten);

    sealed class SerializedJson
    {
        public string? createdAt;
        public double version;
        public string? data;
    }
}

/// <summary>Says when it is time to write the shared files: every few seconds, so that many changes cost one write, and before the game may end.</summary>
public sealed class AndroidStorageSaveWatcher : Component
{
    const float SaveInterval = 3;

    /// <summary>The only watcher, made on first use. None once the game has begun to quit without one.</summary>
    public static AndroidStorageSaveWatcher? Instance => Persistent<AndroidStorageSaveWatcher>.Instance;

    public event Action? Saving;

    protected override void Start() => StartRoutine(SaveFromTimeToTime());

    protected override void Paused(bool isPaused)
    {
        if (isPaused)
            Save();
    }

    protected override void Quitting() => Save();

    IEnumerator SaveFromTimeToTime()
    {
        while (true)
        {
            yield return Wait.Seconds(SaveInterval);
            Save();
        }
    }

    void Save() => Log.GuardEach(Saving, static handler => handler());
}
