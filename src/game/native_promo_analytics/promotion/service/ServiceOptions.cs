namespace DezoBiz;

public enum ServiceMode { Disabled, Development, Staging, Production }

/// <summary>A build's setting: which server is asked for other titles, if any.</summary>
public sealed partial class ServiceOptions : Component
{
    [SceneData] public ServiceMode Mode { get; set; }

    protected override void Reset() => Mode = ServiceMode.Development;
}
