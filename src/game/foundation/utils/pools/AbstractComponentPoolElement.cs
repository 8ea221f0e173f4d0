namespace DezoUtils;

/// <summary>An element that knows the pool it came from for as long as it is out.</summary>
public abstract class AbstractComponentPoolElement<T> : Component, IComponentPoolElement where T : class, IComponentPool
{
    protected T? Pool { get; private set; }

    public virtual void OnDepool(T? pool) => Pool = pool;
    public virtual void OnRepool(T? pool) => Pool = null;

    void IComponentPoolElement.OnDepool(IComponentPool pool) => OnDepool(pool as T);
    void IComponentPoolElement.OnRepool(IComponentPool pool) => OnRepool(pool as T);

    protected override void Destroyed() => Pool.OrNull()?.Cleanup(this);
}
