namespace DezoPlayset.Proximity;

public interface IProximityPoint
{
    /// <summary>Where the point is in the scene.</summary>
    Vector2 Position { get; }
}

/// <summary>
/// Finds out which points lie between two x, without going through all of them. Whoever adds a point tells when it has moved,
/// and takes it out again. Nothing is sorted before somebody asks.
/// </summary>
public abstract class ProximityPointMap<T> : Component where T : class, IProximityPoint
{
    readonly HashSet<T> m_DirtyPoints = [];
    readonly Utils.Collections.SortedSet<T> m_Points;

    protected ProximityPointMap() => m_Points = new(Compare);

    public void AddPoint(T point)
    {
        if (!m_Points.Contains(point))
            m_DirtyPoints.Add(point);
    }

    public bool Contains(T point) => m_DirtyPoints.Contains(point) || m_Points.Contains(point);

    public void RemovePoint(T point)
    {
        m_Points.Remove(point);
        m_DirtyPoints.Remove(point);
    }

    /// <summary>Tells the map that the point has moved.</summary>
    public void UpdatePoint(T point)
    {
        if (!m_Points.Contains(point))
            return;
        m_Points.Remove(point);
        m_DirtyPoints.Add(point);
    }

    /// <summary>Returns the points whose x lies between the two, from left to right; their y doesn't count.</summary>
    public List<T> GetPoints(Vector2 min, Vector2 max)
    {
        List<T> found = [];
        GetPoints(min, max, found);
        return found;
    }

    /// <summary>Adds the points whose x lies between the two to a list, for callers that ask often and keep one.</summary>
    public void GetPoints(Vector2 min, Vector2 max, List<T> found)
    {
        foreach (T point in m_DirtyPoints)
            m_Points.Add(point);
        m_DirtyPoints.Clear();
        (float from, float to) = (ToMap(min).X, ToMap(max).X);
        if (from > to)
            throw new ArgumentException($"The range of '{Name}' ends at {to}, before it begins at {from}.", nameof(max));
        IReadOnlyList<T> points = m_Points.Contents;
        for (int i = CountBefore(from); i < points.Count && GetMapPosition(points[i]).X <= to; i++)
            found.Add(points[i]);
    }

    public int Compare(T x, T y) => GetMapPosition(x).X.CompareTo(GetMapPosition(y).X);

    public Vector2 GetMapPosition(T point) => ToMap(point.Position);

    /// <summary>Turns a place in the scene into one in the space along whose x axis the points are in order.</summary>
    protected virtual Vector2 ToMap(Vector2 scene) => scene;

    /// <summary>Puts all points in order anew, for those that don't tell when they move.</summary>
    protected void UpdateAllPoints()
    {
        for (int i = 0; i < m_Points.Contents.Count; i++)
            m_DirtyPoints.Add(m_Points.Contents[i]);
        m_Points.Clear();
    }

    int CountBefore(float x)
    {
        (int low, int high) = (0, m_Points.Contents.Count);
        while (low < high)
        {
            int middle = (low + high) / 2;
            if (GetMapPosition(m_Points.Contents[middle]).X < x)
                low = middle + 1;
            else
                high = middle;
        }
        return low;
    }
}
