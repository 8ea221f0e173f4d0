using DezoAudio;
using DezoMesh;

namespace DezoAnimation;

/// <summary>A flip-book and the sounds that go with it.</summary>
public sealed partial class CompositeAnimation : DataAsset
{
    [SceneData] public AudioAnimation? AudioAnimation { get; set; }
    [SceneData] public MeshAnimation? MeshAnimation { get; set; }
}
