namespace DezoStore;

/// <summary>
/// What all flows of the layer over the scenes share, by its type: the host, the runner, the factory, the models. The first host registers
/// them, and they stay until the game ends.
/// </summary>
public static class StoreServices
{
    static readonly PerSession<Dictionary<Type, object?>> s_Services = new(static () => []);

    public static void Register<T>(T? service) where T : class
    {
        if (!s_Services.Value.TryAdd(typeof(T), service))
            StoreContext.Store.Warning($"StoreService : a service was already registed for this type. ({typeof(T).Name})");
    }

    /// <summary>The service of that type. Null, with a warning, when nobody has registered one.</summary>
    public static T? Get<T>() where T : class
    {
        if (s_Services.Value.TryGetValue(typeof(T), out object? service))
            return service as T;
        StoreContext.Store.Warning($"StoreService {typeof(T).Name} not available. (ex = nothing is registered for it)");
        return null;
    }
}
