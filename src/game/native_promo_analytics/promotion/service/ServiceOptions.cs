namespace DezoBiz;

public enum ServiceMode { Disabled, Development, Staging, Production }

/// <summary>A build's setting: which server is asked for other titles, if any.</summary>
public sealed partial class ServiceOptions : Component
{
    [SceneData] public ServiceMode Mode { get; set; }

    /// <summary>The servers, from https:// on and without a slash at the end. Empty while there is none; then nobody is asked.</summary>
    [SceneData] public string StagingSite { get; set; } = "";
    [SceneData] public string ProductionSite { get; set; } = "";

    protected override void Reset() => Mode = ServiceMode.Development;
}
