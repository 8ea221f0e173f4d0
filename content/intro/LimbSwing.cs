namespace Content.Intro;

/// <summary>The limbs of the star are soft: they lag behind when it moves off, and swing on when it stops.</summary>
sealed class LimbSwing
{
    const int StepsPerSecond = 600;

    /// <summary>How fast a limb swings, how soon that fades, how much of the body's movement it feels, and how far it can bend, in degrees.</summary>
    const float Stiffness = 1400, Damping = 24, Weight = 0.22f, Farthest = 17;

    /// <summary>Where each limb points when the star stands, clockwise from the right: tip, arms, legs.</summary>
    static readonly float[] s_Directions = [-90, 198, -18, 126, 54];

    const float Length = 110;

    readonly float[][] m_Swing;

    public LimbSwing(Func<float, StarPose> poseAt, float seconds)
    {
        m_Swing = new float[(int)(seconds * StepsPerSecond) + 1][];
        float[] swing = new float[s_Directions.Length], speed = new float[s_Directions.Length];
        const float Step = 1f / StepsPerSecond;
        StarPose before = poseAt(-Step), now = poseAt(0);
        for (int i = 0; i < m_Swing.Length; i++)
        {
            StarPose next = poseAt((i + 1) * Step);
            Vector2 pull = (next.Place - 2 * now.Place + before.Place) / (Step * Step * Length) * Angles.ToDegrees;
            float twist = (next.Turn - 2 * now.Turn + before.Turn) / (Step * Step);
            for (int limb = 0; limb < swing.Length; limb++)
            {
                (float sin, float cos) = MathF.SinCos((now.Turn + s_Directions[limb]) * Angles.ToRadians);
                float push = -Weight * (twist + cos * pull.Y - sin * pull.X);
                speed[limb] += (push - Stiffness * swing[limb] - Damping * speed[limb]) * Step;
                swing[limb] = Math.Clamp(swing[limb] + speed[limb] * Step, -Farthest, Farthest);
            }
            m_Swing[i] = [.. swing];
            (before, now) = (now, next);
        }
    }

    public StarPose Apply(StarPose pose, float time)
    {
        float[] swing = m_Swing[Math.Clamp((int)(time * StepsPerSecond), 0, m_Swing.Length - 1)];
        return pose with
        {
            Tip = pose.Tip + swing[0],
            ArmLeft = pose.ArmLeft + swing[1],
            ArmRight = pose.ArmRight + swing[2],
            LegLeft = pose.LegLeft + swing[3],
            LegRight = pose.LegRight + swing[4],
        };
    }
}
