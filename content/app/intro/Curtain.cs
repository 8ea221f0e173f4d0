using System.Xml.Linq;

namespace Content.App.Intro;

/// <summary>
/// One of the two curtains on its way from closed to open. Its cloth is drawn closed and open; between them it is squeezed
/// towards its outer edge, faster above than below.
/// </summary>
sealed class Curtain
{
    /// <summary>Six points along the inner edge, from top to bottom, end the first curves of the cloth's outline.</summary>
    const int EdgePoints = 6;

    readonly Sketch m_Closed, m_Open, m_Tie;
    readonly Vector2[] m_ClosedEdge, m_OpenEdge;
    readonly Vector2 m_Place, m_TiePlace;

    public Curtain(XElement title, XElement keys, string side)
    {
        m_Closed = Sketch.Of(keys, $"intro-0-curtain-{side}-cloth").Stretch(2, 2);
        m_Open = Sketch.Of(title, $"curtain-{side}-cloth");
        m_Tie = Sketch.Of(title, $"curtain-{side}-tie");
        (m_ClosedEdge, m_OpenEdge) = (EdgeOf(m_Closed), EdgeOf(m_Open));
        (m_Place, m_TiePlace) = (Sketch.PlaceOf(title, $"curtain-{side}"), Sketch.PlaceOf(title, $"curtain-{side}-tie"));
    }

    /// <summary>At a moment of the film. A little star pushes it from behind, and later it is opened and tied.</summary>
    public Sketch At(float time)
    {
        float push = 16 * (time.Ease(0.2f, 0.36f) - time.Ease(0.62f, 0.75f)), tied = time.Spring(1.5f, 1.64f, 2.5f);
        Sketch cloth = Draw(y => time.Spring(1.1f + y * 0.00018f, 1.48f + y * 0.00018f, 0.8f), push);
        return (time < 1.5f ? cloth : cloth + m_Tie.Stretch(tied, tied).Move(m_TiePlace)).Move(m_Place);
    }

    /// <summary>Opened so far, from 0 to 1, and not tied.</summary>
    public Sketch Opened(float part) => Draw(y => Math.Clamp(part * 1.25f - y * 0.0005f, 0, 1), 0).Move(m_Place);

    /// <param name="opened">By the height: what is higher is ahead.</param>
    /// <param name="push">How far it is pushed aside in the middle.</param>
    Sketch Draw(Func<float, float> opened, float push)
    {
        Sketch source = opened(300) < 0.5f ? m_Closed : m_Open;
        Vector2[] edge = source == m_Closed ? m_ClosedEdge : m_OpenEdge;
        return source.Bend(point =>
        {
            float closed = EdgeAt(m_ClosedEdge, point.Y), open = EdgeAt(m_OpenEdge, point.Y), now = EdgeAt(edge, point.Y);
            float wanted = float.Lerp(closed, open, opened(point.Y)) - MathF.Sign(closed) * push * MathF.Exp(-MathF.Pow((point.Y - 290) / 90, 2));
            // What lies beyond the outer edge is behind the frame and stays there.
            return MathF.Sign(point.X) == MathF.Sign(now) ? new(point.X * wanted / now, point.Y) : point;
        });
    }

    static Vector2[] EdgeOf(Sketch cloth) => [.. Enumerable.Range(1, EdgePoints).Select(index => cloth.Shapes[1].Points[index * 3])];

    static float EdgeAt(Vector2[] edge, float y)
    {
        for (int i = 1; i < edge.Length; i++)
        {
            if (y < edge[i].Y)
                return float.Lerp(edge[i - 1].X, edge[i].X, y.Through(edge[i - 1].Y, edge[i].Y));
        }
        return edge[^1].X;
    }
}
