using DezoTouch;

namespace DezoDrawing;

/// <summary>What fingers paint with.</summary>
public interface IDrawingTool
{
    /// <summary>Draws into the surface's picture what has come since the last time.</summary>
    void OnRender(DrawingSurface surface);

    bool OnTouchBegan(DrawingSurface surface, Touch touch);
    void OnTouchMoved(DrawingSurface surface, Touch touch);
    void OnTouchEnded(DrawingSurface surface, Touch touch);
    void OnTouchCancelled(DrawingSurface surface, Touch touch);
}
