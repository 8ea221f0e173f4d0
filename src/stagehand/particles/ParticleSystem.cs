namespace Stagehand;

/// <summary>
/// Makes many small things appear, move and vanish: leaves, snow, dust. A <see cref="ParticleRenderer"/> on the same object
/// shows them. Playing, pausing, stopping and clearing go for all systems below the object, too.
/// </summary>
public sealed partial class ParticleSystem : Component
{
    bool m_IsInList;

    /// <summary>Told when a system that emits no more has lost its last particle.</summary>
    public event Action? Stopped;

    /// <summary>How long the system emits particles, in seconds.</summary>
    [SceneData] public float Duration { get; set; } = 5;

    /// <summary>Whether the system begins again when its time is over.</summary>
    [SceneData] public bool Loops { get; set; } = true;

    /// <summary>Whether the system plays by itself whenever it is switched on.</summary>
    [SceneData] public bool PlaysOnWake { get; set; } = true;

    /// <summary>
    /// Whether the system begins as if it had played for a while already: where a scene opens in the snow, the air is full of it.
    /// </summary>
    [SceneData] public bool BeginsFull { get; set; }

    /// <summary>How fast the system's time passes.</summary>
    [SceneData] public float Speed { get; set; } = 1;

    /// <summary>The seconds since the system began, or began again. Setting it leaves out what would have appeared before that time.</summary>
    public float Time { get; set; }

    /// <summary>Whether more particles can still appear.</summary>
    public bool IsEmitting { get; private set; }

    public bool IsPaused { get; private set; }

    /// <summary>Whether no more particles appear and none are left.</summary>
    public bool IsStopped => !IsEmitting && Count == 0;

    public bool IsPlaying => !IsStopped && !IsPaused;

    /// <summary>Goes on after a pause, or begins anew; one that is emitting already isn't disturbed.</summary>
    public void Play() => ForAll(static system => system.Begin());

    /// <summary>Holds all particles where they are until <see cref="Play"/> lets them go on.</summary>
    public void Pause() => ForAll(static system => system.IsPaused = !system.IsStopped);

    /// <summary>Lets no more particles appear; the living ones finish.</summary>
    public void Stop() => ForAll(static system => system.IsEmitting = system.IsPaused = false);

    /// <summary>Takes all living particles away at once.</summary>
    public void Clear() => ForAll(static system => system.Count = 0);

    /// <summary>Moves the system on by a frame. False when that was the last.</summary>
    internal bool Step()
    {
        // A system that began before it was on, and never came on, isn't told that it is off.
        if (!IsOn)
            Disabled();
        if (!IsPaused)
            Advance(Clock.Delta * Speed);
        if (!IsStopped)
            return true;
        m_IsInList = false;
        if (IsOn)
            Guard(static system => ((ParticleSystem)system).Stopped?.Invoke());
        return false;
    }

    protected override void Enabled()
    {
        if (PlaysOnWake)
            Begin();
    }

    protected override void Disabled()
    {
        Count = 0;
        IsEmitting = IsPaused = false;
    }

    void Begin()
    {
        if (!CanBegin)
            return;
        IsPaused = false;
        if (!IsEmitting)
        {
            (IsEmitting, Time) = (true, 0);
            if (BeginsFull && Loops && Count == 0)
                Fill();
        }
        if (!m_IsInList)
            Session.Current.Particles.Add(this);
        m_IsInList = true;
    }

    void Fill()
    {
        const float Step = 1 / 20f;
        for (float left = MathF.Max(Duration, Life.Most); left > 0; left -= Step)
            Advance(Step);
    }

    void ForAll(Action<ParticleSystem> act)
    {
        List<ParticleSystem> systems = [];
        SceneObject.FindAllBelow(systems, includeInactive: true);
        foreach (ParticleSystem system in systems)
            act(system);
    }
}
