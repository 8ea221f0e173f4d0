/*
 * Collects the components that implement IAssignable<T>, on one object or down its tree, and
 * passes the value to each; the Component overloads start from the component's SceneObject.
 */
namespace DezoCore.Assignables;

/// <summary>Hands a value to every component that can make use of it, without knowing them.</summary>
public static class AssignableUtil
{
    public static void Assign<T>(T value, Component? target) => Assign(value, target.OrNull()?.SceneObject);

    public static void Assign<T>(T value, SceneObject? target)
    {
        // A missing target gives an empty list, so nothing happens. As T is contravariant, a
        // string also reaches an IAssignable<object>.
        foreach (IAssignable<T> assignable in target.OrNull()?.FindAll<IAssignable<T>>() ?? [])
            assignable.Assign(value);
    }

    public static void AssignInChildren<T>(T value, Component? target, bool includeInactive) =>
        AssignInChildren(value, target.OrNull()?.SceneObject, includeInactive);

    public static void AssignInChildren<T>(T value, SceneObject? target, bool includeInactive)
    {
        foreach (IAssignable<T> assignable in target.OrNull()?.FindAllBelow<IAssignable<T>>(includeInactive) ?? [])
            assignable.Assign(value);
    }
}
