using System.Xml.Linq;
using DezoMesh;
using Packer;
using Packer.Art;

namespace Content.App.Intro;

/// <summary>
/// The film that the game begins with: a dark room, a closed curtain, and a little star that opens it. Six pictures say what
/// happens; what lies between them is drawn here. It ends as the title begins, so that the one becomes the other.
/// </summary>
sealed class IntroFilm
{
    const int FramesPerSecond = 24, FrameCount = 62;

    /// <summary>The six pictures are half as large, and stand in the same place.</summary>
    const float KeyScale = 2;

    static readonly Vector2 s_Theatre = new(32, 40);

    readonly XElement m_Title, m_Keys;
    readonly LittleStar m_Star;
    readonly Curtain m_Left, m_Right;

    public IntroFilm(Workbench bench)
    {
        (m_Title, m_Keys) = (bench.DrawingSource("title"), bench.DrawingSource("intro"));
        m_Star = new(m_Keys);
        (m_Left, m_Right) = (new(m_Title, m_Keys, "left"), new(m_Title, m_Keys, "right"));
    }

    /// <summary>From the back to the front.</summary>
    (string Name, Func<float, Sketch> Draw)[] Layers =>
    [
        ("room", Room),
        ("back", time => Lit(Theatre("stage-back"), time)),
        ("light", Light),
        ("floor", time => Lit(Theatre("stage-floor"), time) + FloorLight(time)),
        ("curtain-left", m_Left.At),
        ("star-peeps", time => time is > 0.26f and < LittleStar.ComesOut ? LittleStar.Draw(m_Star.At(time)) : Sketch.Empty),
        ("curtain-right", m_Right.At),
        ("play", Play),
        ("valance", _ => Theatre("valance")),
        ("frame", _ => Theatre("frame") + Key("intro-0-star-place")),
        ("footlights", Footlights),
        ("star-leaps", time => time >= 2.24f ? LittleStar.Draw(m_Star.At(time)) : Sketch.Empty),
    ];

    public MeshAnimation Build(Workbench bench)
    {
        List<XElement> drawn = [];
        string?[][] frames = [.. Layers.Select(layer => DrawFrames(layer.Name, layer.Draw, drawn))];
        ArtSheet sheet = bench.Draw("content/app/intro/film.svg", Sketch.ToDrawing(drawn));
        return FlipBook.Of("intro", FramesPerSecond, frames.Select(layer => layer.Select(name => name is null ? null : sheet[name].Mesh)));
    }

    /// <summary>The name of each frame's drawing. One that looks like the frame before is drawn once; an empty one has none.</summary>
    static string?[] DrawFrames(string layer, Func<float, Sketch> draw, List<XElement> drawn)
    {
        string?[] names = new string?[FrameCount];
        string before = "";
        for (int frame = 0; frame < FrameCount; frame++)
        {
            XElement group = draw((float)frame / FramesPerSecond).Move(s_Theatre).ToGroup($"{layer}-{frame}");
            string shapes = string.Concat(group.Elements());
            if (shapes == before && frame > 0)
            {
                names[frame] = names[frame - 1];
                continue;
            }
            before = shapes;
            if (shapes == "")
                continue;
            drawn.Add(group);
            names[frame] = $"{layer}-{frame}";
        }
        return names;
    }

    Sketch Room(float time)
    {
        Sketch room = Sketch.Empty;
        foreach (string part in (string[])["wall", "theatre-shadow", "brush-jar", "star-sheet"])
            room += Sketch.Of(m_Title, part).Move(Sketch.PlaceOf(m_Title, part) - s_Theatre);
        return Lit(room, time);
    }

    /// <summary>The great lamp behind the star. It makes room for the three stages again.</summary>
    Sketch Light(float time)
    {
        float size = time.Spring(1.82f, 2.02f) * (1 - time.Ease(2.24f, 2.46f));
        if (size <= 0)
            return Sketch.Empty;
        Vector2 middle = new(608, 560);
        return (Key("intro-5-light") + Sketch.Empty).Move(-middle).Stretch(size, size).Move(middle);
    }

