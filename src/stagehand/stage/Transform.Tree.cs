namespace Stagehand;

// The tree of objects. Whoever changes it wakes or silences what has come under another parent, inside the same call.
partial class Transform
{
    /// <summary>How many objects can stand below each other: callbacks and places go down a tree step by step, and the stack has an end.</summary>
    const int MostDeep = 1000;

    readonly List<Transform> m_Children = [];
    Transform? m_Parent;
    int m_LastPlace;

    /// <summary>Grows with every change of any tree, so that whoever caches an order of objects knows when it is old.</summary>
    internal static int TreeVersion { get; private set; }

    internal int ChildrenVersion { get; private set; }

    /// <summary>The object that this one stands below, or null. Setting it keeps the object where it is seen.</summary>
    public Transform? Parent
    {
        get => m_Parent;
        set
        {
            if (value != m_Parent)
                SetParent(value);
        }
    }

    public IReadOnlyList<Transform> Children => m_Children;

    public Transform Root
    {
        get
        {
            Transform at = this;
            while (at.Parent is { } parent)
                at = parent;
            return at;
        }
    }

    /// <summary>The place among the children of the parent, or among the roots of the scene; set beyond the end it is the last.</summary>
    public int SiblingIndex
    {
        get => Parent is not null ? PlaceIn(Parent.m_Children, this) : SceneObject.m_Scene?.IndexOf(SceneObject) ?? 0;
        set
        {
            MainThread.Ensure(this);
            if (Parent is null)
                SceneObject.m_Scene?.Move(SceneObject, value);
            else if (MoveIn(Parent.m_Children, this, value))
                Parent.TreeChanged();
        }
    }

    /// <summary>Whether this is the other object or stands anywhere below it in the tree.</summary>
    public bool IsPartOf(Transform other)
    {
        for (Transform? at = this; at is not null; at = at.Parent)
        {
            if (at == other)
                return true;
        }
        return false;
    }

    /// <summary>
    /// Moves the object and all below it under another parent, as its last child, or to the root of its scene.
    /// Either it keeps the place where it is seen, or its local values. One that is being destroyed stays where it is.
    /// </summary>
    public void SetParent(Transform? parent, bool keepScenePosition = true)
    {
        MainThread.Ensure(this);
        if (IsGone || parent is { IsGone: true })
            throw new EngineException($"'{Name}' can't move below '{parent?.Name}': one of them is gone.");
        int depth = 0;
        for (Transform? above = parent; above is not null; above = above.Parent)
        {
            if (above == this)
                throw new EngineException($"'{Name}' can't move below '{parent!.Name}', which is part of it.");
            if (++depth == MostDeep)
                throw new EngineException($"'{Name}' can't move below '{parent!.Name}': no tree is more than {MostDeep} objects deep.");
        }
        if (SceneObject.IsLeaving)
            return;

        (Vector3 position, Quaternion rotation, Vector3 scale) = keepScenePosition ? (Position, Rotation, Scale) : default;
        Scene? scene = SceneObject.Scene;
        Unlink();
        Link(parent, scene);
        if (keepScenePosition)
            Place(position, rotation, scale);
        SceneObject.RefreshLife();
    }

    /// <summary>Leaves the tree without joining another.</summary>
    internal void Detach()
    {
        Unlink();
        MarkStale();
    }

    void Unlink()
    {
        if (Parent is { } parent)
        {
            parent.m_Children.RemoveAt(PlaceIn(parent.m_Children, this));
            parent.TreeChanged();
            m_Parent = null;
        }
        else
        {
            SceneObject.m_Scene?.Forget(SceneObject);
        }
    }

    void Link(Transform? parent, Scene? scene)
    {
        m_Parent = parent;
        if (parent is not null)
        {
            AddTo(parent.m_Children, this);
            parent.TreeChanged();
        }
        else
        {
            scene?.Take(SceneObject);
        }
        MarkStale();
        FitRectangle();
    }

    void Place(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        Position = position;
        Rotation = rotation;
        LocalScale = Vector3.One;
        Vector3 unit = Scale;
        LocalScale = new(Divide(scale.X, unit.X), Divide(scale.Y, unit.Y), Divide(scale.Z, unit.Z));

        // Under a parent of size 0 no scale can bring the old size back.
        static float Divide(float a, float b) => b == 0 ? 1 : a / b;
    }

    // The objects below a parent and the roots of a scene are lists of one kind. Where an object stood last mostly still holds,
    // so that thousands can come and go without a search for each.
    internal int PlaceIn<T>(List<T> siblings, T self) where T : class
    {
        if (m_LastPlace >= siblings.Count || siblings[m_LastPlace] != self)
            m_LastPlace = siblings.IndexOf(self);
        return m_LastPlace;
    }

    internal void AddTo<T>(List<T> siblings, T self)
    {
        m_LastPlace = siblings.Count;
        siblings.Add(self);
    }

    /// <summary>Moves one of the siblings to another place. False when it stands there already: whoever keeps things in order asks for that in every frame.</summary>
    internal bool MoveIn<T>(List<T> siblings, T self, int to) where T : class
    {
        int from = PlaceIn(siblings, self);
        to = Math.Clamp(to, 0, siblings.Count - 1);
        if (from == to)
            return false;
        siblings.RemoveAt(from);
        siblings.Insert(to, self);
        return true;
    }

    internal void TreeChanged()
    {
        ChildrenVersion++;
        TreeVersion++;
    }
}
