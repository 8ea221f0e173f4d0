namespace Stagehand;

/// <summary>
/// A set of objects that came together and can leave together. Several are loaded at a time; new objects go to the active one.
/// </summary>
public sealed partial class Scene
{
    static readonly PerSession<State> s_State = new(static () => new State());
    readonly List<SceneObject> m_Roots = [];
    bool m_HasHeldObjects;

    Scene(string path) => Path = path;

    /// <summary>The path from which the scene was loaded; empty for a scene made in code.</summary>
    public string Path { get; }

    public string Name => System.IO.Path.GetFileNameWithoutExtension(Path);

    public bool IsLoaded => s_State.Value.Loaded.Contains(this);

    public IReadOnlyList<SceneObject> Roots => m_Roots;

    public static IReadOnlyList<Scene> Loaded => s_State.Value.Loaded;

    /// <summary>The scene to which objects go that are made without a parent.</summary>
    public static Scene Active
    {
        get => s_State.Value.Active;
        set => s_State.Value.Active = value.IsLoaded
            ? value
            : throw new EngineException($"Scene '{value.Path}' isn't loaded; only a loaded scene can be the active one.");
    }

    /// <summary>Holds the objects that outlive every load; see <see cref="SceneObject.KeepAcrossLoads"/>.</summary>
    public static Scene Kept => s_State.Value.Kept;

    public static Scene Create(string path = "")
    {
        Scene scene = new(path);
        s_State.Value.Loaded.Add(scene);
        return scene;
    }

    /// <summary>
    /// Loads a scene in the background, beside those that are there. The path is that of its asset, the one that scene
    /// references use, or its GUID.
    /// </summary>
    public static SceneLoad Load(string path) => new(path);

    /// <summary>Makes a scene of objects that were built off stage. All of them stand in it before the first one wakes.</summary>
    internal static Scene Open(string path, IReadOnlyList<SceneObject> roots, bool isActive)
    {
        Scene scene = Create(path);
        if (isActive)
            Active = scene;
        foreach (SceneObject root in roots)
            scene.Take(root);
        foreach (SceneObject root in roots)
        {
            // One that woke earlier may have moved or removed it.
            if (root.m_Scene == scene)
                root.RefreshLife();
        }
        return scene;
    }

    public static Scene? Find(string path) => s_State.Value.Loaded.Find(scene => scene.Path == path);

    /// <summary>The first component of that type in any loaded scene.</summary>
    public static T? FindAnywhere<T>(bool includeInactive = false) where T : class
    {
        foreach (Scene scene in s_State.Value.Loaded)
        {
            foreach (SceneObject root in scene.m_Roots)
            {
                if (root.FindBelow<T>(includeInactive) is { } found)
                    return found;
            }
        }
        return null;
    }

    public static T[] FindAllAnywhere<T>(bool includeInactive = false) where T : class
    {
        List<T> found = [];
        foreach (Scene scene in Loaded)
        {
            foreach (SceneObject root in scene.m_Roots)
                root.FindAllBelow(found, includeInactive);
        }
        return [.. found];
    }

    /// <summary>Puts the root of a tree on stage, from off stage or from another scene. What is active in it has woken when the call returns.</summary>
    public void Add(SceneObject root)
    {
        MainThread.Ensure(root);
        if (root.IsGone)
            throw new EngineException($"'{root.Name}' is gone; it can't come on stage again.");
        if (root.Transform.Parent is { } parent)
            throw new EngineException($"'{root.Name}' stands below '{parent.Name}'; a scene takes whole trees.");
        if (root.m_Scene == this || root.IsLeaving)
            return;
        root.m_Scene?.Forget(root);
        Take(root);
        root.RefreshLife();
    }

    /// <summary>Destroys every object of the scene at once and forgets it. The active scene is replaced by another loaded one.</summary>
    public void Unload()
    {
        State state = s_State.Value;
        foreach (SceneObject root in m_Roots.ToArray())
            root.DestroyNow();
        state.Loaded.Remove(this);
        if (state.Active == this)
            state.Active = state.Loaded.Find(scene => scene != state.Kept) ?? Create();
    }

    internal void Take(SceneObject root)
    {
        root.m_Scene = this;
        root.Transform.AddTo(m_Roots, root);
        m_HasHeldObjects = true;
        root.Transform.TreeChanged();
    }

    internal void Forget(SceneObject root)
    {
        m_Roots.RemoveAt(IndexOf(root));
        root.m_Scene = null;
        root.Transform.TreeChanged();
    }

    internal int IndexOf(SceneObject root) => root.Transform.PlaceIn(m_Roots, root);

    internal void Move(SceneObject root, int index)
    {
        if (root.Transform.MoveIn(m_Roots, root, index))
            root.Transform.TreeChanged();
    }

    /// <summary>Forgets the scenes whose last object has gone, except <see cref="Active"/> and <see cref="Kept"/>.</summary>
    internal static void ForgetEmpty()
    {
        State state = s_State.Value;
        state.Loaded.RemoveAll(static scene => scene.m_HasHeldObjects && scene.m_Roots.Count == 0 && scene != Active && scene != Kept);
    }

    sealed class State
    {
        public readonly List<Scene> Loaded = [];
        public readonly Scene Kept = new("");
        public Scene Active;

        public State() => Loaded.AddRange([Kept, Active = new("")]);
    }
}
