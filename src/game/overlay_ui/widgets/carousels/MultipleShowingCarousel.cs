/*
 * Shows an endless row of icons with a fixed set of graphics that slide under one root. The
 * repaint of the view calls BuildCarousel, which lays the graphics out around the middle. From
 * then on a drag or Update shifts the root, and once it is a whole place off, Update changes
 * CurrentIndex, puts the root back to the middle and deals the meshes out anew. BeginDrag and
 * EndDrag hand the motion over between finger and glide through IsTouchDown and Velocity.
 */
using DezoStore;
using DezoUI;
using Stagehand.UI;

namespace StandaloneStore;

/// <summary>A strip of icons without an end. It glides on when it is let go, and never quite comes to rest.</summary>
public sealed partial class MultipleShowingCarousel : Component, IBeginDrag, IDrag, IEndDrag
{
    public enum MovementDirection { None = 0, Right = 1, Left = 2 }

    readonly List<MeshGraphic> m_IconList = [];

    [SceneData] internal Transform? m_BaseCarouselTransform;
    [SceneData] internal float m_ContainerWidth;
    [SceneData] internal float m_Spacing;
    [SceneData] internal float m_MinVelocity;
    [SceneData] internal float m_MaxVelocity = 1;

    /// <summary>The part of its speed that it keeps in each frame.</summary>
    [SceneData] internal float m_Friction;
    [SceneData] internal List<Mesh> m_Icons = [];
    [SceneData] internal float m_IconWidth;
    [SceneData] internal float m_IconHeight;
    [SceneData] internal Transform? m_IconRoot;
    PointerEvent? m_DraggedBy;
    Vector2 m_DragStartPosition;
    MovementDirection m_MovementDirection;
    CanvasScaler? m_CanvasScaler;

    /// <summary>The index of the icon in the middle.</summary>
    public int CurrentIndex { get; set; }
    public bool IsTouchDown { get; set; }
    public float TouchTime { get; set; }
    public float Velocity { get; set; }

    public int IconCount => m_Icons.Count;
    /// <summary>
    /// With a container of 1000 and icons of 150 this gives 7 + 1 = 8, hence 4 per side and 9
    /// graphics with the middle one. The spacing is left out of the sum, and m_IconWidth must be
    /// above zero, as it divides.
    /// </summary>
    public int MinimumShowingIconsRequired => (int)MathF.Ceiling(m_ContainerWidth / m_IconWidth) + 1;
    public int AmountOfIconsPerSide => MinimumShowingIconsRequired / 2;
    public float IconWithSpacing => m_IconWidth + m_Spacing;

    public Transform? IconRoot
    {
        get
        {
            if (m_IconRoot.OrNull() is null && m_BaseCarouselTransform.OrNull() is { } parent)
                m_IconRoot = new SceneObject("Icon Root", parent.SceneObject) { Layer = SceneObject.Layer }.Transform;
            return m_IconRoot;
        }
    }

    /// <summary>
    /// Keeps the list itself. A strip built while the list was empty has no graphics, so it needs
    /// BuildCarousel before new icons show.
    /// </summary>
    public void SetIcons(List<Mesh> meshes) => m_Icons = meshes;

    /// <summary>The index in a row of that length, which begins anew at both of its ends.</summary>
    public static int GetProperIndex(int index, int max) => max > 0 ? (index % max + max) % max : 0;

    /// <summary>
    /// Equal positions count as Left; None is set by BeginDrag alone.
    /// </summary>
    public void SetSwipingDirection(float start, float end) => m_MovementDirection = end - start > 0 ? MovementDirection.Right : MovementDirection.Left;

    public void BuildCarousel()
    {
        RemoveIcons();
        if (IconCount == 0 || IconRoot is not { } root)
            return;
        for (int place = -AmountOfIconsPerSide; place <= AmountOfIconsPerSide; place++)
        {
            SceneObject icon = new("", root.SceneObject) { Layer = SceneObject.Layer };
            icon.Transform.Size = new(m_IconWidth, m_IconHeight);
            icon.Transform.AnchoredPosition = new(IconWithSpacing * place, 0);
            MeshGraphic graphic = icon.Add<MeshGraphic>();
            graphic.PixelsPerUnit = 100;
            graphic.AlignMode = MeshGraphicAlignMode.MiddleCenter;
            graphic.ColorMode = MeshGraphicColorMode.VertexColor;
            LayoutElement room = icon.Add<LayoutElement>();
            room.PreferredHeight = m_IconHeight;
            room.FlexibleWidth = 0;
            room.FlexibleHeight = 0;
            m_IconList.Add(graphic);
        }
        UpdateCarouselIcons();
    }

