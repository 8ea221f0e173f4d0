namespace Packer;

/// <summary>An asset that content is made of: a file, or what a builder makes. It is built when somebody first needs it.</summary>
sealed class SourceAsset
{
    readonly Func<ReadOnlyMemory<byte>> m_Build;
    readonly SourceLine[] m_Described;
    ReadOnlyMemory<byte>? m_Bytes;
    bool m_IsBuilding;

    /// <param name="described">The lines of code that led to the description of the asset. A file has none.</param>
    public SourceAsset(string guid, string path, string format, Func<ReadOnlyMemory<byte>> build, bool isNeeded, SourceLine[]? described = null)
    {
        m_Build = build;
        IsNeeded = isNeeded;
        m_Described = described ?? [];
        Stored = new StoredAsset(guid, path, format, Build);
    }

    public StoredAsset Stored { get; }

    /// <summary>Whether the asset goes into a bundle even when no other refers to it.</summary>
    public bool IsNeeded { get; set; }

    /// <summary>The paths of all assets that this one could need.</summary>
    public IReadOnlyCollection<string> Neighbours { get; set; } = [];

    public string Path => Stored.Path;

    /// <summary>The line in which the asset is described, or the path of its file.</summary>
    public string Place => Mistake.PlaceOf(Path, m_Described)?.ToString() ?? Path;

    /// <summary>What to throw when something is wrong with the asset.</summary>
    public ContentException Wrong(string message) => Mistake.Tell(Path, m_Described, message);

    /// <summary>What to throw when building or reading the asset has failed.</summary>
    public ContentException Explain(Exception exception) => Mistake.Explain(exception, Path, m_Described, Neighbours);

    ReadOnlyMemory<byte> Build()
    {
        if (m_Bytes is { } known)
            return known;
        if (m_IsBuilding)
            throw Wrong("needs itself, by way of others; let one of them name the other by its GUID.");
        m_IsBuilding = true;
        try
        {
            m_Bytes = m_Build();
            return m_Bytes.Value;
        }
        catch (Exception exception) when (exception is not (ContentException or AggregateException { InnerException: ContentException }))
        {
            throw Explain(exception);
        }
        finally
        {
            m_IsBuilding = false;
        }
    }
}
