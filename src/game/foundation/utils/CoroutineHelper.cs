using System.Collections;

namespace DezoUtils;

/// <summary>
/// Runs routines of a component under names: a job that runs isn't started a second time, and can be waited for and stopped
/// by its key. However its routines end, the key is free afterwards.
/// </summary>
public sealed class CoroutineHelper(Component behaviour)
{
    readonly Component m_Behaviour = behaviour;

    /// <summary>The routines of each job that runs, our own wrapper among them. The list is also what tells one job of a key from the next.</summary>
    readonly Dictionary<string, List<Routine>> m_Dictionary = [];

    public bool IsRunningCoroutine(string key) => m_Dictionary.ContainsKey(key);

    /// <summary>
    /// Starts the routine, unless the key runs already; the routine given is then left alone. Either way the answer can be
    /// waited for and ends with the job. It is null when the job was over before this call returned.
    /// </summary>
    public Routine? StartCoroutine(string key, IEnumerator routine)
    {
        if (!IsRunningCoroutine(key))
        {
            List<Routine> job = m_Dictionary[key] = [];
            Run(key, job, WaitAndRemoveKeyAsync(key, job, routine));
        }
        return WaitForCoroutine(key);
    }

    /// <summary>Runs several routines side by side as one job; the key is free once the last has ended.</summary>
    public Routine? StartCoroutine(string key, IEnumerator[] routines) => StartCoroutine(key, Multiplex(key, routines));

    public Routine? WaitForCoroutine(string key) => IsRunningCoroutine(key) ? m_Behaviour.StartRoutine(WaitAsync(key)) : null;

    public void StopCoroutine(string key)
    {
        if (!m_Dictionary.TryGetValue(key, out List<Routine>? job))
            return;
        foreach (Routine routine in job.ToArray())
            routine.Stop();
        Free(key, job);
    }

    public void StopAllCoroutines()
    {
        foreach (string key in m_Dictionary.Keys.ToArray())
            StopCoroutine(key);
    }

    public void StopAllCoroutinesExcept(string key)
    {
        foreach (string other in m_Dictionary.Keys.ToArray())
        {
            if (other != key)
                StopCoroutine(other);
        }
    }

    /// <summary>Starts a routine as a part of a job. Null when nothing can start, and when the job was stopped within the first step of the routine, which then goes on as nobody's job.</summary>
    Routine? Run(string key, List<Routine> job, IEnumerator steps)
    {
        Routine? routine = m_Behaviour.StartRoutine(steps, key);
        if (routine is null)
            Free(key, job);
        if (routine is null || !IsRunning(key, job))
            return null;
        job.Add(routine);
        return routine;
    }

    IEnumerator WaitAndRemoveKeyAsync(string key, List<Routine> job, IEnumerator routine)
    {
        try
        {
            yield return Run(key, job, routine);
        }
        finally
        {
            // Also when the engine ends everything on the host because its object was switched off.
            Free(key, job);
        }
    }

    IEnumerator Multiplex(string key, IEnumerator[] routines)
    {
        List<Routine> job = m_Dictionary[key], parts = [];
        foreach (IEnumerator steps in routines)
        {
            if (Run(key, job, steps) is { } part)
                parts.Add(part);
            if (!IsRunning(key, job))
                yield break;
        }
        while (parts.Exists(static part => !part.HasEnded))
            yield return null;
    }

    IEnumerator WaitAsync(string key)
    {
        while (IsRunningCoroutine(key))
            yield return null;
    }

    bool IsRunning(string key, List<Routine> job) => m_Dictionary.GetValueOrDefault(key) == job;

    void Free(string key, List<Routine> job)
    {
        if (IsRunning(key, job))
            m_Dictionary.Remove(key);
    }
}
