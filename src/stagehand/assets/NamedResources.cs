namespace Stagehand;

/// <summary>The few assets that code asks for by a name of their own: settings, maps, templates of services.</summary>
public static class NamedResources
{
    /// <summary>The asset with that name, or null when there is none of that name and kind. Asking twice gives the same object.</summary>
    public static T? Load<T>(string name) where T : class => Load(name, typeof(T)) as T;

    public static object? Load(string name, Type type) => Assets.FindNamed(name) is { } stored ? Assets.Load(stored, type) : null;

    public static AssetLoad<T> LoadAsync<T>(string name) where T : class => new(Assets.FindNamed(name), name);
}
