namespace DezoCrew.Creator.Views;

/// <summary>Gives a mask the marks of all who are to be seen through it.</summary>
public sealed partial class MaskCreator : Component
{
    /// <summary>Draws the mask.</summary>
    [SceneData] public partial MeshRenderer? MaskRenderer { get; set; }
    [SceneData] public Masker?[] Maskers { get; set; } = [];

    public void SetMaskBit()
    {
        if (Maskers.Length == 0 || MaskRenderer?.Material is not { } material)
            return;
        int marks = 0;
        foreach (Masker? masker in Maskers)
            marks |= masker.OrNull()?.MaskBit ?? 0;
        material.SetInt(ShaderProperty.StencilReference, marks);
        material.SetInt(ShaderProperty.StencilWriteMask, marks);
    }

    protected override void Enabled() => SetMaskBit();
}
