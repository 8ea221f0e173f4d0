namespace DezoUtils;

public static class ComponentExtensions
{
    /// <summary>The first one on the component's object or below it, depth first.</summary>
    public static T? GetComponentInChildren<T>(this Component component, bool includeInactive) where T : class =>
        component.FindBelow<T>(includeInactive);

    /// <summary>Breadth first, the nearest one is found: all children are asked before any of their children.</summary>
    public static T? GetComponentInChildren<T>(this Component component, bool includeInactive, bool breadthFirst) where T : class
    {
        if (!breadthFirst)
            return component.FindBelow<T>(includeInactive);
        if (!includeInactive && !component.SceneObject.IsActiveInTree)
            return null;
        Queue<SceneObject> toAsk = new([component.SceneObject]);
        while (toAsk.TryDequeue(out SceneObject? at))
        {
            if (at.Find<T>() is { } found)
                return found;
            foreach (Transform child in at.Transform.Children)
            {
                if (includeInactive || child.SceneObject.IsActive)
                    toAsk.Enqueue(child.SceneObject);
            }
        }
        return null;
    }
}
