using DezoUtils;

namespace DezoTouch;

// Where a touch area is: a box in its own plane, or whatever the renderers on it and below it show.
partial class TouchArea
{
    readonly List<Renderer> m_Renderers = [];

    /// <summary>Whether the area is as large as what can be seen of it, instead of <see cref="Center"/> and <see cref="Extents"/>.</summary>
    [SceneData] public bool UseRendererBounds { get; set; }

    /// <summary>The middle of the box, seen from the object.</summary>
    [SceneData] public Vector2 Center { get; set; }

    /// <summary>Half the size of the box, seen from the object.</summary>
    [SceneData] public Vector2 Extents { get; set; }

    /// <summary>Half of what the box measures at least in the scene, however small its object becomes.</summary>
    [SceneData] public float SmallestExtent { get; set; }

    /// <summary>The area's box in the scene, without depth. Setting it sets <see cref="Center"/> and <see cref="Extents"/>.</summary>
    public Bounds Bounds
    {
        get => UseRendererBounds ? this.GetRendererBounds(m_Renderers) : CalculateBounds();
        set
        {
            Center = ToLocal(value.Center);
            Extents = ToLocal(value.Max) - Center;
        }
    }

    /// <summary>The area's box, seen from the object. Setting it sets <see cref="Center"/> and <see cref="Extents"/>.</summary>
    public Bounds LocalBounds
    {
        get
        {
            Bounds bounds = Bounds;
            Vector3 center = Transform.ToLocalPoint(bounds.Center);
            return new(center, Transform.ToLocalPoint(bounds.Max) - center);
        }
        set => (Center, Extents) = (value.Center.AsVector2(), value.Extents.AsVector2());
    }

    /// <summary>Sets the box to what the renderers show now.</summary>
    public void MatchRendererBounds() => Bounds = this.GetRendererBounds(m_Renderers);

    Vector2 ToLocal(Vector3 point) => Transform.ToLocalPoint(point).AsVector2();

    Bounds CalculateBounds()
    {
        Span<Vector3> corners =
        [
            ToScene(-1, -1), ToScene(-1, 1), ToScene(1, 1), ToScene(1, -1),
        ];
        Bounds around = Bounds.Around(corners);
        Vector3 extents = Vector3.Max(around.Extents, new(SmallestExtent)) with { Z = 0 };
        return new(around.Center with { Z = Transform.Position.Z }, extents);

        Vector3 ToScene(int x, int y) => Transform.ToScenePoint(new(Center + Extents * new Vector2(x, y), 0));
    }
}
