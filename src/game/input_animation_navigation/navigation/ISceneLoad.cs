/*
 * Starts scene loads through a replaceable function; routines can wait on the result.
 */
namespace DezoNavigation;

/// <summary>A scene on its way in.</summary>
public interface ISceneLoad : IWaitable
{
    float Progress { get; }
    string? Error { get; }
}

static class SceneLoads
{
    public static readonly PerSession<Func<string?, ISceneLoad>> Loader = new();
    /// <summary>
    /// A null path reaches the loader unchanged.
    /// </summary>
    public static ISceneLoad Start(string? scenePath) => Loader.Value(scenePath);
}
