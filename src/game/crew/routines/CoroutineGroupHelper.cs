using System.Collections;

namespace DezoCrew.Utils.Coroutines;

/// <summary>
/// Runs routines in groups that stop as one, whoever of them started the others. A group's key is taken from its first routine
/// to the end of its last, however that ends.
/// </summary>
public sealed class CoroutineGroupHelper(Component behaviour)
{
    readonly Component m_Behaviour = behaviour;

    /// <summary>The groups by their keys. None of them is empty.</summary>
    readonly Dictionary<string, List<RoutineWaitPair>> m_Dictionary = [];

    /// <summary>A routine, and the one that waits for its end. Each is known only once its first step is over, and within that step the whole group may be stopped.</summary>
    sealed class RoutineWaitPair
    {
        public Routine? Routine, Waiter;
    }

    public bool IsRunningCoroutine(string key) => m_Dictionary.ContainsKey(key);

    public Routine? StartCoroutine(string key, IEnumerator routine) => Run(key, routine);

    /// <summary>
    /// Runs a routine in a group. Its first step has run when the call returns; whoever waits for the answer goes on when the routine has
    /// ended or was stopped.
    /// </summary>
    public Routine? Run(string key, IEnumerator routine)
    {
        if (!m_Dictionary.TryGetValue(key, out List<RoutineWaitPair>? group))
            m_Dictionary[key] = group = [];
        RoutineWaitPair pair = new();
        group.Add(pair);
        pair.Waiter = m_Behaviour.StartRoutine(WaitAndRemoveAsync(key, group, pair, routine), key);
        if (pair.Waiter is null)
            Remove(key, group, pair);
        return pair.Waiter;
    }

    public void StopCoroutine(string key)
    {
        if (!m_Dictionary.Remove(key, out List<RoutineWaitPair>? group))
            return;
        RoutineWaitPair[] pairs = [.. group];
        group.Clear();
        foreach (RoutineWaitPair pair in pairs)
        {
            pair.Routine?.Stop();
            pair.Waiter?.Stop();
        }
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

    /// <summary>Makes something to wait for, which ends with the whole group; null when there is none.</summary>
    public Routine? WaitForCoroutine(string key) => IsRunningCoroutine(key) ? m_Behaviour.StartRoutine(WaitAsync(key)) : null;

    IEnumerator WaitAndRemoveAsync(string key, List<RoutineWaitPair> group, RoutineWaitPair pair, IEnumerator routine)
    {
        try
        {
            pair.Routine = m_Behaviour.StartRoutine(routine, key);
            if (group.Contains(pair))
                yield return pair.Routine;
            else
                pair.Routine?.Stop();
        }
        finally
        {
            // Also when the engine ends everything on the host because its object was switched off.
            Remove(key, group, pair);
        }
    }

    IEnumerator WaitAsync(string key)
    {
        while (IsRunningCoroutine(key))
            yield return null;
    }

    void Remove(string key, List<RoutineWaitPair> group, RoutineWaitPair pair)
    {
        if (group.Remove(pair) && group.Count == 0)
            m_Dictionary.Remove(key);
    }
}
