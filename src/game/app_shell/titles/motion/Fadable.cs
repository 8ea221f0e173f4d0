namespace Branding.Welkby;

/// <summary>Something whose opacity can be set, whatever material it shares.</summary>
public sealed partial class Fadable : Component
{
    readonly PropertyBlock m_MaterialPropertyBlock = new();

    [SceneData, FindBelow] public partial MeshRenderer? MeshRenderer { get; set; }

    public void SetOpacity(float opacity)
    {
        if (MeshRenderer is not { SharedMaterial: { } material } renderer)
            return;
        m_MaterialPropertyBlock.SetColor(ShaderProperty.Color, material.Color.WithAlpha(opacity));
        renderer.SetProperties(m_MaterialPropertyBlock);
    }
}
