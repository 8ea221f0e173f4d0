namespace DezoBiz;

/// <summary>A picture that hangs from a point of its own, given as a part of its width and height.</summary>
public sealed record Sprite(Texture Texture, Vector2 Pivot, float PixelsPerUnit)
{
    public Vector2 Size => new Vector2(Texture.Width, Texture.Height) / PixelsPerUnit;

    /// <summary>The part of a picture that fills a frame of another shape. What doesn't fit is left out evenly on both sides.</summary>
    public static Rect Fill(Vector2 picture, Vector2 frame)
    {
        Vector2 stretch = frame / picture, seen = stretch / MathF.Max(stretch.X, stretch.Y);
        return new((Vector2.One - seen) / 2, seen);
    }
}

/// <summary>Shows a sprite: as large as it is or, with a frame, as large as that.</summary>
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
        Vector2 size = Frame == default ? sprite.Size : Frame;
        Mesh mesh = new("sprite");
        mesh.SetVertices([.. Corners(new(-sprite.Pivot * size, size)).Select(static corner => new Vector3(corner, 0))]);
        mesh.SetUvs(Corners(Sprite.Fill(sprite.Size, size)));
        mesh.SetIndices([0, 1, 2, 0, 2, 3]);
        return mesh;
    }

    static Vector2[] Corners(Rect of) => [of.Min, new(of.Min.X, of.Max.Y), of.Max, new(of.Max.X, of.Min.Y)];
}
