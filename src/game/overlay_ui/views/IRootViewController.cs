using System.Collections;

namespace DezoStore;

/// <summary>The layer over the scenes, on which all views stand.</summary>
public interface IRootViewController
{
    /// <summary>Called with true when the game goes to the background, and with false when it comes back.</summary>
    Action<bool>? OnApplicationPauseAction { get; set; }

    /// <summary>Called when the back key goes down.</summary>
    Action? OnBackButtonPressedAction { get; set; }

    SceneObject SceneObject { get; }

    Transform? CanvasRoot { get; }

    /// <summary>Shows the layer over the scenes, with its background or without.</summary>
    IEnumerator Appear(bool animated, bool showBackground);

    IEnumerator Disappear(bool animated);
}
