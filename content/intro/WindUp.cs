using System.Xml.Linq;

namespace Content.Intro;

/// <summary>The star that turns the key of its snail, in a spotlight.</summary>
sealed class WindUp(XElement drawing)
{
    /// <summary>How many turns the flip-book shows. After three the key, which has two wings, looks as it did at first.</summary>
    const int Turns = 3;
    const float SecondsOfTurn = 0.9f, DegreesOfTurn = 60;

    public const float Seconds = Turns * SecondsOfTurn, SecondsOff = 1.4f;

    const string Toy = "wind-0-toy";

    /// <summary>The middle of the spotlight, between the star and its snail, in pixels.</summary>
    static readonly Vector2 s_Middle = new(52, -80);

    readonly KeyPoses m_Star = new(drawing);

    /// <summary>The spotlight, which has a soft edge as in the film.</summary>
    public static Sketch Light { get; } = Round(216) + Round(204);

    public static Sketch LightOff(float time) => Light.Stretch(1 - time.Ease(0.1f, 0.4f), s_Middle);

    public Sketch Star(float time) => m_Star.Shadow("wind-0") + m_Star.Between("wind-0", "wind-1", Pull(time));

    public Sketch Snail(float time)
    {
        float pull = Pull(time), back = time % SecondsOfTurn > SecondsOfTurn / 2 ? 1 : 0;
        float key = DegreesOfTurn * ((int)(time / SecondsOfTurn) + (back > 0 ? 1 : pull));
        return Sketch.Placed(drawing, $"{Toy}-shadow") + Draw(key, 0).Turn(back > 0 ? 0 : 2 * MathF.Sin(pull * MathF.Tau)).Move(Sketch.PlaceOf(drawing, Toy));
    }

    /// <summary>The star on its way up, to its place above the stage.</summary>
    public Sketch StarOff(float time)
    {
        const float Gathers = 0.12f, Leaps = 0.34f, Gone = 0.85f;
        float up = time.Through(Leaps, Gone);
        return time switch
        {
            < Gathers => m_Star.Shadow("wind-0") + m_Star.Between("wind-0", "cheer-0", time.Ease(0, Gathers)),
            < Leaps => m_Star.Shadow("wind-0") + StarMoments.Squash(m_Star.Between("wind-0", "cheer-0", 1), 0.14f * time.Ease(Gathers, Leaps)),
            < Gone => StarMoments.Squash(m_Star.Between("cheer-0", "cheer-1", time.Spring(Leaps, 0.1f)), -0.12f).Move(new(0, -1700 * up * (0.6f + 0.4f * up))),
            _ => Sketch.Empty,
        };
    }

    /// <summary>The snail as it shivers, and drives off to the right.</summary>
    public Sketch SnailOff(float time)
    {
        const float Drives = 0.3f, Radius = 15;
        float since = MathF.Max(0, time - Drives), way = 1250 * since * since;
        Sketch snail = Draw(-way * 0.6f, way / Radius * Angles.ToDegrees).Turn(since > 0 ? -4 * time.Ease(Drives, Drives + 0.1f) : 2 * MathF.Sin(time * 60));
        return (Sketch.Placed(drawing, $"{Toy}-shadow") + snail.Move(Sketch.PlaceOf(drawing, Toy))).Move(new(way, 0));
    }

    /// <summary>How far the star has pulled the key, from 0 to 1. It pulls for half of each turn, and reaches back for the other.</summary>
    static float Pull(float time)
    {
        float part = time / SecondsOfTurn % 1;
        return part < 0.5f ? part.Ease(0, 0.5f) : 1 - part.Ease(0.5f, 1);
    }

    Sketch Draw(float key, float wheels) => Sketch.Group(drawing, Toy).Elements().Select(part => (string)part.Attribute("id")!).Aggregate(Sketch.Empty, (all, part) =>
        all + Sketch.Of(drawing, part).Turn(part.EndsWith("-key") ? key : part.Contains("-wheel-") ? wheels : 0).Move(Sketch.PlaceOf(drawing, part)));

    static Sketch Round(float radius) => Scissors.Disc(s_Middle, radius, Color.Parse("#FFA45C").WithAlpha(0.17f));
}
