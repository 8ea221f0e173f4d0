namespace DezoApp;

/// <summary>Gives its object another place, and another size, on a screen that is higher than wide.</summary>
/// <remarks>Runs before all that moves around its place.</remarks>
[FrameOrder(-90)]
public sealed partial class UprightPlace : Component
{
    bool m_IsUpright;
    Vector2 m_WidePlace, m_WideSize;
    Vector3 m_WideScale;

    /// <summary>The place on an upright screen, seen from the object above or, on a canvas, from where it is anchored.</summary>
    [SceneData] public Vector2 Place { get; set; }

    /// <summary>How many times as large the object is on an upright screen.</summary>
    [SceneData] public float Scale { get; set; } = 1;

    /// <summary>The size of the object's rectangle on an upright screen; without one it keeps its own.</summary>
    [SceneData] public Vector2 Size { get; set; }

    public static bool IsUpright => DeviceProfile.Current.Screen is { } screen && screen.Height > screen.Width;

    protected override void Wake()
    {
        (m_WideScale, m_WideSize) = (Transform.LocalScale, Transform.Size);
        m_WidePlace = Transform.HasRectangle ? Transform.AnchoredPosition : Transform.LocalPosition.AsVector2();
        Update();
    }

    protected override void Update()
    {
        if (m_IsUpright == IsUpright)
            return;
        m_IsUpright = IsUpright;
        Transform.LocalScale = m_IsUpright ? m_WideScale * Scale : m_WideScale;
        Vector2 place = m_IsUpright ? Place : m_WidePlace;
        if (!Transform.HasRectangle)
        {
            Transform.LocalPosition = new(place, Transform.LocalPosition.Z);
            return;
        }
        if (Size != default)
            Transform.Size = m_IsUpright ? Size : m_WideSize;
        Transform.AnchoredPosition = place;
    }
}
