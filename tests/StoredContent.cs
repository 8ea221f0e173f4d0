using DezoCore.Resources;
using DezoCore.Scenes;
using Tests.Engine;

namespace Tests;

/// <summary>
/// Scenes and assets as they lie in the app, with the maps by which the game finds them. Each is known by its name, which is
/// its GUID, too. Scenes in a folder belong to the bundle of its scenes.
/// </summary>
sealed class StoredContent
{
    readonly MemoryAssets m_Source = new();

    public StoredContent(string[] scenes, params string[] assets)
    {
        PutNamed(nameof(SceneMap),
            new SceneMap { Values = [.. scenes.Select(name => new SceneMapValue($"content/{name}.scene", name, name.Split('/') is [var folder, _] ? $"{folder}-scenes" : ""))] });
        PutNamed(nameof(ResourceMap), new ResourceMap { Values = [.. assets.Select(name => new ResourceMapValue($"content/{name}.asset", name, "", name))] });
        Assets.Add(m_Source);
    }

    /// <summary>The names of the assets that have been read since this was last asked for.</summary>
    public string[] TakeReads()
    {
        string[] names = [.. m_Source.Reads.Select(static path => path.Replace("named/", ""))];
        m_Source.Reads.Clear();
        return names;
    }

    /// <summary>Stores a scene with roots that were built by an author.</summary>
    public void PutScene(string name, params SceneObject[] roots) => m_Source.Put(name, AssetFormats.Scene, AssetWriter.WriteScene(roots));

    public void PutNamed(string name, DataAsset asset) => m_Source.Put($"named/{name}", AssetFormats.Data, AssetWriter.WriteData(asset));

    public void PutTemplate(string name, SceneObject root) => m_Source.Put($"named/{name}", AssetFormats.Template, AssetWriter.WriteTemplate(root));

    public void PutText(string name, string text) => m_Source.Put($"named/{name}", AssetFormats.Text, text);

    /// <summary>Takes an asset away, though the maps still tell of it.</summary>
    public void Remove(string name) => m_Source.Remove(name);
}
