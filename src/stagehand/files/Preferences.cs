using System.Globalization;
using System.Text.Json;

namespace Stagehand;

/// <summary>
/// Small values that outlive the session, by key. Changes are written at the end of the session or by <see cref="Save"/>;
/// a value asked for as another kind than it was set is converted, or else the fallback is the answer.
/// </summary>
public static class Preferences
{
    static readonly PerSession<Dictionary<string, string>> s_Values = new(Load);
    static readonly PerSession<bool> s_HasChanged = new();

    static string? FilePath => Session.IsRunning && Session.Current.Settings.DataFolder is { } folder ? Path.Combine(folder, "preferences.json") : null;

    public static bool Has(string key) => s_Values.Value.ContainsKey(key);

    public static int GetInt(string key, int fallback = 0) =>
        s_Values.Value.TryGetValue(key, out string? text) && int.TryParse(text, CultureInfo.InvariantCulture, out int value) ? value : fallback;

    public static float GetFloat(string key, float fallback = 0) =>
        s_Values.Value.TryGetValue(key, out string? text) && float.TryParse(text, CultureInfo.InvariantCulture, out float value) ? value : fallback;

    public static string GetText(string key, string fallback = "") => s_Values.Value.GetValueOrDefault(key, fallback);

    public static void SetInt(string key, int value) => SetText(key, value.ToString(CultureInfo.InvariantCulture));
    public static void SetFloat(string key, float value) => SetText(key, value.ToString("R", CultureInfo.InvariantCulture));

    public static void SetText(string key, string value)
    {
        s_Values.Value[key] = value;
        s_HasChanged.Value = true;
    }

    public static void Delete(string key) => s_HasChanged.Value |= s_Values.Value.Remove(key);

    public static void DeleteAll()
    {
        s_Values.Value.Clear();
        s_HasChanged.Value = true;
    }

    /// <summary>Writes what has changed. A failure is logged and costs nothing: the old file stays, and the next save tries again.</summary>
    public static void Save()
    {
        if (!s_HasChanged.Value || FilePath is not { } path)
            return;
        try
        {
            SafeFile.Write(path, stream => JsonSerializer.Serialize(stream, s_Values.Value));
            s_HasChanged.Value = false;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The preferences can't be saved: {exception.Message}");
        }
    }

    static Dictionary<string, string> Load()
    {
        if (FilePath is not { } path || !File.Exists(path))
            return [];
        try
        {
            using FileStream stream = File.OpenRead(path);
            return JsonSerializer.Deserialize<Dictionary<string, string>>(stream) ?? [];
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or JsonException)
        {
            Log.Error($"The preferences in {path} can't be read and start empty: {exception.Message}");
            Log.Guard(() => SafeFile.SetAside(path));
            return [];
        }
    }
}
