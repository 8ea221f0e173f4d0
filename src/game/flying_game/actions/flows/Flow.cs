namespace Quillory.Flows;

/// <summary>The places of an action, and the order in which it goes through them.</summary>
public abstract class Flow : Component
{
    List<FlowElement>? m_Elements;

    /// <summary>All places of the action, in the order of their names. These are compared letter by letter, in every language alike.</summary>
    public List<FlowElement> Elements => m_Elements ??= [.. FindAllBelow<FlowElement>(includeInactive: true).OrderBy(static element => element.Name, StringComparer.Ordinal)];

    /// <summary>Where the action is, or was last.</summary>
    public FlowElement? Current { get => field.OrNull(); private protected set; }

    /// <summary>Where the action would go next.</summary>
    public FlowElement? Next { get => field.OrNull(); private protected set; }

    /// <summary>Whether the flyer or a finger is at one of the places.</summary>
    public bool IsTriggered => Elements.Exists(static element => element.IsTriggered);

    /// <summary>Goes to the next place; returns false when there is none.</summary>
    public abstract bool Advance();

    /// <summary>Goes to a certain place; returns false when the action has no such place.</summary>
    public abstract bool Seek(FlowElement? element);

    /// <summary>Begins anew. The action is at no place then.</summary>
    public abstract void Rewind();

    public virtual void RewindUnlessNextExists()
    {
        if (Next is null)
            Rewind();
    }

    protected override void Wake() => Rewind();
}

/// <summary>A flow that goes through all its places, one by one.</summary>
public abstract class QueuedFlow : Flow
{
    /// <summary>The places after the next one.</summary>
    public Queue<FlowElement> Queue { get; } = new();

    public override bool Advance()
    {
        if (Next is null)
            return false;
        Current = Next;
        Next = Dequeue();
        return true;
    }

    private protected void Refill(List<FlowElement> elements)
    {
        Queue.Clear();
        foreach (FlowElement element in elements)
            Queue.Enqueue(element);
        Next = Dequeue();
    }

    FlowElement? Dequeue() => Queue.TryDequeue(out FlowElement? next) ? next : null;
}

/// <summary>A flow that goes through its places in the order of their names.</summary>
public sealed class FixedFlow : QueuedFlow
{
    public override void Rewind()
    {
        Current = null;
        Refill(Elements);
    }

    public override bool Seek(FlowElement? element)
    {
        Rewind();
        while (Advance())
        {
            if (Current == element)
                return true;
        }
        return false;
    }
}

/// <summary>A flow that goes through its places in another order each time; none comes again before all others have.</summary>
public sealed class RandomFlow : QueuedFlow
{
    public override void Rewind()
    {
        List<FlowElement> order = Shuffled();
        if (Current is { } last && order.Remove(last))
            order.Add(last);
        Current = null;
        Refill(order);
    }

    public override bool Seek(FlowElement? element)
    {
        if (element is null || !Elements.Contains(element))
            return false;
        List<FlowElement> order = Shuffled();
        order.Remove(element);
        Current = element;
        Refill(order);
        return true;
    }

    List<FlowElement> Shuffled()
    {
        List<FlowElement> order = [.. Elements];
        for (int n = order.Count; n > 1; n--)
        {
            int k = Chance.Range(0, n);
            (order[k], order[n - 1]) = (order[n - 1], order[k]);
        }
        return order;
    }
}

/// <summary>A flow whose places are all open at once: the action goes where it is called.</summary>
public sealed class ConcurrentFlow : Flow
{
    public override void Rewind() => Current = Next = null;

    public override bool Advance()
    {
        Next = null;
        return false;
    }

    public override bool Seek(FlowElement? element)
    {
        if (element is null || !Elements.Contains(element))
            return false;
        (Current, Next) = (element, null);
        return true;
    }
}
