namespace DezoPlayset.Bezier;

/// <summary>Straight pieces of tube from point to point, with a round knob at each: a limb with joints.</summary>
public sealed partial class KnobAndTubeBezierRenderer : BezierRenderer
{
    /// <summary>How many vertices lie on the rim of a knob.</summary>
    [SceneData] public int KnobVertCount { get; set; }

    public override int VertexCount => CurvePoints.Length * (Rim + 5) - 4;

    int Rim => Math.Max(3, KnobVertCount);

    protected override void Reset()
    {
        base.Reset();
        KnobVertCount = 12;
    }

    protected override void BuildTriangles(List<int> triangles, List<(int From, int To)> border)
    {
        int at = 0;
        for (int i = 0; i < CurvePoints.Length; i++)
        {
            if (i < CurvePoints.Length - 1)
            {
                AddSegment(triangles, border, at);
                at += 4;
            }
            for (int j = 0; j < Rim; j++)
            {
                int next = (j + 1) % Rim;
                triangles.AddRange([at + 1 + j, at, at + 1 + next]);
                border.Add((at + 1 + j, at + 1 + next));
            }
            at += Rim + 1;
        }
    }

    protected override void UpdateMeshVertices(Span<Vector3> vertices)
    {
        int at = 0;
        Vector3 direction = Vector3.UnitX;
        for (int i = 0; i < CurvePoints.Length; i++)
        {
            Vector3 point = CurvePoints[i];
            if (i < CurvePoints.Length - 1)
            {
                Vector3 next = CurvePoints[i + 1];
                direction = DirectionOf(next - point, otherwise: direction);
                Vector3 aside = HalfWidthAt(i) * NormalOf(direction), asideNext = HalfWidthAt(i + 1) * NormalOf(direction);
                vertices[at] = point + aside;
                vertices[at + 1] = point - aside;
                vertices[at + 2] = next + asideNext;
                vertices[at + 3] = next - asideNext;
                at += 4;
            }
            AddKnob(vertices[at..], point, HalfWidthAt(i), NormalOf(direction));
            at += Rim + 1;
        }
    }

    /// <summary>Gives all of the limb one colour: of a gradient, the one at its start.</summary>
    protected override void UpdateMeshColours(Span<Color32> colours) =>
        colours.Fill((Color32)(Colour == ColourMode.Gradient ? ColourGradient.Evaluate(0) : ConstantColour));

    /// <summary>Adds a round knob. The first vertex of its rim lies on the edge of the tube.</summary>
    void AddKnob(Span<Vector3> vertices, Vector3 center, float radius, Vector3 start)
    {
        vertices[0] = center;
        float angle = MathF.Atan2(start.Y, start.X);
        for (int j = 0; j < Rim; j++)
        {
            (float sin, float cos) = MathF.SinCos(angle + MathF.Tau * j / Rim);
            vertices[j + 1] = center + radius * new Vector3(cos, sin, 0);
        }
    }
}
