namespace DezoPlayset.Rigs;

/// <summary>
/// How a face with eyes of its own shows the feelings that all faces have in common, so that whoever makes it laugh needn't know
/// which eyes it has.
/// </summary>
public sealed partial class FaceVariant : DataAsset
{
    Dictionary<Mesh, Mesh?>? m_Lookup;

    /// <summary>The shapes that expressions name. In the same places of <see cref="Own"/> are those that are shown instead.</summary>
    [SceneData] public Mesh?[] Common { get; set; } = [];
    [SceneData] public Mesh?[] Own { get; set; } = [];

    public Mesh? Of(Mesh? common) => common is not null && (m_Lookup ??= MakeLookup()).TryGetValue(common, out Mesh? own) ? own : common;

    Dictionary<Mesh, Mesh?> MakeLookup()
    {
        Dictionary<Mesh, Mesh?> lookup = [];
        for (int i = 0; i < Math.Min(Common.Length, Own.Length); i++)
        {
            if (Common[i] is { } common)
                lookup.TryAdd(common, Own[i]);
        }
        return lookup;
    }
}
