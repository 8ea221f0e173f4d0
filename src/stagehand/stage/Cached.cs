namespace Stagehand;

/// <summary>
/// A search whose answer is kept: it looks once, and again only after a miss or when the one it found is gone.
/// <code>Cached&lt;Floor&gt; m_Floor = new(); ... m_Floor.Get(this, self => self.FindAbove&lt;Floor&gt;())</code>
/// </summary>
public struct Cached<T> where T : class
{
    T? m_Found;

    public T? Get<TFrom>(TFrom from, Func<TFrom, T?> search)
    {
        if (!m_Found.Exists())
            m_Found = search(from).OrNull();
        return m_Found;
    }
}
