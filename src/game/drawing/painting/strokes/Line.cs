using DezoTouch;

namespace DezoDrawing;

/// <summary>
/// One stroke. Its points are smoothed into a curve that ends half way to the last of them, where it goes on with the next picture.
/// Only what hasn't been drawn yet is kept.
/// </summary>
public sealed class Line
{
    /// <summary>How far a new point has to be from the last one: nearer, it says nothing about the way.</summary>
    const float ShortestStep = 0.01f;
    const float ShortestPiece = 0.001f;
    const float MostSteps = 8;

    /// <summary>After so many pictures without a new point the finger rests. Some screens report fingers in every other picture only.</summary>
    const int PicturesUntilRest = 4;

    LineCap m_Cap;
    bool m_IsDirty;
    LinePoint[] m_Points = [];
    int m_PointCount;
    LineSegment m_Segment;
    LinePoint[] m_SmoothPoints = [];
    int m_SmoothPointCount;
    LineVelocity m_Velocity;
    LinePoint? m_LastDrawn;
    float m_Corner;
    int m_PicturesWithoutPoint;

    /// <summary>The point up to which the line has been drawn.</summary>
    public Vector2 LastRenderedPoint { get; private set; }

    /// <summary>Whether the line is complete, and no more points come.</summary>
    internal bool IsEnded { get; private set; }

    /// <summary>Whether there is something to draw.</summary>
    internal bool IsDirty => m_IsDirty;

    public static Vector2 GetBezierPosition(Vector2 start, Vector2 control, Vector2 end, float t) =>
        (1 - t) * (1 - t) * start + 2 * t * (1 - t) * control + t * t * end;

    public static float GetBezierWeight(float start, float control, float end, float t) =>
        (1 - t) * (1 - t) * start + 2 * t * (1 - t) * control + t * t * end;

    public void OnTouchBegan(DrawingSurface surface, Color color, Touch touch, in LineOptions options)
    {
        Vector2 position = ToLocal(surface, touch);
        m_Velocity.Reset(position, options.VelocityMin, options.VelocityMax, options.VelocitySmoothing);
        Begin(new(color, position, options.WeightAt(m_Velocity)), options.Overdraw, options.Corner);
    }

    public void OnTouchMoved(DrawingSurface surface, Color color, Touch touch, in LineOptions options)
    {
        Vector2 position = ToLocal(surface, touch);
        m_Velocity.Update(position);
        AddPoint(new(color, position, options.WeightAt(m_Velocity)));
    }

    public void OnTouchEnded(DrawingSurface surface, Color color, Touch touch, in LineOptions options)
    {
        OnTouchMoved(surface, color, touch, options);
        End();
    }

    /// <summary>Begins a line at a point that needn't come from a finger.</summary>
    public void Begin(in LinePoint point, float overdraw, float corner)
    {
        m_PointCount = 0;
        m_SmoothPointCount = 0;
        m_LastDrawn = null;
        m_Corner = corner;
        IsEnded = false;
        m_Cap.Reset(overdraw);
        m_Segment.Reset(overdraw);
        AddPoint(point);
        LastRenderedPoint = point.Position;
    }

    public void End() => m_IsDirty = IsEnded = true;

    public void AddPoint(in LinePoint point)
    {
        if (m_PointCount > 0 && Vector2.Distance(m_Points[m_PointCount - 1].Position, point.Position) <= ShortestStep)
            return;
        Add(ref m_Points, ref m_PointCount, point, room: 16);
        m_IsDirty = true;
        m_PicturesWithoutPoint = 0;
    }

