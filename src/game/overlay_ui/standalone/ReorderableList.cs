namespace StandaloneStore;

/// <summary>A list whose elements can change places in authoring tools.</summary>
public abstract class ReorderableList<T>
{
    public abstract List<T> List { get; set; }
}

[SceneData]
public sealed partial class MeshReorderableList : ReorderableList<Mesh>
{
    [SceneData] public override List<Mesh> List { get; set; } = [];
}
