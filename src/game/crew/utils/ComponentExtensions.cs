namespace DezoCrew.Utils;

/// <summary>
/// Searches that know where a part, a slot or a character ends and the next one inside it begins. What is marked for removal is
/// no longer found below: a hat that has just been taken off is still in the tree, but nobody's hat any more.
/// </summary>
public static class ComponentExtensions
{
    public static T? GetComponentInParent<T>(this Component component, bool includeInactive) where T : class =>
        includeInactive ? component.FindAbove<T>() : component.FindActiveAbove<T>();

    /// <summary>The nearest on the component's object or above it, but none from beyond the first TStop.</summary>
    public static T? GetComponentInParentUntil<T, TStop>(this Component? component) where T : class where TStop : class
    {
        for (SceneObject? at = component.OrNull()?.SceneObject; at is not null; at = at.Parent)
        {
            if (at.Find<T>() is { } found)
                return found;
            if (at.Find<TStop>() is not null)
                return null;
        }
        return null;
    }

    /// <summary>The first on the component's object or below it that belongs to no other TStop.</summary>
    public static T? GetComponentInChildrenUntilAnother<T, TStop>(this TStop? stop, bool includeInactive) where T : class where TStop : Component
    {
        if (!stop.Exists())
            return null;
        // Searches are many and most find little, so the list is made by the first find.
        List<T>? found = null;
        Collect(stop.SceneObject, stop, includeInactive, isFirstEnough: true, ref found);
        return found?[0];
    }

    /// <summary>All on the component's object or below it that belong to no other TStop, in the order of the tree.</summary>
    public static List<T> GetComponentsInChildrenUntilAnother<T, TStop>(this TStop? stop, bool includeInactive) where T : class where TStop : Component
    {
        List<T>? found = null;
        if (stop.Exists())
            Collect(stop.SceneObject, stop, includeInactive, isFirstEnough: false, ref found);
        return found ?? [];
    }

    public static T? GetOrAddComponent<T>(this Component? component) where T : Component, new() => component.OrNull()?.SceneObject.GetOrAddComponent<T>();

    /// <summary>All on the object and below it that outlive the frame, switched off or not, in the order of the tree.</summary>
    internal static List<T> FindAllLasting<T>(this SceneObject root) where T : class
    {
        List<T>? found = null;
        Collect<T, Component>(root, null, includeInactive: true, isFirstEnough: false, ref found);
        return found ?? [];
    }

    static void Collect<T, TStop>(SceneObject at, TStop? stop, bool includeInactive, bool isFirstEnough, ref List<T>? found) where T : class where TStop : Component
    {
        if (!includeInactive && !at.IsActive || at.IsMarkedForRemoval || stop is not null && at.Find<TStop>() is { } another && another != stop)
            return;
        foreach (Component component in at.Components)
        {
            if (component is not T match || component.IsMarkedForRemoval)
                continue;
            (found ??= []).Add(match);
            if (isFirstEnough)
                return;
        }
        for (int i = 0; i < at.Transform.Children.Count && !(isFirstEnough && found is not null); i++)
            Collect(at.Transform.Children[i].SceneObject, stop, includeInactive, isFirstEnough, ref found);
    }
}
