namespace Branding.Welkby;

/// <summary>Something whose opacity can be set, whatever material it shares.</summary>
public sealed partial class Fadable : Component
{
    readonly PropertyBlock m_MaterialPropertyBlock = new();
    [SceneData] MeshRenderer? m_MeshRenderer;

    public MeshRenderer? MeshRenderer => m_MeshRenderer = m_MeshRenderer.OrNull() ?? FindBelow<MeshRenderer>();

    public void SetOpacity(float opacity)
    {
        if (MeshRenderer is not { SharedMaterial: { } material } renderer)
            return;
        m_MaterialPropertyBlock.SetColor(ShaderProperty.Color, material.Color.WithAlpha(opacity));
        renderer.SetProperties(m_MaterialPropertyBlock);
    }
}
