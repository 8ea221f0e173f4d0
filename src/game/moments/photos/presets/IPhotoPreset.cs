namespace DezoPhoto.Presets;

/// <summary>
/// What is done to a photo before it is finished: give <see cref="OnPostRender"/> to <see cref="PhotoCamera"/>, and take the photo as large
/// as the preset says.
/// </summary>
public interface IPhotoPreset
{
    void OnPostRender(RenderTexture renderTexture, Transform camera);

    /// <summary>The height of the photo in pixels.</summary>
    int PhotoHeight { get; set; }
    int PhotoWidth { get; set; }
}

public enum PhotoPresetResolution { High, Low }

public static class PhotoPresetResolutionExtensions
{
    public static int GetWidth(this PhotoPresetResolution resolution) => resolution == PhotoPresetResolution.High ? 1024 : 512;
    public static int GetHeight(this PhotoPresetResolution resolution) => resolution.GetWidth();
}
