using System.Collections;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace DezoUtils;

/// <summary>
/// Texts that the maker's titles on this device share, by key. They lie in an enciphered file that each of them reads and writes, so
/// what others have written since is kept. Every text is also kept for this title alone, for the day when the file is gone.
/// </summary>
/// <param name="fileName">Below the folder that all can reach.</param>
public sealed class AndroidStorageHandler(byte[] encryptionKey, string fileName)
{
    const double CurrentSerializationVersion = 1;

    readonly Dictionary<string, string> m_Storage = [];

    /// <summary>What has been set or deleted since the file was last written.</summary>
    readonly HashSet<string> m_Changed = [];

    string? m_ExternalStorageFilePath;
    bool m_IsInitialized;
    bool m_IsFileDamaged;

    /// <summary>There is a folder to share things in.</summary>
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
        if (!m_Storage.TryGetValue(key, out string? value) && (value = ReadCopy(key)) is not null)
            Change(key, value);
        return value;
    }

    public void SetStringInStore(string key, string value)
    {
        Initialize();
        Change(key, value);
        Secrets.Set(key, value);
    }

    /// <summary>Whether there was one.</summary>
    public bool DeleteStringFromStore(string key)
    {
        bool wasThere = StoreContainsKey(key);
        if (m_Storage.ContainsKey(key))
            Change(key, null);
        Secrets.Set(key, null);
        return wasThere;
    }

    public bool StoreContainsKey(string key)
    {
        Initialize();
        return m_Storage.ContainsKey(key) || ReadCopy(key) is not null;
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
        if (DeviceProfile.Current.SharedFolder is not { } folder)
            return;
        m_ExternalStorageFilePath = Path.Combine(folder, fileName);
        // A file that can't be read just now is read again before it is written.
        TryTo(TakeInFile);
        AndroidStorageSaveWatcher.Instance?.Saving += Save;
    }

    void Change(string key, string? value)
    {
        if (value is null)
            m_Storage.Remove(key);
        else
            m_Storage[key] = value;
        m_Changed.Add(key);
        // There is no later any more.
        if (Session.Current.IsQuitting)
            Save();
    }

    /// <summary>A copy of this title's own.</summary>
    string? ReadCopy(string key)
    {
        if (Preferences.GetText(key) is { Length: > 0 } older)
        {
            // They used to lie among the preferences.
            Secrets.Set(key, DecryptOlder(older));
            Preferences.Delete(key);
        }
        return Secrets.Get(key);
    }

    string DecryptOlder(string copy)
    {
        Span<byte> bytes = new byte[copy.Length];
        return Convert.TryFromBase64String(copy, bytes, out int length) && length > 0 && length % encryptionKey.Length == 0 ? AESHasher.Decrypt(encryptionKey, copy).TrimEnd('\0') : copy;
    }

    /// <summary>A failure costs nothing: the old file stays, and the next time it is tried again.</summary>
    void Save()
    {
        if (m_Changed.Count > 0 && m_ExternalStorageFilePath is { } path)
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
        m_Changed.Clear();
    }

    static void TryTo(Action call)
    {
        try
        {
            call();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException) { }
    }

    /// <summary>What the file says counts, except for what has changed here since.</summary>
    void TakeInFile()
    {
        if (Read() is not { } others)
            return;
        foreach (string gone in m_Storage.Keys.Where(key => !others.ContainsKey(key) && !m_Changed.Contains(key)).ToArray())
            m_Storage.Remove(gone);
        foreach ((string key, string value) in others.Where(item => !m_Changed.Contains(item.Key)))
            m_Storage[key] = value;
    }

    /// <summary>Null when there is no file that could be read.</summary>
    Dictionary<string, string>? Read()
    {
        m_IsFileDamaged = false;
        if (!File.Exists(m_ExternalStorageFilePath))
            return null;
        try
        {
            string json = AESHasher.Decrypt(encryptionKey, File.ReadAllText(m_ExternalStorageFilePath)).Replace('\0', ' ');
            return JsonConvert.DeserializeObject<Dictionary<string, string>>(JsonConvert.DeserializeObject<SerializedJson>(json)?.data ?? "");
        }
        catch (Exception exception) when (exception is FormatException or CryptographicException or JsonException)
        {
            m_IsFileDamaged = true;
            return null;
        }
    }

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

    /// <summary>Made on first use. None once the game has begun to quit without one.</summary>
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
