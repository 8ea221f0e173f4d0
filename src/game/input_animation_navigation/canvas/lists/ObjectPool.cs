namespace DezoUI;

/// <summary>Things that are used for a moment and wait for the next who needs one.</summary>
public sealed class ObjectPool<T>(Action<T>? actionOnGet, Action<T>? actionOnPut) where T : class, new()
{
    readonly Stack<T> m_Free = [];

    public T Get()
    {
        T element = m_Free.TryPop(out T? free) ? free : new();
        actionOnGet?.Invoke(element);
        return element;
    }

    /// <summary>Gives a thing back. Giving back the same one twice in a row does no harm.</summary>
    public void Put(T element)
    {
        actionOnPut?.Invoke(element);
        if (!m_Free.TryPeek(out T? last) || last != element)
            m_Free.Push(element);
    }
}
