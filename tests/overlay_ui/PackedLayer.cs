using DezoStore;

namespace Tests.Overlay;

/// <summary>A layer with the pages as they are packed, and a diary of what it tells.</summary>
sealed class PackedLayer(UpdateVersionFlow? newestVersion = null) : StoreFacade<PackedLayer.Model>, IStoreAnalyticsTracker
{
    public readonly List<string> Told = [];

    public sealed class Model(UpdateVersionFlow? newestVersion) : IAppModel
    {
        public bool IsInitialized => true;
        public IStoreModel Store { get; } = new StoreModel(new ConfigModel(newestVersion));
        public void Init() { }
    }

    protected override string PlayerPrefsPrefix => "Test";
    protected override Model CreateAppModel() => new(newestVersion);
    protected override IStoreAnalyticsTracker CreateStoreAnalyticsTracker() => this;

    /// <summary>The open page of that kind.</summary>
    public T? Find<T>() where T : View => RootViewController!.SceneObject.FindBelow<T>();

    public void TrackEvent(string name, Dictionary<string, object?> info) => Told.Add($"{name}: {info["Status"]}");
    public void TimeEvent(string name) { }
    public Dictionary<string, object?> DecorateEventInfo(string name, Dictionary<string, object?> info) => info;
    public string DecorateEventName(string name) => name;
    public void SetProperty(string name, object? value) { }
}
