using System.Xml.Linq;

namespace Content.Intro;

/// <summary>A small stage of the title: white paper that stands up, until colour runs over it.</summary>
sealed class PopUp
{
    static readonly Color s_Card = Color.Parse("#FFF6E4"), s_Paper = Color.Parse("#F4E9D8"), s_Edge = Color.Parse("#D3C4BC");

    readonly Sketch m_Blank = Sketch.Empty;
    readonly Vector2 m_Foot, m_Hinge;
    readonly float m_Begins;

    /// <param name="begins">When it stands up, or unrolls if it hangs on cords.</param>
    public PopUp(XElement title, string name, float begins, bool hangs = false)
    {
        (Painted, m_Foot, m_Begins) = (Sketch.Placed(title, name), Sketch.PlaceOf(title, name), begins);
        foreach (XElement thing in Sketch.Group(title, name).Elements())
        {
            string part = (string)thing.Attribute("id")!;
            Sketch drawing = Sketch.Placed(title, part);
            m_Blank += part[name.Length..] switch
            {
                "-glow" or "-cords" => drawing,
                "-card" => Scissors.Silhouette(drawing, s_Card),
                _ => Cut(drawing),
            };
        }
        m_Hinge = hangs ? new(0, m_Blank.Shapes.Min(static shape => shape.Points.Min(static point => point.Y))) : default;
    }

    public Sketch Painted { get; }

    public Sketch Blank(float time)
    {
        if (time <= m_Begins)
            return Sketch.Empty;
        float up = time.Spring(m_Begins, 0.085f, 0.1f);
        return MathF.Abs(up - 1) < 0.003f ? m_Blank.Move(m_Foot) : m_Blank.Move(-m_Hinge).Stretch(1, up).Move(m_Hinge + m_Foot);
    }

    /// <summary>A thing as its outline in white, with the thickness of its paper. Shadows leave no trace.</summary>
    static Sketch Cut(Sketch thing)
    {
        Sketch outline = Scissors.Silhouette(new(thing.Shapes.Where(static shape => shape.Fill.A > 0.9f)), s_Paper);
        return outline.Move(new(0, 4)).Paint(static _ => s_Edge) + outline;
    }
}
