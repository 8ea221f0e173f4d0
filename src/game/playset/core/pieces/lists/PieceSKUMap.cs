namespace DezoPlayset.Pieces;

/// <summary>What becomes of one kind of piece, or of all kinds in a list.</summary>
public sealed partial class PieceSKUMapping : Component
{
    [SceneData] public bool HasMultipleInput { get; set; }
    [SceneData] public string? InputSKU { get; set; }
    [SceneData] public partial PieceSKUList? InputList { get; set; }

    [SceneData] public bool HasMultipleOutput { get; set; }
    [SceneData] public string? OutputSKU { get; set; }
    [SceneData] public partial PieceSKUList? OutputList { get; set; }

    public static string[] GetArray(string? sku) => sku is null ? [] : [sku];
    public static string[] GetArray(PieceSKUList? list) => list?.GetAll() ?? [];

    public string[] GetInput() => HasMultipleInput ? GetArray(InputList) : GetArray(InputSKU);
}

/// <summary>Knows what becomes of which kind, from the mappings on its object and below it.</summary>
public sealed class PieceSKUMap : Component
{
    Dictionary<string, PieceSKUMapping>? m_Mappings;

    /// <summary>The mappings by the kind that goes in, as they were at the first look.</summary>
    public IReadOnlyDictionary<string, PieceSKUMapping> Mappings => m_Mappings ??= FindMappings();

    public PieceSKUMapping? GetMapping(string? sku) => sku is null ? null : Mappings.GetValueOrDefault(sku).OrNull();

    Dictionary<string, PieceSKUMapping> FindMappings()
    {
        Dictionary<string, PieceSKUMapping> mappings = [];
        foreach (PieceSKUMapping mapping in FindAllBelow<PieceSKUMapping>())
        {
            foreach (string sku in mapping.GetInput())
            {
                if (!mappings.TryAdd(sku, mapping))
                    Log.Warning($"{sku} is already mapped", mapping);
            }
        }
        return mappings;
    }
}
