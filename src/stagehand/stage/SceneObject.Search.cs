namespace Stagehand;

// Finding components by class or by interface. All searches go through the object itself first, then depth first, in the
// order of the tree; a component that is marked for removal is still found, one that is gone is not.
partial class SceneObject
{
    /// <summary>The first component of that type on this very object.</summary>
    public T? Find<T>() where T : class
    {
        foreach (Component component in m_Components)
        {
            if (component is T found)
                return found;
        }
        return null;
    }

    /// <summary>
    /// The first component of that type on this object or below it. Objects that are switched off are left out, unless all are asked for.
    /// </summary>
    public T? FindBelow<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !m_IsActive)
            return null;
        if (Find<T>() is { } own)
            return own;
        for (int i = 0; i < Transform.Children.Count; i++)
        {
            if (Transform.Children[i].SceneObject.FindBelow<T>(includeInactive) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>The nearest component of that type on this object or above it, whether it is switched off or not.</summary>
    public T? FindAbove<T>() where T : class
    {
        for (SceneObject? at = this; at is not null; at = at.Parent)
        {
            if (at.Find<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>
    /// The nearest component of that type on this object or above it that is active in the tree; those that are switched off are passed
    /// over.
    /// </summary>
    public T? FindActiveAbove<T>() where T : class
    {
        T? found = null;
        SceneObject? root = null;
        for (SceneObject? at = this; at is not null; (root, at) = (at, at.Parent))
        {
            // Nothing below one that is switched off is active.
            found = at.m_IsActive && !at.IsLeaving ? found ?? at.Find<T>() : null;
        }
        return root!.m_Scene is null ? null : found;
    }

    /// <summary>All components of that type on this object and above it, the nearest first, whether they are switched off or not.</summary>
    public T[] FindAllAbove<T>() where T : class
    {
        List<T> found = [];
        FindAllAbove(found);
        return [.. found];
    }

    /// <summary>Adds all components of that type on this object and above it to the list, for callers that search often and keep one.</summary>
    public void FindAllAbove<T>(List<T> found) where T : class
    {
        for (SceneObject? at = this; at is not null; at = at.Parent)
            at.AddAll(found);
    }

    public T[] FindAll<T>() where T : class => [.. m_Components.OfType<T>()];

    public T[] FindAllBelow<T>(bool includeInactive = false) where T : class
    {
        List<T> found = [];
        FindAllBelow(found, includeInactive);
        return [.. found];
    }

    /// <summary>Adds all components of that type on this object and below it to the list, for callers that search often and keep one.</summary>
    public void FindAllBelow<T>(List<T> found, bool includeInactive = false) where T : class
    {
        if (!includeInactive && !m_IsActive)
            return;
        AddAll(found);
        for (int i = 0; i < Transform.Children.Count; i++)
            Transform.Children[i].SceneObject.FindAllBelow(found, includeInactive);
    }

    void AddAll<T>(List<T> found) where T : class
    {
        foreach (Component component in m_Components)
        {
            if (component is T match)
                found.Add(match);
        }
    }

    /// <summary>The first child of that name, or of that path: "arm/hand".</summary>
    public SceneObject? FindChild(string path)
    {
        SceneObject at = this;
        foreach (Range part in path.AsSpan().Split('/'))
        {
            if (at.ChildNamed(path.AsSpan(part)) is not { } child)
                return null;
            at = child;
        }
        return at;
    }

    SceneObject? ChildNamed(ReadOnlySpan<char> name)
    {
        foreach (Transform child in Transform.Children)
        {
            if (name.SequenceEqual(child.Name))
                return child.SceneObject;
        }
        return null;
    }
}
