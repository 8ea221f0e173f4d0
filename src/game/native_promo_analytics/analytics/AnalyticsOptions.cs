namespace DezoBiz;

public enum AnalyticsMode { Disabled, Development, Production }

/// <summary>A build's settings: whether it keeps statistics, and for whom. As delivered it keeps none.</summary>
public sealed partial class AnalyticsOptions : Component
{
    [SceneData] public AnalyticsMode Mode { get; set; }

    /// <summary>Which project the events belong to while the game is being developed; <see cref="TokenRelease"/> is for when it is out.</summary>
    [SceneData] public string TokenDebug { get; set; } = "";
    [SceneData] public string TokenRelease { get; set; } = "";

    /// <summary>Where events go that leave over the network, without the path.</summary>
    [SceneData] public string Address { get; set; } = "";

    protected override void Reset() => Mode = AnalyticsMode.Development;
}
