namespace DezoTouch;

/// <summary>An observer's place among the others: higher priorities come first, then whoever registered first.</summary>
public abstract class TouchBinding<TObserver>(TObserver observer, int priority) where TObserver : class
{
    static readonly PerSession<int> s_UniqueIdentifier = new();

    public int Identifier { get; } = s_UniqueIdentifier.Value++;
    public TObserver Observer { get; } = observer;
    public int Priority { get; set; } = priority;

    /// <summary>Whether new touches are offered to the observer. Touches that it holds reach it all the same.</summary>
    internal bool IsActive => Observer.Exists() && Observer is not Component { SceneObject.IsActiveInTree: false };

    public static int Compare(TouchBinding<TObserver> a, TouchBinding<TObserver> b) =>
        a.Priority != b.Priority ? b.Priority.CompareTo(a.Priority) : a.Identifier.CompareTo(b.Identifier);
}

public sealed class SingleTouchBinding(ISingleTouchObserver observer, int priority = 0, bool swallowsTouches = true)
    : TouchBinding<ISingleTouchObserver>(observer, priority)
{
    /// <summary>Whether observers further down don't see a touch that this one takes.</summary>
    public bool SwallowsTouches { get; set; } = swallowsTouches;

    /// <summary>The touches that the observer holds, in the order in which it took them.</summary>
    public List<Touch> Touches { get; } = [];
}

public sealed class MultiTouchBinding(IMultiTouchObserver observer, int priority = 0) : TouchBinding<IMultiTouchObserver>(observer, priority);
