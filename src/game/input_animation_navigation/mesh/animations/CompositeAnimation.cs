using DezoAudio;
using DezoMesh;

namespace DezoAnimation;

/// <summary>A flip-book and the sounds that go with it.</summary>
public sealed partial class CompositeAnimation : DataAsset
{
    [SceneData] public partial AudioAnimation? AudioAnimation { get; set; }
    [SceneData] public partial MeshAnimation? MeshAnimation { get; set; }
}
