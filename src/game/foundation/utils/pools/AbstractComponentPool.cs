namespace DezoUtils;

/// <summary>
/// A pool whose elements wait as children of its object. The last one never leaves: it is copied, so that there is always
/// one to copy from. What is handed out lives beside the pool.
/// </summary>
public abstract partial class AbstractComponentPool<T> : Component, IComponentPool where T : Component, IComponentPoolElement
{
    int m_Count = -1;

    /// <summary>How many elements there are besides the one to copy, wherever they are.</summary>
    public int Count
    {
        get => m_Count = m_Count < 0 ? Math.Max(Transform.Children.Count - 1, 0) : m_Count;
        protected set => m_Count = value;
    }

    /// <summary>Once there are more elements than this, no copies are made; 0 sets no limit.</summary>
    [SceneData] public int Maximum { get; protected internal set; }

    public virtual void Cleanup(T? element) => Count = Math.Max(Count - 1, 0);

    public virtual T? Depool()
    {
        (Transform? first, Transform? second) = (null, null);
        IReadOnlyList<Transform> waiting = Transform.Children;
        for (int i = 0; i < waiting.Count && second is null; i++)
        {
            if (!waiting[i].SceneObject.IsMarkedForRemoval)
                (first, second) = (first ?? waiting[i], first is null ? null : waiting[i]);
        }
        T? element = second is null ? Copy(first) : first!.Find<T>();
        element?.Transform.SetParent(Transform.Parent);
        element?.OnDepool(this);
        return element;
    }

    public virtual void Repool(T? element)
    {
        if (!element.Exists())
            return;
        element.Transform.SetParent(Transform);
        element.OnRepool(this);
    }

    void IComponentPool.Cleanup(IComponentPoolElement? element) => Cleanup(element as T);
    IComponentPoolElement? IComponentPool.Depool() => Depool();
    void IComponentPool.Repool(IComponentPoolElement? element) => Repool(element as T);

    T? Copy(Transform? template)
    {
        if (template is null || Maximum > 0 && Count > Maximum)
            return null;
        Count++;
        return template.SceneObject.Copy(SceneObject).Find<T>();
    }
}
