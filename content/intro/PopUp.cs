using System.Xml.Linq;

namespace Content.Intro;

/// <summary>A small stage of the title: blank paper that stands up, until colour runs over it.</summary>
sealed class PopUp
{
    static readonly Color s_Paper = Color.Parse("#FFF6E4"), s_Cut = Color.Parse("#F1E4D0"), s_Edge = Color.Parse("#D6C7BB");

    readonly Sketch m_Painted, m_Blank;
    readonly Vector2 m_Foot, m_Hinge;
    readonly float m_Begins;

    /// <param name="begins">When it stands up, or unrolls if it hangs on cords.</param>
    public PopUp(XElement title, string name, float begins, bool hangs = false)
    {
        (m_Painted, m_Foot, m_Begins) = (Sketch.Of(title, name), Sketch.PlaceOf(title, name), begins);
        m_Hinge = hangs ? new(0, m_Painted.Shapes.Min(static shape => shape.Points.Min(static point => point.Y))) : default;
        // The card keeps its rim. What stands in front of it is cut from paper that is a little darker.
        Sketch card = Sketch.Placed(title, $"{name}-card");
        int behind = Array.FindIndex(m_Painted.Shapes, shape => shape.Points[0] == card.Shapes[0].Points[0]);
        Sketch front = Scissors.Silhouette(new(m_Painted.Shapes[(behind + card.Shapes.Length)..].Where(static shape => shape.Fill.A > 0.9f)), s_Cut);
        m_Blank = new Sketch(m_Painted.Shapes[..behind]) + Scissors.Silhouette(card, s_Paper) + front.Move(new(0, 4)).Paint(static _ => s_Edge) + front;
    }

    public Sketch Painted => m_Painted.Move(m_Foot);

    public Sketch Blank(float time)
    {
        if (time <= m_Begins)
            return Sketch.Empty;
        float up = time.Spring(m_Begins, 0.085f, 0.1f);
        return m_Blank.Move(-m_Hinge).Stretch(1, up).Move(m_Hinge + m_Foot);
    }
}
