namespace Stagehand;

/// <summary>
/// Draws at once, into whatever is active: a <see cref="RenderTexture"/>, or the screen. The place for it is
/// <see cref="Component.AfterRender"/>, since what is drawn on the screen before the cameras is covered by them.
/// </summary>
public static class Pen
{
    static readonly PerSession<Tools> s_Tools = new(static () => new Tools());

    static Picture Picture => Session.Current.Picture;

    /// <summary>The matrix from pixels of the active target, counted from its lower left corner, to what the card needs.</summary>
    public static Matrix4x4 PixelsToClip => Picture.PixelsToClip;

    /// <summary>
    /// What the pen draws from now on shows only in this part of the target, in its pixels; null is all of it, as for every target that
    /// becomes active.
    /// </summary>
    public static void Clip(Rect? area) => Picture.Clip = area;

    /// <summary>Draws the mesh as the camera sees it that is drawing at the moment; without one, in pixels.</summary>
    public static void Mesh(Mesh mesh, in Matrix4x4 localToScene, Material material, PropertyBlock? properties = null) =>
        Mesh(mesh, localToScene, material, Picture.CurrentSceneToClip, properties);

    /// <summary>Draws the mesh as <paramref name="sceneToClip"/> sees the scene.</summary>
    public static void Mesh(Mesh mesh, in Matrix4x4 localToScene, Material material, in Matrix4x4 sceneToClip, PropertyBlock? properties = null) =>
        Picture.Draw(mesh, localToScene, material, sceneToClip, properties);

    /// <summary>
    /// Shows a mesh in this frame as if a renderer had it: sorted among the others, for the cameras that show its layer, or
    /// for one alone.
    /// </summary>
    public static void Submit(Mesh mesh, in Matrix4x4 localToScene, Material material, int layer = 0, Camera? onlyFor = null, PropertyBlock? properties = null) =>
        Picture.Submit(new(mesh, localToScene, material, layer, onlyFor, properties));

    /// <summary>Draws a line, in pixels of the target.</summary>
    public static void Line(Vector2 from, Vector2 to, Color color, float width = 1)
    {
        Vector2 along = to - from;
        if (along == Vector2.Zero)
            return;
        Vector2 side = Vector2.Normalize(new(-along.Y, along.X)) * width / 2;
        s_Tools.Value.Fill(from + side, to + side, to - side, from - side, color);
    }

    /// <summary>Draws a filled rectangle, in pixels of the target.</summary>
    public static void Quad(in Rect area, Color color) =>
        s_Tools.Value.Fill(area.Min, new(area.X, area.Y + area.Height), area.Max, new(area.X + area.Width, area.Y), color);

    /// <summary>Fills the whole target.</summary>
    public static void Clear(Color color) => Picture.Clear(color);

    /// <summary>
    /// Draws the texture over the whole of another, through a material if one is given: it finds the texture as "_MainTex".
    /// What the target showed is gone afterwards.
    /// </summary>
    public static void Copy(Texture from, RenderTexture? to, Material? material = null)
    {
        if (from == to)
            throw new EngineException($"'{from.Name}' can't be copied into itself; take another render texture for the step between.");
        RenderTexture? outer = RenderTexture.Active;
        RenderTexture.Active = to;
        Clear(Color.Clear);
        s_Tools.Value.Cover(from, material);
        RenderTexture.Active = outer;
    }

    /// <summary>What the pen needs again and again.</summary>
    sealed class Tools
    {
        readonly Mesh m_Quad = new("pen");
        readonly Mesh m_Cover = Primitives.Create(Primitive.Quad);
        readonly Vector3[] m_Corners = new Vector3[4];
        readonly Material m_Ink = new(Shaders.OneColor, "pen");
        readonly Material m_Print = new(Shaders.Textured, "pen");
        readonly PropertyBlock m_Properties = new();

        public Tools() => m_Quad.SetIndices([0, 1, 2, 0, 2, 3]);

        public void Fill(Vector2 a, Vector2 b, Vector2 c, Vector2 d, Color color)
        {
            m_Corners[0] = new(a, 0);
            m_Corners[1] = new(b, 0);
            m_Corners[2] = new(c, 0);
            m_Corners[3] = new(d, 0);
            m_Quad.SetVertices(m_Corners);
            m_Ink.Color = color;
            Mesh(m_Quad, Matrix4x4.Identity, m_Ink, PixelsToClip);
        }

        public void Cover(Texture from, Material? material)
        {
            m_Properties.SetTexture(ShaderProperty.MainTexture, from);
            Mesh(m_Cover, Matrix4x4.CreateScale(2), material ?? m_Print, Matrix4x4.Identity, m_Properties);
            m_Properties.Clear();
        }
    }
}
