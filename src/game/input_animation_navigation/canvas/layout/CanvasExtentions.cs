using Stagehand.UI;

namespace DezoUI;

public static class CanvasExtentions
{
    /// <summary>Where an element is on the screen, in pixels from the upper left corner; y grows downwards.</summary>
    public static Rect GetScreenRect(this Canvas canvas, Transform rectTransform)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rectTransform.GetSceneCorners(corners);
        Vector2 upperLeft = FromTop(corners[1]), lowerRight = FromTop(corners[3]);
        return new(upperLeft, lowerRight - upperLeft);

        Vector2 FromTop(Vector3 corner)
        {
            Vector2 point = canvas.ToScreen(corner);
            return point with { Y = DeviceProfile.Current.Screen.Height - point.Y };
        }
    }
}
