namespace PaperTheatre;

/// <summary>
/// A game that this program can be. All editions share its code and most of its content; each has a project, a product and a way
/// in of its own.
/// </summary>
/// <param name="Name">The folder of its own named resources. What it lacks there is that of the theatre.</param>
/// <param name="Title">The title of its window.</param>
/// <param name="DataFolder">The folder for all that it remembers. Each edition has its own.</param>
/// <param name="Icon">The picture for its window: a file beside the bundles.</param>
public sealed record Edition(string Name, string Title, string FirstScene, string DataFolder, string Icon = "theatre.ico")
{
    /// <summary>The edition with all contents, each on a stage of its own.</summary>
    public static readonly Edition Theatre = new("", "Paper Theatre", "content/app/scenes/Bootstrap.scene", "PaperTheatre");

    /// <summary>The edition with only the meadow.</summary>
    public static readonly Edition Meadow = new("Meadow", "The Meadow", "content/edition/Bootstrap.scene", "PaperTheatreMeadow", "meadow.ico");

    /// <summary>All editions, by the names under which they are asked for.</summary>
    public static readonly IReadOnlyDictionary<string, Edition> All = new Dictionary<string, Edition> { ["theatre"] = Theatre, ["meadow"] = Meadow };

    /// <summary>The source of the edition's own named resources, for whoever asks for those of the game. It has to be asked before the bundle itself.</summary>
    internal IAssetSource OwnResources(Bundle bundle) => new NamedFolder(bundle, Name);

    sealed class NamedFolder(Bundle bundle, string folder) : IAssetSource
    {
        public StoredAsset? Find(string guidOrPath) => null;

        public StoredAsset? FindNamed(string name) => bundle.FindNamed($"{folder}/{name}");
    }
}
