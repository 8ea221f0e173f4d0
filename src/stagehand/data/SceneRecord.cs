using System.ComponentModel;

namespace Stagehand;

/// <summary>A class marked with <see cref="SceneDataAttribute"/> that is stored as part of its holder. Generated code implements it.</summary>
[EditorBrowsable(EditorBrowsableState.Never)]
public interface ISceneRecord
{
    void ExchangeData(DataExchange data);
    void CopyData(ISceneRecord from, Copier copier);
}

/// <summary>A struct marked with <see cref="SceneDataAttribute"/> that is stored as part of its holder. Generated code implements it.</summary>
[EditorBrowsable(EditorBrowsableState.Never)]
public interface ISceneValue<TSelf> where TSelf : struct, ISceneValue<TSelf>
{
    static abstract void ExchangeData(ref TSelf value, DataExchange data);

    /// <summary>Finishes the copy of a value, which still shares all lists and references with the original.</summary>
    static abstract void CopyData(ref TSelf value, Copier copier);
}
