using DezoTouch;

namespace DezoDrawing;

/// <summary>When a <see cref="DrawingController"/> lets its tool draw the touches that have come.</summary>
public enum DrawingControllerRenderMode
{
    /// <summary>After each camera, so a line is seen one frame later.</summary>
    AfterCameraRender,

    /// <summary>Once a frame, before the cameras.</summary>
    LatePerFrame,

    /// <summary>When somebody calls <see cref="DrawingController.Render"/>.</summary>
    Manual,
}

/// <summary>
/// Lets fingers paint: those that may draw go to the tool, together with the surface. It takes every touch that is offered to it, so it
/// belongs behind all that can be touched.
/// </summary>
public sealed partial class DrawingController : Component, ISingleTouchObserver
{
    [SceneData] internal int m_Priority;
    [SceneData] internal DrawingControllerRenderMode m_RenderMode;
    [SceneData] internal bool m_SwallowTouches = true;
    Cached<DrawingSurface> m_Surface;
    IDrawingTool? m_Tool;

    /// <summary>Raised when the first finger begins to draw.</summary>
    public event Action<DrawingController>? DrawingBegan;

    /// <summary>Raised when no finger draws any more.</summary>
    public event Action<DrawingController>? DrawingEnded;

    /// <summary>Whether a touch may draw; a refused one is asked about again whenever it moves. Without it, all may.</summary>
    public Func<Touch, bool>? IsAllowedToDrawWithTouch { get; set; }

    public int Priority => m_Priority;
    public DrawingControllerRenderMode RenderMode => m_RenderMode;
    public bool SwallowTouches => m_SwallowTouches;

    public DrawingSurface? Surface => m_Surface.Get(this, static self => self.FindBelow<DrawingSurface>());

    public IDrawingTool? Tool
    {
        get => m_Tool = m_Tool.OrNull() ?? FindBelow<IDrawingTool>();
        set => m_Tool = value;
    }

    /// <summary>The touches that draw now, in the order in which they began.</summary>
    public List<Touch> Touches { get; } = [];

    public void Render()
    {
        if (Surface is { } surface)
            Tool?.OnRender(surface);
    }

    public bool OnTouchBegan(Touch touch)
    {
        OnTouchMoved(touch);
        return true;
    }

    public void OnTouchMoved(Touch touch)
    {
        bool isDrawing = Touches.Contains(touch);
        if (!isDrawing && IsAllowedToDrawWithTouch?.Invoke(touch) == false)
            return;
        if (Surface is not { } surface || Tool is not { } tool)
            return;
        if (isDrawing)
        {
            tool.OnTouchMoved(surface, touch);
            return;
        }
        Touches.Add(touch);
        if (Touches.Count == 1)
            Log.GuardEach(DrawingBegan, this, static (handler, controller) => handler(controller));
        tool.OnTouchBegan(surface, touch);
    }

    public void OnTouchEnded(Touch touch)
    {
        if (Touches.Contains(touch) && Surface is { } surface)
            Tool?.OnTouchEnded(surface, touch);
        Touches.Remove(touch);
        if (Touches.Count == 0)
            Log.GuardEach(DrawingEnded, this, static (handler, controller) => handler(controller));
    }

    public void OnTouchCancelled(Touch touch)
    {
        // When the controller is switched off, it ends all touches itself, and then leaves the dispatcher.
        if (IsOn)
            OnTouchEnded(touch);
    }

    /// <summary>Ends all touches that draw, as if their fingers were lifted.</summary>
    public void EndTouches()
    {
        foreach (Touch touch in Touches.ToArray())
            OnTouchEnded(touch);
    }

    protected override void Enabled() => TouchDispatcher.Instance?.Add(this, m_Priority, m_SwallowTouches);

    protected override void Disabled()
    {
        EndTouches();
        TouchDispatcher.Instance?.Remove(this);
    }

    protected override void LateUpdate()
    {
        if (m_RenderMode == DrawingControllerRenderMode.LatePerFrame)
            Render();
    }

    protected override void AfterRender(Camera camera)
    {
        if (m_RenderMode == DrawingControllerRenderMode.AfterCameraRender)
            Render();
    }
}
