using System.ComponentModel;

namespace Stagehand;

/// <summary>
/// Settings or content without a place in a scene. Compared by identity: loading one twice gives the same object.
/// </summary>
public abstract partial class DataAsset : EngineObject
{
    /// <summary>Called once the asset has been read or copied and its references are set.</summary>
    protected virtual void Loaded() { }

    /// <summary>Sets the values that an author starts from. Runs when content is made, not when code makes an asset.</summary>
    protected virtual void Reset() { }

    /// <summary>Stores the marked fields, or sets them from what was stored. Generated code overrides it.</summary>
    [EditorBrowsable(EditorBrowsableState.Never)]
    protected virtual void ExchangeData(DataExchange data) { }

    /// <summary>Takes the marked fields from another asset of the same class. Generated code overrides it.</summary>
    [EditorBrowsable(EditorBrowsableState.Never)]
    protected virtual void CopyData(DataAsset from, Copier copier) { }

    internal void CallExchangeData(DataExchange data) => ExchangeData(data);
    internal void CallCopyData(DataAsset from, Copier copier) => CopyData(from, copier);
    internal void CallReset() => Reset();

    internal void CallLoaded()
    {
        try
        {
            Loaded();
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
        }
    }
}
