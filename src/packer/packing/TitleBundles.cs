namespace Packer;

/// <summary>The two bundles of a title, and the folder that belongs to it.</summary>
sealed record TitleBundles(string Folder, string Resources, string Scenes)
{
    public bool Owns(string path) => path.StartsWith(Folder, StringComparison.Ordinal);
}