    Sketch FloorLight(float time)
    {
        StarMoment star = m_Star.At(time);
        float there = time.Ease(1.3f, 1.55f) - time.Ease(2.24f, 2.4f), lit = time.Ease(1.8f, 1.95f);
        Sketch light = Sketch.Between(Key("intro-4-light-on-floor"), Key("intro-5-light-on-floor"), lit).Fade(there);
        float near = Math.Clamp(1 - (501 - star.Place.Y) / 160, 0, 1) * time.Through(1.5f, 1.54f);
        Vector2 ground = new(608, 572);
        return light + Key("intro-5-star-shadow").Move(-ground).Stretch(near, near).Move(ground);
    }

    /// <summary>What happens in front of the curtain.</summary>
    Sketch Play(float time)
    {
        StarMoment star = m_Star.At(time);
        Vector2 spot = Sketch.PlaceOf(m_Keys, "intro-2-star") * KeyScale;
        Sketch play = Key("intro-2-spot").Move(new Vector2(Math.Clamp(star.Place.X, 560, 660), 400) - spot).Fade(time.Ease(0.26f, 0.4f) - time.Ease(1.1f, 1.3f));
        float trail = time.Hump(0.72f, 1.02f);
        foreach (string part in (string[])["swoosh", "snip-1", "snip-2", "snip-3"])
            play += Key($"intro-2-{part}").Move(new(0, 60 * time.Ease(0.86f, 1.05f))).Fade(MathF.Min(1, trail * 1.6f));
        play += Cord(time);
        if (time is > 0.36f and < 0.63f)
            play += Key("intro-1-star-hand");
        return time is >= LittleStar.ComesOut and < 2.24f ? play + LittleStar.Draw(star) : play;
    }

    /// <summary>It comes down in time to be caught, goes down with the star, and is gone when the star lets go.</summary>
    Sketch Cord(float time)
    {
        float down = time.Spring(0.9f, 1.04f) - time.Ease(1.54f, 1.8f);
        if (down <= 0)
            return Sketch.Empty;
        return Key("intro-3-cord").Move(new(0, -560 * (1 - down) - 60 + 60 * time.Ease(1.08f, 1.42f)));
    }

    Sketch Footlights(float time)
    {
        Sketch all = Sketch.Empty;
        for (int i = 0; i < 7; i++)
        {
            string name = $"footlights-{i}";
            Vector2 place = Sketch.PlaceOf(m_Title, name);
            float glow = time.Spring(1.84f + i * 0.025f, 2.02f + i * 0.025f, 3);
            if (glow > 0)
                all += Sketch.Of(m_Title, $"{name}-glow").Move(new(0, 12)).Stretch(glow, glow).Move(place - new Vector2(0, 12));
            all += Lit(Sketch.Of(m_Title, $"{name}-shell"), time).Move(place);
        }
        return all;
    }

    /// <summary>A group of the title's theatre.</summary>
    Sketch Theatre(string name) => Sketch.Of(m_Title, name).Move(Sketch.PlaceOf(m_Title, name));

    /// <summary>A group of one of the six pictures, in the title's size.</summary>
    Sketch Key(string name) => Sketch.Of(m_Keys, name).Move(Sketch.PlaceOf(m_Keys, name)).Stretch(KeyScale, KeyScale);

    /// <summary>By night until the lamps go on: paper turns blue, and wood a little less so.</summary>
    static Sketch Lit(Sketch day, float time)
    {
        float dark = 1 - time.Ease(1.78f, 2);
        return dark == 0 ? day : day.Colour(color => color.B > color.R * 0.9f
            ? Color.Lerp(color, Color.Parse("#3D5B7F"), 0.45f * dark).WithAlpha(color.A)
            : Color.Lerp(color, Color.Parse("#3A3860"), 0.35f * dark).WithAlpha(color.A));
    }
}
