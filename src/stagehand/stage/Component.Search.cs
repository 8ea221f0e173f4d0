/*
 * Hands each search on to the component's scene object, so that a component can call it directly.
 * The SceneObject property throws until JoinObject has run, so none of them works in a
 * constructor.
 */
namespace Stagehand;

/// <summary>A component finds others with the same searches as its scene object.</summary>
partial class Component
{
    public T? Find<T>() where T : class => SceneObject.Find<T>();
    public T? FindBelow<T>(bool includeInactive = false) where T : class => SceneObject.FindBelow<T>(includeInactive);
    public T? FindAbove<T>() where T : class => SceneObject.FindAbove<T>();
    public T? FindActiveAbove<T>() where T : class => SceneObject.FindActiveAbove<T>();
    public T[] FindAll<T>() where T : class => SceneObject.FindAll<T>();
    public T[] FindAllAbove<T>() where T : class => SceneObject.FindAllAbove<T>();
    /// <summary>
    /// The answer comes only by way of the caller's own list, which is handed on as it is.
    /// </summary>
    public void FindAllAbove<T>(List<T> found) where T : class => SceneObject.FindAllAbove(found);
    public T[] FindAllBelow<T>(bool includeInactive = false) where T : class => SceneObject.FindAllBelow<T>(includeInactive);
    public void FindAllBelow<T>(List<T> found, bool includeInactive = false) where T : class => SceneObject.FindAllBelow(found, includeInactive);
}
