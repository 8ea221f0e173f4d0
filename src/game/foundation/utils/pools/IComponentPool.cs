namespace DezoUtils;

/// <summary>A pool seen from its elements.</summary>
public interface IComponentPool
{
    /// <summary>Tells the pool that an element that was out has been destroyed.</summary>
    void Cleanup(IComponentPoolElement? element);

    /// <summary>Hands out an element, or null when there is none.</summary>
    IComponentPoolElement? Depool();

    void Repool(IComponentPoolElement? element);
}

public interface IComponentPoolElement
{
    /// <summary>The element has left the pool.</summary>
    void OnDepool(IComponentPool pool);

    /// <summary>The element is back in the pool.</summary>
    void OnRepool(IComponentPool pool);
}
