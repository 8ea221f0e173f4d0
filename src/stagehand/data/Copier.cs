namespace Stagehand;

/// <summary>
/// Copies a tree of objects as it is now. First all objects and components are made, then their marked fields are set, so
/// that a reference to anything inside the tree finds its counterpart in the copy.
/// </summary>
public sealed class Copier
{
    const int DeepestRecord = 64;

    readonly Dictionary<EngineObject, EngineObject> m_Copies = new(ReferenceEqualityComparer.Instance);
    int m_Depth;

    /// <summary>Copies the object and all below it. The copy stays off stage, and what is marked for removal is left behind.</summary>
    internal SceneObject CopyTree(SceneObject root)
    {
        SceneObject copy = Make(root);
        foreach ((EngineObject from, EngineObject to) in m_Copies)
        {
            if (to is Component component)
                component.CallCopyData((Component)from, this);
        }
        foreach ((EngineObject from, EngineObject to) in m_Copies)
            (to as Component)?.CallCopied((Component)from);
        return copy;
    }

    internal DataAsset CopyAsset(DataAsset asset)
    {
        DataAsset copy = (DataAsset)SceneDataTypes.Make(asset.GetType());
        copy.Name = asset.Name;
        m_Copies.Add(asset, copy);
        copy.CallCopyData(asset, this);
        copy.CallLoaded();
        return copy;
    }

    SceneObject Make(SceneObject from)
    {
        SceneObject to = from.MakeAlike();
        m_Copies.Add(from, to);
        m_Copies.Add(from.Transform, to.Transform);
        for (int i = 1; i < from.m_Components.Count; i++)
        {
            Component component = from.m_Components[i];
            if (!component.IsMarkedForRemoval)
                m_Copies.Add(component, to.Add(component.MakeAlike()));
        }
        foreach (Transform child in from.Transform.Children)
        {
            if (child.SceneObject is { IsMarkedForRemoval: false, IsLeftOutOfCopies: false })
                Make(child.SceneObject).Transform.SetParent(to.Transform, keepScenePosition: false);
        }
        return to;
    }

    /// <summary>
    /// What a reference of the original becomes in the copy: inside the tree it leads to the counterpart, outside it stays as it is. One to
    /// an object that is marked for removal, or was left out, becomes null.
    /// </summary>
    public T? Redirect<T>(T? reference) where T : class
    {
        if (reference is not EngineObject target)
            return reference is ISceneRecord record ? (T)CopyRecord(record) : reference;
        if (m_Copies.TryGetValue(target, out EngineObject? copy))
            return (T)(object)copy;
        return IsLeftBehind(target) ? null : reference;
    }

    /// <summary>Whether the object is marked for removal, or was left out of this copy. Both marks are on the top of what goes or stays behind, and count for all below it.</summary>
    bool IsLeftBehind(EngineObject target)
    {
        if (target.IsMarkedForRemoval)
            return true;
        bool isLeftOut = false;
        for (SceneObject? at = target as SceneObject ?? (target as Component)?.SceneObject; at is not null; at = at.Parent)
        {
            if (at.IsMarkedForRemoval || isLeftOut && m_Copies.ContainsKey(at))
                return true;
            isLeftOut |= at.IsLeftOutOfCopies;
        }
        return false;
    }

    internal ISceneRecord CopyRecord(ISceneRecord record)
    {
        if (m_Depth == DeepestRecord)
            throw new EngineException($"A {record.GetType().Name} holds records more than {DeepestRecord} deep, or itself; records belong to one holder each.");
        m_Depth++;
        ISceneRecord copy = (ISceneRecord)SceneDataTypes.Make(record.GetType());
        copy.CopyData(record, this);
        m_Depth--;
        return copy;
    }
}
