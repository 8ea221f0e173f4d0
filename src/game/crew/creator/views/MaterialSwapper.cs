namespace DezoCrew.Creator.Views;

/// <summary>
/// Gives things other materials, by the names of those that they have: what is made for the open stage is drawn in a window
/// then, for example.
/// </summary>
public sealed partial class MaterialSwapper : Component
{
    Dictionary<string, Material>? m_MaterialLookup;

    [SceneData] public List<SwappableMaterial> SwappableMaterials { get; set; } = [];

    /// <summary>The new materials by the names of those that they replace. Of several pairs for one name, the first counts.</summary>
    public IReadOnlyDictionary<string, Material> MaterialLookup
    {
        get
        {
            if (m_MaterialLookup is null)
                Init();
            return m_MaterialLookup!;
        }
    }

    public void Init()
    {
        m_MaterialLookup = [];
        foreach (SwappableMaterial pair in SwappableMaterials)
        {
            if (pair.ReferenceMaterial.Exists() && pair.SwapMaterial.Exists())
                m_MaterialLookup.TryAdd(pair.ReferenceMaterial.Name, pair.SwapMaterial);
        }
    }

    public void SwapMaterials(SceneObject thing)
    {
        foreach (MeshRenderer renderer in thing.FindAllBelow<MeshRenderer>(includeInactive: true))
        {
            if (renderer.SharedMaterial is { } material && MaterialLookup.TryGetValue(material.Name, out Material? other))
                renderer.SharedMaterial = other;
        }
    }

    [SceneData]
    public readonly partial record struct SwappableMaterial(Material? ReferenceMaterial, Material? SwapMaterial);
}
