namespace Stagehand.UI;

public enum CanvasSpace
{
    /// <summary>The canvas lies over the whole screen, after all cameras. Scene positions below it are pixels.</summary>
    Screen,
    /// <summary>The canvas stands upright before a camera and is as large as its view, among whatever else that camera sees.</summary>
    Camera,
    /// <summary>The canvas lies where its object stands.</summary>
    Scene,
}

/// <summary>
/// A sheet for graphics. They cover each other in the order of the tree. What stands still on it is neither laid out nor
/// filled again.
/// </summary>
public sealed partial class Canvas : Component
{
    readonly List<CanvasItem> m_Items = [];
    readonly CanvasMeshes m_Meshes = new();
    (int, int) m_CollectedAt = (-1, -1);
    int m_GlyphVersion;
    float m_PixelsPerUnit;

    [SceneData] public CanvasSpace Space { get; set; }

    /// <summary>
    /// The camera before which the canvas stands, or through which it is seen. Without one, a canvas for a camera covers the screen.
    /// </summary>
    [SceneData] public Camera? Camera { get => field.OrNull(); set; }

    /// <summary>How far before the camera the canvas stands.</summary>
    [SceneData] public float PlaneDistance { get; set; } = 10;

    /// <summary>Canvases of a higher order cover the others, wherever they stand in the tree.</summary>
    [SceneData]
    public int Order
    {
        get;
        set
        {
            field = value;
            CanvasUpdates.Current.MarkStructure();
        }
    }

    /// <summary>
    /// Whether a canvas on another canvas has an <see cref="Order"/> of its own; it then covers its neighbours and isn't cut by masks.
    /// </summary>
    [SceneData]
    public bool HasOwnOrder
    {
        get;
        set
        {
            field = value;
            CanvasUpdates.Current.MarkStructure();
        }
    }

    /// <summary>Pixels for each unit of a canvas on the screen or before a camera. A <see cref="CanvasScaler"/> sets it.</summary>
    public float ScaleFactor { get => Root == this ? field : Root.ScaleFactor; private set; } = 1;

    /// <summary>The canvas that this one stands on, or itself.</summary>
    public Canvas Root
    {
        get
        {
            Canvas root = this;
            for (SceneObject? above = SceneObject.Parent; above is not null; above = above.Parent)
                root = above.Find<Canvas>() ?? root;
            return root;
        }
    }

    /// <summary>The part of the screen, or of the camera's target, that the canvas covers.</summary>
    public Rect PixelArea => ViewCamera?.PixelArea ?? new(0, 0, Session.Current.Picture.Width, Session.Current.Picture.Height);

    /// <summary>The camera that shows the canvas, or null for one that lies over the screen.</summary>
    public Camera? ViewCamera => Root is { Space: not CanvasSpace.Screen } root ? root.Camera ?? (root.Space == CanvasSpace.Scene ? Camera.Main : null) : null;

    /// <summary>Where a point in the scene is seen, in pixels of the screen.</summary>
    public Vector2 ToScreen(Vector3 scenePoint)
    {
        Vector3 point = ViewCamera?.SceneToScreen(scenePoint) ?? scenePoint;
        return point.AsVector2();
    }

    /// <summary>A part of an object's rectangle, in pixels of the screen.</summary>
    public Rect ToScreen(Transform at, in Rect area) => Rect.FromMinMax(ToScreen(at.ToScenePoint(new(area.Min, 0))), ToScreen(at.ToScenePoint(new(area.Max, 0))));

    /// <summary>Where a pixel of the screen lies on the plane of an object on the canvas, in that object's own space.</summary>
    public Vector2 ToLocal(Vector2 screenPoint, Transform at)
    {
        if (ViewCamera is not { } camera)
        {
            Vector3 local = at.ToLocalPoint(new(screenPoint, at.Position.Z));
            return local.AsVector2();
        }
        Ray ray = camera.ScreenToRay(screenPoint);
        Vector3 origin = at.ToLocalPoint(ray.Origin), along = at.ToLocalVector(ray.Direction);
        float distance = along.Z == 0 ? 0 : -origin.Z / along.Z;
        return new(origin.X + along.X * distance, origin.Y + along.Y * distance);
    }

    protected override void Enabled()
    {
        Transform.NeedRectangle();
        CanvasUpdates.Current.Join(this);
        // What is built on it right now wants to know how much room there is.
        FitView();
    }

    protected override void Disabled()
    {
        CanvasUpdates.Current.Leave(this);
        Clear();
    }

