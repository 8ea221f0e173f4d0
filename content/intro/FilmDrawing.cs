using System.Xml.Linq;
using Content.App;

namespace Content.Intro;

/// <summary>One of the sheets that lie over each other in every frame of the film.</summary>
readonly record struct FilmLayer(string Name, Func<float, Sketch> Draw)
{
    /// <summary>A layer that looks the same at any time.</summary>
    public FilmLayer(string name, Sketch still) : this(name, _ => still) { }
}

/// <summary>A group of the title that stands up in the theatre, or unrolls if it hangs on cords.</summary>
/// <param name="Roof">At which of the star's touches it gets its colours.</param>
readonly record struct FilmStage(string Name, int Roof, bool Hangs = false);

/// <summary>The film at any time, layer by layer.</summary>
sealed class FilmDrawing
{
    public const int FrameCount = 4 * Reel.FramesPerSecond;

    /// <summary>When the cord is pulled and the curtain opens, in seconds.</summary>
    const float Opens = 1.62f;

    /// <summary>When everything is as it is in the title, in seconds.</summary>
    const float Settled = 3.96f;

    readonly Scenery m_Scenery;
    readonly Lights m_Lights;
    readonly LittleStar m_Star;
    readonly LimbSwing m_Swing;
    readonly Props m_Props;
    readonly Drape m_Left, m_Right;
    readonly PopUp[] m_PopUps;

    public FilmDrawing(XElement title, XElement pictures, IEnumerable<FilmStage> stages)
    {
        m_Scenery = new(title, pictures);
        m_Lights = new(m_Scenery);
        m_Star = new(pictures);
        m_Swing = new(StarDance.At, (float)FrameCount / Reel.FramesPerSecond);
        m_Props = new(pictures);
        (m_Left, m_Right) = (new(title, pictures, "left"), new(title, pictures, "right"));
        m_PopUps = [.. stages.Select(stage => new PopUp(title, stage.Name, Lights.On + 0.01f + 0.04f * stage.Roof, StarDance.Roofs[stage.Roof], stage.Hangs))];
    }

    /// <summary>The layers of the film, from the back to the front.</summary>
    public FilmLayer[] Layers =>
    [
        new("room", StageSet.Room.Aggregate(Sketch.Empty, (room, name) => room + m_Scenery.OfRoom(name))),
        .. StageSet.Beside.Select(name => new FilmLayer(name, m_Scenery.OfRoom(name))),
        new("room-night", Lights.RoomNight),
        new("back", m_Scenery.OfTheatre("stage-back")),
        new("sun", m_Lights.Sun),
        new("floor", m_Scenery.OfTheatre("stage-floor")),
        new("floor-light", m_Lights.Floor),
        new("stage-night", static time => Lights.StageNight(time, Opens)),
        .. m_PopUps.SelectMany(hub => (FilmLayer[])
        [
            new(hub.Name, time => hub.Painted(time).Move(m_Scenery.Theatre)),
            new($"{hub.Name}-blank", time => time < Settled ? hub.Blank(time).Move(m_Scenery.Theatre) : Sketch.Empty),
        ]),
        new("curtain-left", time => Curtain(m_Left, time, parted: 10)),
        new("star-behind", time => time < StarDance.ComesOut ? Star(time) : Sketch.Empty),
        new("curtain-right", time => Curtain(m_Right, time, parted: 40, late: 0.02f)),
        new("star", time => Around(time) + (time is >= StarDance.ComesOut and < StarDance.Leaps ? Star(time) : Sketch.Empty)),
        // The frame without its medal, which moves.
        new("front", m_Scenery.OfTheatre("valance", "frame-column-left", "frame-column-right", "frame-crest-back", "frame-top", "frame-base")),
        new("medal", Medal),
        new("footlights-glow", time => m_Lights.Glow(time, time >= Settled)),
        new("footlights", Enumerable.Range(0, Scenery.LampCount).Aggregate(Sketch.Empty, (all, lamp) => all + m_Scenery.OfLamp(lamp, "shell"))),
        new("night", Lights.Night),
        new("star-leaping", time => time >= StarDance.Leaps ? m_Props.Trace(time, StarDance.Leaps, StarDance.Arrives, Place) + Star(time) : Sketch.Empty),
    ];

    static Vector2 Place(float time) => StarDance.At(time).Place;

    Sketch Star(float time) => time switch
    {
        < StarDance.Shows => Sketch.Empty,
        < Settled => m_Star.Draw(m_Swing.Apply(StarDance.At(time), time)),
        _ => m_Scenery.OfTheatre("star"),
    };

    /// <summary>What hangs and flies about the star, behind it.</summary>
    Sketch Around(float time) => m_Props.Hand(time, 0.51f, StarDance.ComesOut, new(686, 402))
        + m_Props.Trace(time, StarDance.ComesOut + 0.05f, 1.39f, Place)
        + m_Props.Cord(time, at => m_Star.HandOf(StarDance.At(at)))
        + m_Props.Snips(time - StarDance.ComesOut, new(600, 440), Vector2.One)
        + m_Props.Snips(time - Lights.On - 0.02f, new(330, 690), new(-0.6f, 1.9f))
        + m_Props.Snips(time - Lights.On - 0.05f, new(950, 690), new(0.6f, 1.8f));

    Sketch Curtain(Drape drape, float time, float parted, float late = 0)
    {
        // Open and at rest, it is the title's.
        if (time >= 2.75f)
            return drape.Open.Move(m_Scenery.Theatre);
        // The star comes through, holds one half by its edge, and lets both fall back.
        float through = time.Ease(0.36f, 0.54f) * (1 - time.Spring(StarDance.ComesOut, 0.08f, 0.4f));
        Sketch cloth = drape.Draw(
            height => (time - late).Spring(Opens + height * 0.00022f, 0.42f, 0.02f),
            height => parted * through * Bell(height - 270, 150),
            (time - late).Spring(2.18f, 0.12f, 0.2f)).Move(m_Scenery.Theatre);
        // Whoever walks behind it makes it bulge.
        float bulge = time.Ease(0.03f, 0.18f) - time.Ease(0.39f, 0.54f);
        Vector2 walker = Place(time) + new Vector2(150 * (1 - time.Ease(0, 0.39f)), 0);
        return bulge <= 0 ? cloth : cloth.Bend(point => point + (point - walker) * (0.32f * bulge * Bell(Vector2.Distance(point, walker), 120)));
    }

    /// <summary>A share that is 1 in the middle and fades on both sides.</summary>
    static float Bell(float fromMiddle, float width) => MathF.Exp(-MathF.Pow(fromMiddle / width, 2));

    /// <summary>The medal above the stage, where the star sits in the end. It gives when the star arrives.</summary>
    Sketch Medal(float time)
    {
        Sketch medal = m_Scenery.OfTheatre("frame-medal");
        if (time >= Settled)
            return medal;
        medal += m_Scenery.OfPictures("intro-0-star-place");
        float since = time - StarDance.Arrives;
        return since <= 0 ? medal : medal.Stretch(1 - 0.1f * MathF.Cos(since * 24) * MathF.Exp(-since * 12), Place(time));
    }
}
