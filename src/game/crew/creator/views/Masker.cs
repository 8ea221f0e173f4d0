namespace DezoCrew.Creator.Views;

/// <summary>Lets things be seen only where a mask of the same mark was drawn. Their materials have to obey masks.</summary>
public sealed partial class Masker : Component
{
    /// <summary>The marks of the masks through which the things are seen, one bit for each.</summary>
    [SceneData] public int MaskBit { get; set; }

    public void Mask(SceneObject thing) => Mask(thing, MaskBit);

    public static void Mask(SceneObject thing, int bitMask)
    {
        foreach (MeshRenderer renderer in thing.FindAllBelow<MeshRenderer>(includeInactive: true))
        {
            // What has the mark already can go on sharing its material.
            if (renderer.SharedMaterial is { } shared && shared.GetInt(ShaderProperty.StencilReadMask) == bitMask && shared.GetInt(ShaderProperty.StencilReference) == bitMask)
                continue;
            renderer.Material?.SetInt(ShaderProperty.StencilReadMask, bitMask);
            renderer.Material?.SetInt(ShaderProperty.StencilReference, bitMask);
        }
    }
}
