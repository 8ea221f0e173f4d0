using System.Runtime.CompilerServices;

namespace Stagehand.UI;

/// <summary>
/// The finished triangles of a canvas, in as few meshes as its materials allow. They are put together anew whenever
/// something on the canvas has changed, and only then.
/// </summary>
sealed class CanvasMeshes
{
    /// <summary>The materials that show textures. Each goes when its texture does.</summary>
    static readonly PerSession<ConditionalWeakTable<Texture, Material>> s_Materials = new(static () => []);

    readonly List<Part> m_Parts = [];
    readonly List<CanvasRenderer> m_Renderers = [];
    readonly MeshDraft m_Draft = new();
    Vector3 m_Min, m_Max;
    int m_Count;

    readonly record struct Part(Mesh Mesh, Material Material);

    /// <summary>How often the meshes were put together, for those who want to know what that costs.</summary>
    public int Version { get; private set; }

    /// <summary>The first mesh, in the space of the canvas.</summary>
    public Mesh? First => m_Count > 0 ? m_Parts[0].Mesh : null;

    public void Clear()
    {
        m_Count = 0;
        foreach (CanvasRenderer renderer in m_Renderers)
            renderer.Show(null, null);
    }

    public void Build(Canvas canvas)
    {
        Version++;
        m_Count = 0;
        (m_Min, m_Max) = (new(float.PositiveInfinity), new(float.NegativeInfinity));
        Material? material = null;
        foreach (ref readonly CanvasItem item in canvas.Items)
        {
            if (item.Alpha <= 0 || item.Graphic.Mesh.Indices.IsEmpty)
                continue;
            int vertices = m_Draft.VertexCount, indices = m_Draft.Indices.Count;
            try
            {
                Material own = item.Graphic.Material ?? MaterialFor(item.Graphic.ShownTexture ?? GlyphAtlas.Current.Texture);
                if (material is not null && own != material)
                {
                    FinishPart(material);
                    (vertices, indices) = (0, 0);
                }
                material = own;
                Add(item, canvas);
            }
            catch (Exception exception)
            {
                // The graphic is missing from the canvas, which shows all the others.
                Log.Exception(exception, item.Graphic);
                m_Draft.TakeBack(vertices, indices);
            }
        }
        if (material is not null)
            FinishPart(material);
        // One box for all: meshes of a canvas that leans must not change places. A canvas of a higher order has its box a little nearer.
        Vector3 nearer = new(0, 0, canvas.Rank * -0.001f / canvas.Transform.Scale.Z);
        Bounds all = m_Count > 0 ? Bounds.FromMinMax(m_Min + nearer, m_Max + nearer) : default;
        for (int i = 0; i < m_Count; i++)
            m_Parts[i].Mesh.Bounds = all;
        if (!canvas.IsOnScreen)
            ShowAmongScene(canvas);
    }

    /// <summary>Draws the meshes of a canvas that lies over the screen.</summary>
    public void Draw(in Matrix4x4 canvasToScreen)
    {
        for (int i = 0; i < m_Count; i++)
            Pen.Mesh(m_Parts[i].Mesh, canvasToScreen, m_Parts[i].Material, Pen.PixelsToClip);
    }

    /// <summary>Hands the meshes to renderers of the canvas's object, which are sorted with everything else that the camera sees.</summary>
    void ShowAmongScene(Canvas canvas)
    {
        // A copied canvas brings its renderers along.
        if (m_Renderers.Count == 0)
            m_Renderers.AddRange(canvas.FindAll<CanvasRenderer>());
        while (m_Renderers.Count < m_Count)
            m_Renderers.Add(canvas.SceneObject.Add<CanvasRenderer>());
        for (int i = 0; i < m_Renderers.Count; i++)
            m_Renderers[i].Show(i < m_Count ? m_Parts[i].Mesh : null, i < m_Count ? m_Parts[i].Material : null);
    }

    void Add(in CanvasItem item, Canvas canvas)
    {
        Graphic graphic = item.Graphic;
        Matrix4x4 toCanvas = graphic.ToCanvas;
        if (graphic.SnapsToPixels && !graphic.IsMoving)
            toCanvas.Translation += StepToPixel(graphic, canvas);
        int firstVertex = m_Draft.VertexCount, firstIndex = m_Draft.Indices.Count;
        Vector2 white = GlyphAtlas.Current.White, right = DirectionOf(toCanvas.X), up = DirectionOf(toCanvas.Y);
        bool isPlain = graphic.ShownTexture is null && graphic.Material is null;
        Color tint = graphic.Tint * new Color(1, 1, 1, item.Alpha);
        bool isTinted = tint != Color.White;
        foreach (ref readonly GraphicVertex vertex in graphic.Mesh.Vertices)
        {
            Color32 color = isTinted ? (Color32)(vertex.Color * tint) : vertex.Color;
            m_Draft.Add(
                Vector3.Transform(vertex.Position, toCanvas),
                vertex.Edge.IsOutside ? color with { A = 0 } : color,
                isPlain ? white : vertex.Uv,
                right * vertex.Edge.Step.X + up * vertex.Edge.Step.Y);
        }
        foreach (int index in graphic.Mesh.Indices)
        {
            if ((uint)index >= (uint)graphic.Mesh.Vertices.Length)
                throw new EngineException($"A triangle of '{graphic.Name}' has the corner {index}, and there are only {graphic.Mesh.Vertices.Length}.");
            m_Draft.Indices.Add(firstVertex + index);
        }
        for (Mask? mask = item.Mask; mask is not null; mask = mask.Outer)
            mask.Cut(m_Draft, firstVertex, firstIndex);
        foreach (Vector3 vertex in m_Draft.Vertices[firstVertex..])
            (m_Min, m_Max) = (Vector3.Min(m_Min, vertex), Vector3.Max(m_Max, vertex));
    }

    /// <summary>The direction of a graphic's side on the canvas. Smooth borders step by pixels, so they turn with their graphic but don't grow with it.</summary>
    static Vector2 DirectionOf(Vector4 side) => side is { X: 0, Y: 0 } ? default : Vector2.Normalize(new(side.X, side.Y));

    static Vector3 StepToPixel(Graphic graphic, Canvas canvas)
    {
        if (canvas.Root.Space == CanvasSpace.Scene)
            return default;
        Vector2 pixel = canvas.ToScreen(graphic.Transform.Position);
        Vector2 step = new Vector2(MathF.Round(pixel.X), MathF.Round(pixel.Y)) - pixel;
        return new(step * canvas.Root.Transform.Scale.X / (canvas.ScaleFactor * canvas.Transform.Scale.X), 0);
    }

    void FinishPart(Material material)
    {
        if (m_Draft.Indices.Count == 0)
        {
            m_Draft.Clear();
            return;
        }
        if (m_Parts.Count == m_Count)
            m_Parts.Add(new(new Mesh("canvas"), material));
        Mesh mesh = m_Parts[m_Count].Mesh;
        m_Draft.MoveTo(mesh);
        m_Parts[m_Count++] = new(mesh, material);
    }

    static Material MaterialFor(Texture texture) =>
        s_Materials.Value.GetValue(texture, static texture => new Material(Shaders.Textured, texture.Name) { MainTexture = texture });
}
