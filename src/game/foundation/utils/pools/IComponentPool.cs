namespace DezoUtils;

/// <summary>A pool seen from its elements.</summary>
public interface IComponentPool
{
    /// <summary>An element that was out has been destroyed.</summary>
    void Cleanup(IComponentPoolElement? element);

    /// <summary>Hands out an element, or null when there is none.</summary>
    IComponentPoolElement? Depool();

    void Repool(IComponentPoolElement? element);
}

public interface IComponentPoolElement
{
    /// <summary>It has left the pool.</summary>
    void OnDepool(IComponentPool pool);

    /// <summary>It is back.</summary>
    void OnRepool(IComponentPool pool);
}
