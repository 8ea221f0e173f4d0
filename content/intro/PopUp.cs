using System.Xml.Linq;

namespace Content.Intro;

/// <summary>A small stage of the title: white paper that stands up. Where the star touches it, its colours begin to run down.</summary>
sealed class PopUp
{
    static readonly Color s_Card = Color.Parse("#FFF6E4"), s_Paper = Color.Parse("#F4E9D8"), s_Edge = Color.Parse("#D3C4BC"), s_Gold = Color.Parse("#F6C445");

    readonly Sketch m_Painted, m_Blank = Sketch.Empty;
    readonly Vector2 m_Foot, m_Hinge, m_Touch;
    readonly float m_Rises, m_Paints, m_Farthest;

    /// <param name="rises">When it stands up, or unrolls if it hangs on cords.</param>
    /// <param name="touched">When and where in the picture it gets its colours.</param>
    public PopUp(XElement title, string name, float rises, (float Time, Vector2 Place) touched, bool hangs = false)
    {
        Name = name;
        m_Painted = Sketch.Placed(title, name);
        m_Foot = Sketch.PlaceOf(title, name);
        m_Rises = rises;
        (m_Paints, m_Touch) = (touched.Time, touched.Place - Sketch.PlaceOf(title, "theatre"));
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
        m_Blank = m_Blank.Move(m_Foot);
        m_Farthest = m_Blank.Shapes.Max(shape => shape.Points.Max(point => Vector2.Distance(point, m_Touch)));
        m_Hinge = m_Foot + (hangs ? new(0, m_Blank.Shapes.Min(static shape => shape.Points.Min(static point => point.Y)) - m_Foot.Y) : default);
    }

    public string Name { get; }

    public Sketch Painted(float time) => time <= m_Paints ? Sketch.Empty : Give(m_Painted, time);

    /// <summary>The paper that is still white, with gold at the edge of the colours that spread on it.</summary>
    public Sketch Blank(float time)
    {
        const float Nearest = 20, Gold = 16, Seconds = 0.3f;
        if (time <= m_Rises || time >= m_Paints + Seconds)
            return Sketch.Empty;
        if (time > m_Paints)
        {
            float reach = float.Lerp(Nearest, m_Farthest, time.Through(m_Paints, m_Paints + Seconds));
            return Give(Scissors.CutOff(Scissors.Silhouette(m_Blank, s_Gold), m_Touch, reach) + Scissors.CutOff(m_Blank, m_Touch, reach + Gold), time);
        }
        float up = time.Spring(m_Rises, 0.085f, 0.1f);
        return MathF.Abs(up - 1) < 0.003f ? m_Blank : m_Blank.Move(-m_Hinge).Stretch(1, up).Move(m_Hinge);
    }

    /// <summary>The drawing as it gives under the star and springs back.</summary>
    Sketch Give(Sketch drawing, float time)
    {
        float since = time - m_Paints, give = 0.05f * MathF.Sin(since * 26) * MathF.Exp(-since * 11);
        return MathF.Abs(give) < 0.002f ? drawing : drawing.Move(-m_Hinge).Stretch(1 + give / 2, 1 - give).Move(m_Hinge);
    }

    /// <summary>A thing as its outline in white, with the thickness of its paper. Shadows leave no trace.</summary>
    static Sketch Cut(Sketch thing)
    {
        Sketch outline = Scissors.Silhouette(new(thing.Shapes.Where(static shape => shape.Fill.A > 0.9f)), s_Paper);
        return outline.Move(new(0, 4)).Paint(static _ => s_Edge) + outline;
    }
}
