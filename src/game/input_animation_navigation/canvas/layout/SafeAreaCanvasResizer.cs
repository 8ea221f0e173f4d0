using Stagehand.UI;

namespace DezoUI;

/// <summary>Keeps what is on a canvas away from notches and round corners. It looks once, when it starts.</summary>
public sealed partial class SafeAreaCanvasResizer : Component
{
    /// <summary>What is fitted, usually the first object below the canvas.</summary>
    [SceneData] internal Transform? m_RootRectTransform;

    [FindAbove] partial Canvas? Canvas { get; }

    protected override void Start()
    {
        if (!m_RootRectTransform.Exists())
            return;
        if (Canvas is not { } canvas)
        {
            Log.Error("Failed to find Canvas that was attached or attached to the parent.", this);
            return;
        }
        Rect safe = DeviceProfile.Current.Screen.SafeArea!.Value;
        Vector2 size = canvas.PixelArea.Size;
        (m_RootRectTransform.AnchorMin, m_RootRectTransform.AnchorMax) = (safe.Min / size, safe.Max / size);
    }
}
