/*
 * Builds a ring of mesh segments in Start and lets a fading highlight run through it by changing
 * their alpha. Update counts the time and calls UpdateSpinner, which moves the index on;
 * ApplyAlpha then colours each segment by AlphaOf.
 */
namespace DezoStore;

/// <summary>A ring of segments, in which a highlight goes round.</summary>
public sealed partial class DownloadSpinner : Component
{
    readonly PropertyBlock m_Look = new();
    MeshRenderer[]? m_Segments;
    float m_TimeSinceLastUpdate;
    int m_FirstHighlightedSegmentIndex;

    [SceneData] internal Mesh? SegmentMesh { get; set; }
    [SceneData] internal int SegmentsCount { get; set; } = 12;
    [SceneData] internal float Radius { get; set; } = 0.45f;
    [SceneData] internal float SegmentScale { get; set; } = 0.1f;
    [SceneData] internal float SegmentMinAlpha { get; set; } = 0.3f;
    [SceneData] internal float SegmentMaxAlpha { get; set; } = 1;
    [SceneData] internal Material? Material { get; set; }
    [SceneData] internal float UpdateDelay { get; set; } = 0.05f;

    /// <summary>How much is seen of the whole ring, from 0 to 1. It is hidden until somebody sets this.</summary>
    [SceneData] internal float GlobalAlpha { get; set; }

    /// <summary>
    /// Only stores the value; the segments show it at the next ApplyAlpha.
    /// </summary>
    public void SetAlpha(float alpha) => GlobalAlpha = alpha;

    /// <summary>Moves the highlight on by one. It rests for one step outside the ring.</summary>
    public void UpdateSpinner()
    {
        m_FirstHighlightedSegmentIndex = (m_FirstHighlightedSegmentIndex + 1) % (SegmentsCount + 1);
        ApplyAlpha();
    }

    /// <summary>How much is seen of a segment, from 0 to 1.</summary>
    internal float AlphaOf(int segment)
    {
        // Phase 0 is brightest and phase SegmentsCount faintest. With 12 segments and the default
        // alphas, phases 0, 6 and 12 give 1, 0.65 and 0.3 of GlobalAlpha. Index 0 puts phase 0 on
        // segment 0, index 1 on none, index 2 on segment 11, so the highlight runs towards lower
        // numbers.
        int phase = (m_FirstHighlightedSegmentIndex + segment) % (SegmentsCount + 1);
        return GlobalAlpha * (SegmentMinAlpha + (1 - (float)phase / SegmentsCount) * (SegmentMaxAlpha - SegmentMinAlpha));
    }

    protected override void Enabled()
    {
        if (m_Segments is not null)
            ApplyAlpha();
    }

    protected override void Start()
    {
        // SegmentsCount has to stay the same from here on: the array keeps its length, while the
        // phases are reckoned from the property.
        m_Segments = new MeshRenderer[SegmentsCount];
        for (int i = 0; i < SegmentsCount; i++)
            m_Segments[i] = AddSegment(i * MathF.Tau / SegmentsCount);
        ApplyAlpha();
    }

    protected override void Update()
    {
        if (UpdateDelay > m_TimeSinceLastUpdate)
        {
            m_TimeSinceLastUpdate += Clock.Delta;
            return;
        }
        // Time beyond the delay is dropped, so steps never bunch up after a slow frame.
        m_TimeSinceLastUpdate = 0;
        UpdateSpinner();
    }

    MeshRenderer AddSegment(float angle)
    {
        SceneObject segment = new("segment", SceneObject) { Layer = SceneObject.Layer, IsLeftOutOfCopies = true };
        segment.Add<MeshFilter>().SharedMesh = SegmentMesh;
        (float sine, float cosine) = MathF.SinCos(angle);
        segment.Transform.LocalPosition = new(cosine * Radius, sine * Radius, 0);
        // The extra quarter turn sets the segment's own X axis along the ring instead of outwards.
        segment.Transform.LocalAngles = new(0, 0, float.RadiansToDegrees(angle) + 90);
        segment.Transform.LocalScale = new(SegmentScale);
        MeshRenderer renderer = segment.Add<MeshRenderer>();
        renderer.SharedMaterial = Material;
        return renderer;
    }

    void ApplyAlpha()
    {
        // Needs the segments from Start. The material lends its colour, but its alpha is replaced.
        Color color = Material?.Color ?? Color.White;
        for (int i = 0; i < m_Segments!.Length; i++)
        {
            m_Look.SetColor(ShaderProperty.Color, color.WithAlpha(AlphaOf(i)));
            m_Segments[i].SetProperties(m_Look);
        }
    }
}
