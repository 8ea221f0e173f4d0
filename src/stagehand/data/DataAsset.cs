namespace Stagehand;

/// <summary>
/// Settings or content without a place in a scene. Compared by identity: loading one twice gives the same object.
/// </summary>
public abstract partial class DataAsset : EngineObject
{
    /// <summary>The asset has been read and its references are set.</summary>
    protected virtual void Loaded() { }

    /// <summary>The values that an author starts from.</summary>
    protected virtual void Reset() { }
}
