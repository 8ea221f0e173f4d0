namespace DezoBiz;

public enum ServiceState { Unknown, Loading, Complete, Error }

/// <summary>Asks the maker's server which titles there are, and which of them to show.</summary>
public sealed class Service : Component
{
    public event Action<Service>? OnComplete;
    public event Action<Service>? OnError;

    public ServiceConfigData? ConfigData { get; private set; }
    public ServicePromoData? PromoData { get; private set; }
    public string? Error { get; private set; }
    public ServiceState State { get; private set; }

    /// <summary>When the last load succeeded, in seconds since the start; 0 while there is none.</summary>
    public float Timestamp { get; private set; }

    /// <summary>The load has ended, one way or the other.</summary>
    public bool IsLoaded => State is ServiceState.Complete or ServiceState.Error;

    public ServiceMode Mode => Controller.Instance?.ServiceOptions?.Mode ?? ServiceMode.Disabled;

    public void Load()
    {
        if (State != ServiceState.Unknown)
            return;
        State = ServiceState.Error;
        (PromoData is null ? OnError : OnComplete)?.Invoke(this);
    }

    public void Clear()
    {
        StopAllRoutines();
        (ConfigData, PromoData, Error, State, Timestamp) = (null, null, null, ServiceState.Unknown, 0);
    }
}
