using System.Runtime.InteropServices;

namespace DezoPlayset.Bezier;

/// <summary>The mesh of a curve on an object of its own, with borders that are smooth at every size. Moving it allocates nothing.</summary>
sealed class TubeMesh
{
    SceneObject? m_Object;
    Vector3[] m_Vertices = [];
    Color32[] m_Colours = [];
    MeshEdge[] m_Edges = [];
    (int From, int To)[] m_Border = [];
    int m_Count;

    public Mesh? Mesh { get; private set; }
    public MeshRenderer? Renderer { get; private set; }

    /// <summary>The vertices of the shape itself, without its smooth border.</summary>
    public Vector3[] Vertices { get; private set; } = [];

    /// <summary>The colours of the shape, one for each vertex or none at all.</summary>
    public Color32[] Colours { get; private set; } = [];

    public void Build(SceneObject below, int vertices, List<int> triangles, List<(int From, int To)> border, bool hasColours, Material? material)
    {
        (m_Count, m_Border) = (vertices, [.. border]);
        // Each edge of the border is a strip of its own: two corners on the shape, and two that fade out beside them.
        int all = vertices + 4 * border.Count;
        Vertices = new Vector3[vertices];
        m_Vertices = new Vector3[all];
        m_Edges = new MeshEdge[all];
        (Colours, m_Colours) = hasColours ? (new Color32[vertices], new Color32[all]) : ([], []);
        for (int at = vertices; at < all; at += 4)
            triangles.AddRange([at, at + 1, at + 2, at + 2, at + 1, at + 3]);

        Mesh = new Mesh("Dynamic Curve Mesh");
        m_Object = new SceneObject("Mesh", below) { IsLeftOutOfCopies = true };
        m_Object.Transform.LocalScale = new(1, 1, 1.001f);
        m_Object.Add<MeshFilter>().SharedMesh = Mesh;
        Renderer = m_Object.Add<MeshRenderer>();
        Renderer.SharedMaterial = material;
        Mesh.SetVertices(m_Vertices);
        Mesh.SetIndices(CollectionsMarshal.AsSpan(triangles));
    }

    public void Update(bool withColours)
    {
        if (Mesh is null)
            return;
        Vertices.CopyTo(m_Vertices, 0);
        for (int i = 0; i < m_Border.Length; i++)
        {
            (Vector3 from, Vector3 to) = (Vertices[m_Border[i].From], Vertices[m_Border[i].To]);
            Vector2 way = (to - from).AsVector2();
            Vector2 outwards = way == Vector2.Zero ? Vector2.Zero : Vector2.Normalize(new(way.Y, -way.X));
            int at = m_Count + 4 * i;
            m_Vertices[at] = from;
            m_Vertices[at + 1] = from;
            m_Vertices[at + 2] = to;
            m_Vertices[at + 3] = to;
            m_Edges[at + 1] = m_Edges[at + 3] = new(outwards, IsOutside: true);
        }
        Mesh.SetVertices(m_Vertices);
        Mesh.SetEdges(m_Edges);
        if (withColours && Colours.Length > 0)
            UpdateColours(Mesh);
    }

    public void Free()
    {
        m_Object?.Destroy();
        Mesh?.Destroy();
        m_Object = null;
        Mesh = null;
        Renderer = null;
        Vertices = [];
        Colours = [];
    }

    void UpdateColours(Mesh mesh)
    {
        Colours.CopyTo(m_Colours, 0);
        for (int i = 0; i < m_Border.Length; i++)
        {
            int at = m_Count + 4 * i;
            m_Colours[at] = m_Colours[at + 1] = Colours[m_Border[i].From];
            m_Colours[at + 2] = m_Colours[at + 3] = Colours[m_Border[i].To];
        }
        mesh.SetColors(m_Colours);
    }
}