    public void UpdateCarouselIcons()
    {
        for (int i = 0; i < m_IconList.Count && IconCount > 0; i++)
        {
            // The first graphic stands farthest left. With 3 icons, 2 per side and CurrentIndex 0
            // the row reads 1, 2, 0, 1, 2, so a short list repeats.
            int index = GetProperIndex(CurrentIndex - AmountOfIconsPerSide + i, IconCount);
            m_IconList[i].Mesh = m_Icons[index];
            m_IconList[i].Name = $"App Icon {index + 1}";
        }
    }

    public void RemoveIcons()
    {
        foreach (MeshGraphic icon in m_IconList)
            icon.OrNull()?.SceneObject.Destroy();
        m_IconList.Clear();
    }

    /// <summary>Lets a finger take hold of the strip. Of several fingers, the latest leads.</summary>
    public void BeginDrag(PointerEvent pointer)
    {
        m_DraggedBy = pointer;
        IsTouchDown = true;
        TouchTime = 0;
        m_MovementDirection = MovementDirection.None;
        m_DragStartPosition = pointer.Position;
    }

    public void Drag(PointerEvent pointer)
    {
        if (pointer != m_DraggedBy)
            return;
        // Time grows here and not in Update, so it counts the frames in which the finger moves.
        TouchTime += Clock.Delta;
        m_CanvasScaler = m_CanvasScaler.OrNull() ?? FindAbove<CanvasScaler>();
        // Turns pixels into canvas units: at a reference width of 1920 on a picture 960 wide, 10
        // pixels move the strip by 20.
        if (m_CanvasScaler is { } scaler)
            MoveIcons(pointer.Delta.X * scaler.ReferenceSize.X / Session.Current.Picture.Width);
    }

    public void EndDrag(PointerEvent pointer)
    {
        if (pointer != m_DraggedBy)
            return;
        m_DraggedBy = null;
        IsTouchDown = false;
        SetSwipingDirection(m_DragStartPosition.X, pointer.Position.X);
        float way = pointer.Position.X - m_DragStartPosition.X;
        // A drag that took no time at all was as fast as can be.
        Velocity = way == 0 ? 0 : Math.Clamp(TouchTime > 0 ? way / TouchTime : way * float.MaxValue, -m_MaxVelocity, m_MaxVelocity);
    }

    protected override void Wake()
    {
        IconRoot?.LocalPosition = default;
        (Find<ViewListener>() ?? SceneObject.Add<ViewListener>()).ViewRepaintImpl = _ => BuildCarousel();
    }

    protected override void Update()
    {
        if (!IsTouchDown)
            Glide();
        if (IconRoot is not { } root || IconCount == 0 || MathF.Abs(root.LocalPosition.X) < IconWithSpacing)
            return;
        // A strip moved to the right brings its left neighbour to the middle, so the index falls
        // by one. Index, root and meshes must change in the same frame, or the strip would be seen
        // to jump.
        CurrentIndex = GetProperIndex(CurrentIndex - MathF.Sign(root.LocalPosition.X), IconCount);
        root.LocalPosition = root.LocalPosition with { X = 0 };
        UpdateCarouselIcons();
    }

    /// <summary>
    /// Without this a drag cut short would leave IsTouchDown set, and the strip would not glide
    /// when enabled again.
    /// </summary>
    protected override void Disabled() => (m_DraggedBy, IsTouchDown) = (null, false);

    void Glide()
    {
        MoveIcons(Velocity * Clock.Delta);
        Velocity *= m_Friction;
        // Also sets an untouched strip going, since its Velocity starts at 0. The sign of
        // m_MinVelocity counts: Right takes its opposite, Left and None take it as it is.
        if (MathF.Abs(Velocity) <= MathF.Abs(m_MinVelocity))
            Velocity = m_MovementDirection == MovementDirection.Right ? -m_MinVelocity : m_MinVelocity;
    }

    void MoveIcons(float way)
    {
        if (IconRoot is { } root)
            root.LocalPosition += new Vector3(way, 0, 0);
    }
}
