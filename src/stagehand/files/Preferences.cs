using System.Globalization;
using System.Text.Json;

namespace Stagehand;

/// <summary>
/// Small values that outlive the session, by key. Changes are written soon afterwards, while the game plays on, so that no sudden end
/// costs more than the last moment; those who can't wait call <see cref="Save"/>. A value asked for as another kind than it was set is
/// converted, or else the fallback is the answer.
/// </summary>
public static class Preferences
{
    static readonly PerSession<Kept> s_Kept = new(static () => new Kept());

    static Dictionary<string, string> Values => s_Kept.Value.Values;

    public static bool Has(string key) => Values.ContainsKey(key);

    public static int GetInt(string key, int fallback = 0) =>
        Values.TryGetValue(key, out string? text) && int.TryParse(text, CultureInfo.InvariantCulture, out int value) ? value : fallback;

    public static float GetFloat(string key, float fallback = 0) =>
        Values.TryGetValue(key, out string? text) && float.TryParse(text, CultureInfo.InvariantCulture, out float value) ? value : fallback;

    public static string GetText(string key, string fallback = "") => Values.GetValueOrDefault(key, fallback);

    public static void SetInt(string key, int value) => SetText(key, value.ToString(CultureInfo.InvariantCulture));
    public static void SetFloat(string key, float value) => SetText(key, value.ToString("R", CultureInfo.InvariantCulture));

    public static void SetText(string key, string value)
    {
        if (Values.TryGetValue(key, out string? before) && before == value)
            return;
        Values[key] = value;
        s_Kept.Value.Changes++;
    }

    public static void Delete(string key)
    {
        if (Values.Remove(key))
            s_Kept.Value.Changes++;
    }

    /// <summary>Writes at once what has changed. A failure is logged and costs nothing: the old file stays, and it is tried again.</summary>
    public static void Save() => s_Kept.Value.Save();

    /// <summary>Begins to write what has changed. The session waits for it, for as long as it sees fit.</summary>
    internal static void SaveInBackground() => s_Kept.Value.SaveInBackground();

    /// <summary>Begins to write what has changed, unless the last write was only a moment ago. Called at the end of each frame, which it doesn't hold up.</summary>
    internal static void SaveFromTimeToTime() => s_Kept.Value.SaveFromTimeToTime();

    /// <summary>The values of one session, and their file.</summary>
    sealed class Kept
    {
        /// <summary>Seconds from one write to the next.</summary>
        const double Interval = 2;

        readonly BackgroundWriter m_Writer = new();
        readonly string? m_Path = Session.IsRunning && Session.Current.Settings.DataFolder is { } folder ? Path.Combine(folder, "preferences.json") : null;
        double m_Next;
        volatile int m_Written;
        bool m_HasFailed;

        public Kept() => Values = Load();

        public Dictionary<string, string> Values { get; }

        /// <summary>How often a value has been changed.</summary>
        public int Changes { get; set; }

        bool IsWritten => m_Path is null || Changes == m_Written;

        public void Save()
        {
            SaveInBackground();
            m_Writer.Finish();
        }

        public void SaveInBackground()
        {
            if (!IsWritten)
                BeginWrite();
        }

        public void SaveFromTimeToTime()
        {
            if (!IsWritten && Clock.Real >= m_Next && !m_Writer.IsBusy)
                BeginWrite();
        }

        /// <summary>Begins to write the values as they are now. It is a method of its own, since its closure would cost memory in every frame.</summary>
        void BeginWrite()
        {
            m_Next = Clock.Real + Interval;
            (Dictionary<string, string> values, int changes) = (new(Values), Changes);
            m_Writer.Add(() => Write(values, changes));
        }

        void Write(Dictionary<string, string> values, int changes)
        {
            // Somebody may have asked twice, and a slow disk is spared that.
            if (changes == m_Written)
                return;
            try
            {
                SafeFile.Write(m_Path!, stream => JsonSerializer.Serialize(stream, values));
                (m_Written, m_HasFailed) = (changes, false);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                // Once is enough for as long as the disk is full.
                if (!m_HasFailed)
                    Log.Error($"The preferences can't be saved: {exception.Message}");
                m_HasFailed = true;
            }
        }

        Dictionary<string, string> Load()
        {
            if (m_Path is null || !File.Exists(m_Path))
                return [];
            try
            {
                using FileStream stream = File.OpenRead(m_Path);
                return JsonSerializer.Deserialize<Dictionary<string, string>>(stream) ?? [];
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or JsonException)
            {
                Log.Error($"The preferences in {m_Path} can't be read and start empty: {exception.Message}");
                Log.Guard(() => SafeFile.SetAside(m_Path));
                return [];
            }
        }
    }
}
