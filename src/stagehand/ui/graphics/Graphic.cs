namespace Stagehand.UI;

/// <summary>
/// Something to see on a canvas. It fills its triangles when they are out of date: after <see cref="MarkDirty"/>, or when its
/// rectangle has another size. As long as nothing changes, nothing is asked of it.
/// </summary>
public abstract partial class Graphic : Component
{
    readonly GraphicMesh m_Mesh = new();
    Color m_Color = Color.White;
    bool m_IsDirty = true;
    bool m_HasNewTriangles;
    bool m_HasBeenSeen;
    int m_FilledSize = -1;
    Placement m_Placement;

    /// <summary>Raised whenever the triangles are out of date, which can be several times before they are filled.</summary>
    public event Action? BecameDirty;

    [SceneData]
    public Color Color
    {
        get => m_Color;
        set => Change(ref m_Color, value);
    }

    /// <summary>
    /// What <see cref="Color"/> and all other colours in it are multiplied with for a while: by a control that is pressed or
    /// can't be used.
    /// </summary>
    public Color Tint
    {
        get;
        set
        {
            m_HasNewTriangles |= field != value;
            field = value;
        }
    } = Color.White;

    /// <summary>Whether the graphic takes the touches on its rectangle, or lets them through to what lies behind.</summary>
    [SceneData] public bool IsTouchable { get; set; } = true;

    /// <summary>
    /// A material with another shader than the usual one, which shows <see cref="ShownTexture"/> in the colours of the vertices.
    /// </summary>
    [SceneData]
    public Material? Material
    {
        get => field.OrNull();
        set
        {
            field = value;
            MarkDirty();
        }
    }

    /// <summary>The texture at which the uv of the vertices point. Without one the vertices' colours are all there is.</summary>
    public virtual Texture? ShownTexture => null;

    /// <summary>The canvas that shows the graphic, or null.</summary>
    public Canvas? Canvas => SceneObject.FindAbove<Canvas>();

    /// <summary>Asks for the triangles to be filled anew before the next picture.</summary>
    public void MarkDirty()
    {
        m_IsDirty = true;
        BecameDirty?.Invoke();
    }

    /// <summary>Sets a property on which the triangles depend, and marks them as out of date if it has changed.</summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkDirty();
    }

    /// <summary>
    /// Asks for the triangles to be filled anew as <see cref="MarkDirty"/> does, when nothing has changed that others need to know of.
    /// </summary>
    private protected void FillAgain() => m_IsDirty = true;

    /// <summary>Fills the triangles now, for whoever can't wait for the picture.</summary>
    public void Rebuild()
    {
        m_IsDirty = false;
        m_FilledSize = Transform.RectVersion;
        m_Mesh.Clear();
        Fill(m_Mesh);
        foreach (Component component in SceneObject.m_Components)
        {
            if (component is IGraphicModifier modifier)
                modifier.Modify(m_Mesh);
        }
        if (HasPlainShapes)
            m_Mesh.SmoothBorders();
        m_HasNewTriangles = true;
    }

    /// <summary>Adds what there is to see to the empty mesh, in the space of the object's rectangle.</summary>
    protected abstract void Fill(GraphicMesh mesh);

    /// <summary>
    /// Whether it fills plain triangles in one colour after the other, whose borders are to be smoothed. Drawings bring smooth ones along, and
    /// upright boxes need none.
    /// </summary>
    protected virtual bool HasPlainShapes => false;

    /// <summary>Whether a touch at this point of the rectangle counts. Round things can leave their corners out.</summary>
    protected internal virtual bool Contains(Vector2 point) => Transform.Rect.Contains(point);

    protected override void Enabled()
    {
        m_HasBeenSeen = false;
        Transform.NeedRectangle();
        CanvasUpdates.Current.MarkStructure();
    }

    protected override void Disabled() => CanvasUpdates.Current.MarkStructure();

    internal GraphicMesh Mesh => m_Mesh;
    internal Matrix4x4 ToCanvas => m_Placement.ToCanvas;

    /// <summary>Whether it moved on its canvas since the picture before.</summary>
    internal bool IsMoving { get; private set; }

    /// <summary>Told how many pixels a unit of the rectangle has, and whether it stands still, so that it is worth being exact.</summary>
    internal virtual void FitPixels(float pixelsPerUnit, bool isStill) { }

    /// <summary>Whether it looks best exactly on the pixels. What moves glides over them.</summary>
    internal virtual bool SnapsToPixels => false;

    /// <summary>Brings the triangles up to date. True when the canvas has to show them anew.</summary>
    internal bool Follow(Canvas canvas, in Matrix4x4 sceneToCanvas, float pixelsPerUnit, bool isZooming)
    {
        bool hasMoved = m_Placement.Follow(Transform, canvas, sceneToCanvas);
        bool hasChanged = hasMoved || IsMoving && SnapsToPixels;
        IsMoving = hasMoved && m_HasBeenSeen;
        m_HasBeenSeen = true;
        FitPixels(pixelsPerUnit * new Vector3(ToCanvas.M11, ToCanvas.M12, ToCanvas.M13).Length(), !IsMoving && !isZooming);
        if (m_IsDirty || m_FilledSize != Transform.RectVersion)
            Guard(static component => ((Graphic)component).Rebuild());
        hasChanged |= m_HasNewTriangles;
        m_HasNewTriangles = false;
        return hasChanged;
    }
}
