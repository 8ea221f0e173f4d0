/*
 * Sorts the bindings when needed, locks them for the walk, gives each active observer the whole
 * batch through the callback for its phase, and returns the very list that came in.
 */
namespace DezoTouch;

/// <summary>Shows every touch that is left, a phase at a time, to each of its observers. It swallows nothing.</summary>
public sealed class MultiTouchHandler : TouchHandler<IMultiTouchObserver, MultiTouchBinding>
{
    protected override string TextWhenLocked => "Handler is locked.";

    public void Add(IMultiTouchObserver observer, int priority = 0)
    {
        MultiTouchBinding? binding = GetBinding(observer);
        // An observer whose removal is pending has its existing binding added again instead of a
        // second one; the priority given here counts only for a new binding.
        if (binding is null || BindingsToRemove.Contains(binding))
            AddBinding(binding ?? new MultiTouchBinding(observer, priority));
    }

    public List<Touch> Dispatch(TouchPhase phase, List<Touch> touches)
    {
        if (touches.Count == 0)
            return touches;
        SortIfDirty();
        IncreaseDispatchLock();
        foreach (MultiTouchBinding binding in Bindings)
        {
            // Each observer gets an array of its own, so one that changes it alters nothing for
            // the next.
            if (binding.IsActive)
                Tell(binding.Observer, phase, [.. touches]);
        }
        DecreaseDispatchLock();
        return touches;
    }

    static void Tell(IMultiTouchObserver observer, TouchPhase phase, Touch[] touches)
    {
        // An exception must end here: past this point it would skip the remaining observers and
        // the DecreaseDispatchLock in Dispatch.
        try
        {
            switch (phase)
            {
                case TouchPhase.Began:
                    observer.OnTouchesBegan(touches);
                    break;
                case TouchPhase.Ended:
                    observer.OnTouchesEnded(touches);
                    break;
                case TouchPhase.Cancelled:
                    observer.OnTouchesCancelled(touches);
                    break;
                // Any phase not named above is told as a move.
                default:
                    observer.OnTouchesMoved(touches);
                    break;
            }
        }
        catch (Exception exception)
        {
            Log.Exception(exception, observer);
        }
    }
}
