using System.Collections.Immutable;

namespace DezoPlayset.Utils.Collections;

/// <summary>
/// Keeps its members in an order, each once. A new one goes in front of the equal ones that the search for its place meets
/// first, which isn't the order in which they came.
/// </summary>
public sealed class SortedSet<T>(Comparison<T> comparison) : IComparer<T> where T : class
{
    readonly List<T> m_Contents = [];
    readonly HashSet<T> m_Members = [];
    ImmutableArray<T> m_Snapshot;

    public Comparison<T> Comparison { get; set; } = comparison;

    public IReadOnlyList<T> Contents => m_Contents;
    public IReadOnlySet<T> Members => m_Members;

    /// <summary>The members as they are now, for walks during which some may come and go.</summary>
    public ImmutableArray<T> Snapshot
    {
        get
        {
            if (m_Snapshot.IsDefault)
                m_Snapshot = [.. m_Contents];
            return m_Snapshot;
        }
    }

    /// <summary>Adds a member and returns the place that the search finds for it, also for one that is a member already.</summary>
    public int Add(T item)
    {
        int index = GetInsertionIndex(item);
        if (m_Members.Add(item))
        {
            m_Contents.Insert(index, item);
            m_Snapshot = default;
        }
        return index;
    }

    public void Remove(T item)
    {
        if (!m_Members.Remove(item))
            return;
        m_Contents.Remove(item);
        m_Snapshot = default;
    }

    public void Clear()
    {
        m_Contents.Clear();
        m_Members.Clear();
        m_Snapshot = default;
    }

    public bool Contains(T item) => m_Members.Contains(item);

    public int GetInsertionIndex(T item)
    {
        int index = m_Contents.BinarySearch(item, this);
        return index < 0 ? ~index : index;
    }

    public int Compare(T? x, T? y) => Comparison(x!, y!);
}
