namespace DezoApp.Content;

/// <summary>Looks up layers by the names that a content has for them; see <see cref="TagManager.Layers"/>.</summary>
public static class LayerMask
{
    /// <summary>The number of the layer with that name; -1 when none has it.</summary>
    public static int NameToLayer(string?[] map, string? name) => Array.IndexOf(map, name);

    public static string? LayerToName(string?[] map, int layer)
    {
        if (layer is > 31 or < 0)
            Log.Error($"Layer index is out of bounds: {layer}");
        return layer < 0 || layer >= map.Length ? "" : map[layer];
    }

    /// <summary>The mask of the layers with those names: one bit for each. A name that the content doesn't know has none.</summary>
    public static int GetMask(string?[] map, params string?[] names)
    {
        int mask = 0;
        foreach (string? name in names)
        {
            if (!string.IsNullOrEmpty(name) && NameToLayer(map, name) is >= 0 and < LayerCollisionMatrix.Layers and int layer)
                mask |= 1 << layer;
        }
        return mask;
    }
}
