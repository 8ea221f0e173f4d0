using DezoMesh;

namespace Quillory;

/// <summary>Knows what its object wears on holidays. Nobody has switched them on yet.</summary>
public sealed partial class XmasMeshAnimationSwitcher : Component
{
    public static new bool IsEnabled => false;

    [SceneData] public partial MeshAnimation? XmasMeshAnimation { get; set; }
    [Find] public partial MeshAnimationSource? MeshAnimationSource { get; }
}
