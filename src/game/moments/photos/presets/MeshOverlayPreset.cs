namespace DezoPhoto.Presets;

/// <summary>Draws a mesh over the photo, such as a frame.</summary>
public sealed class MeshOverlayPreset : IPhotoPreset
{
    int m_PhotoWidth, m_PhotoHeight;

    public MeshOverlayPreset() : this(PhotoPresetResolution.High) { }

    public MeshOverlayPreset(PhotoPresetResolution resolution) => (m_PhotoWidth, m_PhotoHeight) = (resolution.GetWidth(), resolution.GetHeight());

    public TextAlignment MeshAlignment { get; set; } = TextAlignment.MiddleCenter;

    /// <summary>The width of the mesh, as a part of the photo's width.</summary>
    public float MeshScale { get; set; } = 1;

    /// <summary>How far the mesh stays from the edges, as a part of the photo's width.</summary>
    public float Padding { get; set; } = 0.05f;

    public Material? Material { get => field.OrNull(); set; }
    public Mesh? Mesh { get => field.OrNull(); set; }

    /// <summary>Whether the photo is only as large as the mesh on it.</summary>
    public bool CropToMesh { get; set; }

    public float MeshSizeToPhotoRatio => Mesh is { } mesh ? m_PhotoWidth / mesh.Bounds.Size.X : 0;

    public int PhotoWidth
    {
        get => CropToMesh && Mesh is { } mesh ? (int)(mesh.Bounds.Size.X * MeshSizeToPhotoRatio * MeshScale) : m_PhotoWidth;
        set => m_PhotoWidth = value;
    }

    public int PhotoHeight
    {
        get => CropToMesh && Mesh is { } mesh ? (int)(mesh.Bounds.Size.Y * MeshSizeToPhotoRatio * MeshScale) : m_PhotoHeight;
        set => m_PhotoHeight = value;
    }

    public void OnPostRender(RenderTexture renderTexture, Transform camera)
    {
        PhotoPrint.CheckSize(renderTexture, m_PhotoWidth, m_PhotoHeight);
        if (Mesh is { } mesh && Material is { } material)
            PhotoPrint.Draw(renderTexture, mesh, material, GetMeshPosition(MeshScale), MeshScale * MeshSizeToPhotoRatio);
        else
            Log.Error("Mesh or material hasn't been set.");
    }

    internal Vector2 GetMeshPosition(float scale)
    {
        Vector2 size = Mesh is { } mesh ? mesh.Bounds.Size.AsVector2() * MeshSizeToPhotoRatio * scale : default;
        return PhotoPrint.Align(MeshAlignment, new(PhotoWidth, PhotoHeight), size, new(Padding * PhotoWidth));
    }
}
