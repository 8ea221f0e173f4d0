namespace DezoTouch;

/// <summary>
/// Decides who gets which touch. A new one is offered in order until an observer takes and swallows it; from then on it goes
/// to those that hold it, and one that nobody ever took is offered again and again to observers of unbound touches.
/// </summary>
public sealed class SingleTouchHandler : TouchHandler<ISingleTouchObserver, SingleTouchBinding>
{
    readonly List<Touch> m_UnswallowedTouches = [];

    protected override string TextWhenLocked => "Dispatcher is locked.";

    /// <summary>Adds an observer. One that is here already takes the new priority and keeps its touches.</summary>
    public void Add(ISingleTouchObserver observer, int priority = 0, bool swallowsTouches = true)
    {
        if (GetBinding(observer) is not { } binding)
        {
            AddBinding(new SingleTouchBinding(observer, priority, swallowsTouches));
            return;
        }
        if (BindingsToRemove.Contains(binding))
            AddBinding(binding);
        if (binding.Priority == priority && binding.SwallowsTouches == swallowsTouches)
            return;
        (binding.Priority, binding.SwallowsTouches) = (priority, swallowsTouches);
        Dirty = true;
    }

    /// <summary>Gives back a touch of which an observer wants no more: it is offered as if nobody had ever taken it.</summary>
    public void GiveBack(ISingleTouchObserver observer, Touch touch)
    {
        if (GetBinding(observer)?.Touches.Remove(touch) == true)
            touch.IsBound = touch.HasEverBeenBound = Bindings.Exists(other => other.Touches.Contains(touch));
    }

    /// <summary>Hands a touch that one observer holds over to another one, which hears of it from now on; false when the first one doesn't hold it.</summary>
    public bool HandOver(ISingleTouchObserver from, Touch touch, ISingleTouchObserver to)
    {
        if (GetBinding(to) is not { } taker || GetBinding(from)?.Touches.Remove(touch) != true)
            return false;
        taker.Touches.Add(touch);
        return true;
    }

    /// <summary>Hands out touches, and returns what no observer swallowed, in a list that serves until the next dispatch.</summary>
    public List<Touch> Dispatch(TouchPhase phase, List<Touch> touches)
    {
        // An observer can cause another dispatch inside this one; each needs a list of its own.
        List<Touch> unswallowed = IsLocked ? [] : m_UnswallowedTouches;
        unswallowed.Clear();
        unswallowed.AddRange(touches);
        SortIfDirty();
        IncreaseDispatchLock();
        foreach (Touch touch in touches)
        {
            if (GoToBound(phase, touch) || !touch.HasEverBeenBound && GoToUnbound(phase, touch))
                unswallowed.Remove(touch);
        }
        DecreaseDispatchLock();
        if (phase != TouchPhase.Cancelled)
            unswallowed.RemoveAll(static touch => touch.IsCancelled);
        return unswallowed;
    }

    /// <summary>
    /// Tells an observer that has been taken out that the touches it held are cancelled. An area that is switched off under a finger would
    /// else leave a toy hanging in the air, and nobody could take it again.
    /// </summary>
    protected override void LetGo(SingleTouchBinding binding)
    {
        while (binding.Touches.Count > 0)
        {
            Touch touch = binding.Touches[0];
            binding.Touches.RemoveAt(0);
            touch.IsBound = Bindings.Exists(other => other.Touches.Contains(touch));
            if (binding.Observer.Exists())
                Tell(binding, TouchPhase.Cancelled, touch);
        }
    }

    /// <summary>Offers a new touch to the observers, and tells those who hold an older one what it does. True when it was swallowed.</summary>
    bool GoToBound(TouchPhase phase, Touch touch)
    {
        bool isSwallowed = false;
        foreach (SingleTouchBinding binding in Bindings)
        {
            if (WasCancelledMeanwhile(phase, touch))
                return false;
            if (BindingsToRemove.Contains(binding))
                continue;
            if (phase == TouchPhase.Began)
            {
                if (!binding.IsActive || !Tell(binding, phase, touch))
                    continue;
                Take(binding, touch);
                if (binding.SwallowsTouches)
                    return true;
            }
            else if (binding.Touches.Contains(touch))
            {
                // Let go first: whatever the observer does about the end, it must not hear of it twice.
                bool isOver = phase is TouchPhase.Ended or TouchPhase.Cancelled;
                if (isOver)
                    binding.Touches.Remove(touch);
                Tell(binding, phase, touch);
                touch.IsBound &= !isOver;
                // Whoever holds it hears of it: what is touched often comes to the front, before others that took it first.
                isSwallowed |= binding.SwallowsTouches;
            }
        }
        return isSwallowed;
    }

    bool GoToUnbound(TouchPhase phase, Touch touch)
    {
        foreach (SingleTouchBinding binding in Bindings)
        {
            if (WasCancelledMeanwhile(phase, touch))
                return false;
            if (binding.Observer is not IUnboundSingleTouchObserver observer || !binding.IsActive || !TellUnbound(observer, phase, touch))
                continue;
            if (phase is TouchPhase.Ended or TouchPhase.Cancelled)
                (touch.HasEverBeenBound, touch.IsBound) = (true, false);
            else
                Take(binding, touch);
            if (binding.SwallowsTouches)
                return true;
        }
        return false;
    }

    static void Take(SingleTouchBinding binding, Touch touch)
    {
        touch.HasEverBeenBound = true;
        if (touch.IsCancelled)
        {
            // The very callback that took the touch ended all touches; nobody else would ever tell the observer.
            Tell(binding, TouchPhase.Cancelled, touch);
            return;
        }
        binding.Touches.Add(touch);
        touch.IsBound = true;
    }

    /// <summary>Whether the touch was cancelled while observers heard of another phase: one of them may have switched the dispatcher off. Nothing may follow that.</summary>
    static bool WasCancelledMeanwhile(TouchPhase phase, Touch touch) => touch.IsCancelled && phase != TouchPhase.Cancelled;

    /// <summary>Tells an observer what a touch does. The answer counts only for a touch that begins.</summary>
    static bool Tell(SingleTouchBinding binding, TouchPhase phase, Touch touch)
    {
        try
        {
            switch (phase)
            {
                case TouchPhase.Began:
                    return binding.Observer.OnTouchBegan(touch);
                case TouchPhase.Ended:
                    binding.Observer.OnTouchEnded(touch);
                    break;
                case TouchPhase.Cancelled:
                    binding.Observer.OnTouchCancelled(touch);
                    break;
                default:
                    binding.Observer.OnTouchMoved(touch);
                    break;
            }
        }
        catch (Exception exception)
        {
            Log.Exception(exception, binding.Observer);
        }
        return false;
    }

    static bool TellUnbound(IUnboundSingleTouchObserver observer, TouchPhase phase, Touch touch)
    {
        try
        {
            return phase switch
            {
                TouchPhase.Began => observer.OnUnboundTouchBegan(touch),
                TouchPhase.Ended => observer.OnUnboundTouchEnded(touch),
                TouchPhase.Cancelled => observer.OnUnboundTouchCancelled(touch),
                _ => observer.OnUnboundTouchMoved(touch),
            };
        }
        catch (Exception exception)
        {
            Log.Exception(exception, observer);
            return false;
        }
    }
}
