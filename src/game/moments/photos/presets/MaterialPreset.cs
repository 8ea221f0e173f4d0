/*
 * Runs a whole photo through a material's shader in place: the caller hands in a render texture,
 * and the result is back in that same texture when OnPostRender returns.
 */
namespace DezoPhoto.Presets;

/// <summary>Draws the photo anew through a material, whose shader finds it as "_MainTex".</summary>
public sealed class MaterialPreset : IPhotoPreset
{
    public MaterialPreset() : this(PhotoPresetResolution.High) { }

    public MaterialPreset(PhotoPresetResolution resolution) => (PhotoWidth, PhotoHeight) = (resolution.GetWidth(), resolution.GetHeight());

    public int PhotoWidth { get; set; }
    public int PhotoHeight { get; set; }
    public Material? Material { get => field.OrNull(); set; }

    public void OnPostRender(RenderTexture renderTexture, Transform camera)
    {
        PhotoPrint.CheckSize(renderTexture, PhotoWidth, PhotoHeight);
        if (Material is not { } material)
        {
            Log.Error("Material hasn't been set on the MaterialPreset!");
            return;
        }
        // The shader reads the photo while it draws, so it writes to a temporary texture of the
        // same size; a plain copy then brings the result back.
        RenderTexture changed = RenderTexture.Take(renderTexture.Width, renderTexture.Height);
        Pen.Copy(renderTexture, changed, material);
        Pen.Copy(changed, renderTexture);
        changed.Release();
    }
}
