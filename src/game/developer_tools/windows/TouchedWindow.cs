using DezoTouch;

namespace DezoDebug;

/// <summary>A window over the game that can be dragged about. Touches on it reach nothing below.</summary>
public abstract class TouchedWindow : Component, ISingleTouchObserver
{
    const int TouchPriority = 99999;

    TouchShade? m_Shade;

    /// <summary>Where the window is, in the panel's units from the upper left corner.</summary>
    public Rect WindowRect { get; set; }

    public bool IsRegisteredForTouch { get; set; }

    /// <summary>Whether it is seen.</summary>
    protected abstract bool IsOpen { get; }

    protected static DevUI Panel => DevUI.Instance;

    public bool OnTouchBegan(Touch touch) =>
        IsOpen && WindowRect.Contains(new Vector2(touch.Position.X, Session.Current.Picture.Height - touch.Position.Y) / Panel.Scale);
    public void OnTouchMoved(Touch touch) { }
    public void OnTouchEnded(Touch touch) { }
    public void OnTouchCancelled(Touch touch) { }

    /// <summary>Draws it, and what is in it.</summary>
    protected void DrawWindow(string title, Action drawContents, Color? paper = null)
    {
        if (!IsRegisteredForTouch && TouchDispatcher.Instance is { } dispatcher)
        {
            dispatcher.Add(this, TouchPriority, swallowsTouches: true);
            IsRegisteredForTouch = true;
        }
        Rect area = WindowRect;
        using (Gui.Window(InstanceNumber, title, ref area, paper))
            drawContents();
        WindowRect = area;
        m_Shade ??= new TouchShade(SceneObject, $"{GetType().Name} Blocker");
        m_Shade.Cover(IsOpen ? new(WindowRect.Min * Panel.Scale, WindowRect.Size * Panel.Scale) : null);
    }

    protected void UncoverTouches() => m_Shade?.Cover(null);

    protected override void Disabled()
    {
        UncoverTouches();
        if (IsRegisteredForTouch)
            TouchDispatcher.Instance?.Remove(this);
        IsRegisteredForTouch = false;
    }
}
