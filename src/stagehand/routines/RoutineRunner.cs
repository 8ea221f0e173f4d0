namespace Stagehand;

/// <summary>Carries on every routine of the session, in the order in which they were started.</summary>
sealed class RoutineRunner
{
    readonly List<Routine?> m_Routines = [];
    readonly Queue<Routine> m_Ready = [];
    int m_Holes;

    /// <summary>Grows each time routines are resumed. No routine goes on twice in one phase.</summary>
    public int Phase { get; private set; }

    public void Start(Routine routine)
    {
        routine.Place = m_Routines.Count;
        m_Routines.Add(routine);
        routine.Step();
    }

    public void ResumeFrame() => Resume(WaitKind.Frame);
    public void ResumeFixedStep() => Resume(WaitKind.FixedStep);
    public void ResumeEndOfFrame() => Resume(WaitKind.EndOfFrame);

    void Resume(WaitKind kind)
    {
        Phase++;
        CloseHoles();
        GoOnWithReady();
        int count = m_Routines.Count;
        for (int i = 0; i < count; i++)
        {
            if (m_Routines[i] is not { } routine || !IsDue(routine, kind))
                continue;
            GoOn(routine);
            GoOnWithReady();
        }
    }

    bool IsDue(Routine routine, WaitKind kind)
    {
        if (kind != WaitKind.Frame)
            return routine.WaitingFor == kind && routine.WaitingSincePhase < Phase;
        return routine.WaitingFor switch
        {
            WaitKind.Phase => routine.WaitingSincePhase < Phase,
            WaitKind.Frame => routine.WaitingSinceFrame < Clock.Frame,
            WaitKind.Time => routine.WaitingSinceFrame < Clock.Frame && Clock.PreciseNow >= routine.Deadline,
            WaitKind.Condition => routine.WaitingSinceFrame < Clock.Frame && !routine.KeepsWaiting(),
            _ => false,
        };
    }

    /// <summary>Carries on the routines that have waited for another one: in the phase in which that has ended, or else in the next one.</summary>
    void GoOnWithReady()
    {
        while (m_Ready.TryDequeue(out Routine? routine))
            GoOn(routine);
    }

    static void GoOn(Routine routine)
    {
        // A routine that was started before its object had woken isn't told when that never happens.
        if (routine.Owner.SceneObject.m_IsLive)
            routine.Step();
        else
            routine.Stop();
    }

    internal void Ended(Routine routine)
    {
        m_Routines[routine.Place] = null;
        m_Holes++;
        if (routine.Waiters is null)
            return;
        foreach (Routine waiter in routine.Waiters)
            m_Ready.Enqueue(waiter);
        routine.Waiters = null;
    }

    void CloseHoles()
    {
        if (m_Holes * 4 <= m_Routines.Count)
            return;
        int to = 0;
        for (int i = 0; i < m_Routines.Count; i++)
        {
            if (m_Routines[i] is not { } routine)
                continue;
            routine.Place = to;
            m_Routines[to++] = routine;
        }
        m_Routines.RemoveRange(to, m_Routines.Count - to);
        m_Holes = 0;
    }
}
