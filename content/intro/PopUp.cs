using System.Xml.Linq;

namespace Content.Intro;

/// <summary>A small stage of the title: blank paper that stands up, until colour runs over it.</summary>
sealed class PopUp
{
    static readonly Color s_Paper = Color.Parse("#FFF6E4"), s_Edge = Color.Parse("#D9CBBB");

    readonly Sketch m_Painted, m_Blank;
    readonly Vector2 m_Foot;
    readonly float m_Begins;
    readonly bool m_Hangs;

    /// <param name="begins">When it stands up, or comes down if it hangs on cords.</param>
    public PopUp(XElement title, string name, float begins, bool hangs = false)
    {
        (m_Painted, m_Foot, m_Begins, m_Hangs) = (Sketch.Of(title, name), Sketch.PlaceOf(title, name), begins, hangs);
        m_Blank = Scissors.Silhouette(new(m_Painted.Shapes.Where(static shape => shape.Fill.A > 0.9f)), s_Paper);
    }

    public Sketch Painted => m_Painted.Move(m_Foot);

    public Sketch Blank(float time)
    {
        if (time <= m_Begins)
            return Sketch.Empty;
        float up = time.Spring(m_Begins, 0.11f, 0.12f);
        Sketch blank = m_Hangs ? m_Blank.Move(new(0, -480 * (1 - up))) : m_Blank.Stretch(1, up);
        return (blank.Move(new(0, 5)).Paint(static _ => s_Edge) + blank).Move(m_Foot);
    }
}
