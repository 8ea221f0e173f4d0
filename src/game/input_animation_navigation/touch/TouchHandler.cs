namespace DezoTouch;

/// <summary>
/// Keeps observers in order. They can come and go while touches are handed out: the changes wait until that is over.
/// </summary>
public abstract class TouchHandler<TObserver, TBinding>
    where TObserver : class
    where TBinding : TouchBinding<TObserver>
{
    static readonly Comparison<TBinding> s_Compare = TouchBinding<TObserver>.Compare;
    int m_DispatchLockCount;

    public List<TBinding> Bindings { get; } = [];
    public List<TBinding> BindingsToAdd { get; } = [];
    public List<TBinding> BindingsToRemove { get; } = [];

    /// <summary>Whether the order has to be made anew before the next dispatch.</summary>
    public bool Dirty { get; protected set; }

    /// <summary>True while touches are handed out, at any depth: an observer may cause another dispatch.</summary>
    public bool IsLocked => m_DispatchLockCount > 0;

    public void Remove(TObserver observer)
    {
        if (GetBinding(observer) is { } binding)
            RemoveBinding(binding);
    }

    public void IncreaseDispatchLock() => m_DispatchLockCount++;

    public void DecreaseDispatchLock()
    {
        m_DispatchLockCount--;
        if (IsLocked)
            return;
        foreach (TBinding binding in BindingsToAdd)
            AddBinding(binding);
        BindingsToAdd.Clear();
        if (BindingsToRemove.Count == 0)
            return;
        // All of them first: whoever hears that he is out may bring others in again.
        TBinding[] removed = [.. BindingsToRemove.Where(Bindings.Remove)];
        BindingsToRemove.Clear();
        Dirty |= removed.Length > 0;
        foreach (TBinding binding in removed)
            LetGo(binding);
    }

    public TBinding? GetBinding(TObserver observer) => Find(Bindings, observer) ?? Find(BindingsToAdd, observer) ?? Find(BindingsToRemove, observer);

    /// <summary>Adds an observer's place among the others. This also takes back a removal that waits.</summary>
    public void AddBinding(TBinding binding)
    {
        if (IsLocked)
        {
            BindingsToRemove.Remove(binding);
            if (!BindingsToAdd.Contains(binding))
                BindingsToAdd.Add(binding);
        }
        else if (!Bindings.Contains(binding))
        {
            Bindings.Add(binding);
            Dirty = true;
        }
    }

    public void RemoveBinding(TBinding binding)
    {
        if (IsLocked)
        {
            BindingsToAdd.Remove(binding);
            if (!BindingsToRemove.Contains(binding))
                BindingsToRemove.Add(binding);
        }
        else if (Bindings.Remove(binding))
        {
            Dirty = true;
            LetGo(binding);
        }
    }

    /// <summary>Called when a binding has just been taken out.</summary>
    protected virtual void LetGo(TBinding binding) { }

    /// <summary>Forgets every observer; not while touches are handed out.</summary>
    public void Clear()
    {
        ThrowIfLocked();
        Bindings.Clear();
        BindingsToAdd.Clear();
        BindingsToRemove.Clear();
        Dirty = false;
    }

    internal void ThrowIfLocked()
    {
        if (IsLocked)
            throw new InvalidOperationException(TextWhenLocked);
    }

    protected abstract string TextWhenLocked { get; }

    protected void SortIfDirty()
    {
        if (!Dirty || IsLocked)
            return;
        Bindings.Sort(s_Compare);
        Dirty = false;
    }

    static TBinding? Find(List<TBinding> bindings, TObserver observer)
    {
        foreach (TBinding binding in bindings)
        {
            if (binding.Observer == observer)
                return binding;
        }
        return null;
    }
}
