namespace DezoBiz;

// The statistics of the device. Without a folder to keep them in there are none.
partial class Native
{
    readonly EventFile? m_Events = Session.Current.Settings.DataFolder is { } folder ? new(folder) : null;

    public string? MixpanelToken { set => m_Events?.Token = value; }
    public string? MixpanelId { get => m_Events?.DistinctId; set => m_Events?.DistinctId = value; }
    public IReadOnlyDictionary<string, object?> MixpanelProperties { set => m_Events?.SuperProperties = new OrderedDictionary<string, object?>(value); }

    public void MixpanelEvent(string name, IDictionary<string, object?>? properties) => m_Events?.Add(name, properties ?? new Dictionary<string, object?>());
    public void MixpanelTimeEvent(string name) => m_Events?.Time(name);
    public void MixpanelArchiveEvents() => m_Events?.Flush();
    public void SaveEventInfo(string eventName, IDictionary<string, object?>? eventInfo) { }
}
