using DezoUtils;

namespace DezoPlayset.Bezier;

/// <summary>
/// A soft tube along a curve whose four points are objects of the scene, wherever they are at the moment. Others can also go along
/// the curve: <see cref="PointAt"/> and <see cref="TangentAt"/> answer in the space of this object, from 0 at the start to 1 at the end.
/// </summary>
public partial class BezierRenderer : Component
{
    public enum UpdateMode
    {
        /// <summary>The curve is only a way; nothing is drawn until somebody builds the mesh.</summary>
        Manual = 0,
        /// <summary>Drawn as it is at the start, and again when it is told.</summary>
        Once = 1,
        /// <summary>Drawn anew in every frame.</summary>
        Continuous = 2,
    }

    public enum ThicknessMode { Constant = 0, Linear = 1, Curve = 2 }
    public enum ColourMode { None = 0, Constant = 1, Gradient = 2 }

    readonly TubeMesh m_Tube = new();

    [SceneData] public UpdateMode Mode { get; set; }

    /// <summary>How many points lie along the curve; a new number counts from the next building on.</summary>
    [SceneData] public int SampleCount { get; set; }

    [SceneData] public partial Transform? StartPoint { get; set; }
    [SceneData] public partial Transform? StartControl { get; set; }
    [SceneData] public partial Transform? EndControl { get; set; }
    [SceneData] public partial Transform? EndPoint { get; set; }

    [SceneData] public ThicknessMode Thickness { get; set; }

    /// <summary>The whole width.</summary>
    [SceneData] public float ConstantThickness { get; set; }

    /// <summary>The whole width at the start and at the end.</summary>
    [SceneData] public Vector2 LinearThickness { get; set; }

    /// <summary>Half of the width along the curve; the other thicknesses are the whole width.</summary>
    [SceneData] public Curve ThicknessCurve { get; set; } = new();

    [SceneData] public partial Material? SharedMaterial { get; set; }

    [SceneData] public ColourMode Colour { get; set; }
    [SceneData] public Color ConstantColour { get; set; } = Color.White;
    [SceneData] public ColorGradient ColourGradient { get; set; } = new();

    /// <summary>Whether colours are written again with every update.</summary>
    [SceneData] public bool ColourIsDynamic { get; set; }

    public Vector3[] CurvePoints { get; private set; } = [];

    /// <summary>The directions of the curve at its points, each of length 1.</summary>
    public Vector3[] CurveTangents { get; private set; } = [];

    public bool IsCurveInputValid => SampleCount > 1 && StartPoint is not null && StartControl is not null && EndControl is not null && EndPoint is not null;

    public virtual int VertexCount => 2 * CurvePoints.Length;

    /// <summary>The mesh of the tube; none until it has been built.</summary>
    public Mesh? Mesh => m_Tube.Mesh;

    public MeshRenderer? Renderer => m_Tube.Renderer;

    protected Vector3[] MeshVertices => m_Tube.Vertices;

    public Vector3 PointAt(float t)
    {
        (Vector3 start, Vector3 startControl, Vector3 endControl, Vector3 end) = FindControls();
        return MathUtil.Bezier(start, startControl, endControl, end, t);
    }

    /// <summary>The direction in which the curve heads at that place, longer where it runs faster.</summary>
    public Vector3 TangentAt(float t)
    {
        (Vector3 start, Vector3 startControl, Vector3 endControl, Vector3 end) = FindControls();
        return MathUtil.BezierTangent(start, startControl, endControl, end, t);
    }

    public PathEnumerator GetPointsEnumerator() => GetPointsEnumerator(SampleCount);
    public PathEnumerator GetPointsEnumerator(int count) => GetPointsEnumerator(count, new(0, 1));
    public PathEnumerator GetPointsEnumerator(int count, Vector2 range) => new(this, count, range);

    /// <summary>Builds the tube anew, with as many points as are wanted now. Without a whole curve there is none.</summary>
    public void RebuildMesh()
    {
        m_Tube.Free();
        (CurvePoints, CurveTangents) = ([], []);
        if (!IsCurveInputValid)
            return;
        UpdateCurveData();
        List<int> triangles = [];
        List<(int, int)> border = [];
        BuildTriangles(triangles, border);
        m_Tube.Build(SceneObject, VertexCount, triangles, border, Colour != ColourMode.None, SharedMaterial);
        UpdateMeshVertices(m_Tube.Vertices);
        UpdateMeshColours(m_Tube.Colours);
        m_Tube.Update(withColours: true);
    }

    /// <summary>Moves the points, and the tube if there is one, to where the curve is now.</summary>
    public void ManualUpdate()
    {
        if (!IsCurveInputValid)
            return;
        UpdateCurveData();
        if (m_Tube.Mesh is null)
            return;
        UpdateMeshVertices(m_Tube.Vertices);
        if (ColourIsDynamic)
            UpdateMeshColours(m_Tube.Colours);
        m_Tube.Update(ColourIsDynamic);
    }

    /// <param name="border">The edges that can be seen, each from one vertex to the next, with the outside to its right.</param>
    protected virtual void BuildTriangles(List<int> triangles, List<(int From, int To)> border)
    {
        int last = CurvePoints.Length - 1;
        for (int i = 0; i < last; i++)
            AddSegment(triangles, border, 2 * i);
        border.Add((1, 0));
        border.Add((2 * last, 2 * last + 1));
    }

