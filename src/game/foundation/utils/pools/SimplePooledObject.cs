using System.Collections;

namespace DezoUtils;

/// <summary>A part of a pooled object that wants to know its pool.</summary>
public interface IPooledObject
{
    SceneObjectPool? SceneObjectPool { set; }

    /// <summary>Goes back to the pool.</summary>
    void Destroy();
}

/// <summary>Sends its object back to the pool a while after each spawn.</summary>
public partial class SimplePooledObject : Component, IPooledObject
{
    Routine? m_Timer;

    [SceneData] public float MaxDuration { get; internal set; } = 1;

    public virtual SceneObjectPool? SceneObjectPool { protected get; set; }

    void IPooledObject.Destroy() => ReturnToPool();

    protected virtual void ReturnToPool() => SceneObjectPool.OrNull()?.Destroy(SceneObject);

    protected override void Enabled()
    {
        m_Timer?.Stop();
        m_Timer = StartRoutine(ReturnInTime());
    }

    IEnumerator ReturnInTime()
    {
        yield return Wait.Seconds(MaxDuration);
        ReturnToPool();
    }
}
