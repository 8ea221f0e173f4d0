namespace Stagehand;

/// <summary>
/// A static value that lives as long as the session: the next one starts with a fresh value, so nothing of a game
/// that has ended can leak into the one that follows. Every static field that changes is held in one of these.
/// </summary>
public sealed class PerSession<T>(Func<T>? make = null)
{
    T m_Value = default!;
    int m_Session = -1;

    public T Value
    {
        get
        {
            if (m_Session != Session.Number)
                Value = make is null ? default! : make();
            return m_Value;
        }
        set
        {
            m_Value = value;
            m_Session = Session.Number;
        }
    }
}
