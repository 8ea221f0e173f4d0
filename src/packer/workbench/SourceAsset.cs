namespace Packer;

/// <summary>An asset that content is made of: a file, or what a builder makes. It is built when somebody first needs it.</summary>
sealed class SourceAsset
{
    readonly Func<ReadOnlyMemory<byte>> m_Build;
    ReadOnlyMemory<byte>? m_Bytes;
    bool m_IsBuilding;

    public SourceAsset(string guid, string path, string format, Func<ReadOnlyMemory<byte>> build, bool isNeeded)
    {
        (m_Build, IsNeeded) = (build, isNeeded);
        Stored = new StoredAsset(guid, path, format, Build);
    }

    public StoredAsset Stored { get; }

    /// <summary>Goes into a bundle even when no other asset refers to it.</summary>
    public bool IsNeeded { get; set; }

    /// <summary>The paths of all assets that it could need.</summary>
    public IEnumerable<string> Neighbours { get; set; } = [];

    public string Path => Stored.Path;

    ReadOnlyMemory<byte> Build()
    {
        if (m_Bytes is { } known)
            return known;
        if (m_IsBuilding)
            throw new ContentException(Path, 0, "it needs itself, by way of others; let one of them name the other by its GUID.");
        m_IsBuilding = true;
        try
        {
            m_Bytes = m_Build();
            return m_Bytes.Value;
        }
        catch (Exception exception) when (exception is not ContentException)
        {
            throw Mistake.Explain(exception, Path, Neighbours);
        }
        finally
        {
            m_IsBuilding = false;
        }
    }
}