    public void GenerateSmoothPoints()
    {
        m_SmoothPointCount = 0;
        for (int i = 2; i < m_PointCount; i++)
        {
            LinePoint from = m_Points[i - 2];
            LinePoint control = m_Points[i - 1];
            LinePoint to = m_Points[i];
            (LinePoint start, LinePoint end) = (Middle(from, control), Middle(control, to));
            int steps = (int)Math.Clamp(Vector2.Distance(start.Position, end.Position), 1, MostSteps);
            for (int step = 0; step <= steps; step++)
            {
                float t = (float)step / steps;
                Add(ref m_SmoothPoints, ref m_SmoothPointCount, new(Color.Lerp(start.Color, end.Color, t),
                    GetBezierPosition(start.Position, control.Position, end.Position, t), GetBezierWeight(start.Weight, control.Weight, end.Weight, t)), room: 1024);
            }
        }
    }

    public void OnRender(LineGeometry geometry)
    {
        if (!m_IsDirty)
        {
            if (!IsEnded && ++m_PicturesWithoutPoint == PicturesUntilRest)
                ReachFinger(geometry);
            return;
        }
        if (m_PointCount == 0)
            return;
        GenerateSmoothPoints();
        // Two points are no curve yet. All the way to the second, a line would stick out of the bend that may follow.
        if (m_PointCount == 2)
            Add(ref m_SmoothPoints, ref m_SmoothPointCount, IsEnded ? m_Points[1] : Middle(m_Points[0], m_Points[1]), room: 1024);
        LinePoint last = m_LastDrawn ?? m_Points[0];
        if (m_LastDrawn is null)
            AddCap(last, geometry);
        foreach (ref readonly LinePoint point in m_SmoothPoints.AsSpan(0, m_SmoothPointCount))
        {
            // Curves meet in a point that both have. A piece without a length has no sides either, and would pinch the line.
            if (Vector2.Distance(last.Position, point.Position) < ShortestPiece)
                continue;
            AddPiece(ref m_Segment, last, point, geometry);
            last = point;
        }
        if (IsEnded)
            AddCap(last, geometry);
        m_LastDrawn = last;
        LastRenderedPoint = last.Position;
        if (m_PointCount > 2)
        {
            m_Points.AsSpan(m_PointCount - 2, 2).CopyTo(m_Points);
            m_PointCount = 2;
        }
        m_IsDirty = false;
    }

    static LinePoint Middle(in LinePoint a, in LinePoint b) =>
        new(Color.Lerp(a.Color, b.Color, 0.5f), (a.Position + b.Position) / 2, (a.Weight + b.Weight) / 2);

    /// <summary>Draws the line up to the finger, with a round end. It goes on from where it was before: the way round the next bend is shorter.</summary>
    void ReachFinger(LineGeometry geometry)
    {
        if (m_LastDrawn is not { } last || m_Points[m_PointCount - 1] is var finger && Vector2.Distance(last.Position, finger.Position) < ShortestPiece)
            return;
        LineSegment rest = m_Segment;
        AddPiece(ref rest, last, finger, geometry);
        AddCap(finger, geometry);
    }

    void AddPiece(ref LineSegment segment, in LinePoint from, in LinePoint to, LineGeometry geometry)
    {
        segment.Update(from, to);
        segment.Apply(geometry);
        if (segment.Turn < m_Corner)
            AddCap(from, geometry);
    }

    void AddCap(in LinePoint at, LineGeometry geometry)
    {
        m_Cap.Update(at);
        m_Cap.Apply(geometry);
    }

    /// <summary>Adds a point to a list, which grows when it is full. Usually there are few points; but while nothing is drawn, a line goes on all the same.</summary>
    static void Add(ref LinePoint[] points, ref int count, in LinePoint point, int room)
    {
        if (count == points.Length)
            Array.Resize(ref points, Math.Max(room, count * 2));
        points[count++] = point;
    }

    static Vector2 ToLocal(DrawingSurface surface, Touch touch)
    {
        if (surface.Camera is not { } camera)
            return default;
        Vector3 point = CameraUtils.TouchToWorldPoint(touch, surface.Transform, camera);
        return (surface.Transform.Parent?.ToLocalPoint(point) ?? point).AsVector2();
    }
}
