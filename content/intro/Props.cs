using System.Xml.Linq;

namespace Content.Intro;

/// <summary>What flies and hangs about the star: a cord with a tassel, snips of paper, and the trace of its leaps.</summary>
sealed class Props
{
    /// <summary>The lower edge of the theatre, in pixels from the top of the picture. What falls farther is behind it.</summary>
    const float Ground = 750;

    const float ComesDown = 1.43f, Caught = 1.6f, LetGo = 2.18f;

    static readonly Vector2 s_CordFrom = new(649, 140);

    /// <summary>Which way each snip flies, in pixels a second, and how it turns.</summary>
    static readonly (Vector2 Speed, float Turn)[] s_Flight =
    [
        (new(-560, -420), -500), (new(-250, -720), 420), (new(150, -640), -380), (new(-420, -150), 300), (new(260, -330), 600), (new(-60, -480), -700),
    ];

    readonly Sketch m_Tassel, m_Hand;
    readonly Sketch[] m_Snips;
    readonly Color m_Cord, m_Trace;

    public Props(XElement pictures)
    {
        m_Tassel = Sketch.Of(pictures, "intro-3-cord-tassel").Stretch(2);
        m_Hand = Sketch.Of(pictures, "intro-1-star-hand").Stretch(2);
        m_Snips = [.. Enumerable.Range(1, 3).Select(number => Sketch.Of(pictures, $"intro-2-snip-{number}").Stretch(2))];
        (m_Cord, m_Trace) = (Sketch.Of(pictures, "intro-3-cord").Shapes[0].Fill, Sketch.Of(pictures, "intro-2-swoosh").Shapes[0].Fill);
    }

    /// <summary>All that is seen of the star's hand when it holds on to the curtain from behind.</summary>
    public Sketch Hand(float time, float from, float to, Vector2 place)
    {
        float there = time.Spring(from, 0.06f, 0.2f);
        return there <= 0 || time >= to ? Sketch.Empty : m_Hand.Stretch(there).Move(place);
    }

    /// <summary>The cord, which drops into sight, is pulled down by whoever hangs on it, and springs up when it is free again.</summary>
    public Sketch Cord(float time, Func<float, Vector2> handAt)
    {
        if (time is <= ComesDown or > LetGo + 0.2f)
            return Sketch.Empty;
        float held = time.Ease(Caught - 0.04f, Caught + 0.03f), at = MathF.Min(time, LetGo), free = time.Through(LetGo, LetGo + 0.2f);
        Vector2 loose = s_CordFrom + new Vector2(MathF.Sin(time * 26) * 8, 330 * time.Spring(ComesDown, 0.08f, 0.12f));
        // The end swings after the hand.
        Vector2 end = Vector2.Lerp(loose, handAt(at - 0.07f) + new Vector2(8, 215), held) - new Vector2(0, 620 * free * free);
        Vector2 hand = Vector2.Lerp((s_CordFrom + end) / 2, handAt(at), held * (1 - time.Ease(LetGo, LetGo + 0.05f)));
        (Vector2, float)[] way = new (Vector2, float)[17];
        for (int i = 0; i < way.Length; i++)
        {
            float t = i / 8f;
            way[i] = (t < 1 ? Vector2.Lerp(s_CordFrom, hand, t) : Vector2.Lerp(hand, end, t - 1), 9);
        }
        Vector2 down = end - hand;
        return Scissors.Ribbon(way, m_Cord) + m_Tassel.Turn(-MathF.Atan2(down.X, down.Y) * Angles.ToDegrees).Move(end);
    }

    /// <param name="speed">How fast the snips fly sideways and upwards, compared to those that the star tears off.</param>
    public Sketch Snips(float since, Vector2 from, Vector2 speed)
    {
        const float Gravity = 2400, Life = 0.5f;
        if (since is <= 0 or >= Life)
            return Sketch.Empty;
        float size = since.Ease(0, 0.06f) * (1 - since.Ease(Life - 0.2f, Life));
        return s_Flight.Select((flight, index) => (
                Snip: m_Snips[index % 3].Stretch(size * (index < 3 ? 1 : 0.7f)).Turn(flight.Turn * since),
                Place: from + flight.Speed * speed * since + new Vector2(0, Gravity / 2 * since * since)))
            .Where(static flying => flying.Place.Y < Ground)
            .Aggregate(Sketch.Empty, static (all, flying) => all + flying.Snip.Move(flying.Place));
    }

    /// <summary>The trace of the star in the air, thin where it was a moment ago, and wide where it is.</summary>
    public Sketch Trace(float time, float from, float to, Func<float, Vector2> placeAt)
    {
        const float Length = 0.13f;
        float begin = MathF.Max(from, time - Length), end = MathF.Min(time, to);
        if (end - begin < 0.02f)
            return Sketch.Empty;
        (Vector2, float)[] way = new (Vector2, float)[17];
        for (int i = 0; i < way.Length; i++)
            way[i] = (placeAt(float.Lerp(begin, end, i / 16f)), 46 * MathF.Sin(i / 16f * MathF.PI * 0.62f) * (end - begin) / Length);
        return Scissors.Ribbon(way, m_Trace);
    }
}
