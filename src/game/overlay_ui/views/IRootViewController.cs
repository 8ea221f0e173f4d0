using System.Collections;

namespace DezoStore;

/// <summary>What all views stand on.</summary>
public interface IRootViewController
{
    /// <summary>The game goes to the background, or comes back.</summary>
    Action<bool>? OnApplicationPauseAction { get; set; }

    /// <summary>The back key went down.</summary>
    Action? OnBackButtonPressedAction { get; set; }

    SceneObject SceneObject { get; }

    Transform? CanvasRoot { get; }

    /// <summary>Shows the layer, with its background or without.</summary>
    IEnumerator Appear(bool animated, bool showBackground);

    IEnumerator Disappear(bool animated);
}
