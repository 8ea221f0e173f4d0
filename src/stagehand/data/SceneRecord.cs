using System.ComponentModel;

namespace Stagehand;

/// <summary>A marked class that is part of its holder. Generated code implements it.</summary>
[EditorBrowsable(EditorBrowsableState.Never)]
public interface ISceneRecord
{
    void ExchangeData(DataExchange data);
    void CopyData(ISceneRecord from, Copier copier);
}

/// <summary>The same for a marked struct.</summary>
[EditorBrowsable(EditorBrowsableState.Never)]
public interface ISceneValue<TSelf> where TSelf : struct, ISceneValue<TSelf>
{
    static abstract void ExchangeData(ref TSelf value, DataExchange data);

    /// <summary>Replaces what a plain assignment leaves shared.</summary>
    static abstract void CopyData(ref TSelf value, Copier copier);
}
