namespace DezoUtils;

/// <summary>
/// Copies of one or several templates, made beforehand. <see cref="Spawn(Vector3)"/> hands them out,
/// <see cref="Destroy(SceneObject)"/> takes them back; what waits is switched off.
/// </summary>
public sealed class SceneObjectPool : Component
{
    /// <summary>What happens when an object is wanted and none waits.</summary>
    public enum ExhaustBehaviour
    {
        /// <summary>Nothing is handed out.</summary>
        Ignore,
        /// <summary>The one that has been out longest is taken back.</summary>
        UseOldest,
        /// <summary>One of those that are out is copied as it is.</summary>
        Grow,
    }

    const string PooledMark = " (Pooled)";

    readonly List<Transform> m_ActivePool = [];

    public bool ApplyRandomScaling { get; set; }
    public ExhaustBehaviour ExhaustionBehaviour { get; set; } = ExhaustBehaviour.UseOldest;

    /// <summary>The smallest and the largest random scale.</summary>
    public Vector2 ScaleRange { get; set; } = Vector2.One;

    public int PoolSize { get; private set; }

    /// <summary>The objects that are out, the oldest first.</summary>
    public IReadOnlyList<Transform> ActivePool => m_ActivePool;

    /// <summary>
    /// Holds the objects that wait. A pool that wasn't made by <see cref="Create(SceneObject?, int, Transform?)"/> has none, and does
    /// nothing.
    /// </summary>
    public Transform? InactivePool { get; private set; }

    public static SceneObjectPool? Create(SceneObject? template, int size, Transform? parent) => Create([template], size, parent);

    /// <summary>Makes a pool of so many copies, each of a template drawn by chance.</summary>
    public static SceneObjectPool? Create(SceneObject?[]? templates, int size, Transform? parent)
    {
        if (!parent.Exists())
            throw new ArgumentException($"A {nameof(SceneObjectPool)} can't be created because the parent is null.", nameof(parent));
        SceneObject[] usable = [.. (templates ?? []).Select(template => template.OrNull()).OfType<SceneObject>()];
        if (usable.Length == 0)
        {
            Log.Error($"{nameof(SceneObjectPool)} has no template to make copies of.", parent);
            return null;
        }
        string name = usable.Length == 1 ? $"Pool - {usable[0].Name}" : $"Random Pool - {usable[0].Name} (+{usable.Length - 1} more)";
        SceneObjectPool pool = new SceneObject(name, parent.SceneObject).Add<SceneObjectPool>();
        pool.Fill(usable, size);
        return pool;
    }

    public SceneObject? Spawn(Vector3 position)
    {
        if (!InactivePool.Exists())
            return null;
        ForgetDestroyed();
        if (LastWaiting() is null)
            MakeRoom();
        if (LastWaiting() is not { } item)
            return null;
        // The object wakes as it leaves, and should find itself in its place.
        item.Position = position;
        m_ActivePool.Add(item);
        item.SetParent(Transform);
        if (ApplyRandomScaling)
            item.LocalScale = new(Chance.Range(ScaleRange.X, ScaleRange.Y));
        return item.SceneObject;
    }

    public SceneObject? Spawn(Vector3 position, Vector3 angles)
    {
        SceneObject? item = Spawn(position);
        if (item is not null)
            item.Transform.Angles = angles;
        return item;
    }

    /// <summary>Takes the object back; also one that came from elsewhere.</summary>
    public void Destroy(SceneObject? item)
    {
        if (!InactivePool.Exists() || !item.Exists())
            return;
        m_ActivePool.Remove(item.Transform);
        item.Transform.SetParent(InactivePool);
    }

    public void DestroyAll()
    {
        ForgetDestroyed();
        TakeBackFrom(0);
    }

    /// <summary>Spawns at the origin, or takes the newest back, until that many are out.</summary>
    public void SetActiveCount(int count)
    {
        if (!InactivePool.Exists())
            return;
        ForgetDestroyed();
        count = Math.Min(count, PoolSize);
        // Where objects have been destroyed there may be too few, and taking back the oldest would only go round in circles.
        for (int missing = count - m_ActivePool.Count; missing > 0 && (LastWaiting() is not null || ExhaustionBehaviour != ExhaustBehaviour.UseOldest); missing--)
        {
            if (Spawn(Vector3.Zero) is null)
                break;
        }
        TakeBackFrom(Math.Max(count, 0));
    }

    public Transform? GetActiveAt(int index)
    {
        ForgetDestroyed();
        return index >= 0 && index < m_ActivePool.Count ? m_ActivePool[index] : null;
    }

    /// <summary>Takes back the objects that are out, from an index on, the newest first. What callbacks bring out again meanwhile stays out, or this might never end.</summary>
    void TakeBackFrom(int index)
    {
        for (int i = m_ActivePool.Count - 1; i >= index; i--)
        {
            if (i < m_ActivePool.Count)
                Destroy(m_ActivePool[i].SceneObject);
        }
    }

    void Fill(SceneObject[] templates, int size)
    {
        PoolSize = size;
        InactivePool = new SceneObject("Inactive Pool", SceneObject) { IsActive = false }.Transform;
        for (int id = 0; id < PoolSize; id++)
            AddCopy(Chance.Pick(templates), id);
    }

    void AddCopy(SceneObject template, int id)
    {
        SceneObject copy = template.CopyOffStage();
        int mark = template.Name.IndexOf(PooledMark, StringComparison.Ordinal);
        copy.Name = $"{(mark < 0 ? template.Name : template.Name[..mark])}{PooledMark} #{id:D3}";
        foreach (IPooledObject pooled in copy.FindAllBelow<IPooledObject>(includeInactive: true))
            pooled.SceneObjectPool = this;
        copy.Transform.SetParent(InactivePool);
    }

    void MakeRoom()
    {
        if (m_ActivePool.Count == 0)
            return;
        if (ExhaustionBehaviour == ExhaustBehaviour.UseOldest)
            Destroy(m_ActivePool[0].SceneObject);
        else if (ExhaustionBehaviour == ExhaustBehaviour.Grow)
            AddCopy(Chance.Pick(m_ActivePool).SceneObject, PoolSize++);
    }

    Transform? LastWaiting()
    {
        for (int i = InactivePool!.Children.Count - 1; i >= 0; i--)
        {
            if (!InactivePool.Children[i].SceneObject.IsMarkedForRemoval)
                return InactivePool.Children[i];
        }
        return null;
    }

    void ForgetDestroyed() => m_ActivePool.RemoveAll(static item => item.IsGone || item.SceneObject.IsMarkedForRemoval);
}
