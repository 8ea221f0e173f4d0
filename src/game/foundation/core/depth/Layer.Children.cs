namespace DezoCore.Depth;

// The layers that lie on a layer. They are in the order of their objects, and each begins where the one before it ends.
partial class Layer
{
    readonly List<Layer> m_Children = [];
    readonly Dictionary<Layer, int> m_Indices = [];

    public int ChildCount => m_Children.Count;

    public Layer[] GetChildren() => [.. m_Children];
    public Layer? GetChildAt(int index) => index >= 0 && index < m_Children.Count ? m_Children[index] : null;
    public bool Contains(Layer layer) => m_Indices.ContainsKey(layer);

    /// <summary>The layer's place or, for one that doesn't lie here, the place that it would get by the order of its object.</summary>
    public int IndexOf(Layer layer)
    {
        if (m_Indices.TryGetValue(layer, out int index))
            return index;
        index = m_Children.BinarySearch(layer, this);
        return index < 0 ? ~index : index;
    }

    /// <summary>Moves the layer, with its object, to the front of those that lie here.</summary>
    public void Add(Layer layer) => Insert(ChildCount, layer);

    /// <summary>
    /// Moves the layer, with its object, in front of the first "index" of those that lie here. The object stays where it is
    /// seen. A negative index is the complement of one, as searches in lists answer.
    /// </summary>
    public void Insert(int index, Layer layer)
    {
        layer.Parent?.RemoveChild(layer);
        layer.m_Parent = null;
        index = Math.Min(index < 0 ? ~index : index, ChildCount);

        // A layer that comes out of a pool wakes right here, and must not take a place of its own choice.
        layer.m_IsBeingInserted = true;
        try
        {
            layer.Transform.SetParent(Transform);
        }
        finally
        {
            layer.m_IsBeingInserted = false;
        }
        if (GetChildAt(index - 1) is { } behind)
            layer.Transform.SiblingIndex = behind.Transform.SiblingIndex + 1;
        else if (GetChildAt(index) is { } before)
            layer.Transform.SiblingIndex = before.Transform.SiblingIndex;

        InsertChild(index, layer);
        layer.m_Parent = this;
    }

    /// <summary>Takes the layer out, and its object to the root of the scene; nothing when it lies elsewhere.</summary>
    public void Remove(Layer layer)
    {
        if (layer.Parent != this)
            return;
        layer.m_Parent = null;
        layer.Transform.SetParent(null);
        RemoveChild(layer);
    }

    public static void RegisterWithParent(Layer? parent, Layer child)
    {
        if (parent.Exists() && !parent.Contains(child))
            parent.InsertChild(parent.IndexOf(child), child);
    }

    public static void DeregisterFromParent(Layer? parent, Layer child) => parent?.RemoveChild(child);

    /// <summary>Forgets what the layer knows of the tree around it.</summary>
    public static void ClearCachedFields(Layer layer)
    {
        layer.m_Children.Clear();
        layer.m_Indices.Clear();
        layer.m_Parent = null;
        layer.m_Thickness = 0;
    }

    /// <summary>
    /// Puts everything on the layer in place, as if it came one after the other. Objects without a layer get the depth of
    /// the nearest one above them.
    /// </summary>
    public static void RefreshTree(Layer root) => RefreshTree(root.FindAllBelow<Transform>());

    /// <summary>
    /// Puts the layers on these objects in place, as if they came one after the other. Parents have to come before their children.
    /// </summary>
    public static void RefreshTree(IEnumerable<Transform> transforms)
    {
        foreach (Transform transform in transforms)
        {
            if (transform.Find<Layer>() is not { } layer)
            {
                transform.LocalPosition = transform.LocalPosition with { Z = 0 };
                continue;
            }
            // The layers in front of it move back by its old thickness before that is forgotten.
            DeregisterFromParent(layer.m_Parent, layer);
            ClearCachedFields(layer);
            RegisterWithParent(layer.Parent, layer);
        }
    }

    void InsertChild(int index, Layer child)
    {
        index = Math.Clamp(index, 0, ChildCount);
        float depth = index < ChildCount ? m_Children[index].LocalDepth : Thickness;
        child.ChangeLocalDepth(depth - child.LocalDepth);
        m_Children.Insert(index, child);
        m_Indices[child] = index;
        ChangeThicknessAt(index, child.Thickness, 1);
    }

    void RemoveChild(Layer child)
    {
        if (!m_Indices.TryGetValue(child, out int index))
            return;
        ChangeThicknessAt(index, -child.Thickness, -1);
        m_Children.RemoveAt(index);
        m_Indices.Remove(child);
    }

    void ChangeThicknessAt(int index, float deltaThickness, int deltaIndex)
    {
        for (int i = index + 1; i < m_Children.Count; i++)
        {
            Layer later = m_Children[i];
            m_Indices[later] += deltaIndex;
            later.ChangeLocalDepth(deltaThickness);
        }
        Thickness += deltaThickness;
        if (m_Parent.OrNull() is { } parent && parent.m_Indices.TryGetValue(this, out int own))
            parent.ChangeThicknessAt(own, deltaThickness, 0);
    }
}
