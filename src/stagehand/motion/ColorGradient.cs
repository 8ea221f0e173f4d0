namespace Stagehand;

[SceneData]
public readonly partial record struct ColorKey(Color Color, float Time);

[SceneData]
public readonly partial record struct AlphaKey(float Alpha, float Time);

/// <summary>
/// Colours from 0 to 1, mixed evenly between the keys. How opaque they are has keys of its own; the alpha of the colours
/// doesn't count. Without keys it is white and opaque.
/// </summary>
[SceneData]
public sealed partial class ColorGradient
{
    [SceneData] ColorKey[] m_Colors = [];
    [SceneData] AlphaKey[] m_Alphas = [];

    public ColorGradient() { }

    /// <summary>A gradient through these keys, which can come in any order.</summary>
    public ColorGradient(ReadOnlySpan<ColorKey> colors, ReadOnlySpan<AlphaKey> alphas = default)
    {
        (m_Colors, m_Alphas) = (colors.ToArray(), alphas.ToArray());
        m_Colors.AsSpan().Sort(static (a, b) => a.Time.CompareTo(b.Time));
        m_Alphas.AsSpan().Sort(static (a, b) => a.Time.CompareTo(b.Time));
    }

    /// <summary>A gradient from one colour to another, alpha included.</summary>
    public ColorGradient(Color from, Color to)
        : this([new(from, 0), new(to, 1)], [new(from.A, 0), new(to.A, 1)]) { }

    public Color Evaluate(float time)
    {
        Color color = Color.White;
        if (m_Colors.Length > 0)
        {
            int next = 0;
            while (next < m_Colors.Length && m_Colors[next].Time <= time)
                next++;
            ColorKey from = m_Colors[Math.Max(next - 1, 0)], to = m_Colors[Math.Min(next, m_Colors.Length - 1)];
            color = Color.Lerp(from.Color, to.Color, Progress(from.Time, to.Time, time));
        }
        return color.WithAlpha(AlphaAt(time));
    }

    float AlphaAt(float time)
    {
        if (m_Alphas.Length == 0)
            return 1;
        int next = 0;
        while (next < m_Alphas.Length && m_Alphas[next].Time <= time)
            next++;
        AlphaKey from = m_Alphas[Math.Max(next - 1, 0)], to = m_Alphas[Math.Min(next, m_Alphas.Length - 1)];
        return float.Lerp(from.Alpha, to.Alpha, Progress(from.Time, to.Time, time));
    }

    static float Progress(float from, float to, float time) => to > from ? Math.Clamp((time - from) / (to - from), 0, 1) : 0;
}
