namespace Packer.Art;

/// <summary>A drawing cut into its parts. Names are unique in a sheet, so a part can be asked for however deep it lies.</summary>
public sealed class ArtSheet
{
    readonly Dictionary<string, ArtPart> m_Parts;

    public ArtSheet(string file, ArtPart root)
    {
        File = file;
        Root = root;
        m_Parts = root.All().Skip(1).ToDictionary(part => part.Name);
        foreach (ArtPart part in root.All())
            part.File = file;
    }

    public string File { get; }

    /// <summary>Holds what lies at the top of the file; its origin is the upper left corner of the drawing.</summary>
    public ArtPart Root { get; }

    public ArtPart this[string name] =>
        m_Parts.GetValueOrDefault(name) ?? throw new BadDataException($"there is no group '{name}' in {File}{NearestName.Suggest(name, m_Parts.Keys)}");

    public bool Contains(string name) => m_Parts.ContainsKey(name);

    /// <summary>The frames of a flip-book: the groups "name-0", "name-1" and so on, without a gap.</summary>
    public ArtPart[] Frames(string name)
    {
        List<ArtPart> frames = [];
        while (m_Parts.TryGetValue($"{name}-{frames.Count}", out ArtPart? frame))
            frames.Add(frame);
        return frames.Count > 0 ? [.. frames] : throw new BadDataException($"there is no flip-book '{name}' in {File}: its first frame would be the group '{name}-0'");
    }
}
