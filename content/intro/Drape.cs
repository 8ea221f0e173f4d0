using System.Xml.Linq;

namespace Content.Intro;

/// <summary>
/// One half of the curtain. It is drawn closed, and open as the title shows it. On the way its folds draw together, and each
/// height follows the rod a little later than the one above.
/// </summary>
sealed class Drape
{
    /// <summary>Which of the open curtain's four folds each of the closed one's six becomes. The other two vanish between their neighbours.</summary>
    static readonly int?[] s_FoldWhenOpen = [0, 1, null, 2, null, 3];

    /// <summary>A height at which all folds have a point, in both drawings.</summary>
    const float Breast = 163.6f;

    readonly Sketch m_Cloth, m_Tie;
    readonly Vector2 m_Place, m_TiePlace;
    readonly float m_Closed, m_Side;
    readonly Vector2[] m_OpenEdge;
    readonly float[] m_ClosedFolds, m_OpenFolds;

    /// <param name="side">"left" or "right".</param>
    public Drape(XElement title, XElement pictures, string side)
    {
        Sketch closed = Sketch.Of(pictures, $"intro-0-curtain-{side}-cloth").Stretch(2), open = Sketch.Of(title, $"curtain-{side}-cloth");
        m_Cloth = closed.Cut(3);
        Open = Sketch.Placed(title, $"curtain-{side}");
        m_Place = Sketch.PlaceOf(title, $"curtain-{side}");
        m_Tie = Sketch.Of(title, $"curtain-{side}-tie");
        m_TiePlace = Sketch.PlaceOf(title, $"curtain-{side}-tie");
        m_Side = side == "left" ? 1 : -1;
        m_Closed = m_Side * closed.Shapes[1].Points.Max(point => point.X * m_Side);
        // The second shape is the cloth itself; its first curve is the upper edge, and the next five are the inner one.
        m_OpenEdge = [.. new Sketch([open.Shapes[1]]).Cut(6).Shapes[0].Points.Where((_, index) => index % 3 == 0).Skip(6).Take(31)];
        m_ClosedFolds = [.. Folds(closed, m_Closed).SelectMany(static fold => fold)];
        float[][] folds = [.. Folds(open, OpenEdge(Breast))];
        m_OpenFolds = [.. s_FoldWhenOpen.SelectMany((fold, index) => fold is { } known ? folds[known] : Vanished(folds, s_FoldWhenOpen[index - 1]!.Value))];
    }

    /// <summary>The open curtain, as the title has it.</summary>
    public Sketch Open { get; }

    /// <summary>The curtain so far from closed to open, from 0 to 1, and not tied.</summary>
    public Sketch Opened(float part) => Draw(height => Math.Clamp(part * 1.25f - height * 0.0005f, 0, 1), static _ => 0, tied: 0);

    /// <param name="opened">How far each height has come, from 0 to 1; heights are counted from the rod down.</param>
    /// <param name="parted">How far the inner edge is pushed aside there.</param>
    /// <param name="tied">How far the ribbon has come round.</param>
    public Sketch Draw(Func<float, float> opened, Func<float, float> parted, float tied)
    {
        float gathered = Math.Clamp(opened(Breast), 0, 1);
        Sketch cloth = m_Cloth.Bend(point =>
        {
            // What lies beyond the outer edge is behind the frame and stays there.
            if (point.X * m_Side <= 0)
                return point;
            float edge = float.Lerp(m_Closed, OpenEdge(point.Y), opened(point.Y)) - m_Side * parted(point.Y);
            return new(Gather(point.X / m_Closed, gathered) * edge, point.Y);
        });
        if (tied > 0)
            cloth += m_Tie.Stretch(tied, 0.5f + 0.5f * tied).Move(m_TiePlace);
        return cloth.Move(m_Place);
    }

    float OpenEdge(float height)
    {
        int next = Array.FindIndex(m_OpenEdge, point => point.Y > height);
        if (next <= 0)
            return m_OpenEdge[next == 0 ? 0 : ^1].X;
        (Vector2 above, Vector2 below) = (m_OpenEdge[next - 1], m_OpenEdge[next]);
        return float.Lerp(above.X, below.X, (height - above.Y) / (below.Y - above.Y));
    }

    /// <summary>Where a place across the closed cloth is when it has been gathered; both as shares of its width.</summary>
    float Gather(float across, float gathered)
    {
        float closedBefore = 0, before = 0;
        for (int i = 0; i <= m_ClosedFolds.Length; i++)
        {
            (float closed, float open) = i < m_ClosedFolds.Length ? (m_ClosedFolds[i], m_OpenFolds[i]) : (1, 1);
            float now = float.Lerp(closed, open, gathered);
            if (across <= closed)
                return float.Lerp(before, now, (across - closedBefore) / (closed - closedBefore));
            (closedBefore, before) = (closed, now);
        }
        return across;
    }

    /// <summary>For each fold the sides of its light and of its shade, as shares of the cloth's width.</summary>
    static IEnumerable<float[]> Folds(Sketch cloth, float width) => cloth.Shapes.Skip(2).Chunk(2)
        .Select(fold => (float[])[.. Sides(fold[1], width), .. Sides(fold[0], width)]);

    static IEnumerable<float> Sides(SketchShape strip, float width) => strip.Points
        .Where(static point => MathF.Abs(point.Y - Breast) < 0.11f)
        .Select(point => point.X / width)
        .Distinct().Order();

    static float[] Vanished(float[][] folds, int before) => [.. Enumerable.Repeat((folds[before][^1] + folds[before + 1][0]) / 2, 4)];
}
