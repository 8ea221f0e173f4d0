namespace Quillory.Environment;

/// <summary>One sheet of rain.</summary>
public sealed partial class RainDrop : Component
{
    [Find] public partial MeshRenderer? Renderer { get; }
}
