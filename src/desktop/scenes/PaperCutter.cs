namespace Desktop.Scenes;

/// <summary>Cuts shapes out of coloured paper: never quite even, with a darker edge below and a lighter patch.</summary>
sealed class PaperCutter
{
    const int Rim = 48;

    static readonly PerSession<Material> s_Paper = new(static () => new(Shaders.VertexColor, "paper"));
    static readonly Color s_Plum = Color.Parse("#7B5A86"), s_Sun = Color.Parse("#F6C445");

    readonly List<Vector3> m_Vertices = [];
    readonly List<Color32> m_Colors = [];
    readonly List<int> m_Indices = [];

    public static Color Shade(Color color) => Color.Lerp(color * 0.85f, s_Plum, 0.08f).WithAlpha(color.A);
    public static Color Light(Color color) => Color.Lerp(Color.Lerp(color, Color.White, 0.12f), s_Sun, 0.05f).WithAlpha(color.A);

    /// <summary>Adds a round piece with the thickness of its paper.</summary>
    public PaperCutter Piece(Vector2 center, Vector2 radius, Color color, float unevenness = 0.04f)
    {
        float turn = Chance.Range(0f, 6f);
        Round(center - new Vector2(0, radius.Y * 0.06f), radius, Shade(color), unevenness, turn);
        Round(center, radius, color, unevenness, turn);
        return Round(center + radius * new Vector2(-0.25f, 0.3f), radius * 0.5f, Light(color), unevenness * 2, turn);
    }

    public PaperCutter Round(Vector2 center, Vector2 radius, Color color, float unevenness = 0, float turn = 0)
    {
        int first = m_Vertices.Count;
        for (int i = 0; i < Rim; i++)
        {
            float angle = i * MathF.Tau / Rim;
            float bulge = 1 + unevenness * (MathF.Sin(angle * 2 + turn) + MathF.Sin(angle * 3 - turn) * 0.5f);
            Add(center + new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * radius * bulge, color);
            if (i >= 2)
                m_Indices.AddRange([first, first + i - 1, first + i]);
        }
        return this;
    }

    /// <summary>Adds a hill from one side of the stage to the other, which begins below the stage.</summary>
    public PaperCutter Hill(float height, float wave, float offset, Color color)
    {
        const int Steps = 64;
        const float HalfWidth = 16, Bottom = -12, Thickness = 0.06f;
        foreach ((float lift, Color paper) in ((float, Color)[])[(0, Light(color)), (-Thickness, color)])
        {
            int first = m_Vertices.Count;
            for (int i = 0; i <= Steps; i++)
            {
                float x = HalfWidth * (2f * i / Steps - 1);
                Add(new(x, height + lift + wave * (MathF.Sin(x * 0.35f + offset) + 0.3f * MathF.Sin(x * 0.9f - offset))), paper);
                Add(new(x, Bottom), paper);
                if (i > 0)
                    m_Indices.AddRange([first + i * 2 - 2, first + i * 2 - 1, first + i * 2, first + i * 2 - 1, first + i * 2, first + i * 2 + 1]);
            }
        }
        return this;
    }

    public SceneObject PutOnStage(string name, Vector3 position, SceneObject? parent = null)
    {
        Mesh mesh = new(name);
        mesh.SetVertices(m_Vertices.ToArray());
        mesh.SetColors(m_Colors.ToArray());
        mesh.SetIndices(m_Indices.ToArray());
        SceneObject piece = new(name, parent);
        piece.Transform.LocalPosition = position;
        piece.Add<MeshFilter>().SharedMesh = mesh;
        piece.Add<MeshRenderer>().SharedMaterial = s_Paper.Value;
        return piece;
    }

    void Add(Vector2 point, Color color)
    {
        m_Vertices.Add(new(point, 0));
        m_Colors.Add((Color32)color);
    }
}
