using System.Collections;

namespace Stagehand;

/// <summary>
/// An iterator that the engine carries on, a step at a time, on behalf of a component. It ends by itself, by an exception,
/// or when it is stopped; however it ends, whoever waits for it goes on.
/// </summary>
public sealed class Routine
{
    /// <summary>How many times a routine can go on in one step without having to wait.</summary>
    const int MostAtOnce = 10_000;

    /// <summary>How many iterators of a routine can run inside each other.</summary>
    const int MostNested = 1000;

    readonly RoutineRunner m_Runner;
    IEnumerator m_Steps;
    Stack<IEnumerator>? m_Outer;
    IWaitable? m_Condition;
    bool m_IsStepping;

    internal Routine(RoutineRunner runner, Component owner, IEnumerator steps, string name)
    {
        m_Runner = runner;
        m_Steps = steps;
        Owner = owner;
        Name = name;
    }

    public Component Owner { get; }
    public string Name { get; }
    public bool HasEnded { get; private set; }

    internal int Place;
    internal WaitKind WaitingFor;
    internal int WaitingSinceFrame;
    internal int WaitingSincePhase;
    internal double Deadline;
    internal List<Routine>? Waiters;

    /// <summary>Stops the routine. From inside it, the step that runs goes on to its next wait and is its last.</summary>
    public void Stop()
    {
        if (HasEnded)
            return;
        HasEnded = true;
        if (!m_IsStepping)
            Finish();
    }

    /// <summary>Runs up to the next wait.</summary>
    internal void Step()
    {
        if (HasEnded)
            return;
        m_IsStepping = true;
        try
        {
            for (int count = 0; !HasEnded; count++)
            {
                if (count == MostAtOnce)
                {
                    Log.Exception(new EngineException($"The routine {Name} of '{Owner.Name}' has gone on {MostAtOnce} times without waiting for anything. "
                        + "The next frame comes first; a loop like that needs a 'yield return null'."), Owner);
                    GoesOn(null);
                    break;
                }
                if (m_Steps.MoveNext())
                {
                    if (HasEnded || !GoesOn(m_Steps.Current))
                        break;
                }
                else if (m_Outer is { Count: > 0 })
                {
                    Dispose(m_Steps);
                    m_Steps = m_Outer.Pop();
                }
                else
                {
                    HasEnded = true;
                }
            }
        }
        catch (Exception exception)
        {
            Log.Exception(exception, Owner);
            HasEnded = true;
        }
        m_IsStepping = false;
        if (HasEnded)
            Finish();
    }

    /// <summary>Takes up the wait that the iterator asked for; true when there is nothing to wait for.</summary>
    bool GoesOn(object? wait)
    {
        WaitingSinceFrame = Clock.Frame;
        WaitingSincePhase = m_Runner.Phase;
        // What has been waited for is no longer held: a routine can go on for as long as the game.
        m_Condition = null;
        switch (wait)
        {
            case null:
                WaitingFor = WaitKind.Frame;
                return false;
            case Wait.Span span:
                WaitingFor = WaitKind.Time;
                // A hair less: sums of frame lengths must not cost a frame.
                Deadline = Clock.PreciseNow + span.Length - 1e-5;
                return false;
            case Wait.Moment moment:
                WaitingFor = moment == Wait.FixedStep ? WaitKind.FixedStep : WaitKind.EndOfFrame;
                return false;
            case Routine { HasEnded: true }:
                WaitingFor = WaitKind.Phase;
                return false;
            case Routine other:
                WaitingFor = WaitKind.Routine;
                (other.Waiters ??= []).Add(this);
                return false;
            case IWaitable condition:
                WaitingFor = WaitKind.Condition;
                m_Condition = condition;
                return !condition.KeepWaiting;
            case IEnumerator inner:
                if (m_Outer?.Count == MostNested)
                    throw new EngineException($"The routine {Name} of '{Owner.Name}' yields iterators inside each other without end.");
                (m_Outer ??= []).Push(m_Steps);
                m_Steps = inner;
                return true;
            default:
                throw new EngineException($"A routine of '{Owner.Name}' yielded a {wait.GetType().Name}, which can't be waited for; yield null, a Wait, a Routine, an iterator or an IWaitable.");
        }
    }

    /// <summary>Whether the condition that the routine waits for still holds it up. A condition that fails ends the routine, as if the routine itself had failed.</summary>
    internal bool KeepsWaiting()
    {
        try
        {
            return m_Condition!.KeepWaiting;
        }
        catch (Exception exception)
        {
            Log.Exception(exception, Owner);
            Stop();
            return true;
        }
    }

    void Finish()
    {
        WaitingFor = WaitKind.Nothing;
        Dispose(m_Steps);
        while (m_Outer is { Count: > 0 })
            Dispose(m_Outer.Pop());
        Owner.Forget(this);
        m_Runner.Ended(this);
    }

    void Dispose(IEnumerator steps)
    {
        try
        {
            (steps as IDisposable)?.Dispose();
        }
        catch (Exception exception)
        {
            Log.Exception(exception, Owner);
        }
    }

    public override string ToString() => $"routine {Name} of {Owner}";
}

enum WaitKind { Nothing, Frame, Phase, Time, FixedStep, EndOfFrame, Condition, Routine }
