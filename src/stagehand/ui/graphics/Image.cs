namespace Stagehand.UI;

/// <summary>A picture in a rectangle, or without one a plain colour.</summary>
public sealed partial class Image : Graphic, ILayoutElement
{
    Texture? m_Texture;
    Rect m_Uv = new(0, 0, 1, 1);
    Vector4 m_Border;

    [SceneData]
    public Texture? Texture
    {
        get => m_Texture.OrNull();
        set => Change(ref m_Texture, value);
    }

    /// <summary>The part of the texture that is shown.</summary>
    [SceneData]
    public Rect Uv
    {
        get => m_Uv;
        set => Change(ref m_Uv, value);
    }

    /// <summary>
    /// Left, bottom, right and top margins in pixels of the texture that keep their size, whatever the rectangle's:
    /// round corners stay round.
    /// </summary>
    [SceneData]
    public Vector4 Border
    {
        get => m_Border;
        set => Change(ref m_Border, value);
    }

    public override Texture? ShownTexture => Texture;

    float ILayoutElement.PreferredWidth => Texture is { } texture ? texture.Width * m_Uv.Width : -1;
    float ILayoutElement.PreferredHeight => Texture is { } texture ? texture.Height * m_Uv.Height : -1;

    protected override void Fill(GraphicMesh mesh)
    {
        Rect rect = Transform.Rect;
        Color32 color = (Color32)Color;
        if (Texture is not { } texture)
        {
            mesh.AddQuad(rect, color);
            return;
        }
        Vector2 pixels = new Vector2(texture.Width, texture.Height) * m_Uv.Size;
        if (m_Border == default)
            mesh.AddQuad(rect, color, m_Uv);
        else
            AddNine(mesh, rect, color, pixels);
    }

    void AddNine(GraphicMesh mesh, in Rect rect, Color32 color, Vector2 pixels)
    {
        // In a rectangle too small for its borders, they shrink together.
        Vector2 sum = new(m_Border.X + m_Border.Z, m_Border.Y + m_Border.W);
        float scale = MathF.Min(1, MathF.Min(rect.Width / MathF.Max(sum.X, 1), rect.Height / MathF.Max(sum.Y, 1)));
        Vector4 margin = m_Border * scale;
        ReadOnlySpan<float> x = [rect.X, rect.X + margin.X, rect.Max.X - margin.Z, rect.Max.X];
        ReadOnlySpan<float> y = [rect.Y, rect.Y + margin.Y, rect.Max.Y - margin.W, rect.Max.Y];
        Vector2 texel = m_Uv.Size / pixels;
        ReadOnlySpan<float> u = [m_Uv.X, m_Uv.X + m_Border.X * texel.X, m_Uv.Max.X - m_Border.Z * texel.X, m_Uv.Max.X];
        ReadOnlySpan<float> v = [m_Uv.Y, m_Uv.Y + m_Border.Y * texel.Y, m_Uv.Max.Y - m_Border.W * texel.Y, m_Uv.Max.Y];
        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                Rect part = new(x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]);
                if (part is { Width: > 0, Height: > 0 })
                    mesh.AddQuad(part, color, new(u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]));
            }
        }
    }
}
