namespace DezoBiz;

// The analytics of the device.
partial class Native
{
    public string? MixpanelToken { set { } }
    public string? MixpanelId { get; set; }
    public IReadOnlyDictionary<string, object?> MixpanelProperties { set { } }

    public void MixpanelEvent(string name, IReadOnlyDictionary<string, object?>? properties) { }
    public void MixpanelTimeEvent(string name) { }
    public void MixpanelArchiveEvents() { }
    public void SaveEventInfo(string eventName, IReadOnlyDictionary<string, object?>? eventInfo) { }
}
