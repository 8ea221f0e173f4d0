namespace Content.Intro;

/// <summary>Darkness, a spotlight that follows the star, and the moment when all lights go on.</summary>
sealed class Lights(Scenery scenery)
{
    /// <summary>When the lights go on.</summary>
    public const float On = 2.8f;

    /// <summary>When the sun makes room for the three stages.</summary>
    const float SunSets = 3.02f;

    const float SpotRadius = 195, SpotOn = 0.39f;

    /// <summary>The darkness over the room, which goes a little later than that over the theatre.</summary>
    public static Sketch RoomNight(float time) => Everywhere("#1B4A86", 0.3f * (1 - time.Ease(On, On + 0.2f)));

    /// <summary>The darkness over the stage, which nobody is to see before the curtain is open.</summary>
    /// <param name="opens">When the curtain begins to open.</param>
    public static Sketch StageNight(float time, float opens) =>
        Scissors.Sheet(new(110, 150), new(1170, 730), Color.Parse("#2B1F45").WithAlpha(0.6f * (1 - time.Ease(opens, opens + 0.35f))));

    /// <summary>The darkness over everything, with a hole where the spotlight falls. When the lights go on, the hole takes it all.</summary>
    public static Sketch Night(float time)
    {
        const float SoftEdge = 0.93f, Gone = 1600;
        Sketch dark = Everywhere("#141650", 0.17f);
        float radius = SpotRadius * time.Spring(SpotOn, 0.08f, 0.1f) + 1500 * MathF.Pow(time.Through(On, On + 0.22f), 1.6f);
        if (radius > Gone)
            return Sketch.Empty;
        Vector2 middle = FollowStar(time);
        return radius < 10 ? dark + dark : Scissors.AllBut(dark, middle, radius) + Scissors.AllBut(dark, middle, radius * SoftEdge);
    }

    public Sketch Sun(float time)
    {
        const float Height = 420, Floor = 690;
        float up = time.Spring(On, 0.14f, 0.1f) - time.Ease(SunSets, SunSets + 0.17f);
        // It stands behind the floor, and nothing of it may show below the theatre.
        return up <= 0 ? Sketch.Empty : scenery.OfPictures("intro-5-light").Move(new(0, Height * (1 - up))).Bend(static point => new(point.X, MathF.Min(point.Y, Floor)));
    }

    /// <summary>The light on the floor, and in it the shadow of the star, which is smaller the higher it leaps.</summary>
    public Sketch Floor(float time)
    {
        if (time < 1.98f || time >= StarDance.Arrives)
            return Sketch.Empty;
        Vector2 star = StarDance.At(time).Place, middle = new(640, 662);
        float lit = time.Spring(On, 0.1f, 0.1f) * (1 - time.Ease(SunSets, SunSets + 0.12f)), near = Math.Clamp(1 - (560 - star.Y) / 260, 0, 1);
        return scenery.OfPictures("intro-5-light-on-floor").Stretch(lit, middle) + scenery.OfPictures("intro-5-star-shadow").Stretch(near, middle).Move(new(star.X - middle.X, 0));
    }

    /// <summary>The light of the footlights, which go on one after the other, from the middle outwards.</summary>
    public Sketch Glow(float time, bool isSettled)
    {
        Sketch all = Sketch.Empty;
        for (int i = 0; i < Scenery.LampCount; i++)
        {
            float lit = isSettled ? 1 : time.Spring(On + 0.03f + 0.035f * Math.Abs(i - Scenery.LampCount / 2), 0.09f, 0.25f);
            if (lit > 0)
                all += scenery.OfLamp(i, "glow").Stretch(lit, scenery.LampPlace(i) - new Vector2(0, 18));
        }
        return all;
    }

    /// <summary>A sheet of one colour that reaches farther than any screen shows.</summary>
    static Sketch Everywhere(string color, float opacity) => Scissors.Sheet(new(-2000, -2000), new(3280, 2800), Color.Parse(color).WithAlpha(opacity));

    /// <summary>Where the spotlight falls: on the star, but whoever turns it is always a little late.</summary>
    static Vector2 FollowStar(float time)
    {
        const int Looks = 6;
        Vector2 sum = default;
        for (int i = 0; i < Looks; i++)
            sum += StarDance.At(MathF.Max(time - i * 0.016f, SpotOn + 0.1f)).Place;
        return sum / Looks;
    }
}
