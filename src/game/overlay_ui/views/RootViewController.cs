using System.Collections;

namespace DezoStore;

/// <summary>
/// The canvas of the layer over the scenes, with the camera that shows it and the background behind the views. It outlives every scene. It
/// asks for the back key after the fields of its views, and before whatever lies below the layer.
/// </summary>
[FrameOrder(500)]
public sealed partial class RootViewController : Component, IRootViewController
{
    const string ResourceName = "DezoStore/RootViewController";

    [SceneData] public partial Transform? CanvasRoot { get; internal set; }

    /// <summary>The camera that shows the layer. It is switched off while nothing is open.</summary>
    [SceneData, FindAnyBelow] public partial Camera? Camera { get; internal set; }

    public Action<bool>? OnApplicationPauseAction { get; set; }
    public Action? OnBackButtonPressedAction { get; set; }

    /// <exception cref="InvalidOperationException">The build has no template for it.</exception>
    public static RootViewController CreateInstance()
    {
        RootViewController template = NamedResources.Load<RootViewController>(ResourceName) ?? throw new InvalidOperationException($"There is no '{ResourceName}' for the layer's views to stand on.");
        RootViewController made = template.CopyOffStage();
        made.Name = "DezoStore - RootViewController";
        Scene.Kept.Add(made.SceneObject);
        return made;
    }

    public IEnumerator Appear(bool animated, bool showBackground)
    {
        Camera?.SceneObject.IsActive = true;
        if (FindBackground() is not { } background)
            yield break;
        if (showBackground)
            background.ShowBackgroundGraphic();
        else
            background.HideBackgroundGraphic();
        if (background.SceneObject.IsActive)
            yield break;
        background.SceneObject.IsActive = true;
        yield return background.Disappear(false);
        yield return background.Appear(animated);
    }

    public IEnumerator Disappear(bool animated)
    {
        if (FindBackground() is { SceneObject.IsActive: true } background)
        {
            yield return background.Disappear(animated);
            background.HideBackgroundGraphic();
            background.SceneObject.IsActive = false;
        }
        Camera?.SceneObject.IsActive = false;
    }

    protected override void Paused(bool isPaused) => OnApplicationPauseAction?.Invoke(isPaused);

    protected override void Update()
    {
        if (Input.WentDown(KeyCode.Escape))
            OnBackButtonPressedAction?.Invoke();
    }

    BackgroundView? FindBackground() => SceneObject.FindBelow<BackgroundView>(includeInactive: true);
}
