namespace DezoPhoto.Presets;

/// <summary>Puts a logo on the photo, from the named resources "LogoMesh" and "LogoMaterial".</summary>
public sealed class CameraRollPhotoPreset : IPhotoPreset
{
    const string MeshName = "LogoMesh", MaterialName = "LogoMaterial";

    public CameraRollPhotoPreset() : this(PhotoPresetResolution.High) { }

    public CameraRollPhotoPreset(PhotoPresetResolution resolution) => (PhotoWidth, PhotoHeight) = (resolution.GetWidth(), resolution.GetHeight());

    public TextAlignment LogoAlignment { get; set; } = TextAlignment.LowerRight;

    /// <summary>The width of the logo, as a part of the photo's width.</summary>
    public float LogoScale { get; set; } = 0.29f;

    public int PhotoWidth { get; set; }
    public int PhotoHeight { get; set; }

    /// <summary>How far the logo stays from the edges, as parts of the photo's width and height.</summary>
    public Vector2 LogoPadding { get; set; } = new(0.05f);

    public float LogoSizeToPhotoRatio => NamedResources.Load<Mesh>(MeshName) is { } logo ? SizeToPhoto(logo) : 0;

    public void OnPostRender(RenderTexture renderTexture, Transform camera)
    {
        PhotoPrint.CheckSize(renderTexture, PhotoWidth, PhotoHeight);
        if (NamedResources.Load<Mesh>(MeshName) is { } logo && NamedResources.Load<Material>(MaterialName) is { } material)
            PhotoPrint.Draw(renderTexture, logo, material, GetLogoPosition(logo, LogoScale), LogoScale * SizeToPhoto(logo));
        else
            Log.Error("Mesh or material couldn't be found.");
    }

    internal Vector2 GetLogoPosition(Mesh logo, float scale)
    {
        Vector2 photo = new(PhotoWidth, PhotoHeight);
        return PhotoPrint.Align(LogoAlignment, photo, logo.Bounds.Size.AsVector2() * SizeToPhoto(logo) * scale, LogoPadding * photo);
    }

    float SizeToPhoto(Mesh logo) => PhotoWidth / logo.Bounds.Size.X;
}
