using System.Xml.Linq;

namespace Content.Intro;

/// <summary>One sheet of a frame, which lies between others.</summary>
readonly record struct FilmLayer(string Name, Func<float, Sketch> Draw);

/// <summary>
/// The pictures of the film, layer by layer, at any time. Six pictures of the drawing say what happens; the theatre is that of
/// the title, so that the last frame is where the title begins.
/// </summary>
sealed class FilmDrawing
{
    public const int FramesPerSecond = 30, FrameCount = 83;

    /// <summary>When the cord is pulled, and when the lights go on.</summary>
    const float Opens = 1.07f, Light = 1.8f;

    /// <summary>The star sits in its place, and its colour runs down over the stage.</summary>
    const float Paints = StarDance.Arrives + 0.01f;

    /// <summary>From then on everything is as it is in the title.</summary>
    const float Settled = 2.72f;

    const float Middle = 640;

    static readonly Vector2 s_Theatre = new(32, 40);

    readonly XElement m_Title, m_Pictures;
    readonly LittleStar m_Star;
    readonly LimbSwing m_Swing;
    readonly Props m_Props;
    readonly Drape m_Left, m_Right;
    readonly PopUp[] m_PopUps;

    public FilmDrawing(XElement title, XElement pictures)
    {
        (m_Title, m_Pictures) = (title, pictures);
        (m_Star, m_Swing, m_Props) = (new(pictures), new(StarDance.At, (float)FrameCount / FramesPerSecond), new(pictures));
        (m_Left, m_Right) = (new(title, pictures, "left"), new(title, pictures, "right"));
        m_PopUps = [new(title, "hub-meadow", 2.21f), new(title, "hub-flight", 2.29f, hangs: true), new(title, "hub-crew", 2.25f)];
    }

    /// <summary>From the back to the front.</summary>
    public FilmLayer[] Layers =>
    [
        new("room", _ => Room()),
        new("room-night", time => Everywhere("#1B4A86", 0.3f * (1 - time.Ease(Light, Light + 0.2f)))),
        new("back", _ => Theatre("stage-back")),
        new("sun", Sun),
        new("floor", _ => Theatre("stage-floor")),
        new("floor-light", FloorLight),
        new("stage-night", time => Scissors.Sheet(new(110, 150), new(1170, 730), Color.Parse("#2B1F45").WithAlpha(0.6f * (1 - time.Ease(Opens, Opens + 0.35f))))),
        new("hubs", time => time > Paints ? m_PopUps.Aggregate(Sketch.Empty, static (all, hub) => all + hub.Painted).Move(s_Theatre) : Sketch.Empty),
        new("blanks", Blanks),
        new("curtain-left", time => Curtain(m_Left, time, 0, 10)),
        new("star-behind", time => time is > 0.26f and < StarDance.ComesOut ? Star(time) : Sketch.Empty),
        new("curtain-right", time => Curtain(m_Right, time, 0.02f, 40)),
        new("star", time => Hand(time) + Around(time) + (time is >= StarDance.ComesOut and < StarDance.Leaps ? Star(time) : Sketch.Empty)),
        new("front", _ => Front()),
        new("medal", Medal),
        new("footlights-glow", Glow),
        new("footlights", _ => Footlights("shell")),
        new("night", Night),
        new("star-leaping", time => time >= StarDance.Leaps ? m_Props.Trace(time, StarDance.Leaps, StarDance.Arrives, Place) + Star(time) : Sketch.Empty),
    ];

    Sketch Star(float time) => time >= Settled ? Theatre("star") : m_Star.Draw(m_Swing.Apply(StarDance.At(time), time));

    static Vector2 Place(float time) => StarDance.At(time).Place;

    /// <summary>It holds on to the curtain when it peeps out.</summary>
    Sketch Hand(float time)
    {
        float there = time.Spring(0.34f, 0.06f, 0.2f);
        return there <= 0 || time >= StarDance.ComesOut ? Sketch.Empty : Sketch.Of(m_Pictures, "intro-1-star-hand").Stretch(2 * there).Move(new(678, 386));
    }

    /// <summary>What flies about the star, behind it.</summary>
    Sketch Around(float time) => m_Props.Trace(time, StarDance.ComesOut + 0.04f, 0.94f, Place)
        + m_Props.Cord(time, at => m_Star.HandOf(StarDance.At(at)))
        + m_Props.Snips(time - StarDance.ComesOut, new(600, 440), Vector2.One)
        + m_Props.Snips(time - Light - 0.05f, new(330, 690), new(-0.6f, 1.9f))
        + m_Props.Snips(time - Light - 0.08f, new(950, 690), new(0.6f, 1.8f));

    /// <summary>Where the star sits in the end. It gives when the star arrives.</summary>
    Sketch Medal(float time)
    {
        Sketch medal = Theatre("frame-medal");
        if (time < Settled)
            medal += Picture("intro-0-star-place");
        float since = time - StarDance.Arrives;
        if (since <= 0 || time >= Settled)
            return medal;
        Vector2 middle = StarDance.At(time).Place;
        return medal.Move(-middle).Stretch(1 - 0.1f * MathF.Cos(since * 24) * MathF.Exp(-since * 12)).Move(middle);
    }

    /// <summary>When the star arrives, colour runs down from it over the white paper.</summary>
    Sketch Blanks(float time)
    {
        Sketch all = m_PopUps.Aggregate(Sketch.Empty, (all, hub) => all + hub.Blank(time)).Move(s_Theatre);
        float reach = float.Lerp(160, 760, time.Through(Paints, Settled));
        return time <= Paints ? all : time >= Settled ? Sketch.Empty : Scissors.CutOff(all, Scissors.Disc(StarDance.At(time).Place, reach, Color.White));
    }

