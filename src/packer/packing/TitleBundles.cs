namespace Packer;

/// <summary>The two bundles of a title, and the folder that belongs to it.</summary>
/// <param name="IsElsewhere">Whether the bundles don't come with the game, which downloads them.</param>
sealed record TitleBundles(string Folder, string Resources, string Scenes, bool IsElsewhere)
{
    public string[] Names => [Resources, Scenes];

    public bool Owns(string path) => path.StartsWith(Folder, StringComparison.Ordinal);
}
