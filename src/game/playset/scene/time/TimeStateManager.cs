namespace DezoPlayset.Time;

public enum TimeState { Day = 0, Night = 1 }

/// <summary>Follows the time of day.</summary>
public interface ITimeStateListener
{
    void TimeStateChanged(TimeState timeState);
}

/// <summary>Knows whether it is day or night in the playset. It begins by day.</summary>
public sealed class TimeStateManager : Component
{
    static readonly SceneService<TimeStateManager> s_Instance = new();
    readonly List<ITimeStateListener> m_Listeners = [];

    public static TimeStateManager? Instance => s_Instance.Instance;

    public TimeState TimeState { get; private set; }

    public void Add(ITimeStateListener listener) => m_Listeners.Add(listener);
    public void Remove(ITimeStateListener listener) => m_Listeners.Remove(listener);

    /// <summary>Changes the time and tells everybody, also when it is that time already: whoever was woken at night sleeps again.</summary>
    public void SetTime(TimeState timeState)
    {
        TimeState = timeState;
        // Some switch others on or off; those that come know the time already, and those that have left need no telling.
        foreach (ITimeStateListener listener in m_Listeners.ToArray())
        {
            if (m_Listeners.Contains(listener))
                Log.Guard(() => listener.TimeStateChanged(timeState), listener);
        }
    }

    protected override void Wake() => s_Instance.Register(this);
    protected override void Destroyed() => s_Instance.Leave(this);
}

/// <summary>Hears of the time of day for as long as it is on. Whoever comes later, such as an apple that grows at night, takes on the time that it is then, without a change to be seen.</summary>
public abstract class TimeStateListener : Component, ITimeStateListener
{
    TimeStateManager? m_Manager;

    public abstract void TimeStateChanged(TimeState timeState);

    protected abstract void TakeOn(TimeState timeState);

    protected override void Enabled()
    {
        m_Manager = TimeStateManager.Instance;
        m_Manager?.Add(this);
        TakeOn(m_Manager?.TimeState ?? TimeState.Day);
    }

    protected override void Disabled() => m_Manager?.Remove(this);
}
