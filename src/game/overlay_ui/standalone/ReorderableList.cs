namespace StandaloneStore;

/// <summary>For authoring tools, which let the elements of such a list change places.</summary>
public abstract class ReorderableList<T>
{
    public abstract List<T> List { get; set; }
}

[SceneData]
public sealed partial class MeshReorderableList : ReorderableList<Mesh>
{
    [SceneData] public override List<Mesh> List { get; set; } = [];
}
