namespace DezoCore.AssetBundles;

/// <summary>Where the cloud's bundles are. It stands among the settings of a build; as delivered all are empty, and nothing is asked for.</summary>
public sealed partial class CloudContentDeliveryOptions : Component
{
    /// <summary>The service's address, with {PID} where the project's identifier belongs.</summary>
    [SceneData] public string HostAddress { get; set; } = "";

    [SceneData] public string ProjectId { get; set; } = "";
    [SceneData] public string BucketId { get; set; } = "";
}

public static class CloudContentDeliveryOptionsUtil
{
    static readonly PerSession<Func<CloudContentDeliveryOptions?>?> s_GetCurrentOptionFunc = new();

    /// <summary>Finds the options of this build.</summary>
    public static Func<CloudContentDeliveryOptions?>? GetCurrentOptionFunc
    {
        get => s_GetCurrentOptionFunc.Value;
        set => s_GetCurrentOptionFunc.Value = value;
    }

    public static CloudContentDeliveryOptions? GetCurrentOptions() => GetCurrentOptionFunc?.Invoke();
}
