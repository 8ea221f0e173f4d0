namespace DezoNavigation;

/// <summary>What this area needs of loading, until the engine's own is here.</summary>
static class Loads
{
    public static readonly PerSession<Func<string?, ILoad>> Scenes = new();
    public static readonly PerSession<Func<string, ILoad>> Assets = new();

    public static IWaitable ReleaseUnused() => Wait.While(static () => false);
}

public interface ILoad : IWaitable
{
    float Progress { get; }
    string? Error { get; }
    object? Asset { get; }
}
