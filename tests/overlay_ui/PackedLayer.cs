using DezoStore;

namespace Tests.Overlay;

/// <summary>A layer with the pages as they are packed, and a diary of what it tells.</summary>
sealed class PackedLayer(UpdateVersionFlow? newestVersion = null, SettingsFlow? settings = null) : StoreFacade<PackedLayer.Model>, IStoreAnalyticsTracker
{
    public readonly List<string> Told = [];

    /// <summary>All events that were told, with everything that each of them says.</summary>
    public readonly List<string> ToldInFull = [];

    public sealed class Model(UpdateVersionFlow? newestVersion, SettingsFlow? settings) : IAppModel
    {
        public bool IsInitialized => true;
        public IStoreModel Store { get; } = new StoreModel(new ConfigModel(newestVersion, settings));
        public void Init() { }
    }

    protected override string PlayerPrefsPrefix => "Test";
    protected override Model CreateAppModel() => new(newestVersion, settings);
    protected override IStoreAnalyticsTracker CreateStoreAnalyticsTracker() => this;

    /// <summary>The open page of that kind.</summary>
    public T? Find<T>() where T : View => RootViewController!.SceneObject.FindBelow<T>();

    public void TrackEvent(string name, Dictionary<string, object?> info)
    {
        Told.Add($"{name}: {info.GetValueOrDefault("Status")}");
        ToldInFull.Add($"{name}: {string.Join(", ", info.Select(static pair => $"{pair.Key}={pair.Value}"))}");
    }

    public void TimeEvent(string name) { }
    public Dictionary<string, object?> DecorateEventInfo(string name, Dictionary<string, object?> info) => info;
    public string DecorateEventName(string name) => name;
    public void SetProperty(string name, object? value) { }
}
