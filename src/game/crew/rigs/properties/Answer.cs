namespace DezoCrew.Rigs;

/// <summary>What a routine waits for when somebody answers with a call. An answer that comes at once costs no frame.</summary>
sealed class Answer<T> : IWaitable
{
    bool m_IsThere;

    public T? Value { get; private set; }

    bool IWaitable.KeepWaiting => !m_IsThere;

    public void Give(T? value) => (Value, m_IsThere) = (value, true);
}