    protected virtual void UpdateMeshVertices(Span<Vector3> vertices)
    {
        for (int i = 0; i < CurvePoints.Length; i++)
        {
            Vector3 aside = HalfWidthAt(i) * NormalOf(CurveTangents[i]);
            (vertices[2 * i], vertices[2 * i + 1]) = (CurvePoints[i] + aside, CurvePoints[i] - aside);
        }
    }

    /// <param name="colours">As many as there are vertices, or none.</param>
    protected virtual void UpdateMeshColours(Span<Color32> colours)
    {
        for (int i = 0; i < colours.Length; i++)
            colours[i] = (Color32)(Colour == ColourMode.Gradient ? ColourGradient.Evaluate(ProgressAt(i / 2)) : ConstantColour);
    }

    /// <summary>Adds a piece of tube. Its four vertices lie in a row: right and left at its beginning, right and left at its end.</summary>
    protected static void AddSegment(List<int> triangles, List<(int, int)> border, int at)
    {
        triangles.AddRange([at, at + 1, at + 2, at + 2, at + 1, at + 3]);
        border.Add((at, at + 2));
        border.Add((at + 3, at + 1));
    }

    /// <summary>The direction to the right of whoever goes that way.</summary>
    protected static Vector3 NormalOf(Vector3 direction) => new(direction.Y, -direction.X, 0);

    protected float HalfWidthAt(int sample) => Thickness switch
    {
        ThicknessMode.Linear => float.Lerp(LinearThickness.X, LinearThickness.Y, ProgressAt(sample)) / 2,
        ThicknessMode.Curve => ThicknessCurve.Evaluate(ProgressAt(sample)),
        _ => ConstantThickness / 2,
    };

    protected override void Reset()
    {
        AddMissingControls();
        Mode = UpdateMode.Continuous;
        SampleCount = 24;
        ConstantThickness = 0.25f;
        LinearThickness = new(0.1f, 0.2f);
        ThicknessCurve = Curve.Linear(0, 0.1f, 1, 0.2f);
        Colour = ColourMode.Constant;
        ConstantColour = new(1, 0, 0);
    }

    protected override void Start()
    {
        if (Mode != UpdateMode.Manual)
            RebuildMesh();
        IsEnabled = Mode == UpdateMode.Continuous;
    }

    protected override void LateUpdate() => ManualUpdate();

    protected override void Copied(Component original)
    {
        if (((BezierRenderer)original).Mesh is not null)
            RebuildMesh();
    }

    protected override void Destroyed() => m_Tube.Free();

    float ProgressAt(int sample) => (float)sample / Math.Max(1, CurvePoints.Length - 1);

    void UpdateCurveData()
    {
        if (CurvePoints.Length == 0)
            (CurvePoints, CurveTangents) = (new Vector3[SampleCount], new Vector3[SampleCount]);
        (Vector3 start, Vector3 startControl, Vector3 endControl, Vector3 end) = FindControls();
        Vector3 before = Vector3.UnitX;
        for (int i = 0; i < CurvePoints.Length; i++)
        {
            float t = ProgressAt(i);
            CurvePoints[i] = MathUtil.Bezier(start, startControl, endControl, end, t);
            Vector3 tangent = MathUtil.BezierTangent(start, startControl, endControl, end, t);
            // Where a control lies on its point, the curve stands still for a moment and heads nowhere.
            before = CurveTangents[i] = DirectionOf(tangent, otherwise: before);
        }
    }

    protected static Vector3 DirectionOf(Vector3 way, Vector3 otherwise) => way.LengthSquared() is > 1e-12f and var squared ? way / MathF.Sqrt(squared) : otherwise;

    /// <summary>The four points of the curve, seen from this object.</summary>
    (Vector3 Start, Vector3 StartControl, Vector3 EndControl, Vector3 End) FindControls() =>
        (LocalPlaceOf(StartPoint), LocalPlaceOf(StartControl), LocalPlaceOf(EndControl), LocalPlaceOf(EndPoint));

    Vector3 LocalPlaceOf(Transform? control) => control is null ? default : Transform.ToLocalPoint(control.Position);

    void AddMissingControls()
    {
        StartPoint ??= AddControl("Start", new(-2, 0, 0));
        StartControl ??= AddControl("Start Control", new(-1, 1, 0));
        EndControl ??= AddControl("End Control", new(1, 1, 0));
        EndPoint ??= AddControl("End", new(2, 0, 0));
    }

    Transform AddControl(string name, Vector3 place)
    {
        Transform control = new SceneObject(name, SceneObject).Transform;
        control.LocalPosition = place;
        return control;
    }

    /// <summary>Goes along a part of the curve in even steps of its parameter.</summary>
    public struct PathEnumerator
    {
        public PathEnumerator(BezierRenderer path, int count, Vector2 range)
        {
            range = Vector2.Clamp(range, Vector2.Zero, Vector2.One);
            Path = path;
            Count = count;
            Range = new(Math.Min(range.X, range.Y), Math.Max(range.X, range.Y));
            Reset();
        }

        public int Count { get; }
        public int Index { get; private set; }
        public BezierRenderer Path { get; }
        public Vector2 Range { get; }

        public readonly Vector3 Current => Path.PointAt(float.Lerp(Range.X, Range.Y, Math.Clamp(Index / Math.Max(1f, Count - 1), 0, 1)));

        public bool MoveNext() => ++Index < Count;
        public void Reset() => Index = -1;
    }
}