    void Clear()
    {
        m_Meshes.Clear();
        m_Items.Clear();
        m_CollectedAt = (-1, -1);
    }

    /// <summary>Whether the canvas is drawn by itself. Others are part of the canvas that they stand on.</summary>
    internal bool HasOwnMeshes => HasOwnOrder || Root == this;

    internal bool IsOnScreen => ViewCamera is null;

    /// <summary>How many different orders are below its own.</summary>
    internal int Rank
    {
        get;
        set
        {
            if (field != value)
                m_CollectedAt = (-1, -1);
            field = value;
        }
    }

    internal CanvasMeshes Meshes => m_Meshes;

    internal ReadOnlySpan<CanvasItem> Items => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(m_Items);

    internal bool IsBehind(Canvas other)
    {
        (float Depth, int Order) own = (ViewCamera?.Depth ?? float.PositiveInfinity, Order), its = (other.ViewCamera?.Depth ?? float.PositiveInfinity, other.Order);
        return own.CompareTo(its) < 0;
    }

    /// <summary>Gives the canvas the size and place of what it covers: the screen, or the view of its camera.</summary>
    internal void FitView()
    {
        if (Root != this || Space == CanvasSpace.Scene)
            return;
        Rect pixels = PixelArea;
        ScaleFactor = Find<CanvasScaler>() is { IsOn: true } scaler ? scaler.ScaleFor(pixels.Size) : 1;
        float scale = ScaleFactor;
        if (Camera is { } camera && Space == CanvasSpace.Camera)
        {
            Vector3 center = camera.ViewportToScene(new(0.5f, 0.5f, PlaneDistance)), top = camera.ViewportToScene(new(0.5f, 1, PlaneDistance));
            scale *= Vector3.Distance(center, top) * 2 / pixels.Height;
            (Transform.Position, Transform.Rotation) = (center, camera.Transform.Rotation);
        }
        else
        {
            Transform.Position = new(pixels.Center, 0);
        }
        Transform.LocalScale = new(scale);
        if (Transform.Size != pixels.Size / ScaleFactor)
            Transform.Size = pixels.Size / ScaleFactor;
    }

    /// <summary>Brings what is drawn up to date.</summary>
    internal void Refresh()
    {
        if (!HasOwnMeshes)
        {
            // Drawn and touched as a part of another one from now on.
            Clear();
            return;
        }
        bool hasChanged = Collect();
        Matrix4x4 sceneToCanvas = Transform.SceneToLocal;
        float pixelsPerUnit = PixelsPerUnit;
        bool isZooming = m_PixelsPerUnit != 0 && pixelsPerUnit != m_PixelsPerUnit;
        m_PixelsPerUnit = pixelsPerUnit;
        foreach (ref readonly CanvasItem item in Items)
        {
            hasChanged |= item.Graphic.Follow(this, sceneToCanvas, pixelsPerUnit, isZooming);
            hasChanged |= item.Mask?.Follow(this, sceneToCanvas) == true;
        }
        int glyphs = GlyphAtlas.Current.Version;
        if (hasChanged || glyphs != m_GlyphVersion)
            m_Meshes.Build(this);
        m_GlyphVersion = glyphs;
    }

    /// <summary>
    /// Lists the graphics on the canvas. True when these are others than before, or the same ones otherwise: in another order, paler, or
    /// cut by another mask. The scene's tree changes all the time while children play; that alone is no reason to put the meshes together
    /// again.
    /// </summary>
    bool Collect()
    {
        (int, int) structure = (CanvasUpdates.Current.StructureVersion, Transform.TreeVersion);
        if (m_CollectedAt == structure)
            return false;
        bool isFirst = m_CollectedAt == (-1, -1);
        m_CollectedAt = structure;
        List<CanvasItem> found = CanvasUpdates.Current.Found;
        CanvasItem.Collect(this, found);
        if (!isFirst && Items.SequenceEqual(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(found)))
            return false;
        m_Items.Clear();
        m_Items.AddRange(found);
        return true;
    }

    float PixelsPerUnit
    {
        get
        {
            if (Root.Space != CanvasSpace.Scene)
                return ScaleFactor * Transform.Scale.X / Root.Transform.Scale.X;
            if (ViewCamera is not { } camera)
                return 1;
            float distance = camera.SceneToViewport(Transform.Position).Z;
            float height = Vector3.Distance(camera.ViewportToScene(new(0, 0, distance)), camera.ViewportToScene(new(0, 1, distance)));
            return height > 0 ? camera.PixelArea.Height / height * Transform.Scale.X : 1;
        }
    }
}
