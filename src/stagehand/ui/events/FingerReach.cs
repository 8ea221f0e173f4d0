namespace Stagehand.UI;

/// <summary>Finds what a finger on a page means. A finger is no point: whoever just misses a small control still means it.</summary>
static class FingerReach
{
    /// <summary>The size in inches that every control has at least for a finger, however small it looks.</summary>
    const float Least = 44 / 160f;

    /// <summary>
    /// What lies under the finger or, where that is a page that answers to nothing, the nearest control on it. Beside all pages a touch
    /// belongs to the scene.
    /// </summary>
    public static Graphic? Find(Vector2 screenPoint)
    {
        Graphic? hit = EventSystem.GraphicAt(screenPoint);
        if (hit is null || PointerHandlers.FindAbove<IPointerClick>(hit.SceneObject) is not null)
            return hit;
        SceneObject? list = PointerHandlers.FindAbove<IDrag>(hit.SceneObject);
        (Graphic? nearest, float distance) = (null, float.MaxValue);
        IReadOnlyList<Canvas> canvases = CanvasUpdates.Current.Canvases;
        for (int i = canvases.Count - 1; i >= 0; i--)
        {
            ReadOnlySpan<CanvasItem> items = canvases[i].Items;
            for (int at = items.Length - 1; at >= 0; at--)
            {
                Graphic graphic = items[at].Graphic;
                // The page that was hit covers whatever comes now.
                if (graphic == hit)
                    return nearest ?? hit;
                if (items[at].TakesTouches && graphic.IsOn && Measure(canvases[i], graphic.Transform, screenPoint) is { } away && away < distance
                    && items[at].Mask?.Shows(canvases[i], screenPoint) != false
                    && PointerHandlers.FindAbove<IPointerClick>(graphic.SceneObject) is not null && PointerHandlers.FindAbove<IDrag>(graphic.SceneObject) == list)
                    (nearest, distance) = (graphic, away);
            }
        }
        return hit;
    }

    /// <summary>How many pixels beside an object a point of the screen lies; null when that is too far.</summary>
    static float? Measure(Canvas canvas, Transform at, Vector2 screenPoint)
    {
        Vector2 point = canvas.ToLocal(screenPoint, at);
        float unitsPerPixel = Vector2.Distance(canvas.ToLocal(screenPoint + Vector2.UnitY, at), point);
        Rect rect = at.Rect;
        Vector2 beside = Vector2.Max(Vector2.Max(rect.Min - point, point - rect.Max), default);
        Vector2 reach = Vector2.Max((new Vector2(Least * DeviceProfile.Current.Screen.Dpi * unitsPerPixel) - rect.Size) / 2, default);
        return beside.X <= reach.X && beside.Y <= reach.Y ? beside.Length() / unitsPerPixel : null;
    }
}
