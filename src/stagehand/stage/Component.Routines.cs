using System.Collections;
using System.Runtime.CompilerServices;

namespace Stagehand;

// Routines belong to a component: they end with it, and for good when its object is switched off.
partial class Component
{
    List<Routine>? m_Routines;

    /// <summary>
    /// Starts carrying out the iterator; its first step has run when the call returns. On an object that isn't active
    /// nothing starts, and the answer is null. The name is that of the method unless another is given.
    /// </summary>
    public Routine? StartRoutine(IEnumerator steps, [CallerArgumentExpression(nameof(steps))] string name = "")
    {
        MainThread.Ensure(this);
        if (IsGone || !SceneObject.IsActiveInTree)
        {
            Log.Error($"'{Name}' {(IsLeaving ? "is gone" : "isn't active")}, so its routine {name} can't start.", this);
            return null;
        }
        Routine routine = new(Session.Current.Routines, this, steps, MethodIn(name));
        (m_Routines ??= []).Add(routine);
        Session.Current.Routines.Start(routine);
        return routine;
    }

    /// <summary>The name of the method that is called: "Blink" for "toy.Blink(3)".</summary>
    static string MethodIn(string call)
    {
        int end = call.IndexOf('(');
        return end < 0 ? call : call[(call.LastIndexOf('.', end) + 1)..end];
    }

    /// <summary>Stops every routine of that name on this component.</summary>
    public void StopRoutines(string name)
    {
        for (int i = (m_Routines?.Count ?? 0) - 1; i >= 0; i = Math.Min(i, m_Routines!.Count) - 1)
        {
            if (m_Routines![i].Name == name)
                m_Routines[i].Stop();
        }
    }

    internal IReadOnlyList<Routine> Routines => m_Routines ?? [];

    public void StopAllRoutines() => EndRoutines();

    internal void EndRoutines()
    {
        while (m_Routines is { Count: > 0 })
        {
            Routine last = m_Routines[^1];
            m_Routines.RemoveAt(m_Routines.Count - 1);
            last.Stop();
        }
    }

    internal void Forget(Routine routine) => m_Routines?.Remove(routine);
}
