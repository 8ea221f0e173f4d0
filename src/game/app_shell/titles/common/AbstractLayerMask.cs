using DezoApp.Content;
using DezoApp.Project;

namespace DezoApp.Titles;

/// <summary>Says under which name the game finds a title's own description.</summary>
public interface IHasResourcePath
{
    static abstract string ResourcePath { get; }
}

/// <summary>Looks up layers by the names that a title has for them: <c>Hobbin.LayerMask.NameToLayer("Sky")</c>.</summary>
public abstract class AbstractLayerMask<TSelf, TContent>
    where TSelf : IHasResourcePath
    where TContent : ContentInfo
{
    /// <summary>The names of the title's layers, by number. Only a build that has the title has them.</summary>
    public static string?[] Map => Description?.TagManager?.Layers
        ?? throw new InvalidOperationException($"This build has no layers of '{TSelf.ResourcePath}'; ask only where the title is part of it.");

    // Most titles are described in the project, and not under a name of their own.
    static TContent? Description => NamedResources.Load<TContent>(TSelf.ResourcePath) ?? ProjectInfo.Instance?.GetContentInfo<TContent>();

    public static int GetMask(params string?[] names) => LayerMask.GetMask(Map, names);
    public static string? LayerToName(int layer) => LayerMask.LayerToName(Map, layer);
    public static int NameToLayer(string? name) => LayerMask.NameToLayer(Map, name);
}
