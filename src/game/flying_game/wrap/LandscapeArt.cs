namespace Quillory;

/// <summary>Makes tiles a trace larger than they are, so that no gap shows between them.</summary>
public sealed class SeamHelper : Component
{
    protected override void Start() => Transform.LocalScale = new(float.Lerp(1.003f, 1.001f, Math.Clamp(Transform.Position.Z / 30, 0, 1)));
}

/// <summary>Marks what stands on a platform.</summary>
public sealed class PlatformAlign : Component;

/// <summary>Holds two positions for the authors of the land to compare. The game does nothing with them.</summary>
public sealed partial class LayoutHelper : Component
{
    [SceneData] public Vector3 GamePosition { get; set; }
    [SceneData] public Vector3 FlashPosition { get; set; }
}
