using System.Xml.Linq;

namespace Content.App.Intro;

/// <summary>The star at one moment. Places are those of the theatre as it is drawn for the title.</summary>
readonly record struct StarMoment(Sketch Pose, Vector2 Place, float Degrees, float Size, Vector2 Squash);

/// <summary>What the little star does in the film: it peeps out, tumbles, pulls the cord, bows, and leaps to its place.</summary>
sealed class LittleStar
{
    static readonly string[] s_Limbs = ["-leg-right", "-leg-left", "-arm-right", "-arm-left", "-tip"];

    readonly Sketch m_Peep, m_Tumble, m_Hang, m_Bow, m_Stand;

    public LittleStar(XElement keys)
    {
        (m_Peep, m_Tumble, m_Hang, m_Bow, m_Stand) = (Upright(keys, 1), Upright(keys, 2), Upright(keys, 3), Upright(keys, 4), Upright(keys, 5));
    }

    /// <summary>Until then it is behind the right curtain.</summary>
    public const float ComesOut = 0.64f;

    /// <summary>Where it touches the floor or the medal, the star is widest.</summary>
    public StarMoment At(float time)
    {
        switch (time)
        {
            case < ComesOut:
                float out0 = time.Spring(0.26f, 0.46f);
                return new(m_Peep, Vector2.Lerp(new(720, 410), new(570, 410), out0), 15 - 48 * out0 + 5 * MathF.Sin(time * 30), 1, Vector2.One);
            case < 0.86f:
                float hop = time.Through(ComesOut, 0.86f);
                return new(Sketch.Between(m_Peep, m_Tumble, hop), hop.Along(new(570, 410), new(560, 310), new(670, 300), new(665, 385)), -33 + 191 * hop, 1, Stretched(hop));
            case < 1.06f:
                float leap = time.Through(0.86f, 1.06f);
                return new(Sketch.Between(m_Tumble, m_Hang, leap), leap.Along(new(665, 385), new(700, 320), new(610, 300), new(585, 330)), 158 + 172 * leap, 1, Stretched(leap));
            case < 1.5f:
                float pull = time.Ease(1.08f, 1.42f);
                return new(m_Hang, new(585, 330 + 90 * pull), -30 + 10 * MathF.Sin((time - 1.06f) * 9), 1, new(1 - 0.05f * pull, 1 + 0.05f * pull));
            case < 1.6f:
                float fall = time.Through(1.5f, 1.6f);
                return new(Sketch.Between(m_Hang, m_Bow, fall), Vector2.Lerp(new(585, 420), new(608, 511), fall * fall), float.Lerp(-30, 7, fall), 1, Vector2.One);
            case < 1.84f:
                return new(m_Bow, new(608, 511), 7, 1, Squashed(time, 1.6f, 0.28f));
            case < 2.14f:
                float rise = time.Spring(1.84f, 2.0f);
                return new(Sketch.Between(m_Bow, m_Stand, rise), Vector2.Lerp(new(608, 511), new(608, 501.6f), rise), 7 * (1 - rise), 1, new(1 - 0.08f * time.Hump(1.84f, 2), 1 + 0.1f * time.Hump(1.84f, 2)));
            case < 2.24f:
                float crouch = time.Hump(2.1f, 2.28f);
                return new(m_Stand, new(608, 501.6f + 14 * crouch), 0, 1, new(1 + 0.14f * crouch, 1 - 0.2f * crouch));
            case < 2.46f:
                float up = time.Through(2.24f, 2.46f);
                return new(m_Stand, up.Along(new(608, 501.6f), new(600, 180), new(608, -60), new(608, 53.2f)), 360 * up * up, float.Lerp(1, 0.473f, up), Stretched(up));
            default:
                return new(m_Stand, new(608, 53.2f), 0, 0.473f, Squashed(time, 2.46f, 0.22f));
        }
    }

    public static Sketch Draw(in StarMoment star) => star.Pose
        .Stretch(star.Size, star.Size)
        .Turn(star.Degrees)
        .Stretch(star.Squash.X, star.Squash.Y)
        .Move(star.Place);

    static Vector2 Stretched(float flight)
    {
        float amount = 0.12f * MathF.Sin(flight * MathF.PI);
        return new(1 - amount * 0.7f, 1 + amount);
    }

    /// <summary>Flat at first, then a little long, then as it was.</summary>
    static Vector2 Squashed(float time, float from, float amount)
    {
        float since = time - from, now = amount * MathF.Cos(since * 28) * MathF.Exp(-since * 14);
        return new(1 + now * 0.8f, 1 - now);
    }

    /// <summary>
    /// The star of a key picture, turned so that it stands, and at the size of the title. Only then can what lies between two of
    /// them be drawn: limbs must bend, not shrink through the middle.
    /// </summary>
    static Sketch Upright(XElement keys, int number)
    {
        string name = $"intro-{number}-star";
        float sine = 0, cosine = 0, size = 0;
        foreach (string limb in s_Limbs)
        {
            Vector2 stands = Sketch.PlaceOf(keys, $"intro-5-star{limb}"), is0 = Sketch.PlaceOf(keys, name + limb);
            sine += stands.X * is0.Y - stands.Y * is0.X;
            cosine += Vector2.Dot(stands, is0);
            size += stands.LengthSquared();
        }
        float grow = 2 * size / MathF.Sqrt(sine * sine + cosine * cosine);
        return Sketch.Of(keys, name).Turn(-MathF.Atan2(sine, cosine) * Angles.ToDegrees).Stretch(grow, grow);
    }
}
