namespace DezoBiz;

public enum ServiceMode { Disabled, Development, Staging, Production }

/// <summary>A build's setting: which server is asked for other titles, if any.</summary>
public sealed partial class ServiceOptions : Component
{
    [SceneData] public ServiceMode Mode { get; set; }

    /// <summary>
    /// The server that is asked in staging, from https:// on and without a slash at the end. While it is empty, nobody is asked.
    /// </summary>
    [SceneData] public string StagingSite { get; set; } = "";
    [SceneData] public string ProductionSite { get; set; } = "";

    protected override void Reset() => Mode = ServiceMode.Development;
}
