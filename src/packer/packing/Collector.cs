namespace Packer;

/// <summary>Builds what content needs, with everything that this refers to, and decides which bundle each asset goes to.</summary>
sealed class Collector(Workbench bench)
{
    /// <summary>The bundle that is always there, with whatever belongs to no title or to several.</summary>
    public const string AppBundle = "app";

    readonly Dictionary<string, PackedAsset> m_Assets = new(StringComparer.Ordinal);

    public IReadOnlyCollection<PackedAsset> Collect()
    {
        // Builders can name further assets that are needed.
        while (bench.Needed.Where(asset => !m_Assets.ContainsKey(asset.Stored.Guid)).OrderBy(asset => asset.Path, StringComparer.Ordinal).ToArray() is { Length: > 0 } missing)
            Array.ForEach(missing, Take);
        PlaceAll();
        return m_Assets.Values;
    }

    void Take(SourceAsset asset)
    {
        if (m_Assets.ContainsKey(asset.Stored.Guid))
            return;
        ReadOnlyMemory<byte> bytes = asset.Stored.Read();
        string[] uses = FindUses(asset);
        m_Assets.Add(asset.Stored.Guid, new(asset, bytes, uses));
        foreach (string guid in uses)
            Take(bench.Source(guid) ?? throw asset.Wrong($"refers to {guid}, and there is no such asset."));
    }

    /// <summary>The GUIDs of the assets that an asset refers to. It is read as the game will read it: what that would refuse can't be packed.</summary>
    static string[] FindUses(SourceAsset asset)
    {
        // Builders have loaded most sounds and meshes themselves, and of those only sounds refer to others.
        if (asset.Stored.Format is AssetFormats.Mesh or AssetFormats.Sound or AssetFormats.Image && Assets.TryGet(asset.Stored.Guid, out _))
            return asset.Stored.Format == AssetFormats.Sound ? StoredSound.TakesOf(asset.Stored.Read().Span) : [];
        try
        {
            return [.. AssetFormats.Read(asset.Stored).Uses];
        }
        catch (Exception exception) when (exception is BadDataException or InvalidDataException)
        {
            throw asset.Explain(exception);
        }
    }

    void PlaceAll()
    {
        PackedAsset[] fixedOnes = [.. m_Assets.Values.Where(asset => asset.Source.IsNeeded || TitleOf(asset) is not null)];
        foreach (PackedAsset asset in fixedOnes)
        {
            TitleBundles? title = TitleOf(asset);
            asset.Bundle = title is null ? AppBundle : asset.Stored.Format == AssetFormats.Scene ? title.Scenes : title.Resources;
        }
        foreach (PackedAsset asset in fixedOnes)
            Follow(asset, asset, TitleOf(asset)?.Resources ?? AppBundle);
    }

    /// <summary>Finds bundles for what an asset refers to. What has no place of its own goes where it is needed; what several titles need goes where all can reach it.</summary>
    void Follow(PackedAsset user, PackedAsset at, string bundle)
    {
        foreach (PackedAsset used in at.Uses.Select(guid => m_Assets[guid]))
        {
            if (TitleOf(used) is { } title && title.Resources != bundle)
                throw user.Source.Wrong($"refers to {used.Source.Path}, which is only there while the title in {title.Folder} is; name it by its GUID, or move it.");
            if (used.Source.IsNeeded || TitleOf(used) is not null || used.Bundle == bundle || used.Bundle == AppBundle)
                continue;
            used.Bundle = used.Bundle == "" ? bundle : AppBundle;
            Follow(user, used, used.Bundle);
        }
    }

    /// <summary>The title to whose bundles an asset belongs, if there is one. What describes a title belongs to none: it has to be known before the bundles are there.</summary>
    TitleBundles? TitleOf(PackedAsset asset) => asset.ModuleType is not null ? null : bench.Titles.FirstOrDefault(title => title.Owns(asset.Source.Path));
}
