namespace Stagehand;

// How particles begin.
partial class ParticleSystem
{
    float m_Owed;

    /// <summary>How many particles appear in a second.</summary>
    [SceneData] public float Rate { get; set; } = 10;

    [SceneData] public ParticleBurst[] Bursts { get; set; } = [];

    /// <summary>The most particles that live at a time; until one is gone, no more appear.</summary>
    [SceneData] public int MaxCount { get; set; } = 1000;

    /// <summary>The size of the area around the object in which particles appear.</summary>
    [SceneData] public Vector2 Area { get; set; }

    /// <summary>Whether particles appear in an ellipse instead of a rectangle.</summary>
    [SceneData] public bool IsAreaRound { get; set; }

    /// <summary>The direction in which particles set out, in degrees from the object's y.</summary>
    [SceneData] public float Heading { get; set; }

    /// <summary>By how many degrees particles set out to either side of <see cref="Heading"/> at most.</summary>
    [SceneData] public float Spread { get; set; }

    [SceneData] public Between StartSpeed { get; set; } = 1;

    /// <summary>How many seconds each particle lives.</summary>
    [SceneData] public Between Life { get; set; } = 3;

    [SceneData] public Between Size { get; set; } = 1;

    /// <summary>How far each particle is turned when it appears, in degrees.</summary>
    [SceneData] public Between Angle { get; set; }

    /// <summary>How fast each particle turns, in degrees a second.</summary>
    [SceneData] public Between Spin { get; set; }

    /// <summary>Whether each particle turns about a line of its own instead of z, and flutters as falling leaves do.</summary>
    [SceneData] public bool Tumbles { get; set; }

    /// <summary>The colours of which each particle takes one.</summary>
    [SceneData] public ColorGradient Colors { get; set; } = new();

    void Emit(float seconds)
    {
        float end = Time + seconds;
        EmitUntil(MathF.Min(end, Duration));
        if (end < Duration)
            return;
        IsEmitting = Loops && Duration > 0;
        if (!IsEmitting)
            return;
        Time = 0;
        EmitUntil((end - Duration) % Duration);
    }

    /// <summary>Lets particles appear up to a time in seconds. Those of one frame have been on their way for different parts of it, or they would come in rows.</summary>
    void EmitUntil(float end)
    {
        foreach (ParticleBurst burst in Bursts)
        {
            for (int i = 0; i < burst.Count && burst.Time >= Time && burst.Time < end; i++)
                Add(end - burst.Time);
        }
        float seconds = end - Time;
        for (m_Owed += Rate * seconds; m_Owed >= 1; m_Owed--)
            Add(Chance.Range(0, seconds));
        Time = end;
    }

    void Add(float age)
    {
        if (Count >= MaxCount)
            return;
        Vector2 place = IsAreaRound ? Chance.InsideCircle / 2 : new(Chance.Range(-0.5f, 0.5f), Chance.Range(-0.5f, 0.5f));
        (float sin, float cos) = MathF.SinCos((Heading + Chance.Range(-Spread, Spread)) * Angles.ToRadians);
        Particle particle = new()
        {
            Position = Vector3.Transform(new(place * Area, 0), m_LocalToSpace),
            Velocity = Vector3.TransformNormal(new Vector3(-sin, cos, 0) * StartSpeed.Draw(), m_LocalToSpace),
            // Never so far from z that something flat would be seen from its edge.
            Axis = Tumbles ? Vector3.Normalize(new(Chance.InsideCircle * 0.8f, 1)) : Vector3.UnitZ,
            Angle = Angle.Draw(),
            Spin = Spin.Draw(),
            Size = Size.Draw() * m_LocalToSpace.X.Length(),
            Color = Colors.Evaluate(Chance.Value),
            Life = Life.Draw(),
            Nature = Chance.Value,
        };
        Move(ref particle, age);
        if (Count == m_Particles.Length)
            Array.Resize(ref m_Particles, Math.Max(16, Count * 2));
        m_Particles[Count++] = particle;
    }
}
