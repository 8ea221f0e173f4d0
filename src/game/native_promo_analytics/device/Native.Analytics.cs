namespace DezoBiz;

// The statistics of the device. Without a folder to keep them in there are none.
partial class Native
{
    public string? MixpanelToken { set => Events?.Token = value; }
    public string? MixpanelId { get => Events?.DistinctId; set => Events?.DistinctId = value; }
    public IReadOnlyDictionary<string, object?> MixpanelProperties { set => Events?.SuperProperties = new OrderedDictionary<string, object?>(value); }

    /// <summary>Whether the log names each event that has come as far as the device, for whoever misses one.</summary>
    public bool IsDebuggingEnabled { get; private set; }

    public void EnableDebugMode() => IsDebuggingEnabled = true;
    public void DisableDebugMode() => IsDebuggingEnabled = false;

    public void MixpanelEvent(string name, IDictionary<string, object?>? properties)
    {
        if (IsDebuggingEnabled)
            Log.Info($"[{nameof(Native)}] {name}");
        Events?.Add(name, properties ?? new Dictionary<string, object?>());
    }

    public void MixpanelTimeEvent(string name) => Events?.Time(name);
    public void MixpanelArchiveEvents() => Events?.Flush();
    public void SaveEventInfo(string eventName, IDictionary<string, object?>? eventInfo) { }

    EventFile? Events => field ??= Session.Current.Settings.DataFolder is { } folder ? new(folder) : null;
}
