/*
 * Runs a list of presets over one render texture in the list's order, so a later preset works on
 * what the earlier ones have drawn.
 */
namespace DezoPhoto.Presets;

/// <summary>Several presets, one after the other, for a photo of one size.</summary>
public sealed class MultiPreset
{
    public MultiPreset() : this(PhotoPresetResolution.High) { }

    public MultiPreset(PhotoPresetResolution resolution) => (PhotoWidth, PhotoHeight) = (resolution.GetWidth(), resolution.GetHeight());

    public int PhotoWidth { get; set; }
    public int PhotoHeight { get; set; }
    public List<IPhotoPreset> Presets { get; } = [];

    public void OnPostRender(RenderTexture renderTexture, Transform camera)
    {
        PhotoPrint.CheckSize(renderTexture, PhotoWidth, PhotoHeight);
        // Each preset's own size is overwritten before it runs, so that its size check agrees with
        // the one above.
        foreach (IPhotoPreset preset in Presets)
        {
            (preset.PhotoWidth, preset.PhotoHeight) = (PhotoWidth, PhotoHeight);
            preset.OnPostRender(renderTexture, camera);
        }
    }
}
