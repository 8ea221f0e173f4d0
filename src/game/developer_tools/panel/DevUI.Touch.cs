using DezoTouch;

namespace DezoDebug;

// Whoever touches the panel touches nothing below it.
public sealed partial class DevUI : ISingleTouchObserver
{
    const int TouchPriority = 10000;

    TouchShade? m_Blocker;

    public bool OnTouchBegan(Touch touch) => TouchedArea is { } area && area.Contains(new(touch.Position.X, ScreenSize.Y - touch.Position.Y));
    public void OnTouchMoved(Touch touch) { }
    public void OnTouchEnded(Touch touch) { }
    public void OnTouchCancelled(Touch touch) { }

    /// <summary>Where touches belong to the panel, in pixels from the upper left corner. A list that is open can reach beyond the window, and a press anywhere closes it.</summary>
    Rect? TouchedArea => State switch
    {
        DevUIState.Hidden => null,
        _ when m_Board?.HasOpenList == true => new(Vector2.Zero, ScreenSize),
        DevUIState.Button => ButtonRectScreenspace,
        DevUIState.Visible => WindowRectScreenspace,
        _ => WindowRectMinimizedScreenspace,
    };

    /// <summary>Keeps touches on the panel from the canvases below it, which get them before the scene does.</summary>
    void FitBlocker()
    {
        if (m_Blocker is null && State == DevUIState.Hidden)
            return;
        m_Blocker ??= new TouchShade(SceneObject, "UI Blocker");
        m_Blocker.Cover(TouchedArea);
    }

    void TakeTouches() => TouchDispatcher.Instance?.Add(this, TouchPriority, swallowsTouches: true);

    void LeaveTouches()
    {
        TouchDispatcher.Instance?.Remove(this);
        m_Blocker?.Cover(null);
    }
}
