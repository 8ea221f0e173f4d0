namespace Stagehand;

/// <summary>
/// A thing in a scene: a name, a place in the tree, and the components that give it its behaviour.
/// An object whose root belongs to no scene is off stage: it is complete and can be changed and copied, but nothing in it
/// runs. Templates live there, and so does every tree while it is being built.
/// </summary>
public sealed partial class SceneObject : EngineObject
{
    internal readonly List<Component> m_Components = [];

    /// <summary>Whether a component of the object has to do with how it looks, or one had. Most objects of a tree have nothing of the kind.</summary>
    internal bool m_HasLook;

    bool m_IsActive = true;

    /// <summary>Makes an object below the parent or, without one, at the root of the active scene.</summary>
    public SceneObject(string name = "", SceneObject? parent = null)
    {
        Name = name;
        Transform = new Transform(this);
        if (parent is not null)
            Transform.SetParent(parent.Transform, keepScenePosition: false);
        else
            Scene.Active.Add(this);
    }

    SceneObject() => Transform = new Transform(this);

    /// <summary>Makes an object outside every scene, to be filled before it is put on stage, copied or stored.</summary>
    public static SceneObject OffStage(string name = "") => new() { Name = name };

    public Transform Transform { get; }

    public string Tag { get; set; } = "";

    /// <summary>The object's layer, from 0 to 31; cameras choose by it what they show.</summary>
    public int Layer
    {
        get;
        set => field = value is >= 0 and < 32 ? value : throw new ArgumentOutOfRangeException(nameof(value), value, $"'{Name}' can be on layers 0 to 31.");
    }

    /// <summary>
    /// Whether copies of the tree above come without this object. For what a component makes for itself, since that of the copy makes its own.
    /// </summary>
    public bool IsLeftOutOfCopies { get; set; }

    public SceneObject? Parent => Transform.Parent?.SceneObject;

    /// <summary>The scene that holds the root of this object's tree, or null off stage.</summary>
    public Scene? Scene => Transform.Root.SceneObject.m_Scene;

    public IReadOnlyList<Component> Components => m_Components;

    /// <summary>The object's own flag. What runs also depends on its parents: see <see cref="IsActiveInTree"/>.</summary>
    public bool IsActive
    {
        get => m_IsActive;
        set
        {
            MainThread.Ensure(this);
            if (m_IsActive == value || IsGone)
                return;
            m_IsActive = value;
            RefreshLife();
        }
    }

    /// <summary>True when this object and all above it are active and on stage.</summary>
    public bool IsActiveInTree
    {
        get
        {
            SceneObject at = this;
            while (at.m_IsActive && !at.IsLeaving)
            {
                if (at.Parent is not { } parent)
                    return at.m_Scene is not null;
                at = parent;
            }
            return false;
        }
    }

    /// <summary>
    /// True when this object or one above it is marked for removal. Searches still find what lies on it, but nothing of that
    /// outlives the frame.
    /// </summary>
    public bool IsMarkedForRemovalInTree
    {
        get
        {
            for (SceneObject? at = this; at is not null; at = at.Parent)
            {
                if (at.IsMarkedForRemoval)
                    return true;
            }
            return false;
        }
    }

    /// <summary>Adds a component; on an active object it has woken when the call returns, on a sleeping one its fields can be set first.</summary>
    public T Add<T>() where T : Component, new() => (T)Add(new T());

    internal Component Add(Component component)
    {
        MainThread.Ensure(this);
        if (IsGone)
            throw new EngineException($"'{Name}' is gone; it can't take a {component.GetType().Name}.");
        component.JoinObject(this);
        m_Components.Add(component);
        m_HasLook |= component is Renderer or Tint;
        component.RefreshLife();
        return component;
    }

    /// <summary>Takes the whole tree that the object belongs to into the scene that outlives every load.</summary>
    public void KeepAcrossLoads() => Scene.Kept.Add(Transform.Root.SceneObject);

    private protected override void Remove()
    {
        TurnOff();
        int version;
        do
        {
            version = Transform.TreeVersion;
            Leave();
        }
        // Somebody has been moved below one that had its last callbacks already.
        while (version != Transform.TreeVersion);
        Transform.Detach();
        MarkTreeGone();
    }

    void MarkTreeGone()
    {
        MarkGone();
        foreach (Component component in m_Components)
            component.MarkGoneWithObject();
        foreach (Transform child in Transform.Children)
            child.SceneObject.MarkTreeGone();
    }
}
