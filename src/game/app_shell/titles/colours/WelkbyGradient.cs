namespace Branding.Welkby;

/// <summary>The colours at the top and at the bottom of a mesh.</summary>
[SceneData]
public partial record struct Pair
{
    [SceneData] public Color m_TopColor;
    [SceneData] public Color m_BottomColor;
}

/// <summary>Colours a mesh from top to bottom, and goes through a list of colour pairs with its progress.</summary>
public sealed partial class Gradient : Component
{
    const float Hair = 0.0001f;

    static readonly int s_TopColor = ShaderProperty.Id("_TopColor"), s_BottomColor = ShaderProperty.Id("_BottomColor");
    readonly PropertyBlock m_Block = new();
    [SceneData] Renderer? m_Renderer;
    [SceneData] float m_Interval = 0.5f;
    [SceneData] internal List<Pair> m_Pairs = [];

    /// <summary>How far it has gone through the list, from 0 to 1.</summary>
    public float Progress { get => m_Interval; set => m_Interval = Math.Clamp(value, 0, 1); }

    protected override void Update()
    {
        m_Renderer = m_Renderer.OrNull() ?? Find<Renderer>();
        Pair now = Evaluate();
        m_Block.SetColor(s_TopColor, now.m_TopColor);
        m_Block.SetColor(s_BottomColor, now.m_BottomColor);
        m_Renderer?.SetProperties(m_Block);
    }

    Pair Evaluate()
    {
        if (m_Pairs.Count == 0)
            return new() { m_TopColor = Color.Black, m_BottomColor = Color.White };
        float at = Math.Clamp(m_Interval, 0, 1) * (m_Pairs.Count - 1);
        (int first, int second) = ((int)MathF.Floor(at), (int)MathF.Ceiling(at));
        // Right on a pair there is no way between two to divide by.
        float part = Math.Clamp((at - first + Hair) / (second - first + Hair), 0, 1);
        return new()
        {
            m_TopColor = Color.Lerp(m_Pairs[first].m_TopColor, m_Pairs[second].m_TopColor, part),
            m_BottomColor = Color.Lerp(m_Pairs[first].m_BottomColor, m_Pairs[second].m_BottomColor, part),
        };
    }
}
