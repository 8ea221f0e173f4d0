using System.Xml.Linq;

namespace Content.Intro;

/// <summary>
/// The pictures of the film, layer by layer, at any time. Six pictures of the drawing say what happens; the theatre is that of
/// the title, so that the last frame is where the title begins.
/// </summary>
sealed class IntroFilm
{
    public const int FramesPerSecond = 30, FrameCount = 90;

    /// <summary>When the cord is pulled, and when the lights go on.</summary>
    const float Opens = 1.07f, Light = 1.8f;

    static readonly Vector2 s_Theatre = new(32, 40);

    readonly XElement m_Title, m_Pictures;
    readonly LittleStar m_Star;
    readonly Drape m_Left, m_Right;

    public IntroFilm(XElement title, XElement pictures)
    {
        (m_Title, m_Pictures) = (title, pictures);
        m_Star = new(pictures);
        (m_Left, m_Right) = (new(title, pictures, "left"), new(title, pictures, "right"));
    }

    /// <summary>From the back to the front.</summary>
    public (string Name, Func<float, Sketch> Draw)[] Layers =>
    [
        ("room", _ => Room()),
        ("back", _ => Theatre("stage-back")),
        ("sun", Sun),
        ("floor", _ => Theatre("stage-floor")),
        ("floor-light", FloorLight),
        ("hubs", time => time > 2.6f ? Theatre("hub-meadow") + Theatre("hub-flight") + Theatre("hub-crew") : Sketch.Empty),
        ("curtain-left", time => Curtain(m_Left, time, 0)),
        ("star-behind", time => time is > 0.26f and < StarDance.ComesOut ? Star(time) : Sketch.Empty),
        ("curtain-right", time => Curtain(m_Right, time, 0.02f)),
        ("star", time => Cord(time) + (time is >= StarDance.ComesOut and < StarDance.Leaps ? Star(time) : Sketch.Empty)),
        ("front", _ => Theatre("valance") + Theatre("frame")),
        ("footlights-glow", Glow),
        ("footlights", _ => Footlights("shell")),
        ("night", Night),
        ("star-leaping", time => time >= StarDance.Leaps ? Star(time) : Sketch.Empty),
    ];

    Sketch Star(float time) => m_Star.Draw(StarDance.At(time));

    Sketch Room() => Sketch.Placed(m_Title, "wall") + Sketch.Placed(m_Title, "theatre-shadow") + Sketch.Placed(m_Title, "brush-jar") + Sketch.Placed(m_Title, "star-sheet");

    Sketch Curtain(Drape drape, float time, float late)
    {
        float since = time - late;
        return drape.Draw(
            height => since.Spring(Opens + height * 0.00022f, 0.3f, 0.1f),
            _ => 0,
            since.Spring(1.42f, 0.1f, 0.2f),
            0).Move(s_Theatre);
    }

    Sketch Sun(float time)
    {
        float up = time.Spring(Light, 0.14f, 0.1f) - time.Ease(2.42f, 2.62f);
        return up <= 0 ? Sketch.Empty : Picture("intro-5-light").Move(new(0, 420 * (1 - up)));
    }

    Sketch FloorLight(float time) => Sketch.Empty;

    Sketch Cord(float time)
    {
        float down = time.Spring(0.94f, 0.1f) - time.Ease(1.54f, 1.76f);
        return down <= 0 ? Sketch.Empty : Picture("intro-3-cord").Move(new(0, -460 * (1 - down)));
    }

    Sketch Glow(float time)
    {
        Sketch all = Sketch.Empty;
        for (int i = 0; i < 7; i++)
        {
            float lit = time.Spring(Light + 0.03f + 0.035f * Math.Abs(i - 3), 0.09f, 0.25f);
            if (lit > 0)
                all += Sketch.Placed(m_Title, $"footlights-{i}-glow").Move(new(0, 18)).Stretch(lit).Move(new Vector2(0, -18) + s_Theatre + Sketch.PlaceOf(m_Title, $"footlights-{i}"));
        }
        return all;
    }

    Sketch Footlights(string part) => Enumerable.Range(0, 7).Aggregate(Sketch.Empty, (all, i) =>
        all + Sketch.Placed(m_Title, $"footlights-{i}-{part}").Move(s_Theatre + Sketch.PlaceOf(m_Title, $"footlights-{i}")));

    /// <summary>Darkness over everything, with a hole where the spotlight falls. When the lights go on, the hole takes it all.</summary>
    Sketch Night(float time)
    {
        StarPose star = StarDance.At(time);
        float radius = 195 * time.Spring(0.3f, 0.1f, 0.1f) + 1500 * MathF.Pow(time.Through(Light, Light + 0.22f), 1.6f);
        if (radius > 1600)
            return Sketch.Empty;
        return Ring(star.Place, radius) + Ring(star.Place, radius * 0.93f);

        static Sketch Ring(Vector2 middle, float radius)
        {
            const string Rectangle = "MLLLZ";
            Vector2[] points = [new(-660, -200), new(1940, -200), new(1940, 1010), new(-660, 1010)];
            Color color = Color.Parse("#2B3560").WithAlpha(0.24f);
            if (radius < 1)
                return new([new(Rectangle, points, color)]);
            const float Handle = 0.5523f;
            Vector2 x = new(radius, 0), y = new(0, radius);
            Vector2[] circle = [middle + x, middle + x - y * Handle, middle - y + x * Handle, middle - y, middle - y - x * Handle, middle - x - y * Handle, middle - x,
                middle - x + y * Handle, middle + y - x * Handle, middle + y, middle + y + x * Handle, middle + x + y * Handle, middle + x];
            return new([new(Rectangle + "MCCCCZ", [.. points, .. circle], color)]);
        }
    }

    /// <summary>A group of the title's theatre.</summary>
    Sketch Theatre(string name) => Sketch.Placed(m_Title, name).Move(s_Theatre);

    /// <summary>A group of one of the six pictures, at the size of the title.</summary>
    Sketch Picture(string name) => Sketch.Placed(m_Pictures, name).Stretch(2).Move(s_Theatre);
}
