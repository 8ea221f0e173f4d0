namespace DezoBiz;

/// <summary>A picture that hangs from a point of its own, given as a part of its width and height.</summary>
public sealed record Sprite(Texture Texture, Vector2 Pivot, float PixelsPerUnit)
{
    public Vector2 Size => new Vector2(Texture.Width, Texture.Height) / PixelsPerUnit;
}

/// <summary>Shows a sprite: as large as it is or, with a frame, as large as that. What doesn't fit into the frame's shape is cut off evenly.</summary>
public sealed partial class SpriteRenderer : Renderer
{
    Mesh? m_Mesh;

    [SceneData] public Vector2 Frame { get; set; }

    public Sprite? Sprite
    {
        get;
        set
        {
            field = value;
            m_Mesh?.Destroy();
            m_Mesh = value is null ? null : Build(value);
            SharedMaterial = value is null ? null : new Material(Shaders.Textured, "sprite") { MainTexture = value.Texture };
        }
    }

    protected override Mesh? VisibleMesh => m_Mesh;

    Mesh Build(Sprite sprite)
    {
        Vector2 size = Frame == default ? sprite.Size : Frame, fill = size / sprite.Size;
        Vector2 seen = fill / MathF.Max(fill.X, fill.Y) / 2, middle = new(0.5f), corner = -sprite.Pivot * size;
        Mesh mesh = new("sprite");
        mesh.SetVertices([new(corner, 0), new(corner.X, corner.Y + size.Y, 0), new(corner + size, 0), new(corner.X + size.X, corner.Y, 0)]);
        mesh.SetUvs([middle - seen, new(0.5f - seen.X, 0.5f + seen.Y), middle + seen, new(0.5f + seen.X, 0.5f - seen.Y)]);
        mesh.SetIndices([0, 1, 2, 0, 2, 3]);
        return mesh;
    }
}