    Sketch Room() => Sketch.Placed(m_Title, "wall") + Sketch.Placed(m_Title, "theatre-shadow") + Sketch.Placed(m_Title, "brush-jar") + Sketch.Placed(m_Title, "star-sheet");

    Sketch Curtain(Drape drape, float time, float late, float parts)
    {
        if (time >= 2.1f)
            return drape.Open.Move(s_Theatre);
        StarPose star = StarDance.At(time);
        // The star comes through, holds the right half by its edge, and lets both fall back.
        float through = time.Ease(0.24f, 0.36f) * (1 - time.Spring(StarDance.ComesOut, 0.08f, 0.4f));
        Sketch cloth = drape.Draw(
            height => (time - late).Spring(Opens + height * 0.00022f, 0.3f, 0.1f),
            height => parts * through * Bell(height, 270, 150),
            (time - late).Spring(1.42f, 0.1f, 0.2f)).Move(s_Theatre);
        // Whoever walks behind it makes it bulge.
        float bulge = time.Ease(0.02f, 0.12f) - time.Ease(0.26f, 0.36f);
        Vector2 walker = star.Place + new Vector2(float.Lerp(150, 0, time.Ease(0, 0.26f)), 0);
        return bulge <= 0 ? cloth : cloth.Bend(point => point + (point - walker) * (0.32f * bulge * Bell(Vector2.Distance(point, walker), 0, 120)));
    }

    static float Bell(float place, float middle, float width) => MathF.Exp(-MathF.Pow((place - middle) / width, 2));

    Sketch Sun(float time)
    {
        float up = time.Spring(Light, 0.14f, 0.1f) - time.Ease(2.23f, 2.4f);
        // It stands behind the floor, and nothing of it may show below the theatre.
        return up <= 0 ? Sketch.Empty : Picture("intro-5-light").Move(new(0, 420 * (1 - up))).Bend(static point => new(point.X, MathF.Min(point.Y, 690)));
    }

    Sketch FloorLight(float time)
    {
        if (time < 1.3f || time >= StarDance.Arrives)
            return Sketch.Empty;
        StarPose star = StarDance.At(time);
        float lit = time.Spring(Light, 0.1f, 0.1f) * (1 - time.Ease(2.25f, 2.36f)), near = Math.Clamp(1 - (560 - star.Place.Y) / 260, 0, 1);
        Vector2 floor = new(Middle, 662);
        Sketch light = Picture("intro-5-light-on-floor"), shadow = Picture("intro-5-star-shadow");
        return light.Move(-floor).Stretch(lit).Move(floor) + shadow.Move(-floor).Stretch(near).Move(floor with { X = star.Place.X });
    }

    Sketch Glow(float time)
    {
        Sketch all = Sketch.Empty;
        for (int i = 0; i < 7; i++)
        {
            float lit = time >= Settled ? 1 : time.Spring(Light + 0.03f + 0.035f * Math.Abs(i - 3), 0.09f, 0.25f);
            if (lit > 0)
                all += Sketch.Placed(m_Title, $"footlights-{i}-glow").Move(new(0, 18)).Stretch(lit).Move(new Vector2(0, -18) + s_Theatre + Sketch.PlaceOf(m_Title, $"footlights-{i}"));
        }
        return all;
    }

    /// <summary>The frame without its medal, which moves.</summary>
    Sketch Front() => Theatre("valance") + Theatre("frame-column-left") + Theatre("frame-column-right") + Theatre("frame-crest-back") + Theatre("frame-top") + Theatre("frame-base");

    Sketch Footlights(string part) => Enumerable.Range(0, 7).Aggregate(Sketch.Empty, (all, i) =>
        all + Sketch.Placed(m_Title, $"footlights-{i}-{part}").Move(s_Theatre + Sketch.PlaceOf(m_Title, $"footlights-{i}")));

    /// <summary>Darkness over everything, with a hole where the spotlight falls. When the lights go on, the hole takes it all.</summary>
    static Sketch Night(float time)
    {
        const float SoftEdge = 0.93f;
        Sketch dark = Everywhere("#141650", 0.17f);
        Vector2 star = FollowSpot(time);
        float radius = 195 * time.Spring(0.26f, 0.08f, 0.1f) + 1500 * MathF.Pow(time.Through(Light, Light + 0.22f), 1.6f);
        return radius switch
        {
            < 10 => dark + dark,
            > 1600 => Sketch.Empty,
            _ => Scissors.AllBut(dark, star, radius) + Scissors.AllBut(dark, star, radius * SoftEdge),
        };
    }

    /// <summary>As far as the wall goes.</summary>
    static Sketch Everywhere(string color, float opacity) => Scissors.Sheet(new(-660, -200), new(1940, 1010), Color.Parse(color).WithAlpha(opacity));

    /// <summary>Whoever turns the spotlight is always a little late.</summary>
    static Vector2 FollowSpot(float time)
    {
        Vector2 sum = default;
        const int Looks = 6;
        for (int i = 0; i < Looks; i++)
            sum += Place(MathF.Max(time - i * 0.016f, 0.36f));
        return sum / Looks;
    }

    /// <summary>A group of the title's theatre.</summary>
    Sketch Theatre(string name) => Sketch.Placed(m_Title, name).Move(s_Theatre);

    /// <summary>A group of one of the six pictures, at the size of the title.</summary>
    Sketch Picture(string name) => Sketch.Placed(m_Pictures, name).Stretch(2).Move(s_Theatre);
}
