using DezoUtils;

namespace DezoMoments;

/// <summary>Which moments are kept, and how much room they may take.</summary>
public sealed class MomentsCacheConfiguration
{
    public sealed class Json
    {
        public bool enabled, disableAllMoments;
        public long defaultCacheSize;
        public MomentSaveModifier.Json?[]? saveModifiers;
    }

    /// <summary>Enabled, and keeps everything.</summary>
    public static MomentsCacheConfiguration Default => Create(new() { enabled = true });

    public bool AreAllMomentsDisabled { get; set; }

    /// <summary>Whether the configuration holds; one that isn't enabled counts as none.</summary>
    public bool IsEnabled { get; set; }

    /// <summary>How much room moments may take, in bytes for each account; 0 and less stand for the usual size.</summary>
    public long DefaultCacheSize { get; set; }
    public List<MomentSaveModifier> SaveModifiers { get; } = [];

    public static MomentsCacheConfiguration Create(Json json)
    {
        MomentsCacheConfiguration configuration = new() { AreAllMomentsDisabled = json.disableAllMoments, IsEnabled = json.enabled, DefaultCacheSize = json.defaultCacheSize };
        configuration.SaveModifiers.AddRange((json.saveModifiers ?? []).OfType<MomentSaveModifier.Json>().Select(MomentSaveModifier.Create));
        return configuration;
    }

    public void Apply(Json update) => Apply(Create(update));

    /// <summary>Takes over an update that is enabled. Its modifiers change those that have the very same filter, and join the others.</summary>
    public void Apply(MomentsCacheConfiguration update)
    {
        if (!update.IsEnabled)
            return;
        (AreAllMomentsDisabled, DefaultCacheSize) = (update.AreAllMomentsDisabled, update.DefaultCacheSize);
        foreach (MomentSaveModifier change in update.SaveModifiers.ToArray())
        {
            List<MomentSaveModifier> same = SaveModifiers.FindAll(modifier => modifier.Filter == change.Filter);
            same.ForEach(modifier => modifier.Apply(change));
            if (same.Count == 0)
                SaveModifiers.Add(change);
        }
    }

    public Json ToJson() => new()
    {
        enabled = IsEnabled,
        disableAllMoments = AreAllMomentsDisabled,
        defaultCacheSize = DefaultCacheSize,
        saveModifiers = [.. SaveModifiers.Select(static modifier => modifier.ToJson())],
    };

    public string ToString(bool pretty) => JsonConvert.SerializeObject(ToJson(), pretty ? JsonConvert.Formatting.Indented : JsonConvert.Formatting.None);
    public override string ToString() => ToString(pretty: false);
}
