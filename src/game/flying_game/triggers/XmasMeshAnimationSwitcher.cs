using DezoMesh;

namespace Quillory;

/// <summary>Knows the animation that its object is to show at Christmas. Nothing shows it yet.</summary>
public sealed partial class XmasMeshAnimationSwitcher : Component
{
    public static new bool IsEnabled => false;

    [SceneData] public partial MeshAnimation? XmasMeshAnimation { get; set; }
    [Find] public partial MeshAnimationSource? MeshAnimationSource { get; }
}
